#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/canvas.h"
#include "engine/sound/sound.h"
#include "engine/tweens/tween.h"
#include "framework/reading/draws.h"

enum class ZeppelinAnimations { idle, flying, postmanPositive, postmanNegative };
BOOST_DESCRIBE_ENUM(ZeppelinAnimations, idle, flying, postmanPositive, postmanNegative)

/// The post zeppelin. It stays where it is, and the map moves on below it. The sky hides that map at the beginning of
/// the game, and while a postcard comes.
class m4g06_ZeppelinController : public Component {
public:
    void ShowAtStartOfGame();  // the sky
    void HideAfterClick() { FadeSky(0, {.time = 1}); }

    Task ZeppelinMoveToNextStop();  // ends while the flight goes on
    Task ZeppelinAnswerAnimation(bool correct);
    Task SetWind(bool on);
    Task ShowReward();  // ends while the postcard can still be seen

private:
    void Started() override { Start(FlyIn()); }
    Task FlyIn();
    void ZeppelinAnimator(ZeppelinAnimations animation);
    void FadeSky(float opacity, TweenOptions options);
    void OpenEnvelope();

    Ref<Character> animZeppelin, postman;
    Ref<Object> zeppelin;
    Ref<Sprite> map;  // its picture joins itself
    std::shared_ptr<const SoundClip> audioWin, audioFail, audioWind, audioLetters;
    Ref<CanvasGroup> rewardCanvas;
    Ref<Sprite> postcardSprite;
    std::vector<std::string> rewardCards;  // pictures
    Ref<Particles> particlePakete1;
    Ref<Object> particleWind, envelope, postcard;

    reading::Bag<std::string> unusedCards;
    int mapFlightsDone = 0;
    float flown = 0;  // units

    SCENE_VALUES(m4g06_ZeppelinController, Component, animZeppelin, postman, zeppelin, map, audioWin, audioFail,
                 audioWind, audioLetters, rewardCanvas, postcardSprite, rewardCards, particlePakete1, particleWind,
                 envelope, postcard)
};

/// A parcel that looks different each time it is shown.
class PackageRandomizer : public Component {
    void Disabled() override;

    Ref<Sprite> thisImage;
    std::vector<std::string> packages;  // pictures

    SCENE_VALUES(PackageRandomizer, Component, thisImage, packages)
};
