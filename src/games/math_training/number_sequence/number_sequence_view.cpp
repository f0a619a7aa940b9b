/*
 * Shows a task on the bridge: four stones with a gap in place of the missing number, and the
 * answer boxes that fall into view. Show can follow any earlier state, since it rewrites the
 * stones and boxes and puts the boxes back at the heights saved in Created. Clear leaves four
 * blank stones and no boxes.
 */
#include "games/math_training/number_sequence/number_sequence_view.h"
#include "engine/tweens/tween.h"

COMPONENT(BridgeView)

using math_training::number_sequence::g16Task;

namespace {

constexpr float answersFall = 500;

void Write(boxClass& stone, int number) {
    stone.object().Show();
    // Takes back the blank picture that Clear has put on the stones.
    stone.p_sprite_background->Override(nullptr);
    stone.p_value(number);
    stone.p_boxText(std::to_string(number));
}

void Pulse(Object& stone) {
    // Finishes a pulse that still runs, or the new one would start from a half-grown stone and
    // leave it displaced.
    Tweens::Complete(stone);
    Tween({ScaleTo(stone, 1.5f), LocalMoveBy(stone, {0, 0, -10})}, {.time = 1, .loops = 2});
}

}  // namespace

void BridgeView::Created() {
    for (auto& box : boxes) abovePlaces.push_back(box->object().Position());
}

void BridgeView::Show(const g16Task& task, const std::vector<int>& answers, float seconds) {
    for (size_t i = 0; i < stones.size(); i++) {
        if (task.numbers[i] != g16Task::missing) {
            Write(*stones[i], task.numbers[i]);
            continue;
        }
        stones[i]->object().Hide();
        gap->Position(stones[i]->object().Position());
        gap->Show();
    }
    for (size_t i = 0; i < boxes.size(); i++) {
        Write(*boxes[i], answers[i]);
        // The last fall, and FillGap for a right answer, have moved the boxes, and MoveBy counts
        // from where they are.
        boxes[i]->object().Position(abovePlaces[i]);
        Tween(MoveBy(boxes[i]->object(), {0, -answersFall, 0}), {.time = seconds, .ease = Ease::ExpoIn});
    }
}

void BridgeView::Clear() {
    gap->Hide();
    for (auto& box : boxes) box->object().Hide();
    for (auto& stone : stones) {
        stone->object().Show();
        stone->p_boxText("");
        stone->p_sprite_background->Override(blank);
    }
}

// Show hides the stone with the missing number, so a hidden stone means that the gap pulses
// instead.
void BridgeView::PulseStone(int stone) { Pulse(stones[stone]->object().IsShown() ? stones[stone]->object() : *gap); }

void BridgeView::PulseAnswers() {
    for (auto& box : boxes) Pulse(box->object());
}

void BridgeView::MarkAnswers(int right) {
    for (auto& box : boxes) {
        // The answers differ from each other, so a single box gets the good border.
        if (box->p_value() == right) box->ShowGoodBorder();
        else box->ShowBadBorder();
    }
}

void BridgeView::FillGap(boxClass& answer) {
    answer.object().Position(answer.object().Position() - Vec3(0, 0, 5));  // passes before the others
    Tween(MoveTo(answer.object(), gap->Position() - Vec3(0, 0, 5)), {.time = 2, .delay = 0.2f});
    bramm->Play("happy");
}

void BridgeView::Refuse(boxClass& answer) { Tween(PunchTurn(answer.object(), {0, 0, 6}), {.time = 0.6f}); }
