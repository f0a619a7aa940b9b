// Scene "Game_22"
#pragma once
#include "games/math_edition/shared/dot_game.h"

/// 3 · 4 = _: each elf has a row of seeds. After the answer they gather into tens and ones, and for a reward plants
/// grow.
class TxrGame22 : public DotGame {
public:
    math_edition::DotTasks::Rule RuleOf(int level) const override;

private:
    Equation EquationOf(math_edition::Groups groups) const override {
        return {groups.count, groups.dotsEach, groups.Dots()};
    }
    std::array<const char*, 3> ColumnNames() const override { return {"factor1", "factor2", "product"}; }
    Task PressTutorialKeys() override;
    Task Celebrate() override;

    Ref<Object> plants;  // slots, each with some hidden garden items to choose from
    std::vector<Colour> plantColors;
    std::shared_ptr<const SoundClip> flute;

    SCENE_VALUES(TxrGame22, DotGame, plants, plantColors, flute)
};

/// Its dots gather into full rows from above; after a right answer the elves blow them there.
class TxrGame22Field : public DotField {
public:
    Task SadElves() override;
    Task TweenDots(bool wasCorrect) override;

private:
    void DoBlowingElves();
    void GatherDots();

    std::shared_ptr<const SoundClip> blowing;

    SCENE_VALUES(TxrGame22Field, DotField, blowing)
};
