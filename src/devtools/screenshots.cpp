#include "app/scenes/scene_loader.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/clock.h"
#include "engine/data/text.h"
#include "engine/drawing/screen.h"
#include "engine/input/script.h"
#include "engine/log.h"
#include "engine/scene/scene_file.h"
#include "flow/data_save.h"
#include "flow/game_catalogue.h"
#include "framework/player.h"
#include "parents/app_menu.h"
#include <filesystem>

// The script step behind `tools/screenshots`:
//
//     screenshots FOLDER [SCENE...]
//                            the first child plays these games, or all of the edition, up to their second task; their
//                            pictures go below the folder, where the catalogue wants them

namespace {

/// Until the player's hand moves for the second task: it is all there then, and not answered yet.
Task UntilTask(Ref<Player> player) {
    constexpr double patience = 240;  // for games that judge only at their end
    auto hasAnswered = std::make_shared<bool>();
    TxDataSave::TaskJudged.Add(player.Get(), [hasAnswered](bool) { *hasAnswered = true; });
    double end = Clock::RealSeconds() + patience;
    auto isActing = [&] { return !player || player->GreatestSpeed() == 1; };
    player->Begin(100);
    co_await Until([&] { return !player || *hasAnswered || Clock::RealSeconds() > end; });
    co_await Until([&] { return !player || !isActing(); });
    co_await Until(isActing);
    if (player) player->Rest();
}

Task Photograph(std::filesystem::path folder, std::vector<std::string> scenes) {
    auto& loader = TxSceneLoader::instance();
    co_await Until([&] { return Scenes::ActiveName() == "TxMainMenu"; });
    co_await Seconds(1);
    TarnukAPI::Instance().Subusers->SelectActive(0);
    AppMenu::instance().object().Hide();
    for (auto& game : TxGames::GamesOfEdition()) {
        bool isWanted = scenes.empty() || std::ranges::count(scenes, game.sceneName);
        if (!isWanted || !SceneFile::HasScene(game.sceneName)) continue;
        loader.PopulateScenes({game.sceneName});
        loader.SceneEnded();
        co_await Until([&] { return !loader.IsInTransition(); });
        co_await UntilTask(Scenes::First<Player>());

        std::filesystem::path file = folder / game.screenshotPathForStreamingAssets;
        create_directories(file.parent_path());
        Screen::Save(file);
        Log("Screenshot: {}", file.string());
    }
}

Scripts::Work TakeScreenshots(const std::string& words) {
    auto parts = Split(words, ' ', EmptyParts::Drop);
    if (parts.empty()) throw std::invalid_argument("into which folder?");
    return [=, task = std::optional<TaskHandle>()]() mutable {
        if (!task) task = TarnukAPI::Instance().Start(Photograph(parts[0], {parts.begin() + 1, parts.end()}));
        return task->IsRunning() ? "the games are played" : "";
    };
}

[[maybe_unused]] const bool taught = (Scripts::Teach("screenshots", TakeScreenshots, true), true);

}  // namespace
