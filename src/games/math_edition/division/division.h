// Scene "Game_21"
#pragma once
#include "games/math_edition/shared/dot_game.h"

/// 12 : 3 = _: the elves share berries. After a right answer each gets those of its row.
class TxrGame21 : public DotGame {
public:
    math_edition::DotTasks::Rule RuleOf(int level) const override;

private:
    Equation EquationOf(math_edition::Groups groups) const override {
        return {groups.Dots(), groups.count, groups.dotsEach};
    }
    std::array<const char*, 3> ColumnNames() const override { return {"dividend", "divisor", "quotient"}; }
    Task PressTutorialKeys() override;
    Task Celebrate() override;

    Ref<Object> particles;
    Ref<Sprite> item;  // what the elves bring
    std::vector<std::shared_ptr<const Picture>> items;

    SCENE_VALUES(TxrGame21, DotGame, particles, item, items)
};

/// Its dots fly to the elf of their group.
class TxrGame21Field : public DotField {
public:
    Task TweenDots(bool wasCorrect) override;

private:
    void FlyDotsToElves(float duration);
    void PlayCollect();

    std::vector<std::shared_ptr<const SoundClip>> collectClips;
    float pitchMin = 1.5f, pitchMax = 2;

    SCENE_VALUES(TxrGame21Field, DotField, collectClips, pitchMin, pitchMax)
};
