#pragma once
#include "backend/waiting/versions.h"
#include "engine/tasks/task.h"

class Subuser;

/// The garden that a child builds from its coins: a text that only the coin game understands. All that counts here is
/// that "#" stands between its pages and ";" between its places, each of which begins with its name:
///
///     Grass 23,Plant 301,243,44,0,256;Grass 01,,,,,;#Grass 23,,,,,;
class Garden {
public:
    explicit Garden(Subuser& subuser) : subuser(subuser) {}
    Garden(const Garden&) = delete;

    std::string data;

    TaskOf<bool> Load();
    TaskOf<bool> Save();  // goes on when the scene that waits for it ends

    /// Two devices have changed a garden: what was planted on either stands there. Where both did, `theirs` stays.
    static std::string Join(const std::string& known, const std::string& ours, const std::string& theirs);
    static bool Knows(const std::string& before, const std::string& ours, const std::string& theirs);
    static constexpr Versions::Rules rules{Join, Knows};

private:
    Subuser& subuser;
};
