/*
 * Draws the bee task and takes the child's answer. SetTask() fills swarms and honeycombs and puts
 * the swarms at their starting places; the flights, OnInput() and MarkSolution() then read the
 * task it has stored, so it has to come first. An accepted tap closes the input, stores the number
 * in answerGiven and raises onInputFinished.
 */
#include "games/math_edition/bee_swarms/bee_swarms_view.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/press.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"

using namespace math_edition;

COMPONENT(TxrGame24_ui)

namespace {

constexpr Vec3 hive{0, 172};
constexpr float away = 2400;              // from the hive, out of sight on the widest screen
constexpr float flies = 3, grows = 0.7f;  // seconds

constexpr Colour yellow = Colour::Bytes(200, 140, 25), blue = Colour::Bytes(76, 144, 196);
constexpr Colour green = Colour::Bytes(92, 154, 16), red = Colour::Bytes(224, 105, 101);

// The opacity reaches all that is drawn below the option, its bees too, so a call with 1 undoes an
// earlier fading.
void Frame(Object& option, Colour colour, float opacity = 1) {
    option.Child("frame")->Need<Sprite>().ColourOf(colour);
    for (Drawable* each : option.AllBelow<Drawable>(Hidden::Included)) each->Alpha(opacity);
}

// The loop relies on DestroyNow() taking the child out of the list at once.
void Empty(Object& field) {
    while (!field.Children().empty()) DestroyNow(field.Children().back());
}

}  // namespace

void TxrGame24_ui::Created() {
    answerLeft->Need<PressArea>().clicked.Add(this, [this](const Press&) { OnInput(0); });
    answerRight->Need<PressArea>().clicked.Add(this, [this](const Press&) { OnInput(1); });
    ShowKeyboard(false);
    ResetHoney();
}

// ---- the bees

void TxrGame24_ui::SetTask(const TaskItem& task) {
    currentItem = task;
    // No option is negative, so -1 stands for no answer.
    answerGiven = -1;
    bool adds = task.taskType == TaskType::Addition;
    RemoveBees();
    SpawnBees(*swarmLeft, task.firstSwarm, true);
    // Bees that fly to the right are mirrored: the first swarm, which comes from the left, and a
    // second one that leaves.
    SpawnBees(*swarmRight, task.secondSwarm, !adds);
    SpawnBees(*answerLeft->Child("bees"), task.leftOption, false);
    SpawnBees(*answerRight->Child("bees"), task.rightOption, false);
    swarmLeft->LocalPosition({-away, hive.y});
    // A joining swarm waits out of sight on the right in full size. A leaving one is at the hive
    // already, scaled to nothing until it comes out.
    swarmRight->LocalPosition({adds ? away : hive.x, hive.y});
    swarmRight->Scale(adds ? 1 : 0);
}

void TxrGame24_ui::SpawnBees(Object& target, int count, bool mirrored) {
    // A cell is 100 wide and 50 leads to its middle, so cell -3 lies around -250. The random shift
    // of up to 20 keeps the bees from standing in a grid.
    auto within = [](int cell) { return float(cell * 100 + 50 + Random().Exclusive(-20, 20)); };
    int number = 0;
    for (auto [x, y] : bee_swarms::DrawBeeCells(count)) {
        Object& bee = CopyTemplate(beePrefab, &target);
        bee.name = fmt::format("bee_[{}]{}_{}", number++, x, y);
        bee.Scale({mirrored ? -0.8f : 0.8f, 0.8f, 1});
        bee.LocalPosition({within(x), within(y)});
    }
}

void TxrGame24_ui::RemoveBees() {
    for (auto& swarm : {swarmLeft, swarmRight}) {
        // A flight may still be running. It would go on moving the swarm and shrink it again after
        // the scale is set back.
        Tweens::Stop(*swarm);
        Empty(*swarm);
        swarm->Scale(1);
    }
    for (auto& option : {answerLeft, answerRight}) Empty(*option->Child("bees"));
}

void TxrGame24_ui::MoveFirstSwarm() { Fly(*swarmLeft, hive.x, 0, Ease::QuadOut); }

void TxrGame24_ui::MoveSecondSwarm() {
    if (currentItem.taskType == TaskType::Addition) Fly(*swarmRight, hive.x, 0, Ease::SineOut);
    else Fly(*swarmRight, away, grows, Ease::SineIn);
}

void TxrGame24_ui::Fly(Object& swarm, float toX, float delay, Ease ease) {
    PlaySfx(Sfx::Bee);
    Tween(ScaleTo(swarm, 1), {.time = grows});
    // At the end the swarm shrinks to nothing, which looks like going into the hive; for a leaving
    // swarm it happens out of sight.
    Tween(LocalMoveXTo(swarm, toX), {.time = flies, .delay = delay, .ease = ease, .onEnd = [&swarm] {
                                         Tween(ScaleTo(swarm, 0), {.time = grows});
                                     }});
}

// ---- the options

void TxrGame24_ui::ShowKeyboard(bool visible) {
    keyboard->Show(visible);
    // Done when hiding as well, so the colours and the fading of the last task are gone before the
    // next one shows.
    for (auto& option : {answerLeft, answerRight}) Frame(*option, yellow);
}

void TxrGame24_ui::EnableInput(bool enabled) {
    if (enabled) PlaySfx(Sfx::Interaction);
    inputEnabled = enabled;
}

void TxrGame24_ui::OnInput(int option) {
    if (!inputEnabled) return;
    PlaySfx(Sfx::SharedClick);
    // Closed before anything else happens, so a second tap can't change the answer.
    EnableInput(false);
    answerGiven = option == 0 ? currentItem.leftOption : currentItem.rightOption;
    Frame(option == 0 ? *answerLeft : *answerRight, blue);
    // Comes last, because the listeners may read answerGiven.
    onInputFinished.Raise();
}

void TxrGame24_ui::MarkSolution() {
    bool isLeft = currentItem.leftOption == currentItem.solution;
    Frame(isLeft ? *answerLeft : *answerRight, green);
    Frame(isLeft ? *answerRight : *answerLeft, red, 0.5f);
}

// ---- the bear

void TxrGame24_ui::DripHoney() {
    PlaySfx(Sfx::Drip);
    honey->Hide();
    honey->Show();
}

void TxrGame24_ui::BringFeast() {
    feast->Show();
    Tween(ScaleTo(*feast, 1).From(0), {.time = grows, .ease = Ease::BackOut});
}

void TxrGame24_ui::ClearFeast() {
    // Hidden only after shrinking, or the child wouldn't see it go.
    Tween(ScaleTo(*feast, 0), {.time = 0.3f, .onEnd = [this] { feast->Hide(); }});
}

void TxrGame24_ui::ControlBear(BearMode mode) {
    // The mode is the index, so the clips must stand in the order of BearMode's values.
    constexpr const char* clips[] = {"bear_happy", "bear_eat", "bear_sad", "bear_base"};
    if (mode == BearMode::Sad) PlaySfx(Sfx::Sad);
    bearAnimation->Fade(clips[int(mode)]);
}
