#pragma once
#include "engine/drawing/drawable.h"
#include "games/reading/star_signs/star_signs_view.h"

/// A line through some points. While the child drags over the stars, its end follows the finger.
class m4g19_line : public Drawable {
public:
    void AddPosition(Vec2 position);  // the end stays there, and a new one begins
    void AddChildren();               // their places, for lines that a scene tells
    void ClearPositions() { positionList.clear(); }

    Rect Local() const override { return positionList.empty() ? Rect{} : Rect::Around(positionList); }
    void Draw(Pen& pen) const override;

private:
    void LateFrame() override;

    Ref<m4g19_ui> uiController;
    float width = 16;
    std::vector<Vec2> positionList;

    SCENE_VALUES(m4g19_line, Drawable, uiController, width, AddChildren, ClearPositions)
};
