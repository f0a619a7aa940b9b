/*
 * Plays the game with phials from a pool: a rack of nine choices on the right, and on the left the
 * tasks of the block piling up. Round deals a task and waits for its answer. Finger and digit key
 * both end in ClickTrigger, whose event leads through box_MouseDown to Pour; that starts the
 * flight of the dots and, alongside it, SetBox, which fills or breaks the task's phial. A timeout
 * has no flight, so Round starts SetBox itself.
 */
#include "games/math_training/number_pairs/phial_game.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "framework/keyboards/digit_keys.h"

COMPONENT(Game_9_ZFR)

namespace {

// Seconds.
constexpr float afterNewBlock = 1, slidesIn = 1.5f, dotsArrive = 2, sumComes = 3, showsResult = 8, blockLeaves = 4;

// Compared with a level that counts from 0, so it is the fourth.
constexpr int firstLevelInDigits = 3;
constexpr float centredBy = 21;  // to the right, for each cell fewer than ten

}  // namespace

Game_9_ZFR::Game_9_ZFR()
    : NumberPairs(
          {.music = 0.1f, .beginsAfter = 2, .nextRoundAfter = 2, .completesTweens = false, .waitsForCoaching = false},
          -1) {}

void Game_9_ZFR::Begin() { Input::Released.Add(this, &Game_9_ZFR::TouchUp); }

// ---- the tutorial

void Game_9_ZFR::PrepareExample(Lesson lesson) {
    if (lesson == Lesson::First) {
        phiole->Show();
        Tween({ScaleTo(*phiole, 0).From(1), TurnBy(*phiole, 720)}, {.time = 3, .ease = Ease::SineIn});
    }
    // True means dots, for TakePhial hands it on as `p_dotMode`. The first two examples therefore
    // show potions with digits.
    m_numberMode = lesson == Lesson::Smaller;
    if (lesson != Lesson::Smaller) ReFillRight();
}

void Game_9_ZFR::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    // Has to come before the phials are returned, or a waiting SetBox would still change one of
    // them.
    StopTask<&Game_9_ZFR::SetBox>();
    phiole->Hide();
    SetTargetNumber(10);
    m_numberMode = true;
    Return(m_PhiolenL);
    Return(m_PhiolenR);
}

// ---- a task

Task Game_9_ZFR::Round() {
    taskLevel = m_block->m_level();
    kitchen->HideCalculation();
    if (blocks.GenerateBlockIfNeccessary(taskLevel, GameTimeLeft())) {
        if (taskLevel >= firstLevelInDigits) m_numberMode = false;  // for good
        SetTargetNumber(blocks.Target());
        ReFillRight();
        co_await Seconds(afterNewBlock);
    }
    ShowNextBox(blocks.TakeNumber(), slidesIn);
    co_await Seconds(slidesIn);

    co_await TakeAnswer();
    if (m_chosenNumber < 0) {
        // A timeout is saved as response 0, not -1.
        m_chosenNumber = 0;
        Start(SetBox(&PresentPhial(), false, 0));
    }
    kitchen->ShowCalculation(number, target, int(m_PhiolenL.size()), sumComes);
    ShowFaces(m_player_correct && !gameUi->p_clock_timeisup());
    SaveTask(!m_numberMode);
    AddRound();
    co_await Seconds(showsResult);

    if (m_player_correct) AddCoin();
    else PresentPhial().DisableAllContent();
    // The list is emptied at once, so the next task starts at the bottom while the old phials are
    // still leaving.
    if (GameTimeLeft() > 0 && blocks.IsUsedUp()) Start(DestroyOldBlock(std::exchange(m_PhiolenL, {})));
}

void Game_9_ZFR::OnFrame() {
    if (!IsWaitingForAnswer()) return;
    // Zero and no key at all are passed over. A choice that doesn't fit ignores the key just as it
    // ignores a finger.
    if (int digit = GreatestDigitKeyDown().value_or(0)) ChoiceOf(digit).ClickTrigger();
}

void Game_9_ZFR::TouchUp(const Press& press) {
    Object* touched = Input::Under(press.pixels);
    if (auto* phial = touched ? touched->Get<Phiole>() : nullptr) phial->ClickTrigger();
}

void Game_9_ZFR::box_MouseDown(Tube&, const MyEventArgs& choice) {
    if (Choose(choice.Number)) Pour(choice.Number);
}

/// The right ends of the two phials come to lie on each other.
void Game_9_ZFR::Pour(int choice) {
    Phiole &from = ChoiceOf(choice), &into = PresentPhial();
    int fewer = Tube::mostCells - target;
    // The task's phial stands 21 further right for each missing cell, and the choice is longer by
    // as many cells. For a target of 8 that makes 42 less two cell widths.
    Vec3 above = kitchen->AboveTasks() + Vec3((centredBy - Tube::cellWidth) * fewer, 0);
    Vec3 aim = Vec3(above.x, into.object().Position().y, into.object().Position().z);
    if (choice == Missing()) {
        // The flight belongs to the choice and SetBox to the game, which can thus stop it by
        // itself.
        from.Start(from.MoveToAndTo(above, aim, target, true, 0, 0));
        Start(SetBox(&into, true, 0));
    } else if (choice < Missing() && m_numberMode) {
        // Too few dots still go in: with 7 missing and 5 chosen, SetBox fills five cells and shows
        // the other two in red.
        from.Start(from.MoveToAndTo(above, aim - Vec3(0, 0, 1), target, true, 0, 0));
        Start(SetBox(&into, false, choice));
    } else {
        Log("{}", Missing());
        // Too many, or any wrong potion: it stops above the phial, and SetBox gets 0, so nothing
        // is added.
        from.Start(from.MoveToAndTo(above, aim + Vec3(0, Tube::p_height - 5, -1), target, false, Missing(), -44));
        Start(SetBox(&into, false, 0));
    }
}

Task Game_9_ZFR::SetBox(Ref<Phiole> phial, bool right, int wrongNumber) {
    // The flight takes 0.8 + 1 seconds, so the dots lie in place when the phial changes.
    co_await Seconds(dotsArrive);
    phial->p_fillWithRedDots = !right;
    phial->p_dotsR = right ? phial->p_size - phial->p_dotsL : wrongNumber;
    phial->Commit();
    if (right) {
        Sound::PlayOnce(p_audio_dotsinsert);
        kitchen->Cheer();
    } else {
        phial->Shatter();
        Sound::PlayOnce(p_audio_Shatter, 0.75f);
    }
    phial->Glow();
}

// ---- the phials

Phiole& Game_9_ZFR::TakePhial(Vec3 place, int size, int left, int right) {
    Phiole& phial = Pool::Take("txr/number_pairs/Phiole")->Need<Phiole>();
    // Only choices have cells filled on the right. For a target of 6, choices 6 to 9 are faded and
    // can't be clicked.
    bool isChoice = right > 0, fits = right < target;
    phial.object().Position(place);
    phial.p_size = size;
    phial.p_dotsL = left;
    phial.p_dotsR = right;
    phial.p_dotMode = m_numberMode;
    phial.p_showNumber = isChoice;
    phial.p_showCapsAndGlass = !isChoice;
    phial.p_fillWithRedDots = false;
    phial.p_transparency = fits ? 1 : 0.5f;
    phial.p_clickable = isChoice && fits;
    // A phial from the pool may still be emptied or broken from its last task.
    phial.EnableAllContent();
    phial.GlasBroken(false);
    phial.Commit();
    return phial;
}

void Game_9_ZFR::ReFillRight() {
    Return(m_PhiolenR);
    for (int choice = 1; choice <= 9; choice++) {
        m_PhiolenR.push_back(&TakePhial(kitchen->ChoicePlace(choice), Tube::mostCells, 0, choice));
        m_PhiolenR.back()->MouseDown.Add(this, &Game_9_ZFR::box_MouseDown);
    }
}

void Game_9_ZFR::ShowNextBox(int holds, float seconds) {
    // Taken before the new phial is added, so it is the lowest free place.
    int index = int(m_PhiolenL.size());
    Vec3 place = kitchen->TaskPlace(index) + Vec3(centredBy * (Tube::mostCells - target), 0);
    Phiole& phial = *m_PhiolenL.emplace_back(&TakePhial(place, target, number = holds, 0));
    SlideIn(phial, phial.p_width(), seconds);
    Log("{}: ({}, {}, {})", index, place.x, place.y, place.z);
    phiole->Hide();
}

Task Game_9_ZFR::DestroyOldBlock(Phials tasks) {
    for (int i = 0; i < int(tasks.size()); i++) PotionKitchen::SendAway(tasks[i]->object(), i);
    // Longer than the 3.25 seconds in which ten phials leave, so none vanishes in view.
    co_await Seconds(blockLeaves);
    Return(tasks);
}

void Game_9_ZFR::Return(Phials& phials) {
    for (auto& phial : std::exchange(phials, {})) {
        // ReFillRight subscribes anew each time; a handler left on a pooled phial would answer
        // twice.
        phial->MouseDown.RemoveAll(this);
        Pool::Return(Pool::LoanOf(phial->object()));
    }
}
