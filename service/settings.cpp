#include "settings.h"
#include "digest.h"
#include "files.h"
#include <boost/json.hpp>
#include <fmt/core.h>

namespace json = boost::json;
using std::filesystem::path;

constexpr struct {
    const char* name;
    int length;
} keyLengths[] = {
    {"backendApiKey", 40},  {"backendScope", 19},  {"qrLoginKey", 16},
    {"trackingApiKey", 40}, {"helpdeskToken", 40}, {"onlineCheckWord", 12},
};

Keys LoadKeys(Store& store) {
    Keys keys = {{"helpdeskEmail", "app@helpdesk.example"}};
    for (auto& [name, length] : keyLengths) {
        auto value = store.Text("SELECT value FROM keys WHERE name = ?", name);
        if (!value) store.Run("INSERT INTO keys VALUES (?, ?)", name, *(value = NewKey(length)));
        keys[name] = *value;
    }
    return keys;
}

std::string ReadSetting(const path& file, std::string_view name) {
    json::object settings = json::parse(ReadFile(file)).as_object();
    return settings.contains(name) ? std::string(settings.at(name).as_string()) : "";
}

std::string WriteSettings(const path& given, const path& folder, const Keys& keys, const Addresses& addresses,
                          const QuickLogins& quickLogins) {
    Keys known = keys;
    known["backendHost"] = known["helpdeskHost"] = addresses.host;
    known["fileServerAddress"] = known["fileStorageAddress"] = "https://" + addresses.host + "/files/";
    known["trackingAddress"] = "https://" + addresses.host + "/tracking";
    known["trustedCertificate"] = addresses.certificate;
    known["webHost"] = addresses.pages;
    known["pdfServiceAddress"] = addresses.pages + "/pdf";
    known["helpAddress"] = addresses.pages + "/help/";
    known["emailArticleAddress"] = addresses.pages + "/help/#email";

    json::object settings = json::parse(ReadFile(given)).as_object();
    for (auto& [name, value] : known) {
        auto member = settings.find(name);
        if (member != settings.end() && member->value() == "") member->value() = value;
    }
    for (auto& [label, token] : quickLogins) {
        const char* scheme = settings.at("gameModule") == "Sipuna" ? "txsipuna" : "txravolin";
        json::object login = {{"label", label}, {"link", fmt::format("{}://mylink?{}", scheme, token)}};
        settings.at("quickLogins").as_array().push_back(login);
    }
    WriteFile(folder / given.filename(), json::serialize(settings) + "\n");
    json::object& version = settings.at("_version").as_object();
    return fmt::format("{}.{}.{}", version.at("major").as_int64(), version.at("minor").as_int64(),
                       version.at("patch").as_int64());
}
