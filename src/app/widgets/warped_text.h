#pragma once
#include "engine/animation/curve.h"
#include "engine/drawing/text.h"

/// Lets the letters of the `Text` beside it change colour, wave, shake, or follow a bend. It draws them in the text's
/// place; layout, measures and presses stay as they are. For titles, never for what a child must read in a task.
///
///     "VertexWarpText": { "MeshAnimationMode": "Wave", "CurveScale": 8 }
class VertexWarpText : public Drawable {
public:
    enum AnimationMode { VertexColor, Wave, WaveAndAlign, Jitter, Warp, Dangling, Reveal };  // the last two: none

    /// How a letter differs from where it was laid out. It turns about the middle of its base line.
    struct Letter {
        Vec3 shift, angles;
        std::optional<Colour> colour;
    };
    const std::vector<Letter>& Letters() const { return letters; }

    Curve VertexCurve{{{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}}};  // of wave and bend
    float CurveScale = 1, AngleMultiplier = 1, SpeedMultiplier = 1;

    Rect Local() const override { return text ? text->Local() : Rect{}; }
    void Draw(Pen& pen) const override;

private:
    void Started() override;
    Task CycleColours();
    Task Waves(bool aligned);
    Task Shake();
    Task Bend();
    bool FollowWords();
    Vec2 FootOf(int letter) const;

    AnimationMode MeshAnimationMode = Wave;
    Ref<Text> text;
    std::string words;  // for which the letters are
    std::vector<Letter> letters;

    SCENE_VALUES(VertexWarpText, Drawable, MeshAnimationMode, VertexCurve, AngleMultiplier, SpeedMultiplier, CurveScale)
};
BOOST_DESCRIBE_ENUM(VertexWarpText::AnimationMode, VertexColor, Wave, WaveAndAlign, Jitter, Warp, Dangling, Reveal)
