/*
 * Starts the local service from the command line. ReadOptions turns the words into Options; Serve
 * prepares the data folder, takes the ports, opens the store, completes the settings files and
 * hands the service to the transport. The steps feed each other: the ports go into the addresses,
 * and the addresses, keys and sample logins into the settings. Exceptions from these steps reach
 * main, which prints them and ends with 1.
 */
#include "certificate.h"
#include "files.h"
#include "samples.h"
#include "transport.h"
#include <fmt/core.h>
#include <sys/stat.h>

constexpr const char* usage = R"(service --data DIR [--port N] [--samples] [--settings FILE...]

Answers like the app's backend, file server, tracking endpoint, report service and helpdesk, on this machine only.

  --data DIR         where everything is kept; made at the first start
  --port N           for HTTPS, and N + 1 for the pages; 0 takes free ones (8443)
  --samples          makes accounts to try the app with, unless they are there
  --settings FILE... the build settings to complete for this service (settings/math.json settings/reading.json).
                     The completed files lie in DIR/settings, for the app's --settings
)";

struct Options {
    std::filesystem::path data;
    int port = 8443;
    bool samples = false;
    std::vector<std::filesystem::path> settings;
};

// Throws the usage text for an unknown word, a missing value or a missing --data. `settings` is
// never empty afterwards, which Serve relies on when it takes the first.
static Options ReadOptions(const std::vector<std::string>& words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); i++) {
        if (words[i] == "--data" && i + 1 < words.size()) options.data = words[++i];
        else if (words[i] == "--port" && i + 1 < words.size()) options.port = std::stoi(words[++i]);
        else if (words[i] == "--samples") options.samples = true;
        else if (words[i] == "--settings")
            while (i + 1 < words.size() && !words[i + 1].starts_with("--")) options.settings.emplace_back(words[++i]);
        else throw std::invalid_argument(usage);
    }
    if (options.data.empty()) throw std::invalid_argument(usage);
    if (options.settings.empty()) options.settings = {"settings/math.json", "settings/reading.json"};
    return options;
}

/// What the file server gives until somebody puts other files there.
static void WriteSharedFile(const std::filesystem::path& file, std::string_view text) {
    // A file from an earlier start keeps its text; deleting it brings this one back at the next
    // start.
    if (exists(file)) return;
    create_directories(file.parent_path());
    WriteFile(file, text);
}

static void Serve(const Options& options) {
    umask(077);  // tokens and keys lie here
    create_directories(options.data / "settings");
    MakeCertificate(options.data / "certificate.pem", options.data / "certificate.key");
    // Comes before the addresses, because with port 0 the real ports are known only from here on.
    Transport transport(options.data, options.port);
    Service service{options.data, Store(options.data / "service.db")};
    service.keys = LoadKeys(service.store);
    service.addresses = {fmt::format("127.0.0.1:{}", transport.Port()),
                         fmt::format("http://127.0.0.1:{}", transport.PagesPort()),
                         absolute(options.data / "certificate.pem")};

    // The access code and the address for the samples come from the first settings file alone.
    service.accessCode = ReadSetting(options.settings[0], "accessCode");
    QuickLogins samples;
    if (options.samples) samples = MakeSamples(service, ReadSetting(options.settings[0], "storeReviewEmail"));

    // The version of the last file goes into the shared files below.
    std::string version;
    for (auto& file : options.settings)
        version = WriteSettings(file, options.data / "settings", service.keys, service.addresses, samples);
    std::filesystem::path files = options.data / "files/app";
    WriteSharedFile(files / "onlinecheck/check.txt", service.keys["onlineCheckWord"]);
    // `{0}` puts the one version in four places; the doubled braces come out single.
    WriteSharedFile(
        files / "versioncheck/version.json",
        fmt::format(
            R"({{"RavolinVersionIos":"{0}","RavolinVersionAndroid":"{0}","SipunaVersionIos":"{0}","SipunaVersionAndroid":"{0}","ServerOffline":false}})",
            version));
    WriteSharedFile(
        files / "servertoggles/servertoggles.json",
        R"({"connectionCodeIos":true,"connectionCodeAndroid":true,"blockTestsForSchoolSubusersInSchoolmode":false})");
    WriteSharedFile(files / "replaced_scenes/replacedscenes.json", R"({"replacedScenes":[]})");
    WriteSharedFile(files / "language_replacements" / version / "info.txt", "");

    fmt::print("ready: https://{} for the app, {} for browsers, settings in {}\n", service.addresses.host,
               service.addresses.pages, (options.data / "settings").string());
    // Into a pipe stdout is buffered, so whoever waits there for the ready line might otherwise
    // not see it yet.
    std::fflush(stdout);
    transport.Run(service);
}

int main(int count, char** words) {
    try {
        Serve(ReadOptions({words + 1, words + count}));
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
