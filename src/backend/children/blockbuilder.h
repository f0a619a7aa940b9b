#pragma once
#include "engine/tasks/task.h"
#include <string>

class Subuser;

/// What a child has built from blocks: a text like the garden's.
class Blockbuilder {
public:
    explicit Blockbuilder(Subuser& subuser) : subuser(subuser) {}
    Blockbuilder(const Blockbuilder&) = delete;

    std::string data;

    TaskOf<bool> Load();
    TaskOf<bool> Save();

private:
    Subuser& subuser;
};
