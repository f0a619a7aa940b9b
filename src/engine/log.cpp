/*
 * Passes each message to the newest installed handler, or prints it to standard output when there
 * is none. Handlers form a chain through `former`, and the base versions of their methods hand a
 * message on to the one before, down to printing. An override that does not call its base
 * therefore ends the chain there.
 */
#include "engine/log.h"
#include <cstdio>

namespace {

LogHandler* newest = nullptr;  // each handler knows the one before it

void Print(LogKind kind, std::string_view context, std::string_view text) {
    std::string line;
    if (kind == LogKind::Warning) line = "[Warning] ";
    if (kind == LogKind::Error) line = "[Error] ";
    if (kind == LogKind::Exception) line = "[Exception] ";
    if (!context.empty()) line.append(context).append(": ");
    line.append(text).append("\n");
    std::fwrite(line.data(), 1, line.size(), stdout);
    std::fflush(stdout);
}

/// What comes from outside may be of any length, and the log is sent along with support requests.
std::string_view Cut(std::string_view text) {
    constexpr int mostCharacters = 2000;
    int characters = 0;
    for (size_t at = 0; at < text.size(); at++) {
        // In UTF-8 the bytes after a character's first have the form 10xxxxxx, so only first bytes
        // count and the cut falls between characters.
        bool beginsCharacter = (text[at] & 0xC0) != 0x80;
        if (beginsCharacter && ++characters > mostCharacters) return text.substr(0, at);
    }
    // A character takes at most 4 bytes, so valid text that gets here is not shortened.
    return text.substr(0, 4 * mostCharacters);  // also when it is no UTF-8
}

/// Runs `tell` with the newest handler. Falls back to printing when a handler fails or logs without end.
template <class Tell> void Send(LogKind kind, std::string_view context, std::string_view text, Tell tell) noexcept {
    // A handler that logs comes back in here. Nine levels reach the handler, the tenth prints,
    // which ends the recursion.
    static int depth = 0;
    ++depth;
    try {
        if (newest && depth < 10) tell(*newest);
        else Print(kind, context, text);
    } catch (...) {
        Print(LogKind::Error, "", "a log handler failed at this line:");
        Print(kind, context, text);
    }
    --depth;
}

}  // namespace

void Log(std::string_view text) { LogAbout("", LogKind::Log, text); }
void LogWarning(std::string_view text) { LogAbout("", LogKind::Warning, text); }
void LogError(std::string_view text) { LogAbout("", LogKind::Error, text); }

void LogAbout(std::string_view context, LogKind kind, std::string_view text) {
    text = Cut(text);
    Send(kind, context, text, [&](LogHandler& handler) { handler.LogFormat(kind, context, std::string(text)); });
}

void LogException(const std::exception& error, std::string_view stack, std::string_view context) {
    std::string_view message = Cut(error.what());
    Send(LogKind::Exception, context, message,
         [&](LogHandler& handler) { handler.LogException(std::string(message), std::string(stack), context); });
}

void LogHandler::Install() {
    // Installing twice would otherwise make the handler its own `former`, and passing on would
    // never end.
    Remove();
    former = newest;
    newest = this;
}

LogHandler::~LogHandler() { Remove(); }

void LogHandler::Remove() {
    // `link` points at the pointer that leads to a handler, so the newest and those further down
    // are unlinked alike. One that is not installed is not found, and nothing happens.
    for (LogHandler** link = &newest; *link; link = &(*link)->former)
        if (*link == this) {
            *link = former;
            return;
        }
}

void LogHandler::LogFormat(LogKind kind, std::string_view context, const std::string& text) {
    if (former) former->LogFormat(kind, context, text);
    else Print(kind, context, text);
}

void LogHandler::LogException(const std::string& message, const std::string& stack, std::string_view context) {
    if (former) former->LogException(message, stack, context);
    else Print(LogKind::Exception, context, stack.empty() ? message : message + "\n" + stack);
}
