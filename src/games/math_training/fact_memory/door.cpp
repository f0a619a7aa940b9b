/*
 * Animates a sliding door with its key, light, wind and dust in coroutines for opening, sticking
 * and closing. Created records how the door and key rest in the scene. MoveDoor measures from that
 * closed height, and PutKeyAway restores the key after a scene. Reset can break off a scene at any
 * point and return to this state.
 */
#include "games/math_training/fact_memory/door.h"
#include "engine/random.h"
#include "engine/scene/scenes.h"
#include "engine/tweens/tween.h"
#include "framework/hud/points.h"

COMPONENT(KeyDoor)

void KeyDoor::Created() {
    Object& key = p_sprite_key->object();
    doorClosedY = p_sprite_door->LocalPosition().y;
    keyPlace = key.LocalPosition();
    keyAngles = key.LocalAngles();
    keyScale = key.Scale();
}

void KeyDoor::Stir(bool right) {
    constexpr int twice = 4;
    Tweens::Complete(*light);
    // When right, the light stays on until DoorOpenCoRo or Reset darkens it.
    Tween(FadeTo(*light, 1), {.time = 0.3f, .loops = right ? 1 : twice});
    wind->emits = right;
}

Task KeyDoor::DoorOpenCoRo() {
    p_sprite_key->object().Show();
    p_effect_door->emits = true;
    co_await Seconds(0.1f);
    MoveDoor(opensBy, 0.5f);
    Sound::PlayOnce(p_audio_doorSlide, 0.5f);
    co_await Seconds(0.25f);
    p_effect_door->emits = wind->emits = false;
    co_await Seconds(0.25f);
    light->Alpha(0);  // nobody sees it behind the wall

    Object& key = p_sprite_key->object();
    keyTrail->emits = true;
    Tween({MoveTo(key, Scenes::First<Points>()->CoinPlaceFor(key)), ScaleTo(key, keyScale * 0.6f), TurnBy(key, -1030)},
          {.time = 1, .delay = 0.5f, .ease = Ease::CubicIn});
    // Covers the delay of 0.5 and the flight of 1 second, so the key vanishes on arrival. The
    // second wait lets the trail fade before PutKeyAway moves the key back.
    co_await Seconds(1.5f);
    p_sprite_key->Alpha(0);  // its trail dies by itself
    keyTrail->emits = false;
    co_await Seconds(1.5f);
    PutKeyAway();
}

Task KeyDoor::DoorStuckCoRo() {
    constexpr float jolt = 0.15f;  // seconds
    p_sprite_key->object().Show();
    Sound::PlayOnce(p_audio_doorStuck, 0.5f);
    p_effect_door->emits = true;
    co_await Seconds(0.1f);
    // The heights do not add up, since MoveDoor counts from the closed door: it jerks to 15-24,
    // 25-29 and 15-24, then drops to 0.
    for (auto [least, most] : {std::pair{15, 24}, {25, 29}, {15, 24}}) {
        MoveDoor(Random().Inclusive(least, most), jolt);
        co_await Seconds(jolt);
    }
    MoveDoor(0, jolt);
    p_effect_door->emits = false;
    co_await Seconds(jolt);
    PutKeyAway();
}

Task KeyDoor::DoorCloseCoRo() {
    MoveDoor(0, 0.5f);
    p_effect_door->emits = true;
    Sound::PlayOnce(p_audio_doorSlide, 0.5f);
    co_await Seconds(1.5f);
    p_effect_door->emits = false;
}

void KeyDoor::Reset() {
    // First, or a waiting coroutine could go on to move the door after the reset.
    StopTasks();
    MoveDoor(0, 1);
    // Ends the move just begun, so the door is shut at once.
    Tweens::Complete(*p_sprite_door);
    p_effect_door->emits = wind->emits = false;
    Tweens::Stop(*light);
    light->Alpha(0);
    PutKeyAway();
}

void KeyDoor::MoveDoor(float height, float seconds) {
    Tweens::Stop(*p_sprite_door);
    Tween(LocalMoveYTo(*p_sprite_door, doorClosedY + height), {.time = seconds});
}

void KeyDoor::PutKeyAway() {
    Object& key = p_sprite_key->object();
    Tweens::Stop(key);
    key.Hide();
    key.LocalPosition(keyPlace);
    key.LocalAngles(keyAngles);
    key.Scale(keyScale);
    // DoorOpenCoRo makes the key transparent, and without this it would stay unseen the next time
    // it is shown.
    p_sprite_key->Alpha(1);
    keyTrail->emits = false;
}
