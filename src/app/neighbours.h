#pragma once
#include <functional>
#include <optional>
#include <string>

/// What the app shell asks of those who stand on it, and whom it does not know. `app/start/` gives the answers.
struct Neighbours {
    struct Account {
        bool isDeveloper, hasDefaultType, isTherapist, isSchool, hasEmail;
    };

    std::function<std::optional<Account>()> account;        // none before the sign-in
    std::function<std::optional<std::string>()> childName;  // of the active child, else of the first
    std::function<std::optional<int>()> childIcon;          // of the active child
    std::function<bool()> needsFirstChild;                  // there is none yet, and no school that brings them
    std::function<void(const std::string& cutscene)> panelCutscene;  // is to be shown by the next scene
};
extern Neighbours neighbours;
