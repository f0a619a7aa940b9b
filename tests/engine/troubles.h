#pragma once
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include <functional>

/// Collects warnings and errors, or what else a test takes for trouble, each with its scene and moment.
struct Troubles : LogHandler {
    using Rule = std::function<bool(LogKind kind, const std::string& text)>;
    static bool IsWarningOrError(LogKind kind, const std::string&) { return kind != LogKind::Log; }
    static bool IsErrorOrMissing(LogKind kind, const std::string& text) {
        return kind == LogKind::Error || text.find("UNAVAILABLE") != text.npos;
    }

    explicit Troubles(Rule isTrouble = IsWarningOrError) : isTrouble(std::move(isTrouble)) { Install(); }

    std::string told;
    std::string doing;  // what the test has just done, if it likes to say

private:
    void LogFormat(LogKind kind, std::string_view context, const std::string& text) override {
        if (isTrouble(kind, text)) Add(text);
        LogHandler::LogFormat(kind, context, text);
    }
    void LogException(const std::string& message, const std::string& stack, std::string_view context) override {
        Add(std::string(context) + ": " + message);
        LogHandler::LogException(message, stack, context);
    }
    void Add(const std::string& text) {
        told += fmt::format("{} after {:.1f} s{}: {}\n", Scenes::ActiveName(), Scenes::Seconds(), doing, text);
    }

    Rule isTrouble;
};
