#pragma once
#include <boost/json.hpp>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <string>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

/// The real service as a program of its own, in a folder of its own; both go with this object.
///     RunningService service;
///     ... --settings service.SettingsFile()
class RunningService {
public:
    RunningService() {
        std::string name = std::filesystem::temp_directory_path() / "service-XXXXXX";
        if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the service");
        folder = name;
        Start();
    }
    ~RunningService() {
        Kill();
        std::filesystem::remove_all(folder);
    }
    RunningService(const RunningService&) = delete;

    /// Without a warning, as when the plug is pulled.
    void Kill() {
        if (process > 0) {
            kill(process, SIGKILL);
            waitpid(process, nullptr, 0);
        }
        process = 0;
    }

    /// Again, at the same addresses and with what it had stored.
    void Start() {
        // The program lies beside the test's, the settings where the sources are.
        std::filesystem::path programs = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        std::filesystem::path sources = (programs / __FILE__).parent_path() / "../..";
        std::string program = programs / "service", math = sources / "settings/math.json",
                    reading = sources / "settings/reading.json";
        std::string data = folder, port = std::to_string(this->port);

        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe to the service");
        process = fork();
        if (process == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);  // never outlives the tests
            dup2(ends[1], STDOUT_FILENO);
            execl(program.c_str(), "service", "--data", data.c_str(), "--port", port.c_str(), "--settings",
                  math.c_str(), reading.c_str(), nullptr);
            _exit(1);
        }
        close(ends[1]);
        std::string line;
        for (char character; read(ends[0], &character, 1) == 1 && character != '\n';) line += character;
        close(ends[0]);
        if (!line.starts_with("ready:")) throw std::runtime_error("the service doesn't start: " + line);
        std::string host = Setting("backendHost");
        this->port = std::stoi(host.substr(host.find(':') + 1));
    }

    std::string SettingsFile(const std::string& edition = "math") const {
        return folder / "settings" / (edition + ".json");
    }
    std::string Setting(const std::string& name) const {
        std::ifstream file(SettingsFile());
        std::string text(std::istreambuf_iterator<char>(file), {});
        return std::string(boost::json::parse(text).at(name).as_string());
    }

    std::filesystem::path folder;

private:
    pid_t process = 0;
    int port = 0;
};
