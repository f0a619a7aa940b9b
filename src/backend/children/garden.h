#pragma once
#include "backend/waiting/versions.h"
#include "engine/tasks/task.h"

class Subuser;

/// The garden that a child builds from its coins: a text that only the coin game understands. All that counts here is
/// that "#" stands between its pages and ";" between its places, each of which begins with its name:
///
///     Grass 23,Plant 301,243,44,0,256;Grass 01,,,,,;#Grass 23,,,,,;
///
/// At the backend each page has one more entry. It tells whose changes the garden holds, and the digest of the text
/// that they make: "saves a3f9k2 1709625600 digest 9f86d0…;". No garden shows it, and the former app leaves it out of
/// the page that it has changed.
class Garden {
public:
    explicit Garden(Subuser& subuser) : subuser(subuser) {}
    Garden(const Garden&) = delete;

    std::string data;

    TaskOf<bool> Load();
    TaskOf<bool> Save();  // goes on when the scene that waits for it ends

    /// Two devices have changed a garden: what was planted on either stands there. Where both did, `theirs` stays.
    static std::string Join(const std::string& known, const std::string& ours, const std::string& theirs);
    static std::string Differing(const std::string& garden, const std::string& other);
    static constexpr Versions::Rules rules{.Join = Join, .Differing = Differing, .mayReturn = true};

    static Version Read(std::string text);
    static std::string Text(const Version& garden);

private:
    Subuser& subuser;
};
