#pragma once
#include "framework/player.h"
#include <algorithm>

/// For a game that offers cards: taps the right one, or the first one that is not.
template <class CardGame> class CardPlayer : public Player {
    Task Play() override {
        const auto& game = Need<CardGame>();
        if (!game.IsWaitingForAnswer()) co_return;
        bool right = AnswersRight();
        auto card = *std::ranges::find_if(game.Answers(), [&](auto& each) { return game.IsRight(*each) == right; });
        co_await Seconds(1.2f);
        co_await Tap(&card->object());
    }
};
