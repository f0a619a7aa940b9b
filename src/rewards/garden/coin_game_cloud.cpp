/*
 * Moves clouds by their speed and the frame time, and keeps up to eight under the spawner. It
 * counts its children, so a cloud that has destroyed itself makes room for another.
 */
#include "rewards/garden/coin_game_cloud.h"
#include "engine/drawing/camera.h"
#include "engine/random.h"

COMPONENT(CoinGameCloud)
COMPONENT(CloudSpawner)

void CoinGameCloud::EveryFrame() { object().Position(object().Position() + Vec3(speed * FrameTime(), 0)); }

Task CloudSpawner::Spawn() {
    constexpr size_t most = 8;
    constexpr float depth = 168;
    while (true) {
        if (object().Children().size() < most) {
            Object& cloud = CopyTemplate(cloudTemplates[Random().Index(int(cloudTemplates.size()))], &object());
            cloud.Position({Camera::Main()->View().left - 300, float(Random().Exclusive(180, 450)), depth});
        }
        co_await Seconds(float(Random().Exclusive(0, 10)));
    }
}
