/*
 * Sails three boats together along x between their scene position, a waiting place and an end
 * place, and fades two sets of particles to match. Created records the scene's position and
 * emission rates, which later jumps and fades use as targets. MoveIn starts from wherever the
 * boats stand, so a caller puts them back with ResetPosition first. MoveOut sets the flag behind
 * IsLeaving, and JumpTo, which serves both ResetPosition and Park, clears it.
 */
#include "games/math_training/dragon_boat/boat.h"
#include "engine/random.h"
#include "engine/scene/pool.h"
#include "engine/tweens/tween.h"

COMPONENT(boatController)

constexpr float waitsAt = 600, endsAt = 2200;  // x
constexpr float wakeChangesAfter = 1.5f;       // seconds from the beginning of a way

void boatController::Created() {
    // Read before EnableMovingParticles fades the waiting rates to 0, or that 0 could be kept as
    // the scene's value. Entry i belongs to emitter i.
    for (auto& particles : p_particles_moving) _mEmissionsMoving.push_back(particles->rate);
    for (auto& particles : p_particles_waiting) _mEmissionsWaiting.push_back(particles->rate);
    _mOriginalPosition = object().Position();
    EnableMovingParticles();
    StartBoatWobble();
}

void boatController::StartBoatWobble() {
    for (auto& boat : {p_sprite_boat1, p_sprite_boat2, p_sprite_boat3}) {
        float delay = boat == p_sprite_boat1 ? 0 : Random().Float(0.5f, 1);  // they don't bob in step
        Tween({LocalMoveBy(*boat, {0, 10}), TurnBy(*boat, 4)},
              {.time = 2, .delay = delay, .ease = Ease::QuadInOut, .loops = -1});
    }
}

// ---- sailing

void boatController::JumpTo(Vec3 place) {
    Tweens::Stop(object());
    object().Position(place);
    leaves = false;
}

void boatController::ResetPosition() { JumpTo(_mOriginalPosition); }
void boatController::Park() { JumpTo({endsAt, _mOriginalPosition.y, _mOriginalPosition.z}); }

void boatController::MoveIn() {
    Tween(MoveXTo(object(), waitsAt), {.time = 4, .ease = Ease::ExpoOut});
    // ExpoOut has covered about 93 % of the way after 1.5 of the 4 seconds, so the wake changes
    // when the boats have nearly stopped.
    After(wakeChangesAfter, [this] { EnableWaitingParticles(); });
    Sound::PlayOnce(p_audio_waterMove, 0.5f);
}

void boatController::MoveOut() {
    leaves = true;
    // MoveIn may still be running, and two tweens would compete for x.
    Tweens::Stop(object());
    Tween(MoveXTo(object(), endsAt), {.time = 3, .ease = Ease::CircIn});
    After(wakeChangesAfter, [this] { EnableMovingParticles(); });
    Sound::PlayOnce(p_audio_waterMove, 0.5f);
}

void boatController::EnableMovingParticles() {
    for (size_t i = 0; i < p_particles_moving.size(); i++) FadeRate(*p_particles_moving[i], _mEmissionsMoving[i], 0);
    for (auto& particles : p_particles_waiting) FadeRate(*particles, 0, 1);
}

void boatController::EnableWaitingParticles() {
    for (auto& particles : p_particles_moving) FadeRate(*particles, 0, 1.5f);
    for (size_t i = 0; i < p_particles_waiting.size(); i++)
        FadeRate(*p_particles_waiting[i], _mEmissionsWaiting[i], 0.5f);
}

// Stopping the emitter's earlier fade lets the latest call win. The lambdas hold a reference, so
// the emitter must outlive the tween.
void boatController::FadeRate(Particles& particles, float rate, float seconds) {
    Tweens::Stop(particles);
    auto read = [&particles] { return particles.rate; };
    auto write = [&particles](float now) { particles.rate = now; };
    Tween(ValueTo(particles, read, write, rate), {.time = seconds});
}

// ---- the task

void boatController::SetSign(const std::string& sign) {
    for (auto& part : {p_sprite_boat1, p_sprite_boat2, p_sprite_sign}) part->Show(sign == "+");
    for (auto& part : {p_sprite_boat3, p_sprite_sign2}) part->Show(sign == "-");
}

static void Attach(boxClass& card, Object& boat) {
    card.object().Parent(boat.Child("sail"), Keep::Local);
    // Half its size to the left and up: a card of 200 by 100 goes to (-100, 50) on the sail.
    card.object().Place({-card.p_width() / 2.f, card.p_height() / 2.f, -2});
}

void boatController::AttachBoxes(boxClass& box1, boxClass* box2) {
    Attach(box1, box2 ? *p_sprite_boat1 : *p_sprite_boat3);
    if (box2) Attach(*box2, *p_sprite_boat2);
}

// Boats hidden by SetSign are skipped, so an addition gets two breaths and a subtraction one. The
// sound plays once for them together, and not for smoke.
void boatController::FireBreath(bool withFire) {
    bool breathes = false;
    for (auto& boat : {p_sprite_boat1, p_sprite_boat2, p_sprite_boat3}) {
        if (!boat->IsActive()) continue;
        Loan breath = Pool::Take(withFire ? "txr/dragon_boat/Dragonbreath" : "txr/dragon_boat/Dragonsmoke");
        breath->Parent(boat->Child("mouth"), Keep::Local);
        breathes = true;
    }
    if (breathes && withFire) Sound::PlayOnce(p_audio_dragonBreath, 0.5f);
}
