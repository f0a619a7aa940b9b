/*
 * Shows a badge card and enlarges it on a tap. Clicked makes a copy that knows its original by
 * origin, and hides the original's face. The copy rises in TweenBig, waits in EveryFrame for a
 * touch, and in TweenSmall flies home, gives the original its face back and destroys itself. While
 * bgFade is active no other card can be opened.
 */
#include "rewards/badges/badge.h"
#include "app/resources/resource.h"
#include "engine/data/numbers.h"
#include "engine/input/input.h"
#include "engine/interface/canvas.h"
#include "engine/scene/scenes.h"
#include "rewards/badges/badge_book.h"
#include <algorithm>

COMPONENT(TxBadge)

constexpr float flightTime = 1, dimmed = 0.78f;
constexpr float shareOfView = 0.8f;  // of its height, for an enlarged card

void TxBadge::Created() {
    // Text that is already set is not set again.
    if (cardText) return;
    cardText = object().GetBelow<Text>(Hidden::Included);
    // A name that isn't a number counts as badge 0.
    cardText->Words(TxBadgeBook::CardText(ReadInt(object().name).value_or(0)));
}

void TxBadge::SetActive(bool earned) {
    enabled = earned;
    if (!Get<Sprite>()) object().Add<Sprite>();
    ShowFace(earned);
}

/// Pictures are large: each is loaded only when its page comes into view.
void TxBadge::Enabled() {
    // Passes over unearned cards, enlarged copies and cards that have their picture.
    if (!enabled || origin || Need<Sprite>().Shown()) return;
    Need<Sprite>().Show(TxResource::LoadBadgeCardFromSA(object().name));
    ShowFace(true);
}

void TxBadge::ShowFace(bool shown) {
    // Without a picture the sprite stays undrawn, which also makes Clicked ignore the card.
    Need<Sprite>().drawn = shown && Need<Sprite>().Shown();
    for (Object* child : object().Children()) child->Show(shown);
}

void TxBadge::Clicked(const Press& press) {
    // A press that moved 50 pixels or more sideways belongs to the book's swipe.
    bool endsSwipe = std::abs(press.pixels.x - pressedAt.x) >= TxBadgeBook::shortestSwipe;
    if (endsSwipe || !Need<Sprite>().drawn || bgFade->IsActive()) return;

    auto& copy = Copy(object(), bgFade->object().Parent()).Need<TxBadge>();
    copy.object().name = object().name;
    copy.object().Position(object().Position());
    // From here on the copy takes no presses as a card and listens for the closing touch.
    copy.origin = this;
    copy.moving = copy.Start(copy.TweenBig());
    ShowFace(false);
}

// ---- the copy

static void ShowCloseButton(bool shown) {
    if (Object* button = Scenes::Find("Close Button"))
        for (auto* picture : button->AllBelow<Drawable>()) picture->drawn = shown;
}

Task TxBadge::TweenBig() {
    bgFade->object().Show();
    ShowCloseButton(false);
    // In a view 1000 high, a card of 400 is scaled by 0.8 * 1000 / 400 = 2.
    float scale = shareOfView * Canvas::Of(object())->Size().y / Need<Rectangle>().Size().y;
    co_await Tween({LocalMoveTo(object(), {0, 0}), ScaleTo(object(), scale), FadeTo(*bgFade, dimmed).From(0)},
                   {.time = flightTime});
    bgFade->object().Child(0)->Show();
}

void TxBadge::EveryFrame() {
    // moving covers both flights, so touches during them are ignored.
    if (origin && !moving.IsRunning() && std::ranges::any_of(Input::Pointers(), &Input::Pointer::wentDown))
        moving = Start(TweenSmall());
}

Task TxBadge::TweenSmall() {
    bgFade->object().Child(0)->Hide();
    ShowCloseButton(true);
    Object& home = origin->object();
    co_await Tween({MoveTo(object(), home.Position()), ScaleTo(object(), home.Scale()), FadeTo(*bgFade, 0)},
                   {.time = flightTime});
    bgFade->object().Hide();
    origin->ShowFace(true);
    // Comes last, because the coroutine works on the object that it destroys.
    Destroy(&object());
}
