#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"
#include "engine/sound/sound.h"

/// The end of the coin hunt: Tobix comes in beside the child's card, the coins are counted, he praises, and they fly
/// over to those that the child had before.
class LerntestAuswertungsUi : public Component {
public:
    void ShowResult(std::string kidName, std::string kidDay, int coinsBeforeTest, int coinsEarnedInTest);
    void OnAuswertungFinished();
    bool auswertungFinished = false;

    void ShowStars(int howMany, float animationLength);
    void PlayStarSound() { Sound::PlayOnce(showStar); }
    void ShowParticleSystem(int starNum) { Stars.at(starNum)->Child(0)->Show(); }

private:
    void Started() override;
    void EveryFrame() override;
    Task Evaluation();
    Task WalkIn();
    Task Praise();
    Task MoveCoinsOver();
    void Count(int& number, int to);

    using Clip = std::shared_ptr<const SoundClip>;
    Ref<CanvasGroup> cg;
    Ref<Text> KidName, KidDay, KidCoinsTotal, KidCoinsEarned, MotivationText;
    Ref<Sprite> userIconSpriteRenderer;
    std::vector<Ref<Object>> Stars;
    Ref<Particles> CoinRain, coinScoreTween;  // the second one flies to the total
    Ref<Character> tobix;
    Ref<Object> okButton;
    std::vector<Clip> MotivationDe, MotivationEn;  // in the order of their texts
    Ref<SoundSource> motivationSpeach;
    Clip showStar, clickSound, applause, coinExplosion;
    std::vector<Clip> coinEarned;

    int coinsBefore = 0, coinsEarned = 0;  // the first one grows by the second
    int coinCounter = 0, lastCoinCounter = -1;

    SCENE_VALUES(LerntestAuswertungsUi, Component, cg, KidName, KidDay, KidCoinsTotal, KidCoinsEarned, MotivationText,
                 userIconSpriteRenderer, Stars, CoinRain, coinScoreTween, tobix, okButton, MotivationDe, MotivationEn,
                 motivationSpeach, showStar, clickSound, applause, coinExplosion, coinEarned, OnAuswertungFinished)
};
