/*
 * Moves the roll of credits up a little in each frame, after a short delay, and ends the scene
 * once the roll has come far enough. Pressing and releasing only change `speed` through a tween,
 * which the next frame then uses.
 */
#include "story/credits.h"
#include "engine/animation/character.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"
#include <cmath>

COMPONENT(CS_Credits)

void CS_Credits::Started() {
    Need<SoundSource>().loop = true;
    Need<SoundSource>().Play(audioClips.at(0));
}

void CS_Credits::EveryFrame() {
    constexpr float end = 7000;
    if ((delay -= FrameTime()) > 0) return;
    // The exchange lets only the first frame at the end order the five seconds of waiting.
    if (gameobjects.at(0)->Position().y < end) Roll(speed * FrameTime());
    else if (!std::exchange(endScene, true)) After(5, TxGameManager::EndScene);
}

void CS_Credits::Roll(float way) {
    Object& roll = *gameobjects.at(0);
    roll.Position(roll.Position() + Vec3{0, way});
    for (Character* figure : roll.AllBelow<Character>()) {
        Vec3 feet = figure->object().Position();
        auto greetings = [&](float y) { return std::floor((y - feet.x / 4) / 210); };  // the left one first
        if (greetings(feet.y) > greetings(feet.y - way) && !figure->IsPlaying("happy")) figure->Play("happy");
    }
}

void CS_Credits::ChangeSpeed(float to, float seconds) {
    constexpr int speedTween = 141;
    // Press and release share this id, so that a release ends a speeding-up that is still under
    // way and no two tweens write `speed`.
    Tweens::Stop(speedTween);
    Tween(ValueTo(
              *this, [this] { return speed; }, [this](float now) { speed = now; }, to),
          {.time = seconds, .ease = Ease::Linear, .id = speedTween});
}

void CS_Credits::OnCloseCreditsButton() { TxGameManager::LeaveScene(); }
