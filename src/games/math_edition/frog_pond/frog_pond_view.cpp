/*
 * Draws the pond and moves what floats on it. Show copies an answer's numbers and marks to the two
 * logs, while the other methods start sounds and tweens. Most movements run on after the call;
 * JumpToNextLeaf and MeetPrincess wait for them with fixed times, so a longer tween needs a longer
 * wait. The first leaf in `leafes` is the one below the frog and the second is the hidden next
 * one, an order that PlaceLeafes relies on and each jump renews.
 */
#include "games/math_edition/frog_pond/frog_pond_view.h"
#include "engine/tweens/tween.h"
#include "framework/numbers/place_values.h"

using namespace math_edition::frog_pond;

COMPONENT(Game20Log)
COMPONENT(TxrGame20_ui)

// ---- a log

void Game20Log::Show(const Equation& equation) {
    for (int place = 0; place < 3; place++) {
        auto& number = equation.numbers[place];
        numbers[place]->Words(number ? TextToInlineTobixGradient(std::to_string(*number)) : "");
    }
    sign->Words(equation.isSum ? "+" : "−");
}

void Game20Log::MarkPlace(int place, TxrGame20Answer::Mark mark) {
    // The rows are picked by the number of the mark, so they must keep the order None, Open, Now,
    // Right, Wrong.
    static constexpr struct {
        Colour line, highlight;
    } looks[]{
        {Colour::clear, Colour::clear},
        {Colour::Bytes(67, 47, 3, 90), Colour::Bytes(255, 255, 255, 90)},
        {Colour::Bytes(67, 47, 3), Colour::white},
        {Colour::Bytes(92, 154, 16), Colour::Bytes(255, 255, 255, 150)},
        {Colour::Bytes(224, 105, 101), Colour::Bytes(224, 105, 101, 90)},
    };
    lines[place]->ColourOf(looks[int(mark)].line);
    highlights[place]->ColourOf(looks[int(mark)].highlight);
}

// ---- the pond. Places are those of feet and of the middles of leaves.

namespace {

constexpr float logAway = -2600;
constexpr Vec3 frogStart{205, 245}, frogAway{-600, 245}, princessStart{1826, 245};
constexpr Vec3 leafLeft{200, 230}, leafRight{1000, 230}, leafAway{-600, 230}, leafPrincess{1826, 230};

TweenOptions Softly(float time, float delay = 0) { return {.time = time, .delay = delay, .ease = Ease::QuadInOut}; }

void Bubble(Object& leaf, bool on) { leaf.GetBelow<Particles>()->emits = on; }

/// An effect begins whenever it is shown.
void ShowAgain(Object& effect) {
    // Hiding first lets an effect begin again even if it is still shown from the last time.
    effect.Hide();
    effect.Show();
}

}  // namespace

void TxrGame20_ui::Started() { Reset(); }

void TxrGame20_ui::Reset() {
    for (auto& log : {logTop, logBottom}) log->object().LocalPosition({logAway, log->object().LocalPosition().y});
    frog->object().LocalPosition(frogStart);
    frog->Play("frog_m_sit");
    PlaceLeafes(leafLeft);
    keyboard->Hide();
}

// Puts leaves and princess back for the next jump, with the second leaf shrunk to nothing on the
// right. The frog is not moved, so callers place it themselves.
void TxrGame20_ui::PlaceLeafes(Vec3 first) {
    frogPrincess->object().LocalPosition(princessStart);
    leafes[0]->LocalPosition(first);
    leafes[1]->LocalPosition(leafRight);
    leafPrinces->LocalPosition(leafPrincess);
    leafes[0]->Scale(1);
    leafes[1]->Scale(0);
    leafPrinces->Scale(1);
    Bubble(*leafes[0], true);
    Bubble(*leafes[1], false);
}

void TxrGame20_ui::Show(const TxrGame20Answer& answer) {
    logTop->Show(answer.top);
    logBottom->Show(answer.bottom);
    for (int place = 0; place < 3; place++) {
        logTop->MarkPlace(place, answer.MarkAbove(place));
        logBottom->MarkPlace(place, answer.MarkBelow(place));
    }
}

void TxrGame20_ui::MoveLogsIn() {
    Sound::PlayOnce(sfxMoveSplash);
    Tween(LocalMoveXTo(logTop->object(), 0), Softly(0.75f));
    Tween(LocalMoveXTo(logBottom->object(), 0), Softly(0.75f, 0.4f));
}
void TxrGame20_ui::MoveLogsOut() {
    Sound::PlayOnce(sfxMoveSplash);
    Tween(LocalMoveXTo(logTop->object(), logAway), Softly(0.65f));
    // The lower log is gone after 0.85 seconds, within the second that JumpToNextLeaf waits.
    Tween(LocalMoveXTo(logBottom->object(), logAway), Softly(0.65f, 0.2f));
}
void TxrGame20_ui::PunchLog(Game20Log& log) {
    Tween(PunchScale(log.object(), {0.25f, 0.25f, 0.25f}, 0, 0), {.time = 1});
}

void TxrGame20_ui::Quak() { Sound::PlayOnce(sfxTouchQuak); }
void TxrGame20_ui::SadFrog() {
    Quak();
    frog->Play("frog_m_sport04");
}

void TxrGame20_ui::Hop() {
    Sound::PlayOnce(sfxJump);
    frog->Play("frog_m_jump");
    Tween(LocalMoveYTo(frog->object(), frogStart.y + 240), {.time = 0.5f, .loops = 2});
}

Task TxrGame20_ui::JumpToNextLeaf() {
    Sound::PlayOnce(sfxBubbleReveal);
    // The new leaf is fully grown before the frog leaves the old one.
    co_await Tween(ScaleTo(*leafes[1], 1), {.time = 0.8f});
    Bubble(*leafes[1], true);
    Tween(LocalMoveXTo(*leafes[0], -500), Softly(0.75f));
    Tween(LocalMoveXTo(*leafes[1], leafLeft.x), Softly(0.75f));
    Hop();
    ScrollBackground();
    MoveLogsOut();
    co_await Seconds(1);
    // The leaf that has just arrived becomes the first. Without the exchange PlaceLeafes would
    // bring back the old leaf and shrink the one below the frog.
    std::swap(leafes[0], leafes[1]);
    PlaceLeafes(leafLeft);
}

/// The water goes by as fast as the leaves, what is farther away more slowly. The next shore stands where this one was,
/// with its reeds at the edges.
void TxrGame20_ui::ScrollBackground() {
    // One entry for each background in the same order, so there may be no more than three
    // pictures.
    constexpr float ways[]{0.15f, 0.33f, 1};  // in picture widths
    for (size_t i = 0; i < backgrounds.size(); i++) {
        // The lambdas keep their own copy, because the tween runs on after this pass of the loop.
        Ref<Sprite> each = backgrounds[i];
        auto read = [each] { return each->Offset().x; };
        auto write = [each](float x) { each->Offset({x, 0}); };
        // Adds to the present offset, so the shift grows from jump to jump.
        Tween(ValueTo(*each, read, write, read() + ways[i]), Softly(0.8f));
    }
}

Task TxrGame20_ui::MeetPrincess() {
    keyboard->Hide();
    MoveLogsOut();
    Tween(LocalMoveXTo(frogPrincess->object(), leafRight.x), Softly(0.75f));
    Tween(LocalMoveXTo(*leafPrinces, leafRight.x), Softly(0.75f));
    co_await Seconds(1.5f);
    Sound::PlayOnce(sfxWinningGame);
    ShowAgain(*heartsPfx);
    co_await Seconds(1.5f);

    Sound::PlayOnce(sfxJump);
    frog->Play("frog_m_jump");
    frogPrincess->Play("frog_f_jump");
    // Up for 0.5 seconds, then down for 0.3 to below the pond. The two keep to their own sides,
    // 505 and 695 at the top.
    auto meet = [](Object& each, Vec3 above, Vec3 below) {
        Sequence({{LocalMoveTo(each, above), {.time = 0.5f}},
                  {LocalMoveTo(each, below), {.time = 0.3f, .ease = Ease::SineIn}}});
    };
    meet(frog->object(), {505, 485}, {530, -400});
    meet(frogPrincess->object(), {695, 485}, {670, -400});
    for (auto& leaf : {leafes[0], leafes[1], leafPrinces}) Tween(ScaleTo(*leaf, 0), {.time = 0.5f});
    Bubble(*leafes[0], false);
    // The waits follow the leap: the kiss sounds at 0.2 seconds and the splash at 0.7, just before
    // both arrive at the bottom.
    co_await Seconds(0.2f);
    Sound::PlayOnce(sfxKiss);
    co_await Seconds(0.5f);
    Sound::PlayOnce(sfxWaterSplash);
    ShowAgain(*splash);
    co_await Seconds(3);

    // Frog and leaf start at the same x out of view and travel equally long, so the frog seems to
    // ride in. PlaceLeafes also restores the leaves' sizes and the princess's place.
    frog->object().LocalPosition(frogAway);
    PlaceLeafes(leafAway);
    Tween(LocalMoveTo(frog->object(), frogStart), {.time = 1.5f});
    Tween(LocalMoveTo(*leafes[0], leafLeft), {.time = 1.5f});
    co_await Seconds(2);
}
