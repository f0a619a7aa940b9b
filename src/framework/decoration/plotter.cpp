/*
 * Draws a line chart of random numbers. All values are drawn before anything is placed, because
 * the largest sets the vertical scale that labels, dots and strokes share through `PlaceOf`.
 */
#include "framework/decoration/plotter.h"
#include "engine/assets/assets.h"
#include "engine/random.h"
#include <numbers>

COMPONENT(StatisticsPlotter)

static constexpr int seriesCount = 3, weeks = 24, greatestValue = 20;

void StatisticsPlotter::Started() {
    std::vector<int> values[seriesCount];
    for (auto& series : values)
        for (int week = 0; week < weeks; week++)
            largest = std::max(largest, series.emplace_back(Random().Inclusive(0, greatestValue)));
    DrawLabels();
    for (int series = 0; series < seriesCount; series++) DrawSeries(series, values[series]);
}

/// Weeks and values count from 0.
Vec2 StatisticsPlotter::PlaceOf(float week, float value) const {
    Vec2 size = background->Size();
    float margin = background->Shown()->top + background->Shown()->bottom;
    // 24 weeks divide the width into 25 parts, so week 0 stands at 1/25 and week 23 at 24/25. The
    // height between the margins has one band for each value from 0 to the largest, and 0.5 puts a
    // value in the middle of its band.
    return {size.x / (weeks + 1) * (week + 1), margin / 2 + (size.y - margin) / float(largest + 1) * (value + 0.5f)};
}

Object& StatisticsPlotter::CopyAt(const Component& sample, Vec2 place) {
    Object& copy = Copy(sample.object(), &object());
    copy.LocalPosition(Vec3(place, copy.LocalPosition().z));
    copy.Show();
    return copy;
}

void StatisticsPlotter::DrawLabels() {
    for (int week = 1; week <= weeks; week += 2)
        CopyAt(*xHeader, {PlaceOf(float(week - 1), 0).x, -10}).Need<Text>().Words(fmt::format("Woche {}", week));

    float labelHeight = yHeader->Measure("0").y, last = 0;
    for (int value = 0; value <= largest; value++) {
        float height = PlaceOf(0, float(value)).y;
        // Leaves out a label that would overlap the last one drawn. The lowest and the largest
        // value are labelled in any case.
        if (value > 0 && value < largest && height - last < labelHeight) continue;
        CopyAt(*yHeader, {-10, last = height}).Need<Text>().Words(std::to_string(value));
    }
}

void StatisticsPlotter::DrawSeries(int series, const std::vector<int>& values) {
    // With fewer samples than series they are used again in turn. Neither list may be empty.
    const Sprite& dot = *dots[series % dots.size()];
    Vec2 before;
    for (int week = 0; week < weeks; week++) {
        Vec2 place = PlaceOf(float(week), float(values[week])), way = place - before;
        CopyAt(dot, place);
        if (week > 0) {
            Object& stroke = CopyAt(*line[series % line.size()], before);
            // The arc sine is enough because a stroke runs to the right, between -90 and 90
            // degrees: a way of {30, 30} is 42.4 long, and 30 / 42.4 gives 45 degrees.
            stroke.LocalAngles({0, 0, std::asin(way.y / way.Length()) * 180 / std::numbers::pi_v<float>});
            stroke.Need<Sprite>().Size({way.Length(), float(lineWidth)});
            stroke.Need<Sprite>().ColourOf(dot.ColourOf());
        }
        before = place;
    }
}
