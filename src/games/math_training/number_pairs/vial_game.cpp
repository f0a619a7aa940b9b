/*
 * Runs the game in blocks of tasks that share a target: a partly filled vial slides in, and one of
 * the choices has to fill it. Round takes a number from the block, waits for the answer, plays the
 * pouring and the result, and saves the task. At a block's end DestroyOldBlock sends the task
 * vials away and renews the choices while Round goes on. target and vMode must be set before vials
 * are made, because MakeVial and ReFillRight work from them.
 */
#include "games/math_training/number_pairs/vial_game.h"
#include "engine/log.h"

COMPONENT(Game_9_zfr2)

using enum Vial::VialMode;

namespace {

// Seconds.
constexpr float afterTutorial = 1, slidesIn = 2, dotsFly = 3, showsResult = 3, blockLeaves = 4, betweenBlocks = 5;

// Levels count from 0 here, so 2 is the third level.
constexpr int firstLevelInFluid = 2, firstLevelSavedAsDigits = 3;

void DestroyAll(std::vector<Ref<Vial>>& vials) {
    for (auto& vial : std::exchange(vials, {})) Destroy(&vial->object());
}

}  // namespace

Game_9_zfr2::Game_9_zfr2()
    : NumberPairs({.music = 0.1f, .voice = "txr/games/game_9_zfr", .firstRoundAfter = 0, .completesTweens = false}, 0) {
}

void Game_9_zfr2::Begin() {
    SetTargetNumber(8);
    ReFillRight();
}

// ---- the tutorial

void Game_9_zfr2::PrepareExample(Lesson lesson) {
    vMode = lesson == Lesson::Again ? Fluid : Dots;
    ReFillRight();
}

void Game_9_zfr2::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    SetTargetNumber(10);
    vMode = Dots;
    DestroyAll(vialsLeft);
    DestroyAll(vialsRight);
}

// ---- a task

Task Game_9_zfr2::Round() {
    if (!std::exchange(hasBegun, true)) co_await Seconds(afterTutorial);  // that counts as game time here
    // The level is read between blocks, so a change within a block has no effect until its end.
    if (blocks.IsUsedUp()) taskLevel = m_block->m_level();
    bool isNewBlock = blocks.GenerateBlockIfNeccessary(taskLevel, GameTimeLeft());
    if (isNewBlock || vialsRight.empty()) {  // a tutorial in the middle of a block takes them away
        SetTargetNumber(blocks.Target());
        ReFillRight();
    }
    ShowNextVial(blocks.TakeNumber());
    co_await Seconds(slidesIn);

    co_await TakeAnswer();
    AnimateDots();
    // Longer than the 2 seconds after which Send repaints the task's vial, so the faces follow the
    // outcome.
    co_await Seconds(dotsFly);
    kitchen->ShowCalculation(number, target, int(vialsLeft.size()));
    ShowFaces(m_player_correct);
    if (m_player_correct) kitchen->Cheer();
    co_await Seconds(showsResult);

    kitchen->HideCalculation();
    CheckForCoachingTrigger();
    SaveTask(taskLevel >= firstLevelSavedAsDigits);
    AddRound();
    if (m_player_correct) AddCoin();
    frame.nextRoundAfter = blocks.IsUsedUp() ? betweenBlocks : 0;
    if (!blocks.IsUsedUp()) co_return;
    // Has to precede DestroyOldBlock, whose ReFillRight makes the choices in this mode 4 seconds
    // later.
    vMode = taskLevel >= firstLevelInFluid ? Fluid : Dots;
    // The exchange empties vialsLeft at once, so the next block's vials are placed from 0 again
    // while the old ones still move.
    Start(DestroyOldBlock(std::exchange(vialsLeft, {})));
    if (GameTimeLeft() <= 0) co_await Seconds(betweenBlocks);
}

void Game_9_zfr2::AnimateDots() {
    if (gameUi->p_clock_timeisup()) PresentVial().Shatter();
    else Pour(m_chosenNumber);
}

void Game_9_zfr2::CheckForCoachingTrigger() {
    if (!SendCommonTriggers()) return;
    // Choosing 4 where 3 is missing gives 1, which counts as close.
    int distance = std::abs(m_chosenNumber - Missing());
    Log("Chosen: {}  Target: {}  Abs:{}", m_chosenNumber, Missing(), distance);
    if (distance == 1) TxCoachingManager::SendTrigger(Trigger::ga01_close);
    if (vMode == Dots) TxCoachingManager::SendTrigger(Trigger::i3_DotVialWrong);
}

// ---- the vials

Vial& Game_9_zfr2::MakeVial(Vec3 place, int length, int left, int right) {
    Vial& vial = CopyTemplate("txr/number_pairs/Vial").Need<Vial>();
    vial.object().Position(place);
    vial.SetVialMode(vMode);
    vial.SetVialLength(length);
    vial.SetDots(left, right, false);
    return vial;
}

void Game_9_zfr2::ReFillRight() {
    DestroyAll(vialsRight);
    for (int choice = 1; choice <= 9; choice++) {
        // The vial for a choice must land at index choice - 1, where ChoiceOf looks it up.
        Vial& vial = *vialsRight.emplace_back(&MakeVial(kitchen->ChoicePlace(choice), Tube::mostCells, 0, choice));
        vial.ShowNumber(true);
        // With target 8 the choices 1 to 7 can be pressed, while 8 and 9 stay in view but half
        // transparent.
        vial.clickable = choice < target;
        vial.SetTransparency(!vial.clickable);
        vial.MouseDown.Add(this, [this](Tube&, const MyEventArgs& chosen) { Choose(chosen.Number); });
    }
}

void Game_9_zfr2::ShowNextVial(int holds) {
    Vec3 place = kitchen->TaskPlace(int(vialsLeft.size()));
    // Sets the member `number` in passing. The place is worked out before the vial is added, so
    // the first one gets 0.
    Vial& vial = *vialsLeft.emplace_back(&MakeVial(place, target, number = holds, 0));
    SlideIn(vial, vial.length * Tube::cellWidth, slidesIn);
}

Task Game_9_zfr2::DestroyOldBlock(Vials tasks) {
    for (int i = 0; i < int(tasks.size()); i++) PotionKitchen::SendAway(tasks[i]->object(), i);
    co_await Seconds(blockLeaves);
    DestroyAll(tasks);
    ReFillRight();
}
