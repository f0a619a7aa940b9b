/*
 * Places and moves what stands in the kitchen and shows its texts. The places are computed from
 * the two racks' backgrounds, so tubes follow if a rack is moved; the game asks for a place and
 * puts its tube there.
 */
#include "games/math_training/number_pairs/kitchen.h"
#include "engine/drawing/camera.h"
#include "engine/tweens/tween.h"
#include "framework/numbers/place_values.h"
#include "games/math_training/number_pairs/tube.h"

COMPONENT(PotionKitchen)

constexpr float taskMargin = 61, choiceMargin = 28, choicePitch = 66;

void PotionKitchen::ShowTarget(int target) {
    p_textmesh_targetnumber->Words(TextToInlineTobixGradient(std::to_string(target)));
}

void PotionKitchen::PulseTarget() { Tween(ScaleTo(p_textmesh_targetnumber->object(), 2), {.time = 0.75f, .loops = 2}); }

// Index 0 is the lowest. Each further tube lies one tube height higher and 7 lower in z.
Vec3 PotionKitchen::TaskPlace(int index) const {
    return p_sprite_bgLEFT->object().Position() + Vec3(taskMargin, index * Tube::p_height + 20, -7.f * index - 1);
}

// Choice 9 lies 22 above the rack's origin and choice 1 lies 66 * 8 + 22 = 550 above it.
Vec3 PotionKitchen::ChoicePlace(int number) const {
    return p_sprite_bgRIGHT->object().Position() + Vec3(choiceMargin, choicePitch * (9 - number) + 22, -1);
}

Vec3 PotionKitchen::AboveTasks() const {
    return {TaskPlace(0).x, p_sprite_bgLEFT->Bounds().Top() - Tube::p_height - 10, 0};
}

void PotionKitchen::SendAway(Object& tube, int index) {
    tube.Position(Vec3(tube.Position().XY(), 0));  // before the choices
    Tween(MoveXTo(tube, Camera::Main()->View().Right() + taskMargin),
          {.time = 1, .delay = 0.25f * index, .ease = Ease::CubicIn});
}

void PotionKitchen::ShowCalculation(int number, int target, int tubes, float delay) {
    p_textmesh_calculation->Words(
        TextToInlineTobixGradient(fmt::format("{} + {} = {}", number, target - number, target)));
    Object& card = p_sprite_calculationBackground->object();
    // With so many tubes standing, this index is the first free place, so the card keeps clear of
    // the pile.
    card.Position({card.Position().x, TaskPlace(tubes).y + 110, card.Position().z});
    CalculationFade(true, delay);
}

void PotionKitchen::CalculationFade(bool show, float delay) {
    float alpha = show ? 1 : 0;
    Tween({FadeTo(*p_sprite_calculationBackground, alpha), FadeTo(*p_textmesh_calculation, alpha)},
          {.time = 1, .delay = delay});
}
