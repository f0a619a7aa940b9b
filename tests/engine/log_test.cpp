/*
 * Checks the chain of log handlers with small ones that write down, change, refuse or repeat what
 * they get. A handler joins by `Install`, the newest is asked first, and it passes a line on by
 * calling the LogHandler method it overrides. The Recorder is installed first and passes nothing
 * on, so it shows what came through all the others.
 */
#include "engine/log.h"

#include <doctest/doctest.h>
#include <memory>
#include <stdexcept>
#include <vector>

namespace {

struct Recorder : LogHandler {
    std::vector<std::string> lines;

    void LogFormat(LogKind kind, std::string_view context, const std::string& text) override {
        // An error "lost" about "Hud" becomes "2Hud|lost"; exceptions use "!" and "/" instead, so
        // the two sorts can't be mixed up.
        lines.push_back(std::to_string(static_cast<int>(kind)) + std::string(context) + "|" + text);
    }
    void LogException(const std::string& message, const std::string& stack, std::string_view context) override {
        lines.push_back(std::string(context) + "!" + message + "/" + stack);
    }
};

/// Answers every exception with an error line of its own, and fails when it is told to.
struct Reporter : LogHandler {
    bool fails = false;

    void LogFormat(LogKind kind, std::string_view context, const std::string& text) override {
        if (fails) throw std::runtime_error("no");
        LogHandler::LogFormat(kind, context, text + "+");
    }
    void LogException(const std::string& message, const std::string& stack, std::string_view context) override {
        LogHandler::LogException(message, stack, context);
        // Logs from within a handler. This line takes the whole way again, which is why it reaches
        // the recorder with a "+" of its own.
        LogError("EXCEPTION LOGGED: {}", message);
    }
};

}  // namespace

TEST_CASE("lines go through the handlers, the newest first, and leave out those that are gone") {
    Recorder recorder;
    recorder.Install();
    auto reporter = std::make_unique<Reporter>();
    reporter->Install();

    Log("as it stands: {}");
    LogWarning("{} of {}", 3, "4");
    LogAbout("Hud", LogKind::Error, "lost");
    LogException(std::runtime_error("broken"), "here", "Map");
    CHECK(recorder.lines == std::vector<std::string>{"0|as it stands: {}+", "1|3 of 4+", "2Hud|lost+",
                                                     "Map!broken/here", "2|EXCEPTION LOGGED: broken+"});
    recorder.lines.clear();

    reporter->fails = true;
    // The line that the reporter refuses never gets to the recorder: the list below holds only the
    // later one, without "+" as the reporter is gone by then.
    CHECK_NOTHROW(Log("a handler's fault stays with it"));
    reporter.reset();
    Log("still there");
    CHECK(recorder.lines == std::vector<std::string>{"0|still there"});
}

TEST_CASE("a handler that logs about every line comes to an end") {
    struct Endless : LogHandler {
        int calls = 0;
        void LogFormat(LogKind, std::string_view, const std::string& text) override {
            ++calls;
            // Calls the log again from inside its own handler. The test asks only that this
            // returns, not after how many rounds.
            Log(text);
        }
    } endless;
    endless.Install();
    Log("again");
    CHECK(endless.calls > 0);
}

TEST_CASE("a line is cut after 2,000 characters, between two of them") {
    Recorder recorder;
    recorder.Install();
    // These are 2,000 characters but 2,001 bytes in UTF-8, since "ä" takes two. A cut by bytes
    // would split it.
    std::string kept = std::string(1999, 'a') + "ä";
    Log(kept + "ö and megabytes more");
    LogException(std::runtime_error(kept + "!"));
    CHECK(recorder.lines == std::vector<std::string>{"0|" + kept, "!" + kept + "/"});
}
