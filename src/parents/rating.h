#pragma once
#include "engine/scene/component.h"

/// Beside a `SlidingGate`: asks for a rating in the store. First three days after the first start, then a week after
/// each "later", four times at most; who has rated is asked again only by a new version, who said "no" never.
class TxRating : public Component {
public:
    static inline Ref<TxRating> instance;  // of the running scene

    void Show();  // if it is time
    void Hide();
    void NoClick();
    void LaterClick();
    void RateClick();

private:
    void Started() override;
    static bool IsDue();

    SCENE_VALUES(TxRating, Component, Show, Hide, NoClick, LaterClick, RateClick)
};

/// Says "rate" in place of the scene's prompt, if it has one.
class TxRateNowButton : public Component {
public:
    void Click();

    SCENE_VALUES(TxRateNowButton, Component, Click)
};

/// "RateUs": for who wants to rate the app without being asked.
class VelmorMessageBoxRateUs : public Component {
public:
    void OnGoodRating();

    SCENE_VALUES(VelmorMessageBoxRateUs, Component, OnGoodRating)
};
