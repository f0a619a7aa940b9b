#pragma once
#include "framework/player.h"

/// Plays a scene of the math assessment, by touch alone. By itself it gets through an introduction; the players of the
/// tests know how to answer.
class TestPlayer : public Player {
protected:
    virtual Task Answer(bool right) { co_return; }
    Task TapKey(Key key);  // on the screen

private:
    Task Play() override;

    float thinks = 0.8f;  // seconds about an item

    SCENE_VALUES(TestPlayer, Player, thinks)
};
