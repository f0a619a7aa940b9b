/*
 * Keeps a copy of each message that isn't plain log output, one to a line, and passes everything
 * on to the base handler.
 */
#pragma once
#include "engine/log.h"

/// Warnings and errors.
struct Troubles : LogHandler {
    Troubles() { Install(); }
    void LogFormat(LogKind kind, std::string_view context, const std::string& text) override {
        if (kind != LogKind::Log) told += text + "\n";
        LogHandler::LogFormat(kind, context, text);
    }
    void LogException(const std::string& message, const std::string& stack, std::string_view context) override {
        told += message + "\n";
        LogHandler::LogException(message, stack, context);
    }
    // Grows as long as the object lives.
    std::string told;
};
