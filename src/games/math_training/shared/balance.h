#pragma once
#include "engine/drawing/text.h"
#include "engine/sound/sound.h"

/// A balance. It knows no numbers: games put their cards into the bowls and say which side is heavier, and whether the
/// answer was right.
///
///     balance ─┬─ beam, stand
///              ├─ left, right ─── fire, smoke        the bowls; cards below them go up and down with them
///              ├─ plain, green, red                  the gem
///              └─ sign ─── text                      how the left side compares with the right one
class Scale : public Component {
public:
    enum ScaleStatus { Neutral, Left, Right };  // the heavier side

    /// -1 wrong, 1 right, else neither.
    void SetScaleStatus(ScaleStatus status, int wrong_neutral_ok);
    void SetScaleStatus(ScaleStatus status, int wrong_neutral_ok, bool showWeight);
    void ShowFire() { Start(ShowEffect("fire")); }
    void ShowSmoke() { Start(ShowEffect("smoke")); }

    Object& p_sprite_bowlL() const { return *object().Child("left"); }
    Object& p_sprite_bowlR() const { return *object().Child("right"); }

private:
    void Created() override { bowl_neutral_position = p_sprite_bowlL().LocalPosition().y; }
    Task ShowEffect(std::string name);

    ScaleStatus m_status = Neutral;
    float bowl_neutral_position = 0;
    std::shared_ptr<const SoundClip> p_audio_squeak;

    SCENE_VALUES(Scale, Component, p_audio_squeak)
};
