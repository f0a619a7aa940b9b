#pragma once
#include "engine/interface/rectangle.h"

/// Places the children of a rectangle. Computed in the layout step of a frame, or at once on request.
class Layout : public Component {
public:
    enum class Kind { Row, Column, Grid, Flow, Radial } kind = Kind::Row;
    Vec2 spacing, cell{100, 100};
    float padLeft = 0, padBottom = 0, padRight = 0, padTop = 0;   // may be negative
    int columns = 0;                 // grid: fixed number, 0 = as many as fit
    bool fillWidth = false, fillHeight = false;
    Vec2 align{0.5f, 0.5f};
    float radius = 100, firstAngle = 90;

    void LayOutNow();
};

/// How a child wants to be treated by the layout above it.
class LayoutElement : public Component {
public:
    Vec2 least, preferred, flexible;
    bool ignored = false;
};

/// Makes a rectangle as large as its text or its laid-out children.
class FitToContent : public Component {
public:
    bool width = false, height = true;
};
