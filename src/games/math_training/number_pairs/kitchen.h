#pragma once
#include "engine/animation/character.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"

/// Pling's kitchen: the target on the cauldron, a rack in which the tasks pile up, and one with the nine choices.
class PotionKitchen : public Component {
public:
    void ShowTarget(int target);
    void PulseTarget();
    void Cheer() { pling->Play("happy"); }

    Vec3 TaskPlace(int index) const;     // from below, for ten cells
    Vec3 ChoicePlace(int number) const;  // 1 at the top
    Vec3 AboveTasks() const;
    /// After a block its tubes leave to the right, the lowest first.
    static void SendAway(Object& tube, int index);

    /// The right sum, above so many tubes.
    void ShowCalculation(int number, int target, int tubes, float delay = 0);
    void HideCalculation() { CalculationFade(false, 0); }

private:
    void CalculationFade(bool show, float delay);

    Ref<Sprite> p_sprite_bgLEFT, p_sprite_bgRIGHT, p_sprite_calculationBackground;
    Ref<Text> p_textmesh_targetnumber, p_textmesh_calculation;
    Ref<Character> pling;

    SCENE_VALUES(PotionKitchen, Component, p_sprite_bgLEFT, p_sprite_bgRIGHT, p_sprite_calculationBackground,
                 p_textmesh_targetnumber, p_textmesh_calculation, pling)
};
