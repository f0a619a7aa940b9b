#pragma once
#include "engine/log.h"
#include "engine/scene/event.h"
#include <deque>

/// Hears every line of the log: keeps the newest for requests to the helpdesk, tells them to whoever shows them, and
/// reports exceptions to the tracking.
class VelmorLogHandler : public LogHandler {
public:
    /// From now on. Doing it again changes nothing.
    static void Install();

    static inline bool enableStandartDebugLog = true;  // the lines are also printed
    static inline bool enableLogToList = true;         // the newest are kept
    static inline Event<const std::string&> OnLogMessage, OnException;

    /// The kept lines, the newest first.
    static std::string GetLogReport();

private:
    void LogFormat(LogKind kind, std::string_view context, const std::string& text) override;
    void LogException(const std::string& message, const std::string& stack, std::string_view context) override;

    static inline std::deque<std::string> logs;
    std::string lastException;
    int exceptionsLogged = 0;
};
