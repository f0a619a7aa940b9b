#pragma once
#include "framework/levels/math_level_controller.h"

/// Changes the level once a block, and gives no gem: up with nine tenths right, down with seven tenths or less.
class Blockcontroller_orakel : public Blockcontroller {
public:
    void AddRound(bool playerCorrect);  // only for those who know it as this one

    SCENE_VALUES(Blockcontroller_orakel, Blockcontroller, AddRound)
};
