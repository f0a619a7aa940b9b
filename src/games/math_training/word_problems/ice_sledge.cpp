/*
 * Shows the numbers of a problem as groups in a sledge and on the ice and plays the solution. Set
 * picks the boxes by the kind of result and keeps the values that Unhide and MoveChildren need, so
 * it has to come before them. The other moves concern the sledge itself; Reset also stops the
 * tweens, which would go on changing what it has just put back.
 */
#include "games/math_training/word_problems/ice_sledge.h"
#include "engine/tweens/tween.h"
#include "framework/boxes/dot_box.h"
#include "framework/boxes/text_box.h"

COMPONENT(Eisschlitten)

namespace {

enum TweenId { slides = 666, coverFades, coverFolds, groupMoves };

void Pale(boxClass& box, bool pale) {
    if (auto* dots = box.Get<DotBox>()) dots->transparentPos = pale ? -1 : box.p_value();
    if (auto* number = box.Get<TextBox>()) number->Transparent(pale);
}

void Write(boxClass& box, int value) {
    // The value goes first, as Pale reads it for the dots.
    box.p_value(value);
    box.p_boxText(std::to_string(value));
    Pale(box, false);
}

void Show(boxClass& box, int value) {
    box.object().Show();
    Write(box, value);
}

}  // namespace

boxClass& Eisschlitten::Either(const Ref<boxClass>& dots, const Ref<boxClass>& number) const {
    return _box == BoxType::Box10 ? *dots : *number;
}

void Eisschlitten::HideAll() {
    for (boxClass* box : object().AllBelow<boxClass>()) box->object().Hide();
    // The covers aren't boxes, and Unhide leaves them faded and folded flat, so they get their
    // size and colour back for the next problem.
    for (auto& cover : {sledgeHider, iceHider}) {
        cover->object().Hide();
        cover->object().Scale(1);
        cover->ColourOf(Colour::white);
    }
}

void Eisschlitten::Reset() {
    for (int id : {slides, coverFades, coverFolds, groupMoves}) Tweens::Stop(id);
    HideAll();
    sledge->LocalPosition({0, 0, -10});
}

void Eisschlitten::Set(BoxType box, int zahl1, int zahl2, int zielzahl, int sign, ResultType resultType) {
    _box = box;
    _resultType = resultType;
    _zahl2 = zahl2;
    _zielzahl = zielzahl;
    _sign = sign;
    HideAll();
    if (box == BoxType::None) return;
    switch (resultType) {
        using enum ResultType;
    // With 5 + 3 = 8 the sledge holds 5, and 3 stand on the ice; OnIce has them the other way
    // round.
    case InSledge:
    case NoneSledgeCP1:
    case None: return ShowBoth(zahl1, zahl2);
    case OnIce:
    case NoneIceCP1: return ShowBoth(zahl2, zahl1);
    case NoneSledge: return ShowBoth(zahl2, zielzahl);
    case NoneIce: return ShowBoth(zielzahl, zahl2);
    case NoneSledgeCP2: return ShowBoth(zielzahl, zahl1);
    case NoneIceCP2: return ShowBoth(zahl1, zielzahl);
    case HiddenSledge:
    case HiddenSledgeUnknown:
        return ShowCovered(Either(shownSledgeBox10, shownSledgeBoxText), Either(hiddenSledgeBox10, hiddenSledgeBoxText),
                           *sledgeHider);
    case HiddenIce:
    case HiddenIceUnknown:
        return ShowCovered(Either(shownIceBox10, shownIceBoxText), Either(hiddenIceBox10, hiddenIceBoxText), *iceHider);
    }
}

void Eisschlitten::ShowBoth(int inSledge, int onIce) {
    Show(Either(box10, boxText), inSledge);
    Show(Either(ice10, iceText), onIce);
}

void Eisschlitten::ShowCovered(boxClass& shown, boxClass& hidden, Sprite& cover) {
    Show(shown, _zahl2);
    Show(hidden, _zielzahl);
    // Has to follow Show, which ends by making the box full again. With 8 - 3 = 5, 3 are in the
    // open and 5 are under the cover.
    Pale(hidden, true);
    cover.object().Show();
}

Sprite* Eisschlitten::Cover() const {
    using enum ResultType;
    if (_resultType == HiddenSledge || _resultType == HiddenSledgeUnknown) return sledgeHider.Get();
    if (_resultType == HiddenIce || _resultType == HiddenIceUnknown) return iceHider.Get();
    return nullptr;
}

/// It is fast at first, so that it is out of sight on the widest screen before the next problem takes it back.
void Eisschlitten::Slide(Vec3 change) {
    Tween(LocalMoveBy(*sledge, change), {.time = 3.2f, .delay = 1, .ease = Ease::CubicOut, .id = slides});
}

void Eisschlitten::ComeAgain(Vec3 change) {
    // The place where the sledge stops is set first, and the reversed move ends there: from 2700
    // with -1400 it is 1300.
    sledge->LocalPosition(sledge->LocalPosition() + change);
    Tween(LocalMoveBy(*sledge, change).Reversed(), {.time = 1.2f, .id = slides});
}

void Eisschlitten::Unhide() {
    Sprite* cover = Cover();
    if (!cover) return;
    Tween(FadeTo(*cover, 0), {.time = 2, .delay = 1, .id = coverFades});
    Tween(ScaleYTo(cover->object(), 0), {.time = 1, .delay = 1, .id = coverFolds});
}

// Only InSledge and OnIce have a group that walks. Under a cover the pale children turn full, and
// the other pictures stay as they are.
void Eisschlitten::MoveChildren() {
    if (_box == BoxType::None) return;
    boxClass &inSledge = Either(box10, boxText), &onIce = Either(ice10, iceText);
    if (_resultType == ResultType::InSledge) Start(MoveGroup(&onIce, &inSledge));
    if (_resultType == ResultType::OnIce) Start(MoveGroup(&inSledge, &onIce));
    if (Cover() == sledgeHider.Get()) Pale(Either(hiddenSledgeBox10, hiddenSledgeBoxText), false);
    if (Cover() == iceHider.Get()) Pale(Either(hiddenIceBox10, hiddenIceBoxText), false);
}

// The Refs are taken by value, as the coroutine goes on after MoveChildren has returned.
Task Eisschlitten::MoveGroup(Ref<boxClass> from, Ref<boxClass> to) {
    constexpr float walks = 1;
    Ref<boxClass> group = &Either(child10, childText);
    // With 5 in the sledge and 3 on the ice, the ice shows 0 while 3 walk for a second, then the
    // sledge shows 8. With a minus the target keeps its number.
    Write(*from, 0);
    Show(*group, _zahl2);
    group->Middle(from->Middle());
    Tween(MoveBy(group->object(), Vec3(to->Middle() - from->Middle())), {.time = walks, .id = groupMoves});
    co_await Seconds(walks);
    group->object().Hide();
    if (_sign > 0) Write(*to, _zielzahl);
}
