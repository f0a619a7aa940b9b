/*
 * Fills a debug panel with text and answers its buttons. A task started with the panel redraws
 * about ten times a second: general lines come first, then those of whichever block controller the
 * scene has, then the last lines that a game sent. Games reach the panel through a static function
 * and `instance`, and what they sent stays in `lastContent` until they send again. A change of
 * level goes to the block controller, and the scene is then loaded anew.
 */
#include "framework/debug_control.h"
#include "app/resources/asset_bundle.h"
#include "app/scenes/scene_loader.h"
#include "app/utility.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/clock.h"
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"
#include "engine/scene/scene_file.h"
#include "flow/game_catalogue.h"
#include "framework/levels/math_level_controller.h"
#include "framework/loops/reading_game.h"
#include <algorithm>

COMPONENT(TxDebugControl)
COMPONENT(DebugMode)

namespace {

constexpr float lineHeight = 30;

// Without a client everybody counts as a developer. With one, a parent demo does not; otherwise
// either nobody is logged in, or the active child must carry the developer mark.
bool IsForDevelopers() {
    TarnukAPI* client = TarnukAPI::IfThere();
    if (!client) return true;
    Subuser* child = Subusers::ActiveChild();
    return !client->isParentDemo && (!client->LoggedIn() || (child && child->developer));
}

// Minutes start again after an hour: 3725 seconds give 62 minutes, 62 % 60 is 2, and the text is
// "2:05".
std::string MinutesAndSeconds(int seconds) { return fmt::format("{}:{:02}", seconds / 60 % 60, seconds % 60); }
// Rounds down, so 2 of 3 are 66. A whole of 0 gives 0 instead of a division by zero, as in the
// first trial of a block, when nothing has been played.
int Percent(int part, int whole) { return whole > 0 ? 100 * part / whole : 0; }
std::string OutOf(int part, int whole) { return fmt::format("{} / {}", part, whole); }
std::string WinsOf(int wins, int played) { return fmt::format("{} ({}%)", OutOf(wins, played), Percent(wins, played)); }

std::string LevelText(int level) {
    const TxGamesDefinition* game = TxGames::GetCurrentSceneGameDefinition();
    // Levels count from 0 in the controllers and from 1 on the panel: level 4 is shown as 5.
    return fmt::format("{} / {}", level + 1, game ? fmt::to_string(game->maxLevel) : "?");
}

TxDebugControl::Lines LinesOf(Blockcontroller& levels) {
    return {
        {"Training Level", LevelText(levels.m_level())},
        {"Taskblock", levels.m_blockCounter},
        {"Trial", OutOf(levels.m_blockPosition, levels.m_blockSize)},
        {"Wins", WinsOf(levels.m_playerWinsThisBlock, levels.m_blockPosition - 1)},
        {"Wins last", Percent(levels.m_playerWinsLastBlock, levels.m_blockSize)},
    };
}

TxDebugControl::Lines LinesOf(const TxsBlockController& levels) {
    return {
        {"Training Level", LevelText(levels.CurrentLevel())},
        {"Taskblock", levels.BlockCount() + 1},
        {"Trial", OutOf(levels.TaskCount() + 1, levels.tasksPerBlock)},
        {"Wins", WinsOf(levels.CorrectChoices(), levels.CorrectChoices() + levels.WrongChoices())},
    };
}

}  // namespace

void DebugMode::BringPanel() {
    constexpr const char* panel = "TxDebugControl";
    // Hidden panels are searched too, because a panel hides itself from those who are no
    // developers and would otherwise be copied again. The search goes by name, so the copy must
    // bear it.
    if (!Scenes::Find(panel, Hidden::Included) && SceneFile::HasTemplate(panel)) CopyTemplate(panel).name = panel;
}

void TxDebugControl::Created() {
    if (!instance) instance = this;
    // Hiding also makes `UpdateTxDebugControl` drop what the games send.
    if (!IsForDevelopers()) object().Hide();
}

void TxDebugControl::Started() {
    txrBlockcontroller = Scenes::First<Blockcontroller>();
    Start(Refresh());
}

void TxDebugControl::Destroyed() {
    // The speed is not the panel's own: without this, a faster game would outlast the panel that
    // set it.
    if (timeScaleSpeed != 1) TxUtility::SetTimeScaleAndAudioPitches(1);
}

// ---- the lines

void TxDebugControl::UpdateTxDebugControl(Lines content) {
    if (!instance || !instance->object().IsShown()) return;
    instance->lastContent = std::move(content);
    instance->ShowLines();
}

Task TxDebugControl::Refresh() {
    // Draws before it waits, so the panel is filled as soon as the task starts.
    for (;; co_await Seconds(0.1f)) ShowLines();
}

TxDebugControl::Lines TxDebugControl::DefaultLines() const {
    float frameTime = Clock::MovingFrameTime();
    Lines lines{
        {"Scene", Scenes::ActiveName()},
        {"Fps", fmt::format("{:02.0f}", frameTime > 0 ? 1 / frameTime : 0)},
        {"Time", MinutesAndSeconds(int(Scenes::Seconds()))},
    };
    // Only the first standing game is asked. Time that has run below zero is shown as 0:00.
    if (auto& games = Scenes::Standing<TxGameBase>(); !games.empty() && games[0]->UsesGameTime())
        lines.push_back({"GameTime", MinutesAndSeconds(std::max(0, int(games[0]->GameTimeLeft())))});
    Lines more;
    // A `Blockcontroller` in the scene goes before the `TxsBlockController`; `OnLevelChange` keeps
    // the same order, so the buttons change the level that is shown here.
    if (txrBlockcontroller) more = LinesOf(*txrBlockcontroller);
    else if (TxsBlockController::instance) more = LinesOf(*TxsBlockController::instance);
    std::ranges::move(more, std::back_inserter(lines));
    return lines;
}

void TxDebugControl::ShowLines() {
    Lines lines = DefaultLines();
    // An empty pair makes a blank row between the general lines and those of the game.
    if (!lastContent.empty()) lines.push_back({"", ""});
    lines.insert(lines.end(), lastContent.begin(), lastContent.end());
    // Each line adds one line break to both columns, which keeps a name beside its value. This
    // holds only while no name or value contains a line break itself.
    std::string left, right;
    for (const DebugInfoLine& line : lines) {
        left += line.leftText + "\n";
        right += line.rightText + "\n";
    }
    leftText->Words(left);
    rightText->Words(right);
    // The height follows the number of rows, the blank one included: 8 rows of 30 make 240.
    object().Child(0)->Need<Rectangle>().Height(lineHeight * float(lines.size()));
}

// ---- the buttons

void TxDebugControl::SetTimeScale() {
    constexpr int fastest = 32;
    // At 16 the test still passes and gives 32; at 32 it fails and the speed is 1 again.
    timeScaleSpeed = timeScaleSpeed < fastest ? 2 * timeScaleSpeed : 1;
    TxUtility::SetTimeScaleAndAudioPitches(float(timeScaleSpeed));
    buttonSpeedText->Words(fmt::format("Speed {}x", timeScaleSpeed));
}

void TxDebugControl::OnLevelChange(int amount) {
    // The second kind of controller is only told up or down, so nothing but a single step is
    // taken. Other amounts, 0 included, do not even reload the scene.
    if (std::abs(amount) != 1) return;
    if (txrBlockcontroller) txrBlockcontroller->m_level(txrBlockcontroller->m_level() + amount);
    else if (auto& levels = TxsBlockController::instance) amount > 0 ? levels->LevelUp() : levels->LevelDown();
    OnReloadGame();
}

void TxDebugControl::OnSkipGame() {
    if (TxSceneLoader::instance().IsInTransition()) return;  // a second press would send the results again
    Object* hud = Scenes::Find("UI_CONTROL");
    // A scene without this object saves 0 coins. The data is saved before the scene is ended.
    TxGameManager::SaveData(hud ? hud->Need<UIControl>().p_coins() : 0);
    TxGameManager::EndScene();
}

void TxDebugControl::OnReloadGame() { TxAssetBundle::LoadScene(Scenes::ActiveName()); }

void TxDebugControl::OnToggleHidePanel() {
    constexpr int firstThatCounts = 5;
    CanvasGroup& group = Need<CanvasGroup>();
    // The counter is not set back: four presses do nothing, and from then on each one switches.
    // Only the opacity changes; the object itself is not hidden.
    if (++hideToggleCounter >= firstThatCounts) group.Opacity(group.Opacity() == 1 ? 0 : 1);
}
