#pragma once
#include "engine/animation/character.h"
#include "engine/drawing/sprite.h"

// What lets a background live.

/// A leaf in the wind.
class leafy : public Component {
    void Started() override;

    SCENE_VALUES(leafy, Component)
};

/// Lets an object rise and sink again, once.
class wobblewobble : public Component {
protected:
    float height = 50;

private:
    void Started() override;

    Ref<Object> wobbleMe;

    SCENE_VALUES(wobblewobble, Component, wobbleMe)
};

/// The same twice as high, to try a number box with.
class boxTest : public wobblewobble {
    void Created() override { height = 100; }

    SCENE_VALUES(boxTest, wobblewobble)
};

/// Slides backgrounds aside, each the farther the lower the digit that its name begins with.
class LoginParallaxBG : public Component {
public:
    void SlideLeft();
    void SlideToOriginalPositions();

private:
    void Created() override;

    float slideTime = 0, parralaxFactorPerLayer = 0, totalBaselayerSlideDistance = 0;
    std::vector<Ref<Object>> Backgrounds;
    std::vector<Vec3> originalPositions;

    SCENE_VALUES(LoginParallaxBG, Component, slideTime, parralaxFactorPerLayer, totalBaselayerSlideDistance,
                 Backgrounds, SlideLeft, SlideToOriginalPositions)
};

/// Shows the reading game's backgrounds, which must join themselves, and moves them on at request.
class TxBackgroundScroller : public Component {
public:
    void MoveBackground();

private:
    void Started() override;

    std::vector<Ref<Sprite>> backgrounds;
    float scrollSpeed = 0, scrollTime = 0;  // picture widths, in so many seconds

    SCENE_VALUES(TxBackgroundScroller, Component, backgrounds, scrollSpeed, scrollTime, MoveBackground)
};

/// Makes the tiled picture beside it as wide as the view.
class tiledBackgroundScaler : public Component {
    void Started() override;

    SCENE_VALUES(tiledBackgroundScaler, Component)
};

/// Hangs its object from the lower edge of one picture down to the upper edge of another one: a rope, a stalk.
class TopDownStretch : public Component {
    void EveryFrame() override;

    Ref<Sprite> p_spriteStretcher, p_sprite_top, p_sprite_bottom;

    SCENE_VALUES(TopDownStretch, Component, p_spriteStretcher, p_sprite_top, p_sprite_bottom)
};

/// Plays a clip whenever it is shown, each time with other colours for the figure's parts "color_…".
class PlayBoneAnimOnEnable : public Component {
    void Enabled() override { Start(Play()); }
    Task Play();

    std::string animationName;
    Ref<Character> boneAnimation;

    SCENE_VALUES(PlayBoneAnimOnEnable, Component, animationName, boneAnimation)
};

/// An arrow that drops onto a place of a map and bobs there.
class MapMarkerAnimation : public Component {
public:
    Task Animate();

private:
    void Started() override;

    Ref<Sprite> p_sprite_targetcross, p_sprite_targetshadow, p_sprite_targetarrow;

    SCENE_VALUES(MapMarkerAnimation, Component, p_sprite_targetcross, p_sprite_targetshadow, p_sprite_targetarrow,
                 Animate)
};

/// Sets off copies of its rockets all over the sky. Each removes itself, by a `ParticleSelfdestruct`.
class EndFireworks : public Component {
public:
    Task StartFireworks(float seconds);

private:
    Task Spawn(std::string rocket, float period);

    std::vector<std::string> FireworksParticleSystems;  // templates
    bool isRunning = false;

    SCENE_VALUES(EndFireworks, Component, FireworksParticleSystems, StartFireworks)
};

namespace TxVector3Extensions {
void SetPositionX(Object& object, float x);  // in the world
}
