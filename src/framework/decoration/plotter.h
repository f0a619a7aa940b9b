#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"

/// A line chart of made-up weeks. Its object stands at the lower left corner of its background; all other parts are
/// hidden samples, of which it makes copies.
class StatisticsPlotter : public Component {
    void Started() override;
    Vec2 PlaceOf(float x, float y) const;
    void DrawLabels();
    void DrawSeries(int series, const std::vector<int>& values);
    Object& CopyAt(const Component& sample, Vec2 place);

    std::vector<Ref<Sprite>> dots, line;  // by series; a line hangs by its left end
    int lineWidth = 0;
    Ref<Sprite> background;
    Ref<Text> xHeader, yHeader;
    int largest = 0;  // of all values

    SCENE_VALUES(StatisticsPlotter, Component, dots, line, lineWidth, background, xHeader, yHeader)
};
