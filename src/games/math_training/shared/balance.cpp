/*
 * Swings the bowls and the beam to the heavier side and shows the gem for the verdict; the longer
 * SetScaleStatus also sets the sign and then calls the shorter one.
 */
#include "games/math_training/shared/balance.h"
#include "engine/animation/particles.h"
#include "engine/tweens/tween.h"

COMPONENT(Scale)

void Scale::SetScaleStatus(ScaleStatus status, int wrong_neutral_ok) {
    for (auto [gem, verdict] : {std::pair{"red", -1}, {"green", 1}})
        object().Child(gem)->Show(wrong_neutral_ok == verdict);
    // The gem is already set here, since the verdict can change while the balance stays as it is.
    // Only a new status swings and squeaks.
    if (status == m_status) return;
    m_status = status;

    constexpr float up = 70, down = -18, slope = 9;
    // In the order of ScaleStatus: for Left the left bowl sinks to -18, the right one rises to 70
    // and the beam turns by 9.
    struct {
        float left, right, beam;
    } aims[] = {{bowl_neutral_position, bowl_neutral_position, 0}, {down, up, slope}, {up, down, -slope}};
    auto [left, right, beam] = aims[status];
    TweenOptions swing{.time = 1.5f, .ease = Ease::BounceOut};
    Tween(LocalMoveYTo(p_sprite_bowlL(), left), swing);
    Tween(LocalMoveYTo(p_sprite_bowlR(), right), swing);
    Tween(TurnTo(*object().Child("beam"), beam), swing);
    Sound::PlayOnce(p_audio_squeak, 0.4f);
}

void Scale::SetScaleStatus(ScaleStatus status, int wrong_neutral_ok, bool showWeight) {
    Object& sign = *object().Child("sign");
    sign.Show(showWeight);
    constexpr const char* signs[] = {"=", ">", "<"};
    sign.Child("text")->Need<Text>().Words(signs[status]);
    SetScaleStatus(status, wrong_neutral_ok);
}

// The name is taken by value because it is needed again after the wait, when the caller has long
// gone on.
Task Scale::ShowEffect(std::string name) {
    auto emit = [&](bool on) {
        for (Object* bowl : {&p_sprite_bowlL(), &p_sprite_bowlR()})
            for (auto* particles : bowl->Child(name)->AllBelow<Particles>()) particles->emits = on;
    };
    emit(true);
    co_await Seconds(2.5f);
    emit(false);
}
