/*
 * Poses a book from one number, `flip`: how many leaves are turned, plus the fraction of the one
 * in the air. OpenAt sets it at once and TurnTo has a tween move it; both go through Flip, which
 * poses and shows the leaves around that place. `page` is the goal and changes right away, while
 * `flip` follows.
 */
#include "engine/interface/book.h"
#include "engine/drawing/drawable.h"
#include <algorithm>
#include <numbers>

COMPONENT(Book)

void Book::Created() {
    leaves.assign(object().Children().begin(), object().Children().end());
    OpenAt(0);
}

Object& Book::LeftOf(int page) const { return *leaves.at(page - 1)->Child("back"); }
Object& Book::RightOf(int page) const { return *leaves.at(page)->Child("front"); }

void Book::OpenAt(int to) {
    turning.Stop();
    page = std::clamp(to, 0, Pages());
    Flip(page);
}

void Book::TurnTo(int to) { TurnTo(to, turnTime, Ease::SineInOut); }

void Book::TurnTo(int to, float seconds, Ease ease) {
    // Otherwise two tweens would move `flip` at once. The new one starts from the present `flip`,
    // so a leaf in the air doesn't jump.
    turning.Stop();
    page = std::clamp(to, 0, Pages());
    turning = Tween(ValueTo(
                        *this, [this] { return flip; }, [this](float now) { Flip(now); }, page),
                    {.time = seconds, .ease = ease});
}

/// From 0, lying on the right, to 1, lying on the left. There is no perspective: a leaf in the air is seen a little
/// from below, so that its outer edge rises, and it is darker the steeper it stands.
static void Lift(Object& leaf, float turned) {
    constexpr float greatestTilt = 14, degree = std::numbers::pi_v<float> / 180;
    float steepness = turned < 1 ? std::sin(turned * 180 * degree) : 0;
    float tilt = greatestTilt * steepness, shade = 0.1f * steepness;
    leaf.LocalAngles({tilt, 0, 0});
    // Makes up for the height that the tilt takes away: at 14 degrees the cosine is about 0.97, so
    // the leaf is stretched by about 1.03.
    leaf.Scale({1, 1 / std::cos(tilt * degree), 1});

    bool showsFront = turned < 0.5f;
    leaf.Child(showsFront ? "back" : "front")->Hide();
    Object& side = *leaf.Child(showsFront ? "front" : "back");
    // At 0.25 the front stands at 45 degrees, at 0.75 the back at -45; the sides change at 0.5,
    // where both are edge-on.
    side.LocalAngles({0, 180 * (showsFront ? turned : turned - 1), 0});
    if (auto* paper = side.Get<Drawable>()) paper->ColourOf({1 - shade, 1 - 1.5f * shade, 1 - 2 * shade});
    side.Show();
}

void Book::Flip(float to) {
    flip = to;
    float drawn = std::clamp(flip, 0.f, float(Pages()));
    if (leftBoard) leftBoard->Show(drawn >= 1);
    for (int index = 0; index <= Pages(); index++) {
        Object& leaf = *leaves[index];
        // At 1.5 these are leaves 0, 1 and 2; at rest on 1 just 0 and 1.
        bool isSeen = drawn - 1.99f <= index && index <= drawn + 0.99f;
        if (isSeen) Lift(leaf, std::clamp(drawn - index, 0.f, 1.f));
        leaf.Show(isSeen);
    }
    leaves[int(drawn)]->ToFront();
}
