#pragma once
#include "engine/drawing/text.h"
#include "framework/decoration/handles.h"
#include "framework/event_args.h"

/// A piece to be dropped on the left half of the view. From anywhere else it springs back.
class DragDropPoints : public DragDropSprite {
public:
    Event<const MyEventArgs&> DraggedToTheLeft;

private:
    void Pressed(const Press& press) override;
    void Released(const Press& press) override;

    SCENE_VALUES(DragDropPoints, DragDropSprite)
};

/// A box of dots that the child hands over by dragging it to the left. Then a new one with as many slides in.
class zfrbox : public Component {
public:
    Event<Object&, const MyEventArgs&> DraggedToTheLeft;  // the box, which is the listener's now, and its value

    int p_value() const { return value; }
    void p_value(int dots);
    bool p_text_hidden = false;
    bool p_reverse = false;  // the dots begin at the right

private:
    void Created() override;
    void Listen();
    void HandOver();

    int value = 0;
    Ref<Sprite> p_sprite_dotgreen, p_sprite_dotgblue;  // are copied; the blue one for ten
    Ref<Sprite> p_sprite_hiddenBox;                    // with a `DragDropPoints`; its children are the dots
    Ref<Text> p_textmesh_number;

    SCENE_VALUES(zfrbox, Component, p_sprite_dotgreen, p_sprite_dotgblue, p_sprite_hiddenBox, p_textmesh_number)
};
