#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/press.h"
#include "engine/sound/sound.h"
#include "framework/boxes/moving_arrows.h"
#include "framework/event_args.h"
#include "framework/hud/beckons.h"

/// A card that shows a number: as points or blocks (`DotBox`), as text (`TextBox`), as scattered circles
/// (`boxCircleField`). Games take one from the pool ("boxText", "box20", …) or have it in their scene; then it is
/// hidden until they show it. They give it a value and a text, let the child press or drag it, and colour its border to
/// judge an answer. When it is hidden again it forgets what it showed; `p_draggable`, the drag limits and
/// `p_borderColor` stay.
///
///     box ─┬─ card ─┬─ background ─── what shows the number
///          │        ├─ border
///          │        └─ badge ─── number
///          └─ what stands on it
class boxClass : public Component, public PressHandler {
public:
    int p_value() const { return m_value; }
    void p_value(int value);  // within 0 and the greatest value, for kinds that draw it
    const std::string& p_boxText() const { return m_boxText; }
    void p_boxText(std::string text);  // "12" or "3 + 2"; only text boxes show it
    int p_maxValue() const { return m_maxValue; }
    const std::string& p_boxName() const { return m_boxName; }  // "20er", "text": its kind in the result rows

    bool hdMode = false;  // its place is the card's middle; else its upper left corner
    Vec2 Middle() const { return object().Child("card")->Position().XY(); }  // of the card, in either mode
    void Middle(Vec2 place) { object().Position(object().Position() + Vec3(place - Middle())); }
    int p_width() const { return int(size.x * object().Scale().x); }
    int p_height() const { return int(size.y * object().Scale().y); }

    // ---- being pressed and dragged
    bool p_clickable = false;                          // then the card breathes
    Event<boxClass&, const MyEventArgs&> UserClicked;  // a press while it is clickable; the number is its value
    bool p_draggable = false;                          // to the left and to the right
    /// For its middle. The left one counts once the box has been inside.
    int p_dragLeftLimit = 0, p_dragRightLimit = 1200;
    void AdditionalTarnukCollider();  // what stands on the card can be pressed, too

    /// Arrows at both sides that invite to drag, there while they are shown. A press on one counts for the card.
    void p_prefab_movingarrows(MovingArrows& arrows);
    void ShowArrows();
    void HideArrows();

    // ---- telling how the answer was
    static constexpr Colour goodBorder{0.24f, 0.874f, 0.36f}, badBorder{0.972f, 0.352f, 0.352f};
    Colour p_borderColor() const { return borderColour; }
    void p_borderColor(Colour colour);
    bool p_showBorder() const { return border->object().IsShown(); }
    void p_showBorder(bool shown) { border->object().Show(shown); }
    void ShowGoodBorder();  // with a tick, for who can't tell green from red
    void ShowBadBorder();   // and pales the card
    void HideBorder();
    virtual void p_transparent(bool) {}  // pales the card; not those with text
    /// The value on a small badge, for cards that don't show it in digits.
    void ShowNotificationCounter(bool show);

    // ---- for boxes with points
    int p_transparentPoints = 0;  // so many of the last ones are pale: taken away. Stays when hidden
    int p_TrennStrich = -1;       // a stroke behind this one; none below 0

    void Pressed(const Press& press) override;
    void Released(const Press& press) override;
    void Cancelled() override { LetGo(); }

    Ref<Sprite> p_sprite_background;

protected:
    void Created() override;
    /// Shows value and text anew.
    virtual void p_value_Update() = 0;

    int m_value = 0, m_maxValue = 100;
    std::string m_boxText, m_boxName;

private:
    void LateFrame() override;
    void Disabled() override { Forget(); }
    void Forget();
    void Follow(Vec2 pointer);
    void MoveAside(int middle);
    void LetGo();
    MovingArrows* Arrows() const;  // none when they have gone to another box

    Vec2 size;  // of the card
    Ref<Sprite> border;
    Ref<Object> badge, tick;
    Ref<Beckons> breath;
    Colour borderColour;

    bool dragging = false;
    int finger = 0;
    float grip = 0;                 // from the box to where it was taken
    bool hasBeenInside = false;     // within its drag limits
    std::optional<float> lastTick;  // where it was heard last
    Ref<MovingArrows> arrows;
    Ref<PressArea> additionalArea;

    SCENE_VALUES(boxClass, Component, hdMode, p_clickable, p_draggable, p_dragLeftLimit, p_dragRightLimit)
};

/// A second object whose presses count for a box.
class boxClick : public Component, public PressHandler {
public:
    Ref<boxClass> p_script_boxclass;

private:
    void Pressed(const Press& press) override {
        if (p_script_boxclass) p_script_boxclass->Pressed(press);
    }
    void Released(const Press& press) override {
        if (p_script_boxclass) p_script_boxclass->Released(press);
    }
    void Cancelled() override {
        if (p_script_boxclass) p_script_boxclass->Cancelled();
    }

    SCENE_VALUES(boxClick, Component, p_script_boxclass)
};
