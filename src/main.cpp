/*
 * Turns the command line into Options and runs the app with them. ReadOptions goes through the
 * words in order and hands back a sentence about the first mistake, which main prints with the
 * usage text before it leaves with 2. Otherwise main fills the gaps the options left, then begins,
 * runs and ends the app and hands on the code of App::Run. If the beginning throws, it leaves with
 * 1.
 */
#include "app/settings/build_settings.h"
#include "engine/app.h"
#include "engine/drawing/card_painter.h"
#include "engine/input/script.h"
#include "engine/storage/files.h"
#include <SDL_main.h>  // Android calls `main` through it
#include <algorithm>
#include <fmt/core.h>
#include <map>

namespace {

constexpr const char* usage = R"(training [OPTION...]
  --scene [NAME]     start in that scene; without a name in the developers' one
  --settings FILE    the build settings: edition, services, keys
  --data DIR         the folder for everything that outlives a run
  --content DIR      the content; usually beside the program
  --script FILE      act like a person, one step a line
  --headless         no window, no sound, simulated clock
  --record FILE.wav  what would be heard in a headless run
  --size WxH         of the window
  --painter WHICH    card or software; usually the graphics card where there is one
  --link ADDRESS     as if the app was opened by that link
  --autopilot SPEED  plays all scenes by itself, 1 to 100 times as fast, and shows what went wrong
)";

std::string autopilot;  // how fast; none: a person plays

/// Tells what is wrong with the command line, or nothing.
std::string ReadOptions(int count, char** words, Options& options) {
    std::string painter;
    // The options that take one text, with the place it goes to. Another one of this kind needs an
    // entry here and a line in the usage text.
    const std::map<std::string_view, std::string*> texts{
        {"--scene", &options.scene},     {"--settings", &options.settings}, {"--data", &options.data},
        {"--content", &options.content}, {"--script", &options.script},     {"--link", &options.link},
        {"--record", &options.record},   {"--autopilot", &autopilot},       {"--painter", &painter},
    };
    for (int i = 1; i < count; i++) {
        std::string_view word = words[i];
        if (word == "--headless") {
            options.headless = true;
            continue;
        }
        if (!texts.contains(word) && word != "--size") return fmt::format("There is no option {}.", word);
        // With "--scene --headless" the scene is Showcase, and the next round still reads
        // --headless, because i stays where it is.
        if (word == "--scene" && (i + 1 == count || std::string_view(words[i + 1]).starts_with("--"))) {
            options.scene = "Showcase";
            continue;
        }
        // Moves on to the value, so that the loop doesn't take it for an option. If --data is the
        // last word, i reaches count and the message follows.
        if (++i == count) return fmt::format("{} needs a value.", word);
        // For --size both numbers must be there and be at least 1: 1280x720 passes, 1280 alone or
        // 0x720 is refused.
        if (word != "--size") *texts.at(word) = words[i];
        else if (std::sscanf(words[i], "%dx%d", &options.width, &options.height) != 2 || options.width < 1 ||
                 options.height < 1)
            return "The size is told like 1280x720.";
    }
    // Without --painter, isWanted keeps the value it has.
    if (painter == "card" || painter == "software") CardPainter::isWanted = painter == "card";
    else if (!painter.empty()) return "The painter is card or software.";
    try {
        if (!autopilot.empty()) Scripts::Begin("autopilot " + autopilot, "--autopilot");
    } catch (const std::exception& error) {
        return error.what();
    }
    return {};
}

}  // namespace

int main(int count, char** words) {
    // Comes before the options are read, so --help also works beside words that ReadOptions would
    // refuse.
    if (std::ranges::any_of(words + 1, words + count, [](std::string_view word) { return word == "--help"; })) {
        fmt::print("{}", usage);
        return 0;
    }
    Options options;
    if (std::string mistake = ReadOptions(count, words, options); !mistake.empty()) {
        fmt::print(stderr, "{}\n\n{}", mistake, usage);
        return 2;
    }
    if (options.content.empty()) options.content = ProgramFolder() + "content";
    if (options.scene.empty()) options.scene = "TxStartup";
    // Must come before the edition is asked for below, since the settings file says which edition
    // this is.
    if (!options.settings.empty()) VelmorSettings::Use(options.settings);
    bool reading = TxGameModuleManager::gameModule() != VelmorSettings::GameModule::Ravolin;
    options.title = TxGameModuleManager::Name();
    options.icon = options.content + "/files/tx/icon.png";
    // A folder for each of the two subjects, so that their data stay apart on one computer.
    if (options.data.empty()) options.data = DesktopDataFolder(reading ? "training/reading" : "training/math");
    try {
        App::Begin(options);
    } catch (const std::exception& error) {
        fmt::print(stderr, "The app can't begin: {}\n", error.what());
        return 1;
    }
    int code = App::Run();
    App::End();
    return code;
}
