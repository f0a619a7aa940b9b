#pragma once
#include "engine/tasks/task.h"
#include <string>

class Subuser;

/// The garden that a child builds from its coins: a text that only the coin game understands.
class Garden {
public:
    explicit Garden(Subuser& subuser) : subuser(subuser) {}
    Garden(const Garden&) = delete;

    std::string data;

    TaskOf<bool> Load();
    TaskOf<bool> Save();  // goes on when the scene that waits for it ends

private:
    Subuser& subuser;
};
