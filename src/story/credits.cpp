#include "story/credits.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"

COMPONENT(CS_Credits)

void CS_Credits::Started() {
    Need<SoundSource>().loop = true;
    Need<SoundSource>().Play(audioClips.at(0));
}

void CS_Credits::EveryFrame() {
    constexpr float end = 7000;
    if ((delay -= FrameTime()) > 0) return;
    Object& roll = *gameobjects.at(0);
    if (roll.Position().y < end) roll.Position(roll.Position() + Vec3{0, speed * FrameTime()});
    else if (!std::exchange(endScene, true)) After(5, TxGameManager::EndScene);
}

void CS_Credits::ChangeSpeed(float to, float seconds) {
    constexpr int speedTween = 141;
    Tweens::Stop(speedTween);
    Tween(ValueTo(
              *this, [this] { return speed; }, [this](float now) { speed = now; }, to),
          {.time = seconds, .ease = Ease::Linear, .id = speedTween});
}

void CS_Credits::OnCloseCreditsButton() { TxGameManager::EndScene(); }
