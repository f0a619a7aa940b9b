#pragma once
#include "engine/animation/particles.h"
#include "framework/boxes/number_box.h"

/// The dragon boats that bring a task: two with a plus between them, or one of another look for a subtraction. They
/// know no numbers; cards are fastened to them as their sails.
class boatController : public Component {
public:
    void ResetPosition();  // to where they set out, at once
    void Park();           // to where they end, at once
    void MoveIn();
    void MoveOut();
    bool IsLeaving() const { return leaves; }

    void SetSign(const std::string& sign);             // "+" or "-"; anything else hides all boats
    void AttachBoxes(boxClass& box1, boxClass* box2);  // one card alone goes onto the boat for subtractions
    void FireBreath(bool withFire = true);             // else they only smoke

private:
    void Created() override;
    void StartBoatWobble();
    void JumpTo(Vec3 place);
    void EnableMovingParticles();
    void EnableWaitingParticles();
    void FadeRate(Particles& particles, float rate, float seconds);

    Vec3 _mOriginalPosition;
    std::vector<float> _mEmissionsMoving, _mEmissionsWaiting;  // the rates that the scene has
    bool leaves = false;

    Ref<Object> p_sprite_boat1, p_sprite_boat2, p_sprite_boat3;  // each with its "sail" and its "mouth"
    Ref<Object> p_sprite_sign, p_sprite_sign2;                   // plus, minus
    std::vector<Ref<Particles>> p_particles_moving, p_particles_waiting;
    std::shared_ptr<const SoundClip> p_audio_dragonBreath, p_audio_waterMove;

    SCENE_VALUES(boatController, Component, p_sprite_boat1, p_sprite_boat2, p_sprite_boat3, p_sprite_sign,
                 p_sprite_sign2, p_particles_moving, p_particles_waiting, p_audio_dragonBreath, p_audio_waterMove)
};
