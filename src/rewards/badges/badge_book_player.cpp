/*
 * Acts out a visit to the badge book with timed taps: the card, then the fader behind it, then the
 * close button.
 */
#include "engine/scene/scenes.h"
#include "framework/player.h"
#include "rewards/badges/badge_book.h"

/// Looks at its newest card, and leaves.
class BadgeBookPlayer : public Player {
    Task Play() override {
        co_await Seconds(4);
        // Cards are looked up by their badge number as name; without badges that is "0".
        std::string newest = std::to_string(TxBadgeBook::GetMaxBadge());
        co_await Tap(Scenes::Find(newest));
        co_await Seconds(2);
        co_await Tap(Scenes::Find("Background Fader"));
        co_await Seconds(1.5f);
        co_await Tap(closeButton);
    }

    Ref<Object> closeButton;

    SCENE_VALUES(BadgeBookPlayer, Player, closeButton)
};
COMPONENT(BadgeBookPlayer)
