#pragma once
#include "engine/interface/rectangle.h"

/// Places the children of a rectangle: in the layout step of a frame after something about them changed (a child shown,
/// hidden, added, removed or resized, this component switched on or changed), or at once on request. In between, tweens
/// may move the children as they like.
class Layout : public Component {
public:
    enum class Kind { Row, Column, Grid, Flow, Radial } kind = Kind::Row;
    Vec2 spacing;
    float padLeft = 0, padBottom = 0, padRight = 0, padTop = 0;  // may be negative
    Vec2 align{0.5f, 0.5f};  // of what is left over: 0 = left and bottom, 1 = right and top

    /// Row and column: the children share the whole width or height, by their `flexible` parts (one each unless told).
    bool fillWidth = false, fillHeight = false;

    Vec2 cell{100, 100};  // of a grid
    int columns = 0;      // 0 = as many as fit

    /// Radial: in equal steps over `sweep` degrees, clockwise below 0.
    float radius = 100, firstAngle = 90, sweep = -360;

    void LayOutNow();        // with everything below
    Vec2 Preferred() const;  // the size that would fit its children, padding included

    bool PlaceIfChanged();  // for the layout step

private:
    void Enabled() override { laidOut = 0; }
    void Place();
    uint64_t State() const;

    uint64_t laidOut = 0;  // the state in which it was laid out last

    SCENE_VALUES(Layout, Component, kind, spacing, padLeft, padBottom, padRight, padTop, align, fillWidth, fillHeight,
                 cell, columns, radius, firstAngle, sweep, LayOutNow)
};
BOOST_DESCRIBE_ENUM(Layout::Kind, Row, Column, Grid, Flow, Radial)

/// How a child wants to be treated by the layout above it. Below 0: as it is.
class LayoutElement : public Component {
public:
    Vec2 least{-1, -1}, preferred{-1, -1}, flexible{-1, -1};
    bool ignored = false;

    SCENE_VALUES(LayoutElement, Component, least, preferred, flexible, ignored)
};

/// Makes a rectangle as large as its text, its picture or its laid-out children.
class FitToContent : public Component {
public:
    bool width = false, height = true;
    bool Fit();  // tells whether that changed something

    SCENE_VALUES(FitToContent, Component, width, height)
};

/// The layout step of a frame: canvases follow the window, layouts what changed in them.
namespace Interface {
void LayOut();
}
