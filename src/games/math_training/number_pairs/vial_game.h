#pragma once
#include "games/math_training/number_pairs/number_pairs.h"
#include "games/math_training/number_pairs/vial.h"

/// The developers' scene "Game_9_zfr2": game 9 with vials, and with coaching. A block keeps the level at which it was
/// made; after one of level 3 or more the vials hold a fluid.
class Game_9_zfr2 : public NumberPairs {
public:
    Game_9_zfr2();

    Vial& ChoiceOf(int number) const override { return *vialsRight.at(number - 1); }
    Vial& PresentVial() const { return *vialsLeft.back(); }

private:
    using Vials = std::vector<Ref<Vial>>;

    void Begin() override;
    void PrepareExample(Lesson lesson) override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void AnimateDots();
    void Pour(int choice) override { ChoiceOf(choice).SendDots(PresentVial()); }
    Vial& MakeVial(Vec3 place, int length, int left, int right);
    void ReFillRight();
    void ShowNextBox(int holds, float) override { ShowNextVial(holds); }
    void ShowNextVial(int holds);
    Task DestroyOldBlock(Vials tasks);

    Vials vialsLeft, vialsRight;  // the block's tasks so far, and the choices
    Vial::VialMode vMode = Vial::VialMode::Dots;
    bool hasBegun = false;  // with the tasks

    SCENE_VALUES(Game_9_zfr2, NumberPairs)
};
