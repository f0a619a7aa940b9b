#pragma once
#include "engine/random.h"

namespace math_edition {

/// Where the dots of a field lie: in rows, with a gap after five in both directions, so that fives are seen at a
/// glance.
struct DotGrid {
    int rows, columns;
    Vec2 pitch;  // from one dot to the next

    static constexpr float gap = 0.35f;  // in pitches

    /// From the middle of the field; the first row is the upper one.
    Vec2 Place(int row, int column) const { return {Along(column, columns) * pitch.x, -Along(row, rows) * pitch.y}; }
    Vec2 Place(int dot) const { return Place(dot / columns, dot % columns); }
    Vec2 Size() const { return {Length(columns) * pitch.x, Length(rows) * pitch.y}; }

private:
    static float Length(int dots) { return dots + (dots - 1) / 5 * gap; }
    static float Along(int dot, int dots) { return dot + dot / 5 * gap + 0.5f - Length(dots) / 2; }
};

/// Spreads the tasks whose dots are covered over a run of tasks.
class CoverPool {
public:
    bool IsEmpty() const { return flags.empty(); }
    /// Whether the next task is covered. When a run is used up, the next one has so many of so many.
    bool Take(int covered, int tasks) {
        if (IsEmpty())
            for (int i = 0; i < std::max(tasks, 1); i++) flags.push_back(i < covered);
        return Random().Take(flags);
    }

private:
    std::vector<char> flags;
};

}  // namespace math_edition
