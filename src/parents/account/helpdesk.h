#pragma once
#include "engine/tasks/task.h"
#include <string>

/// The helpdesk, which takes one ticket at a time. The build settings say where it is, and how the app signs.
struct TxZendesk {
    static Task SendToZendesk(std::string subject, std::string body);

    static inline bool hasError = false;  // the last ticket was not taken
    static inline std::string errorText;
};
