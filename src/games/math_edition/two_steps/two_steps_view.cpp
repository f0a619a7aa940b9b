/*
 * Shows a task on the stones and passes the typed digits to the answer. SetTask prepares the
 * stones, and EnableInput(true) opens the input. OnInput then closes it as soon as a step is
 * solved or a digit is wrong: after the first step the rabbit hops and HopToSecondStep opens it
 * again, otherwise onInputFinished is raised. The flag inputEnabled guards digits and swaps alike,
 * and the colours follow from the answer's current box.
 */
#include "games/math_edition/two_steps/two_steps_view.h"
#include "engine/tweens/tween.h"
#include "framework/numbers/place_values.h"

COMPONENT(SteppingStone)
COMPONENT(TxrGame23_ui)

using TxRichTextExtensions::SetColoredInt;
using enum TxrGame23_ui::Answer::Box;

static constexpr Colour invisible = Colour::white.WithAlpha(0);
static constexpr Colour green = Colour::Bytes(92, 154, 16), red = Colour::Bytes(224, 105, 101);

// ---- a stone

void SteppingStone::Write(std::string_view sign, std::optional<int> number) {
    signText->Words(std::string(sign));
    SetColoredInt(*numberText, number);
}

// ---- the task

void TxrGame23_ui::Created() {
    for (auto box : {Ten, One}) {
        // The scene has the tens in front, so index 0 is also the place of the first step and
        // index 1 that of the second. SwapInputs uses them in this sense.
        stonePositions[box] = steps[box]->object().LocalPosition();
        inputPositions[box] = boxes[box]->object().LocalPosition();
        steps[box]->Need<PressArea>().clicked.Add(this, [this, box](const Press&) { ToggleTo(box); });
    }
    rabbit->Need<PressArea>().clicked.Add(this, [this](const Press&) { ToggleInputs(); });
    keyboard->UserClicked.Add(this, [this](StoneKeyboard&, const MyEventArgs& key) { OnInput(key.Number); });
}

void TxrGame23_ui::Started() {
    keyboard->Open(false);
    ShowKeyboard(false);
    ShowCloud(false);
    ShowBottomCharacters(false);
}

void TxrGame23_ui::SetTask(const TaskItem& task) {
    currentItem = task;
    SetColoredInt(*charsTop[0], task.first);
    charsTop[1]->Words(task.Operator());
    SetColoredInt(*charsTop[2], task.second);
    charsTop[3]->Words("=");
    charsTop[4]->Words("?");
    start->Write("", task.first);
    steps[Ten]->Write(task.Operator(), task.Tens());
    steps[One]->Write(task.Operator(), task.Units());

    if (isRetry) {
        // The stones aren't put back here: they keep the order that the child chose, which the
        // kept answer still follows.
        answer.Retry();
    } else {
        answer = Answer(task);
        // A swap may still be moving the stones and would carry them off again after they are set
        // back.
        Tweens::StopBelow(*stones);
        for (auto& stone : {start, steps[Ten], steps[One], boxes[Ten], boxes[One]}) stone->Sink(false);
        for (auto box : {Ten, One}) {
            steps[box]->object().LocalPosition(stonePositions[box]);
            boxes[box]->object().LocalPosition(inputPositions[box]);
        }
    }
    for (auto box : {Ten, One}) {
        // A new answer has no entries, so both boxes start blank and without a frame; on a retry
        // the steps already solved reappear in green.
        boxes[box]->Write(answer.IsRight(box) ? "=" : "", answer.Entry(box));
        boxes[box]->Frame(answer.IsRight(box) ? green : invisible);
    }
    ShowCloud(true);
}

void TxrGame23_ui::ClearTask() {
    for (auto& text : charsTop) text->Words("");
    for (SteppingStone* stone : stones->AllBelow<SteppingStone>(Hidden::Included)) stone->Write("", {});
}

void TxrGame23_ui::ShowKeyboard(bool visible) {
    if (visible) keyboard->Show();
    else keyboard->Hide();
}

void TxrGame23_ui::ShowBottomCharacters(bool visible) {
    for (SteppingStone* stone : stones->AllBelow<SteppingStone>(Hidden::Included)) stone->ShowWriting(visible);
}

void TxrGame23_ui::ShowStepSolution(Answer::Box box, bool visible) {
    boxes[box]->Write("=", answer.Expected(box));
    boxes[box]->ShowWriting(visible);
}

// ---- the answer

void TxrGame23_ui::EnableInput(bool enabled) {
    // Opening an input that is already open makes no sound.
    if (enabled && !inputEnabled) PlaySfx(Sfx::Interaction);
    if (enabled) SwitchInputColors();
    else hopping.Stop();  // the time may run out with the last digit of the first step
    inputEnabled = enabled;
    keyboard->Open(enabled);
    onInputEnabled.Raise(enabled);
}

void TxrGame23_ui::SwitchInputColors() {
    for (auto box : {Ten, One}) {
        bool isActive = box == answer.Current();
        // Only a box whose step is still to come sinks; a solved one stays clear when the input
        // moves on.
        boxes[box]->Sink(!isActive && !answer.IsRight(box));
        boxes[box]->Frame(isActive ? Colour::white : invisible);
    }
}

void TxrGame23_ui::OnInput(int digit) {
    using enum Answer::Progress;
    if (!inputEnabled) return;
    Answer::Box box = answer.Current();
    Answer::Progress progress = answer.Input(digit);
    bool isSolved = progress == FirstStepDone || progress == Done;
    boxes[box]->Write(isSolved ? "=" : "", answer.Entry(box));
    if (progress == GoesOn) return;
    if (isSolved) {
        start->Sink(true);
        steps[box]->Sink(true);
        boxes[box]->Frame(box == Ten ? green : invisible);
        PlaySfx(Sfx::Giggle);
    }
    // Has to come before the hop starts, because closing the input stops hopping and would end the
    // new hop at once.
    EnableInput(false);
    // A wrong digit and a finished answer both end up here; listeners tell them apart by
    // GetInputs().IsRight().
    if (progress == FirstStepDone) hopping = Start(HopToSecondStep());
    else onInputFinished.Raise();
}

Task TxrGame23_ui::HopToSecondStep() {
    co_await rabbit->Move();
    co_await Seconds(1);
    // The box must change before the input opens, since EnableInput colours the boxes by the
    // current one.
    answer.SwitchInputs();
    EnableInput(true);
}

void TxrGame23_ui::ToggleTo(Answer::Box first) {
    if (!inputEnabled || !answer.CanBeSwapped() || first == answer.Current()) return;
    PlaySfx(Sfx::Woosh);
    SwapInputs(first);
}

void TxrGame23_ui::SwapInputs(Answer::Box first) {
    // Digits typed so far are lost, which is why the boxes are blanked below.
    answer.BeginWith(first);
    Tweens::StopBelow(*stones);
    for (auto box : {Ten, One}) {
        // With the units first, One goes to place 0 and Ten to place 1, stone and box together.
        int place = box == first ? 0 : 1;
        Tween({LocalMoveTo(steps[box]->object(), stonePositions[place]),
               LocalMoveTo(boxes[box]->object(), inputPositions[place])},
              {.time = 0.5f});
        boxes[box]->Write("", {});
    }
    // While the input is closed the colours can wait: EnableInput(true) sets them.
    if (inputEnabled) SwitchInputColors();
}

// ---- the feedback

void TxrGame23_ui::MarkErrors() {
    for (auto box : {Ten, One}) {
        boxes[box]->Write("=", answer.Entry(box));
        boxes[box]->Sink(false);
        // A box that was never reached has no entry, counts as not right and turns red too.
        boxes[box]->Frame(answer.IsRight(box) ? green : red);
    }
}

/// While there is time for another try, only of the steps that the child has come to.
void TxrGame23_ui::ShowSolution(bool timeIsUp) {
    // After a wrong first step of 29 + 17 with time left, Ten shows 39, while One stays without a
    // number and the cloud keeps its question mark, so the result isn't given away.
    auto isShown = [&](Answer::Box box) { return timeIsUp || answer.Entry(box); };
    for (auto box : {Ten, One}) {
        boxes[box]->Write("=", isShown(box) ? std::optional(answer.Expected(box)) : std::nullopt);
        boxes[box]->Frame(isShown(box) ? green : invisible);
    }
    if (isShown(Ten) && isShown(One)) SetColoredInt(*charsTop[4], currentItem.Result());
    if (timeIsUp)
        for (auto& stone : {start, steps[Ten], steps[One]}) stone->Sink(false);
}

void TxrGame23_ui::ShowRewardCarrots() {
    // Hidden first, so that showing it is a change even when it is still visible from the last
    // reward.
    carrotCloud->Hide();
    carrotCloud->Show();
}
