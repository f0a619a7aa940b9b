/*
 * Lets a box of dots be dragged to the left half of the view and replaces it there with a new one.
 * DragDropPoints judges where the piece was released; zfrbox listens to it, passes the old box on
 * to its own listeners and slides in a copy with the same value.
 */
#include "games/math_training/number_pairs/drag_pieces.h"
#include "engine/drawing/camera.h"
#include "engine/tweens/tween.h"
#include "framework/numbers/place_values.h"

COMPONENT(DragDropPoints)
COMPONENT(zfrbox)

void DragDropPoints::Pressed(const Press& press) {
    Tweens::Stop(object());  // it may be caught on its way
    DragDropSprite::Pressed(press);
}

void DragDropPoints::Released(const Press& press) {
    DragDropSprite::Released(press);
    Rect view = Camera::For(object())->View();
    if (press.place.x > view.left && press.place.x < (view.left + view.Right()) / 2) {
        DraggedToTheLeft.Raise(MyEventArgs());
    } else {
        Object& piece = p_sprite->object();
        Tween(LocalMoveTo(piece, {0, 0, piece.LocalPosition().z}), {.time = 0.7f, .ease = Ease::BounceOut});
    }
}

void zfrbox::Created() {
    p_value(0);
    Listen();
}

// The box is replaced at each handover, so this has to run again for the new one.
void zfrbox::Listen() {
    p_sprite_hiddenBox->Need<DragDropPoints>().DraggedToTheLeft.Add(this, [this](const MyEventArgs&) { HandOver(); });
}

void zfrbox::p_value(int dots) {
    constexpr float margin = 21, spacing = 13, afterFive = 4, height = 18;
    value = dots;
    // Must be the present box: its old dots are destroyed before the new ones are copied in.
    Object& box = p_sprite_hiddenBox->object();
    while (!box.Children().empty()) DestroyNow(box.Child(0));
    for (int i = 0; i < value; i++) {
        // A small extra gap splits the dots after the fifth. With dots 20 wide the sixth lies at
        // 21 + 33 * 5 + 4 = 190.
        float x = margin + (p_sprite_dotgblue->Size().x + spacing) * i + (i >= 5 ? afterFive : 0);
        Object& dot = Copy((value == 10 ? p_sprite_dotgblue : p_sprite_dotgreen)->object(), &box);
        dot.Show();
        dot.LocalPosition({p_reverse ? p_sprite_hiddenBox->Size().x - x : x, height, -1});
    }
    p_textmesh_number->Words(p_text_hidden ? "" : TextToInlineTobixGradient(std::to_string(value)));
}

void zfrbox::HandOver() {
    // With no listener the box stays where it was dropped.
    if (!DraggedToTheLeft.HasHandlers()) return;
    Object &old = p_sprite_hiddenBox->object(), &fresh = Copy(old, &object());
    fresh.name = old.name;
    Vec3 home{0, 0, old.LocalPosition().z};
    float toTheEdge = Camera::For(object())->View().Right() - object().Position().x;
    old.Need<DragDropPoints>().DraggedToTheLeft.RemoveAll(this);
    old.Parent(nullptr);
    DraggedToTheLeft.Raise(old, MyEventArgs(value));

    // From here on p_value works on the new box; any earlier, it would clear the dots of the one
    // just given away.
    p_sprite_hiddenBox = fresh.Get<Sprite>();
    p_value(value);
    Listen();
    Tween(LocalMoveTo(fresh, home).From(home + Vec3(toTheEdge, 0)), {.time = 5, .delay = 3, .ease = Ease::QuintOut});
}
