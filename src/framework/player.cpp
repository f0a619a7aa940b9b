/*
 * Plays a game without a person: PlayOn presses what leads on, or else has Play do a task, again
 * and again. Taps, drags and keys all pass through Do, which keeps the gesture in underWay so that
 * Rest can still finish it. AnswersRight decides how the next task is to be answered, by the plan
 * under AutoPlay and by a running credit otherwise. Scripts start the player with the step "play",
 * which calls Begin alone, while AutoPlay adds a time limit.
 */
#include "framework/player.h"
#include "engine/clock.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/input/input.h"
#include "engine/input/script.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "flow/game_catalogue.h"
#include "flow/game_manager.h"
#include "framework/keyboards/letter_keyboard.h"
#include <algorithm>

COMPONENT(Player)

void Player::Begin(int percent) {
    Rest();
    rightOfHundred = percent;
    Start(PlayOn());
}

void Player::Rest() {
    // The tasks are stopped first, so that no new gesture follows the one that is finished here.
    StopTasks();
    FinishWork();
}

/// What leads on and can be pressed now.
static Object* WayOn() {
    Vec2 pixels;
    auto those = Scenes::AllTagged("GoesOn");
    // An empty reason means that nothing keeps the hand from pressing it.
    auto there = std::ranges::find_if(those, [&](Object* each) { return Hand::WhyNot(*each, pixels).empty(); });
    return there == those.end() ? nullptr : *there;
}

Task Player::PlayOn() {
    for (;;) {
        isAtTask = true;
        if (Object* way = WayOn()) co_await Tap(way);
        else co_await Play();
        isAtTask = false;
        // Lets a frame pass in every turn, or a Play that ends at once would keep the loop from
        // ever giving way.
        co_await NextFrame{};
    }
}

bool Player::AnswersRight() {
    if (plan) return plan->Draw();
    // Spreads the right answers evenly instead of by chance. At 70 and from a credit of 0, the
    // sums are 70, 140, 110, 80 and 150: wrong, right, right, wrong, right.
    credit += rightOfHundred;
    if (credit < 100) return false;
    credit -= 100;
    return true;
}

void Player::AnswersAsItComes() {
    if (plan) plan->Forget();
}

Task Player::Do(Hand::Work work) {
    underWay = std::move(work);
    // Each look at the condition does the next piece of the work, until it has nothing more to
    // say.
    co_await Until([this] { return underWay().empty(); });
    underWay = nullptr;
}

void Player::FinishWork() {
    if (!underWay) return;
    while (!underWay().empty()) {}  // what is left of it waits in the queue
    underWay = nullptr;
}

static Hand::Aim At(Vec2 pixels) {
    return [=](Vec2& place) {
        place = pixels;
        return std::string();
    };
}

/// Who plays faster than a person would lose the tap.
Task Player::UntilNoSecondTap(Ref<Object> object) {
    // Also ends when the object is gone or inactive, so callers must look at it again afterwards.
    co_await Until([object] { return !object || !object->IsActive() || !Input::IsSecondTap(Hand::MiddleOf(*object)); });
}

Task Player::Tap(Ref<Object> object) {
    Vec2 pixels;
    co_await UntilNoSecondTap(object);
    // The pixels are found only after the wait, since the object may have moved meanwhile.
    if (object && object->IsActive() && Hand::WhyNot(*object, pixels).empty()) co_await Do(Hand::Tap(At(pixels)));
}

Task Player::Drag(Ref<Object> object, Vec2 place) {
    Vec2 pixels;
    co_await UntilNoSecondTap(object);
    if (object && object->IsActive() && Hand::WhyNot(*object, pixels).empty())
        co_await Do(Hand::Drag(At(pixels), [to = Input::PixelsOf(*object, place)] { return to; }));
}

Task Player::DragAlong(std::vector<Ref<Object>> objects) {
    std::vector<std::function<Vec2()>> stops;
    for (size_t i = 0; i < objects.size(); i++) {
        if (!objects[i] || !objects[i]->IsActive()) co_return;
        // The finger goes down on the first object, so only the others are stops.
        if (i > 0) stops.push_back([to = Hand::MiddleOf(*objects[i])] { return to; });
    }
    Vec2 pixels;
    if (objects.empty()) co_return;
    co_await UntilNoSecondTap(objects[0]);
    if (objects[0] && Hand::WhyNot(*objects[0], pixels).empty()) co_await Do(Hand::DragAlong(At(pixels), stops));
}

Task Player::TapLetters(std::string text) {
    // Whoever begins in the middle of a task rubs out what stands there.
    int typed = QaKeyboard::instance ? Length(QaKeyboard::instance->currentText) : 0;
    while (typed-- > 0) co_await TapKey("delete");
    for (char32_t character : Characters(text)) {
        std::string letter = Utf8(character);
        Object* key = QaKeyboard::instance ? QaKeyboard::instance->GetKeyByText(letter) : nullptr;
        // A label that differs from the letter shows its other case, so shift has to come first.
        if (key && key->Need<QaKeyboardButton>().Label().Words() != letter) co_await TapKey("shift");
        co_await TapKey(letter);
        co_await NextFrame();  // a capital turns the shift off
    }
}

Task Player::TapKey(std::string key) {
    // Without such a key Tap gets an empty Ref and does nothing.
    if (QaKeyboard::instance) co_await Tap(QaKeyboard::instance->GetKeyByText(key));
}

Task Player::Press(Key key) { co_await Do(Hand::Press(key)); }
Task Player::Type(std::string text) { co_await Do(Hand::Type(text)); }

// ---- under the autopilot

void Player::AutoPlay(int correctPercentage) {
    // Has to be there before Begin, so that the first answer already comes from the plan.
    plan.emplace(correctPercentage);
    TxDataSave::TaskJudged.Add(this, [this](bool accurate) { plan->Judged(accurate); });
    Begin(correctPercentage);
    // Must follow Begin, whose Rest stops all tasks.
    Start(FailSafe());
}

std::string Player::GetSceneName() const { return Scenes::ActiveName(); }

float Player::GreatestSpeed() const {
    // A gesture under way holds the speed at 1; a task allows 8, and the moments between tasks
    // 100.
    if (underWay) return 1;
    return isAtTask ? 8 : 100;
}

float Player::GetFailSafeTime() const {
    const std::string& scene = Scenes::ActiveName();
    // Asked first, so a game from the catalogue gets its 1200 seconds, twice the gameTime of a
    // training game, whatever its scene is called.
    if (TxGames::GetCurrentSceneGameDefinition()) return 1200;
    return scene.starts_with("CS_") || scene == "TxPanelCutscenes" ? 600 : 900;
}

Task Player::FailSafe() {
    co_await Seconds(GetFailSafeTime());
    // Sent while the scene is still active, because the report carries its name.
    SendResult();
    LogError("{} forcefully ended via FailSafe", GetSceneName());
    OnBeforeFailSafeEnd();
    TxGameManager::EndScene();
    // Stands last, since it stops this task too.
    Rest();
}

void Player::SendResult() {
    // Only the first call gets past this, even if it then finds nothing to report.
    if (std::exchange(resultSend, true)) return;
    if (std::string text = ResultData(); !text.empty()) Reported.Raise(GetSceneName(), text);
}

// ---- the step of scripts

static Hand::Work PlayScene(const std::string& words) {
    // "70 30" plays for 30 seconds with 70 of a hundred tasks right. Without the second number it
    // plays until the player is gone.
    auto numbers = Split(words, ' ', EmptyParts::Drop);
    auto percent = numbers.empty() ? std::nullopt : ReadInt(numbers[0]);
    if (!percent || *percent < 0 || *percent > 100) throw std::invalid_argument("how many of a hundred tasks right?");
    auto seconds = numbers.size() > 1 ? ReadFloat(numbers[1]) : std::nullopt;

    // The time counts from the making of the step, so waiting for a player uses up some of the
    // seconds. Any text that it returns means it isn't done yet.
    return [=, player = Ref<Player>(), since = Clock::RealSeconds(), plays = false]() mutable {
        if (!plays) {
            constexpr double patience = 60;
            player = Scenes::First<Player>();
            if (!player && Clock::RealSeconds() - since > patience)
                throw std::runtime_error("nobody here knows how to play");
            if (!player) return "it waits for a player";
            player->Begin(*percent);
            plays = true;
        }
        if (player && (!seconds || Clock::RealSeconds() - since < *seconds)) return "it plays";
        if (player) player->Rest();
        return "";
    };
}

// Teaches the step while the program's static values are set up; the comma makes a bool of it,
// whatever Teach returns.
[[maybe_unused]] static const bool taught = (Scripts::Teach("play", PlayScene, true), true);
