/*
 * Turns presses on a row of stones into events that carry a digit or a sign. A pointer press and a
 * digit key of the real keyboard both end in StoneKey::Push, which raises the stone's UserClicked;
 * StoneKeyboard passes that on as its own event, so a game can listen in one place. A push moves
 * only the part "face" and hovering moves the whole stone, so the two can overlap.
 */
#include "framework/keyboards/stone_keyboard.h"
#include "engine/data/numbers.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/tweens/tween.h"
#include "framework/keyboards/digit_keys.h"

COMPONENT(StoneKey)
COMPONENT(StoneKeyboard)

void StoneKey::PushForShow() {
    Object& face = *object().Child("face");
    Tweens::Complete(face);
    Tween(LocalMoveYTo(face, 0).From(-10), {.time = 0.25f});
    if (click) Sound::PlayOnce(click);
}

void StoneKey::Open(bool open) {
    isOpen = open;
    for (Drawable* part : object().AllBelow<Drawable>(Hidden::Included)) part->Alpha(open ? 1 : 0.6f);
}

void StoneKey::ChangeToCrossStone() { object().Child("face")->Need<Sprite>().Show("txr/gfx/ui/stone_button_cross"); }

void StoneKey::Push() {
    Object& face = *object().Child("face");
    if (!isOpen) {
        // Ends the last push or wobble first, or the new one would start from a half-turned face.
        Tweens::Complete(face);
        Tween(PunchTurn(face, {0, 0, 8}), {.time = 0.3f});
        return;
    }
    PushForShow();
    std::string sign = face.GetBelow<Text>()->PlainWords();
    // The sign "7" gives 7 and "+" gives -1, so signs can be told apart only by the text.
    MyEventArgs args(ReadInt(sign).value_or(-1));
    args.Text = sign;
    UserClicked.Raise(*this, args);
}

void StoneKey::PointerEntered(const Press&) {
    if (!p_hoverEnabled) return;
    Tweens::Stop(object());
    // Both targets are reckoned from origPos and not from the present place, so that entering
    // again and again does not make the stone drift.
    Tween(LocalMoveTo(object(), origPos + Vec3{0, 5}), {.time = 0.5f, .ease = Ease::QuintOut});
    if (!staysUp) Tween(LocalMoveTo(object(), origPos - Vec3{0, 5}), {.time = 0.5f, .delay = 1.5f});
}

void StoneKey::PointerLeft(const Press&) {
    if (p_hoverEnabled) Tweens::Stop(object());  // or it would sink with nobody there
    Tween(LocalMoveTo(object(), origPos), {.time = 0.5f, .ease = Ease::QuintOut});
}

void StoneKeyboard::Created() {
    height = object().LocalPosition().y;
    auto keys = object().AllBelow<StoneKey>(Hidden::Included);
    // The order in which the stones are found becomes their index, which EveryFrame and KeyOf take
    // for the digit: the stone of 0 must come first.
    m_keys.assign(keys.begin(), keys.end());
    for (StoneKey* key : keys)
        key->UserClicked.Add(this, [this](StoneKey&, const MyEventArgs& args) { UserClicked.Raise(*this, args); });
}

void StoneKeyboard::EveryFrame() {
    if (auto digit = DigitKeyDown()) m_keys[*digit]->Push();
}

void StoneKeyboard::p_hoverEnabled(bool enabled) {
    hoverEnabled = enabled;
    for (auto& key : m_keys) key->p_hoverEnabled = enabled;
}

void StoneKeyboard::Open(bool open) {
    for (auto& key : m_keys) key->Open(open);
}

void StoneKeyboard::MoveTo(float y) { Tween(LocalMoveYTo(object(), y), {.time = 0.5f}); }
