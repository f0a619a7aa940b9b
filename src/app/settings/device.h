#pragma once
#include <string>

/// What the app tells others about the device. The services know the app as one for phones and tablets: wherever they
/// ask for the platform, they get its name from here.
namespace ThisDevice {

constexpr const char* platform = "Android";
std::string Name();
std::string Model();

}  // namespace ThisDevice
