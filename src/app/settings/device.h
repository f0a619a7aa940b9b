#pragma once
#include <string>

/// What the app tells others about the device. The services know the app as one for phones and tablets: wherever they
/// ask for the platform, they get its name from here.
namespace ThisDevice {

constexpr const char* platform = "Android";
std::string Name();
std::string Model();
std::string OperatingSystem();
std::string Runtime();  // what the app was built with

}  // namespace ThisDevice
