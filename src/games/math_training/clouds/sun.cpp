/*
 * Lets the sun rise with turning rays and switches its middle between a face and a number. SunFace
 * draws exactly one of the two, and the timed version goes back to the number, so NumberChange can
 * set the text even while a face hides it.
 */
#include "games/math_training/clouds/sun.h"
#include "engine/scene/pool.h"
#include "engine/tweens/tween.h"
#include "games/math_training/clouds/cloud.h"

COMPONENT(Sun)

void Sun::Started() {
    SunFace(SunStatus::None);
    Start(SunUp());
}

Task Sun::SunUp() {
    Object& rays = p_sprite_sunRays->object();
    TweenHandle whirl = Tween(TurnBy(rays, 359), {.time = 35, .ease = Ease::CircOut});
    Tween(ScaleTo(rays, 1.5f), {.time = 1.5f, .loops = 2});
    Shimmer();
    Tween(MoveBy(object(), {0, 540, 0}), {.time = 10, .ease = Ease::QuadInOut, .id = Cloud::skyTweens});
    co_await Seconds(2.5f);
    // The first whirl lasts 35 seconds and must end here, or it would turn the rays along with the
    // endless turn below.
    whirl.Stop();
    Tween(TurnBy(p_sprite_sunRays->object(), 360),
          {.time = 90, .ease = Ease::Linear, .loops = -1, .restart = true, .id = Cloud::skyTweens});
}

void Sun::SunFace(SunStatus status) {
    // In the order of SunStatus, whose value is the index. None comes last and has no picture, so
    // a new face belongs before it in both.
    static constexpr const char* faces[] = {"txr/clouds/face_happy", "txr/clouds/face_sad", "txr/clouds/face_blow"};
    bool hasFace = status != SunStatus::None;
    p_sprite_sunFace->drawn = hasFace;
    p_textmesh_number->drawn = !hasFace;
    if (hasFace) p_sprite_sunFace->Show(faces[int(status)]);
}

Task Sun::SunFaceTimed(SunStatus status, float time) {
    SunFace(status);
    co_await Seconds(time);
    SunFace(SunStatus::None);
}

void Sun::NumberChange(int number) {
    p_textmesh_number->Words(number > 0 ? std::to_string(number) : "");
    // Zero only clears the text, without the bounce and the sound.
    if (number <= 0) return;
    Tween(ScaleTo(p_textmesh_number->object(), 2).From(1), {.time = 0.75f, .loops = 2});
    Sound::PlayOnce(p_audio_number_change);
}

Task Sun::SunBlower() {
    Loan wind = Pool::Take("txr/clouds/Blow");
    wind->Parent(p_sprite_sunBody.Get());
    wind->LocalPosition({0, -50, -30});
    // Waiting for the face keeps the wind for the same 4.5 seconds; only then does it go back to
    // the pool.
    co_await SunFaceTimed(SunStatus::Blow, 4.5f);
    Pool::Return(wind);
}

void Sun::SunReady() {
    Shimmer();
    Tween({ScaleTo(p_sprite_sunRays->object(), 0.9f), ScaleTo(*p_sprite_sunBody, 0.9f)}, {.time = 1, .loops = 2});
}

void Sun::Shimmer() { Tween(FadeTo(*p_sprite_sunRays, 0.8f), {.time = 1, .loops = 2}); }
