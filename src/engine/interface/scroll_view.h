#pragma once
#include "engine/interface/press.h"
#include "engine/interface/rectangle.h"
#include <optional>
#include <vector>

/// Moves what is larger than itself under the finger, lets it glide on and spring back at its ends. Of several fingers
/// it follows the one that began, unless that one rests, as a palm does, and another goes on. The content is its child
/// "content" unless told otherwise; a `Clip` on the same object cuts it to the view. A child "bar" shows which part is
/// seen, up and down, while there is more than that.
class ScrollView : public Component, public PressHandler {
public:
    bool sideways = false, upward = true;  // the ways it can move
    Ref<Rectangle> content;

    /// 0 to 1 both ways: 0 shows the left and the lower end, 1 the right and the upper one.
    Vec2 Place() const;
    void Place(Vec2 place);
    Vec2 velocity;                   // of the content, in units a second
    Event<Vec2> dragged, dragEnded;  // the way since the last call; the way of the whole drag

    bool TakesPress() const override { return false; }
    bool TakesDrag() const override { return true; }
    bool FillsRectangle() const override { return true; }

private:
    void Created() override;
    void Disabled() override;
    void EveryFrame() override;
    void DragBegan(const Press& press) override;
    void Dragged(const Press& press) override;
    void DragEnded(const Press& press) override;
    void Scrolled(const Press& press, Vec2 notches) override;

    Rect All() const;
    Vec2 WayToRest() const;
    void MoveBy(Vec2 way);
    void ShowBar();

    struct Finger {
        int pointer;
        Vec2 place, rest;  // where it is, and where it has been lately
        float Way() const { return (place - rest).Length(); }
    };
    Finger& FingerOf(int pointer);
    void Follow(const Press& press);
    bool Overtakes(int pointer);

    std::vector<Finger> fingers;  // that drag
    std::optional<int> holder;    // the pointer that it follows
    Vec2 finger, begin, movedInFrame;

    SCENE_VALUES(ScrollView, Component, sideways, upward, content)
};
