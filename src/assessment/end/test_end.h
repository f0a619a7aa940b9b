#pragma once
#include "engine/animation/character.h"
#include "engine/drawing/text.h"
#include "engine/sound/sound.h"

/// The scene "TestEnd": stars and coins for the end of a test. It only shows them; nothing is paid.
class TXR_TestEnd : public Component {
public:
    void OnNext();

private:
    enum SoundOf { Star, Ending, CoinsArrive, CoinsBurst };

    void Started() override { Start(Timeline()); }
    Task Timeline();
    Task ShowStars();

    Ref<Character> orvelaAnimation, tobixAnimation;
    std::vector<Ref<Object>> stars;
    std::vector<std::shared_ptr<const SoundClip>> sounds;  // in the order above
    Ref<SoundSource> AudioSource;
    Ref<Object> coinExplosion, nextBTN;
    Ref<Text> scoreTxt, playerCoinsTXT;
    int reward = 1000;

    SCENE_VALUES(TXR_TestEnd, Component, orvelaAnimation, tobixAnimation, stars, sounds, AudioSource, coinExplosion,
                 nextBTN, scoreTxt, playerCoinsTXT, reward, OnNext)
};

/// After a while its star begins to swing.
class WobblyStarsTestEnd : public Component {
    void Started() override;

    SCENE_VALUES(WobblyStarsTestEnd, Component)
};
