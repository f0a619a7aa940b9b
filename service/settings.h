#pragma once
#include "store.h"
#include <filesystem>
#include <map>
#include <string>
#include <vector>

/// What both sides have to know, by its name in the build settings. Made at the first start, then kept.
using Keys = std::map<std::string, std::string>;
Keys LoadKeys(Store& store);

struct Addresses {
    std::string host;         // of everything that the app itself asks, over HTTPS
    std::string pages;        // of everything that opens in a browser, with "http://"
    std::string certificate;  // the file
};

struct QuickLogin {
    std::string label, accessToken;
};
using QuickLogins = std::vector<QuickLogin>;

/// A text of a file of build settings.
std::string ReadSetting(const std::filesystem::path& file, std::string_view name);

/// Writes the build settings of one edition for this service into `folder`: the given file with every empty text
/// filled in that the service knows, and the quick logins added. Gives the app's version in them.
std::string WriteSettings(const std::filesystem::path& given, const std::filesystem::path& folder, const Keys& keys,
                          const Addresses& addresses, const QuickLogins& quickLogins);
