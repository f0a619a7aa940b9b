#pragma once
#include <map>
#include <string>
#include <vector>

class TxCutscene;

/// The steps of a story scene as people write them, in `content/cutscenes/steps/NAME.txt`: numbers, each with its
/// commands. `content/README.md` tells how they are written and what all commands do.
class StorySteps {
public:
    /// Steps that are missing or stand there twice are logged.
    StorySteps(std::string ofScene, const std::string& text);

    int First() const { return steps.empty() ? 0 : steps.begin()->first; }
    int Last() const { return steps.empty() ? -1 : steps.rbegin()->first; }
    /// A command that makes no sense is logged and left out.
    void Run(int step, TxCutscene& scene) const;

private:
    struct Command {
        int line;
        std::string text;
    };
    std::string name;
    std::map<int, std::vector<Command>> steps;
};
