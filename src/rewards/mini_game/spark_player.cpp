/*
 * Plays the mini game by itself, deciding at each call of `Play` whether to tap. It works out how
 * high a tap would carry the spark and taps only if that stays below the next rim. A rim that
 * `Watch` has just seen open is left out of this, which lets the spark climb through it.
 */
#include "engine/physics/body.h"
#include "engine/scene/scenes.h"
#include "framework/player.h"
#include "rewards/mini_game/spark.h"
#include <algorithm>

/// Hovers below the next rim, and climbs on the moment that its own colour has come there.
class SparkPlayer : public Player {
    Task Play() override {
        if (!spark->IsActive()) co_return;
        float height = spark->object().Position().y;
        if (height > opened + sameRim) Watch(height);
        float speed = spark->Need<Body>().Velocity().y + spark->upwardForce;
        // The rise is v² / 2g with the sign of v: at a gravity of -10, a speed of 4 after the tap
        // gives 0.8 metres up, and -2 gives 0.2 down.
        float apex = height + speed * std::abs(speed) / (2 * -Physics::Gravity().y);
        // With a rim opened at 12, those up to 12.5 no longer hold it back. Without any rim above,
        // the limit is infinite and it taps.
        if (apex < RimAbove(std::max(height, opened + sameRim)) - keepsAway) co_await Tap(tapArea);
    }

    void Watch(float height) {
        float rim = RimAbove(height);
        // A change of colour switches colliders at once, so the first look after it does not
        // count.
        bool isNear = rim - height < 1.3f && std::exchange(colour, spark->playerColor) == spark->playerColor;
        bool isClosed = std::ranges::any_of(InTheWay(), [=](Collider* each) {
            return each->IsOn() && std::abs(each->object().Position().y - rim) < sameRim;
        });
        // Only the step from closed to open counts; a gap found open may be about to close.
        if (isNear && wasClosed && !isClosed) opened = rim;
        wasClosed = isNear && isClosed;
    }

    static std::vector<Collider*> InTheWay() {
        std::vector<Collider*> found;
        // Counts what reaches within 0.45 of the middle: at x = 1.2 and 1.8 wide, 1.2 - 0.9 = 0.3
        // does.
        for (Object* obstacle : Scenes::AllTagged("ObstacleObject"))
            for (Collider* each : obstacle->AllBelow<Collider>())
                if (std::abs(each->object().Position().x) - each->size.x / 2 < 0.45f) found.push_back(each);
        return found;
    }

    static float RimAbove(float height) {
        float nearest = INFINITY;
        for (Collider* each : InTheWay())
            if (float y = each->object().Position().y; y > height) nearest = std::min(nearest, y);
        return nearest;
    }

    static constexpr float sameRim = 0.5f, keepsAway = 0.7f;  // metres
    Ref<PlayerController> spark;
    Ref<Object> tapArea;
    PlayerColor colour{};
    float opened = -INFINITY;  // the rim that it goes through
    bool wasClosed = false;

    SCENE_VALUES(SparkPlayer, Player, spark, tapArea)
};
COMPONENT(SparkPlayer)
