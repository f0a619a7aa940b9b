#pragma once
#include "framework/player.h"
#include "games/math_edition/shared/equation_display.h"

/// Plays the games in which one number of an equation is typed.
class TypingPlayer : public Player {
protected:
    /// The number that is asked for, while the game waits for it.
    virtual std::optional<int> Solution() const = 0;

private:
    Task Play() override;

    SCENE_VALUES(TypingPlayer, Player)
};
