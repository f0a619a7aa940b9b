/*
 * Keeps a butterfly going in an endless round: choose a place, fly there in hops, sit for a while.
 * A press stops that round wherever it is and begins a new one, so touching it while it sits makes
 * it leave at once.
 */
#include "rewards/garden/garden_visitor.h"
#include "engine/random.h"
#include "engine/scene/scenes.h"
#include "engine/tweens/tween.h"
#include "rewards/garden/coin_game_item.h"

COMPONENT(GardenVisitor)

/// On top of something that grows, or anywhere over the grass.
Vec3 GardenVisitor::NextPlace() const {
    auto plants = Scenes::All<CoinGameItem>();
    std::erase_if(plants, [](auto* item) { return item->itemType != CoinGameItem::Plant; });
    if (plants.empty()) return {Random().Float(-500, 500), Random().Float(-100, 100), object().Position().z};
    CoinGameItem& plant = *plants[Random().Index(int(plants.size()))];
    // A point at 85% of the plant's height, taken through its transform so that its place and
    // scale count.
    Vec3 top = plant.object().World() * Vec3(0, 0.85f * plant.Need<Character>().Local().height);
    return {top.x, top.y, top.z - 1};
}

Task GardenVisitor::Fly() {
    constexpr float speed = 160, flutter = 60;  // units a second; how far it goes up and down on its way
    auto& character = Need<Character>();
    for (const char* part : {"color_wing_far", "color_wing_near"}) character.ColourPart(part, wings);
    while (true) {
        Vec3 to = NextPlace();
        // 320 units take 1 + 320 / 160 = 3 seconds, and as many hops. The added second keeps at
        // least one hop even if the same plant is chosen again.
        float seconds = 1 + (to - object().Position()).Length() / speed;
        character.Play("fly");
        // After a press in mid-flight, the jump begun before could still be moving the object.
        Tweens::Stop(object());
        co_await Tween(JumpTo(object(), to, flutter, int(seconds)), {.time = seconds, .ease = Ease::SineInOut});
        character.Play("sit");
        co_await Seconds(Random().Float(3, 9));
    }
}
