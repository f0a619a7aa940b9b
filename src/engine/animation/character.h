#pragma once
#include "engine/drawing/drawable.h"

/// A figure of named parts that clips move. Clips and parts come from a character asset.
class Character : public Drawable {
public:
    void Play(std::string_view clip);                       // from its beginning; a missing one is logged
    void Queue(std::string_view clip);                      // after the running one
    void Fade(std::string_view clip, float seconds = 0.3f); // from the present pose
    void Stop();                                            // back to the resting pose

    const std::string& Playing() const;
    bool IsPlaying(std::string_view clip) const;
    std::vector<std::string> Clips() const;
    float Length(std::string_view clip) const;
    float Place() const;
    void Place(float seconds);
    float speed = 1;
    void Loop(bool loop);

    void ColourPart(std::string_view part, Colour colour);
    void ShowPicture(std::string_view part, std::string_view picture);   // which mouth, which eyes
    Vec3 PartPlace(std::string_view part) const;                         // in the world
    Rect Bounds() const override;
};
