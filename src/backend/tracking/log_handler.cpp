#include "backend/tracking/log_handler.h"
#include "backend/tracking/tracking.h"

static constexpr size_t maximumLogSize = 200;
static constexpr int mostExceptions = 50;  // that are reported in a run

void VelmorLogHandler::Install() {
    static VelmorLogHandler handler;
    handler.LogHandler::Install();
}

std::string VelmorLogHandler::GetLogReport() {
    std::string report;
    for (auto line = logs.rbegin(); line != logs.rend(); ++line) report += *line + "\n";
    return report;
}

void VelmorLogHandler::LogFormat(LogKind kind, std::string_view context, const std::string& text) {
    if (enableStandartDebugLog) LogHandler::LogFormat(kind, context, text);
    if (enableLogToList) logs.push_back(text);
    if (logs.size() > maximumLogSize) logs.pop_front();
    OnLogMessage.Raise(text);
}

/// An error that returns in every frame is reported once.
void VelmorLogHandler::LogException(const std::string& message, const std::string& stack, std::string_view context) {
    OnException.Raise(message);
    LogHandler::LogException(message, stack, context);
    if (message + stack == lastException || exceptionsLogged == mostExceptions) return;
    lastException = message + stack;
    exceptionsLogged++;
    TobixTrackingFunctions::TrackException(message, stack);
    LogError("EXCEPTION LOGGED: {}", message);
}
