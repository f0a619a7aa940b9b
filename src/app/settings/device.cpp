/*
 * Reads the kernel's `uname` and the DMI entry of sysfs anew at each call; nothing is kept.
 */
#include "app/settings/device.h"
#include "engine/data/text.h"
#include <fstream>
#include <sys/utsname.h>

static utsname System() {
    utsname system{};
    uname(&system);
    return system;
}

std::string ThisDevice::Name() { return System().nodename; }

std::string ThisDevice::Model() {
    std::ifstream file("/sys/devices/virtual/dmi/id/product_name");
    std::string model;
    std::getline(file, model);
    // Where the file can't be read the text stays empty, and the machine type from `uname`, such
    // as x86_64, stands in.
    model = Trim(model);
    return model.empty() ? System().machine : model;
}

std::string ThisDevice::OperatingSystem() { return std::string(System().sysname) + " " + System().release; }

std::string ThisDevice::Runtime() { return __VERSION__; }
