/*
 * Runs the game in which a card sinks towards a number line and is judged by where it is let go.
 * Round takes the next drop of the block, brings its card and lets the child move it until a
 * click, swipe, key or the clock ends the wait; then the line judges the place. Clicks and swipes
 * only set m_strahlClick, which the waiting code clears before it begins to look. The tutorial
 * uses the same test and the same fall, but no clock.
 */
#include "games/math_training/number_line/number_line.h"
#include "app/sound/voice.h"
#include "backend/children/subusers.h"
#include "engine/data/rounding.h"
#include "engine/input/input.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include "games/math_training/shared/line_tasks.h"

COMPONENT(Game_1_ZS1)

using namespace math_training::number_line;

namespace {

// Seconds.
constexpr float cardArrives = 2.5f, m_time_ShowResult = 3, foodFlies = 3, fishEats = 7;

constexpr int bringsFish = 8;  // right answers

}  // namespace

void Game_1_ZS1::Begin() {
    p_script_strahl->MouseDown.Add(this, [this] { m_strahlClick = true; });
    Input::Swiped.Add(this, [this](Input::Direction direction, float length, Object*) {
        if (direction == Input::Direction::Down && length > 150) m_strahlClick = true;
    });

    constexpr int experienced = 28, boost = 8;
    Subuser* child = Subusers::ActiveChild();
    // A child with 29 or more completed games starts at level 8 at least; a higher level is left
    // alone, and so are developers.
    if (child && !child->developer && child->Settings.Ravolin().completedGamesCount > experienced &&
        m_block->m_level() < boost)
        m_block->m_level(boost);
}

// ---- the tutorial

Task Game_1_ZS1::TutorialSteps() {
    p_script_strahl->p_maxValue(20);
    co_await Mark();
    Ref<boxClass> number = Example("boxText", {250, 500}, 12);
    co_await Mark();
    card = Example("box20HD", {600, 500}, 5);
    co_await Mark();
    Ref<boxClass> calculation = Example("boxTriangle", {950, 500}, 5, "3 + 2");
    co_await Mark();
    constexpr float largest = 1.1f;  // at which its ends are seen on narrow screens, too
    Tween(ScaleTo(p_script_strahl->object(), largest), {.time = 1, .loops = 2});

    co_await Mark();
    Cards::Shrink(*number);
    Cards::Shrink(*calculation);
    p_script_strahl->Follow({card});
    p_script_strahl->invites = true;
    card->ShowArrows();
    TutorialHandCursor& hand = *TutorialHandCursor::instance;
    hand.MoveToTransform(card->object(), 1);
    co_await Seconds(1);
    hand.ClickAndHoldAnimation(true);
    for (float x : {800.f, p_script_strahl->GetPositionFromStrahl(5)}) {
        constexpr float seconds = 2.5f;
        // The hand's offset counts from the card's present middle: from 600 to 800 it is 200. Hand
        // and card take equally long, so they move together.
        hand.MoveToTransform(card->object(), seconds, int(x - card->Middle().x));
        co_await Tween(MoveXTo(card->object(), x), {.time = seconds});
    }
    hand.ClickAndHoldAnimation(false);

    card->HideArrows();
    Object& line = p_script_strahl->object();
    hand.MoveToTransformAndStartClickLoop(line, 1, int(card->Middle().x - line.Position().x));
    // Runs beside the tutorial, so that the steps can reach their next mark while the child tries;
    // the Until below waits for its end.
    TaskHandle practice = Start(Practise());

    co_await Mark();
    LocalizationManager::Pause();
    co_await Until([practice] { return !practice.IsRunning(); });
    LocalizationManager::Resume();
    p_script_strahl->ShowCorrectPositions(9.5f, 2);
    co_await Mark();
}

/// The child lets the first card fall itself.
Task Game_1_ZS1::Practise() {
    isWaiting = true;
    m_strahlClick = false;
    invitation->Show();
    co_await Until([this] { return IsLetGo(); });
    invitation->Hide();
    isWaiting = false;
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    co_await Fall();
}

void Game_1_ZS1::ResetTutorialView() {
    // Practise is a task of its own and has to be stopped by itself. Cut off in its wait, it does
    // not get to hide the invitation or clear isWaiting, so both are done here.
    StopTask<&Game_1_ZS1::Practise>();
    invitation->Hide();
    isWaiting = false;
    TrainingGame::ResetTutorialView();
    p_script_strahl->HideResultStuffIfSkippedInTutorial();
    p_script_strahl->p_trackedBoxes.clear();
}

// ---- the tasks

Drop Game_1_ZS1::NextDrop() {
    // A changed level discards the rest of the old block. taskLevel is set before drawing, because
    // line, time and tolerance of the round are looked up by it.
    if (ComfortLevelling() || m_rounds.empty() || taskLevel != m_block->m_level()) {
        taskLevel = m_block->m_level();
        m_rounds = DrawBlock(LevelAt(taskLevel));
    }
    Drop next = m_rounds.back();
    m_rounds.pop_back();
    return next;
}

Task Game_1_ZS1::Round() {
    BringCard(NextDrop());
    co_await Seconds(cardArrives);
    co_await LetChildPlace();
    Start(Fall());  // it is judged where the child let go

    card->ShowNotificationCounter(true);
    // The rounded number is for the report and the coaching. The verdict comes from the line, with
    // the level's tolerance.
    m_chosenNumber = RoundToEven(p_script_strahl->GetBoxPositions()[0]);
    m_player_correct = p_script_strahl->ShowCorrectPositions(m_time_ShowResult, LevelAt(taskLevel).tolerance)[0];
    ShowVerdict();
    Report({
        {"stimulus", card->p_boxText()},
        {"number", card->p_value()},
        {"modus", card->p_boxName()},
        {"response", m_chosenNumber},
    });
    co_await Seconds(m_time_ShowResult);

    if (m_player_correct) {
        feeding->Start(feeding->SpawnFoodToChest(card->Middle()));
        co_await Seconds(foodFlies);
    }
    // The line lets go of the card before the card is given back. Until then the food still needs
    // the card's middle to start from.
    p_script_strahl->p_trackedBoxes.clear();
    Cards::Return(*card);
    if (feeding->Crumbs() == bringsFish) {
        feeding->Start(feeding->FeedFishAllTheFoods());
        co_await Seconds(fishEats);
    }
}

void Game_1_ZS1::CheckForCoachingTrigger() {
    constexpr float neverTooFast = 0;
    bool isWrong = SendCommonTriggers(neverTooFast);
    if (m_player_correct) TxCoachingManager::SendTrigger(Trigger::All_AnswerCorrectNoTrigger);
    if (!isWrong) return;
    const Level& level = LevelAt(taskLevel);
    // How far the answer lies outside the tolerance: 14 for 10 with a tolerance of 2 gives 2. As
    // the chosen number is rounded, a narrow miss such as 12.4 gives 0.
    float beside = std::abs(m_chosenNumber - card->p_value()) - level.tolerance;
    math_training::shared::TellCoaching({card->p_boxText(), card->p_boxName(), beside, level.line});
}

// ---- the card

void Game_1_ZS1::BringCard(const Drop& drop) {
    Zahlenstrahl& line = *p_script_strahl;
    ShowLine(LevelAt(taskLevel).line);
    card = Cards::Take(drop.box, {}, drop.number, drop.text);
    constexpr float tab = 50;  // of the grown-ups: on narrow screens, too, the card is seen whole
    // Keeps the card's left edge at 50 or more. With the line's left limit at 100, a card 300 wide
    // needs a rim of 150 + 50 - 100 = 100; one 120 wide would need 10 and gets 50.
    float rim = std::max(50.f, card->p_width() / 2 + tab - line.p_limitXposLeft());
    cameAt = Random().Float(line.p_limitXposLeft() + rim, line.p_limitXposRight() - rim);
    card->Middle({cameAt, Top()});
    line.Follow({card});
    line.invites = false;

    constexpr float aboveTheSea = 400;
    // The card already has its final place, which is the tween's target; it starts 400 above. Its
    // 2 seconds end before cardArrives is over, so it hangs still when the child may take it.
    Tween(MoveYTo(card->object(), card->object().Position().y).From(card->object().Position() + Vec3(0, aboveTheSea)),
          {.time = 2, .ease = Ease::CircOut});
    Sound::PlayOnce(p_audio_waterSplash);
    DestroyAfter(&CopyTemplate("txr/number_line/Bubbles", &card->object()), 5);
}

/// When the line goes further than before, one sees and hears it.
void Game_1_ZS1::ShowLine(int greatest) {
    Zahlenstrahl& line = *p_script_strahl;
    // The same end does nothing; any other, greater or smaller, is announced.
    if (line.p_maxValue() == greatest) return;
    line.p_maxValue(greatest);
    LocalizationManager::PlayOneShot("txr/games/line_to_" + std::to_string(greatest));
    Tween(PunchScale(*line.object().Child("right"), {0.5f, 0.5f, 0}, 4), {.time = 2});
}

Task Game_1_ZS1::LetChildPlace() {
    // Forgets clicks and swipes made while the card was arriving, which would let it fall at once.
    m_strahlClick = false;
    isWaiting = card->p_draggable = true;
    card->ShowArrows();
    invitation->Show(!knowsHow);
    StartClock(LevelAt(taskLevel).seconds);
    co_await AnswerOrTimeUp([this] {
        // Sinking is part of the test, so the card moves only as long as the wait lasts.
        Sink();
        return IsLetGo();
    });
    // A card that ran out of time does not count as known. Once set, it stays set for the later
    // cards.
    knowsHow = knowsHow || !gameUi->p_clock_timeisup();
    invitation->Hide();
    isWaiting = card->p_draggable = false;
    card->HideArrows();
}

bool Game_1_ZS1::IsLetGo() const {
    return m_strahlClick || Input::WentDown(Key::Space) || Input::WentDown(Key::DownArrow);
}

/// The card sinks with the clock and follows the keys.
void Game_1_ZS1::Sink() {
    constexpr float keySpeed = 500, rim = 5;  // at the very end a card would not lie on the line any more
    auto held = [](Key one, Key other) { return Input::IsDown(one) || Input::IsDown(other); };
    // Gives 1 for right, -1 for left, and 0 for both or neither.
    int direction = held(Key::RightArrow, Key::J) - held(Key::LeftArrow, Key::F);
    float x = card->Middle().x + direction * keySpeed * FrameTime();
    // Falls from 1 to 0 with the clock. With a quarter of the time left, the card is a quarter of
    // the way above Ground.
    float part = gameUi->Clock_GetTimer() / LevelAt(taskLevel).seconds;
    // x starts from the card's present middle, so the limits hold for dragging as well as for the
    // keys.
    x = std::clamp(x, p_script_strahl->p_limitXposLeft() + rim, p_script_strahl->p_limitXposRight() - rim);
    card->Middle({x, Ground() + (Top() - Ground()) * part});
    p_script_strahl->invites = std::abs(x - cameAt) > 1;  // before, the light would seem to tell the answer
}

float Game_1_ZS1::Top() const {
    constexpr float faces = 765;  // so far down they hang; a large card begins below them
    // Up to a height of 230 the middle begins at 650; a card 300 high begins at 765 - 150 = 615.
    return std::min(650.f, faces - card->p_height() / 2.f);
}

float Game_1_ZS1::Ground() const {
    constexpr float aboveLine = 36;  // the mark of the answer stays in sight
    return p_script_strahl->object().Position().y + aboveLine + card->p_height() / 2.f;
}

Task Game_1_ZS1::Fall() {
    // The object's position need not be its middle, so the distance the middle has to go is added
    // to it. With the object at 400, the middle at 420 and Ground at 300, it goes to 280.
    float y = card->object().Position().y + Ground() - card->Middle().y;
    co_await Tween(MoveYTo(card->object(), y), {.time = 0.25f, .ease = Ease::QuadIn});
}
