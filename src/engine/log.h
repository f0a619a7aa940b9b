#pragma once
#include <exception>
#include <fmt/core.h>
#include <string>
#include <string_view>

/// The log of the whole program. Lines go through a chain of handlers; the last one prints to standard output.
/// No password, token or PIN may enter a line: the lines are sent along with support requests.

enum class LogKind { Log, Warning, Error, Exception };

/// Writes a text as it stands. Texts may hold rich tags such as "<color=red>".
void Log(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

/// Fills "{}" in the format with the values that follow.
template <class First, class... More>
void Log(fmt::format_string<First, More...> format, First&& first, More&&... more) {
    Log(std::string_view(fmt::format(format, std::forward<First>(first), std::forward<More>(more)...)));
}
template <class First, class... More>
void LogWarning(fmt::format_string<First, More...> format, First&& first, More&&... more) {
    LogWarning(std::string_view(fmt::format(format, std::forward<First>(first), std::forward<More>(more)...)));
}
template <class First, class... More>
void LogError(fmt::format_string<First, More...> format, First&& first, More&&... more) {
    LogError(std::string_view(fmt::format(format, std::forward<First>(first), std::forward<More>(more)...)));
}

/// Logs an error that nobody caught. `stack` tells where it happened, `context` names the object that it happened to.
void LogException(const std::exception& error, std::string_view stack = {}, std::string_view context = {});

/// The same for an object's line: handlers get the object's name beside the text.
void LogAbout(std::string_view context, LogKind kind, std::string_view text);

/// Sees every line on its way. A new handler stands before all others and hands on what it got by calling the
/// base operation; its destructor takes it out of the chain. What a handler throws goes no further than the log.
class LogHandler {
public:
    LogHandler() = default;
    LogHandler(const LogHandler&) = delete;
    LogHandler& operator=(const LogHandler&) = delete;
    virtual ~LogHandler();

    /// From now on every line comes here first.
    void Install();

    virtual void LogFormat(LogKind kind, std::string_view context, const std::string& text);
    virtual void LogException(const std::string& message, const std::string& stack, std::string_view context);

private:
    void Remove();

    LogHandler* former = nullptr;
};
