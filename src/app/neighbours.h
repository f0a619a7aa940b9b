#pragma once
#include <functional>
#include <optional>
#include <string>
#include <utility>

/// What the app shell asks of those who stand on it, and whom it does not know: the children of the account, the
/// catalogue of games, the story. Each of them fills in its answers when it begins; until then there is no child, no
/// game and no story.
struct Neighbours {
    // the account
    std::function<std::optional<std::string>()> childName;              // of the active child, else of the first
    std::function<std::optional<int>()> childIcon;                      // of the active child
    std::function<bool()> childIsSchoolManaged = [] { return false; };  // the active child
    std::function<bool()> isParentDemo = [] {
        return false;
    };  // parents try the games: nobody's levels and results count
    std::function<bool()> needsFirstChild = [] { return false; };  // there is none yet, and no school that brings them

    // the story
    std::function<bool()> showsStory = [] { return false; };                // around a day's games
    std::function<std::pair<std::string, std::string>()> cutscenesOfToday;  // scenes: before and after the games
    std::function<void(const std::string& cutscene)> panelCutscene = [](auto&) {};  // is to be shown by the next scene
};
inline Neighbours neighbours;
