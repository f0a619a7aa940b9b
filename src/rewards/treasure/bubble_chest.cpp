/*
 * Runs a long, repeating sequence that turns the lid and lets out a puff of copied bubbles; if the
 * copying fails, that is logged and the sequence goes on.
 */
#include "rewards/treasure/bubble_chest.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"

COMPONENT(BubbleChest)

void BubbleChest::Created() {
    constexpr int id = 99;
    Leg flip(TurnBy(*lid, Vec3(-100, 0, 0)), {.time = 1});
    Sequence({Leg::Pause(5), [this] { Bubbles(); }, flip, Leg::Pause(2.5f), flip, Leg::Pause(5)},
             {.loops = 10000, .id = id, .owner = this});
}

void BubbleChest::Bubbles() {
    // A round takes 5 + 1 + 2.5 + 1 + 5 = 14.5 seconds, so a puff is gone before the next.
    constexpr float untilAllHaveBurst = 7;
    try {
        Object& bubbles = Copy(*p_particle_bubbles);
        bubbles.Position(chest->Position());
        bubbles.Show();
        DestroyAfter(&bubbles, untilAllHaveBurst);
    } catch (const std::exception& trouble) {
        Log(std::string_view(trouble.what()));
    }
}
