/*
 * Turns the text of a story script into lists of commands by step and runs them. The constructor
 * reads line by line: a heading chooses the steps, and indented lines add to the same ones.
 * Mistakes are logged with their line and reading goes on; Run does the same for commands that
 * Execute refuses.
 */
#include "story/steps/steps.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "story/steps/commands.h"
#include "story/steps/words.h"
#include <algorithm>
#include <stdexcept>

using namespace story::steps;

namespace {

/// "2, 4-6" is 2, 4, 5, 6.
std::vector<int> Numbers(const std::string& heading) {
    std::vector<int> numbers;
    for (const std::string& part : Split(heading, ',')) {
        auto ends = Split(part, '-');
        // A part without "-" has a single piece, so "4" is both first and last. "6-4" gives no
        // step.
        auto first = ReadInt(ends.front()), last = ReadInt(ends.back());
        if (!first || !last) Refuse("'" + part + "' is no number of a step");
        for (int step = *first; step <= *last; step++) numbers.push_back(step);
    }
    return numbers;
}

/// Texts in quotes may hold a ";".
std::vector<std::string> CommandsIn(const std::string& line) {
    std::vector<std::string> commands{""};
    bool quoted = false;
    for (char each : line) {
        quoted ^= each == '"';
        if (each == ';' && !quoted) commands.emplace_back();
        else commands.back() += each;
    }
    for (std::string& each : commands) each = Trim(each);
    // A ";" at the end of a line leaves an empty command behind.
    std::erase(commands, "");
    return commands;
}

}  // namespace

StorySteps::StorySteps(std::string ofScene, const std::string& text) : name(std::move(ofScene)) {
    std::vector<Command> others;
    std::vector<std::vector<Command>*> begun;  // the steps that the line belongs to
    int number = 0;
    for (std::string line : Split(text, '\n')) {
        number++;
        // Without "//" find gives npos, and min keeps the whole line.
        line.resize(std::min(line.find("//"), line.size()));
        if (Trim(line).empty()) continue;
        try {
            if (line[0] != ' ') {
                std::string heading = line.substr(0, line.find(':'));
                line.erase(0, heading.size() + 1);
                // Emptied before Numbers can refuse, so that lines below an unreadable heading
                // don't end up in the step before.
                begun.clear();
                if (heading == "others") begun.push_back(&others);
                else
                    for (int step : Numbers(heading)) {
                        if (steps.contains(step)) Refuse(fmt::format("step {} stands there twice", step));
                        begun.push_back(&steps[step]);
                    }
            }
            // Below the heading "2, 4-6" each command goes to four steps.
            for (const std::string& command : CommandsIn(line))
                for (auto* step : begun) step->push_back({number, command});
        } catch (const std::invalid_argument& mistake) {
            LogError("{}, line {}: {}", name, number, mistake.what());
        }
    }
    for (int step = First(); step < Last(); step++) {
        if (steps.contains(step)) continue;
        if (others.empty()) LogError("{}: step {} is missing", name, step);
        // A gap gets a copy of "others". If that is empty, the step still exists, so Run finds it
        // and does nothing.
        steps[step] = others;
    }
}

void StorySteps::Run(int step, TxCutscene& scene) const {
    for (const Command& command : steps.at(step)) {
        // Caught for each command, so a refused one doesn't keep the rest of the step from
        // running.
        try {
            Execute(command.text, scene);
        } catch (const std::invalid_argument& mistake) {
            LogError("{}, line {}: '{}': {}", name, command.line, command.text, mistake.what());
        }
    }
}
