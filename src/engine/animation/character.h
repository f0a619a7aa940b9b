#pragma once
#include "engine/animation/animated.h"
#include "engine/animation/figure.h"
#include "engine/drawing/drawable.h"
#include <map>
#include <optional>

struct Picture;

/// A figure of named parts that clips move. It stands on its feet at the object's place; on a canvas, on the lower edge
/// of its rectangle, as high as that. Parts and clips come from a character asset.
///
///     "Character": { "figure": "tx/characters/guide", "clip": "idle" }
class Character : public Drawable, public Animated {
public:
    Event<const std::string&> Ended;  // a clip that does not loop has come to its end

    void Show(std::string_view character);  // another figure; keeps the clip if it has one of that name
    const std::shared_ptr<const Figure>& Shown() const { return figure; }

    void Play(std::string_view clip);                        // from its beginning; a missing one is logged
    void Queue(std::string_view clip);                       // after the running one; a looping one ends with its round
    void Fade(std::string_view clip, float seconds = 0.3f);  // from the present pose
    void Stop();                                             // back to the resting pose

    const std::string& Playing() const;  // nothing once it has ended
    bool IsPlaying(std::string_view clip) const { return Playing() == clip; }
    std::vector<std::string> Clips() const;  // in their order
    float Length(std::string_view clip) const;
    float Place() const { return place; }
    void Place(float seconds);
    float speed = 1;
    void Loop(bool on) { loops = on; }  // until the next clip begins

    /// Turns eyes, mouth and head towards a place in the world while its clips go on; none: straight on again.
    void LookAt(std::optional<Vec3> there);

    void ColourPart(std::string_view part, Colour colour);
    /// Which mouth, which eyes: one of the part's own pictures, or any picture asset, with its middle on the part's
    /// pivot. Stays until it is none ("") again.
    void ShowPicture(std::string_view part, std::string_view picture);
    Vec3 PartPlace(std::string_view part) const;  // of its pivot, in the world

    Rect Local() const override;
    void Draw(Pen& pen) const override;

private:
    void Enabled() override;
    void Step() override;
    void Begin(const Figure::Clip* next);
    void Pose();
    PartPose Turned(int part) const;           // as the pose has it, and by where it looks
    std::vector<Matrix> PartMatrices() const;  // from the figure's units to the object's

    std::shared_ptr<const Figure> figure;
    std::string clip;  // plays by itself whenever the object is shown
    const Figure::Clip* playing = nullptr;
    bool byItself = true, loops = false, ended = false;
    float place = 0;
    std::vector<std::string> queue;
    std::vector<PartPose> pose, fadeFrom;
    float fadeTime = 0, fadeLength = 0;
    Vec2 gaze, gazeGoal;  // -1 to 1: behind or before it, down or up
    struct Change {
        std::optional<Colour> colour;
        int look = -1;
        std::shared_ptr<const Picture> picture;
    };
    std::map<int, Change> changes;  // by part

    SCENE_VALUES(Character, Drawable, figure, clip, speed)
};

void Read(const SceneValue& value, std::shared_ptr<const Figure>& to);
