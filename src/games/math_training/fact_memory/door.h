#pragma once
#include "engine/animation/particles.h"
#include "engine/sound/sound.h"

/// The door that answers each sum: it opens and its key flies to the coins, or it only rattles.
class KeyDoor : public Component {
public:
    /// What it thinks of an answer, at once: the sign on it glows and a wind rises until it opens, or the sign only
    /// flickers.
    void Stir(bool right);
    void DoorOpen() { Start(DoorOpenCoRo()); }  // and it stays open
    void DoorStuck() { Start(DoorStuckCoRo()); }
    void DoorClose() { Start(DoorCloseCoRo()); }
    void Reset();  // closed at once, and without its key
    bool IsOpen() const { return p_sprite_door->LocalPosition().y > doorClosedY + 1; }

private:
    void Created() override;
    Task DoorOpenCoRo();
    Task DoorStuckCoRo();
    Task DoorCloseCoRo();
    void MoveDoor(float height, float seconds);
    void PutKeyAway();

    float doorClosedY = 0;
    Vec3 keyPlace, keyAngles, keyScale;  // at rest

    Ref<Object> p_sprite_door;
    float opensBy = 0;  // upwards
    Ref<Sprite> light;  // on its sign
    Ref<Sprite> p_sprite_key;
    Ref<Particles> wind, keyTrail, p_effect_door;
    std::shared_ptr<const SoundClip> p_audio_doorSlide, p_audio_doorStuck;

    SCENE_VALUES(KeyDoor, Component, p_sprite_door, opensBy, light, wind, p_sprite_key, keyTrail, p_effect_door,
                 p_audio_doorSlide, p_audio_doorStuck)
};
