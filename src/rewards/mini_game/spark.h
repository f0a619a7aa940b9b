#pragma once
// Scene "CS_Credits_En", behind the duck of the credits: a spark hops up the lantern tower, through what has its
// colour. A unit is a metre here. Nothing of it touches the child's account.
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/press.h"
#include "engine/sound/sound.h"

enum class PlayerColor { Pink, Purple, Teal, Yellow };
BOOST_DESCRIBE_ENUM(PlayerColor, Pink, Purple, Teal, Yellow)

struct TemporaryGameVars {
    static inline int playerScore = 0;
    static constexpr float soundVolume = 0.2f;
    static int highestPlayerScore();  // on this device
};

/// The spark. It hangs still until the first tap; every tap adds to its speed, and whatever it hits ends the run.
class PlayerController : public Component {
public:
    static constexpr int numOfColors = 4;
    PlayerColor playerColor = PlayerColor::Pink;
    float upwardForce = 0;  // metres a second that a tap adds
    bool playerActivated = false, isPlayerDead = false;

    void SwitchPlayerColor();
    void PlayerDeathEffectsOnly();
    void PlayerDeath();  // and a new run, without the end screen
    void UpdateHighestScore(int amt);
    void DebugMode() { testingMode = !testingMode; }  // nothing can hurt it

private:
    void Created() override;
    void Disabled() override { CancelCalls(); }
    void EveryFrame() override;
    void CollisionEntered(Object& other) override;
    void Jump();
    void ShowEndGameCanvasAndScore();

    std::vector<Colour> playerColorArray;
    Ref<Sprite> playerRenderer;
    Ref<PressArea> tapArea;
    Ref<Object> endGameCanvas;
    std::shared_ptr<const SoundClip> deathSound, uhlala;
    std::string deathParticles, flashObject;  // templates
    bool testingMode = false;
    static constexpr float holdsKeys = 1.5f;
    float buttonCount = holdsKeys;

    SCENE_VALUES(PlayerController, Component, playerColor, upwardForce, playerColorArray, playerRenderer, tapArea,
                 endGameCanvas, deathSound, uhlala, deathParticles, flashObject, SwitchPlayerColor,
                 PlayerDeathEffectsOnly, PlayerDeath, UpdateHighestScore, DebugMode)
};

/// A star: one point.
class ChangeScorePickup : public Component {
public:
    void IncreaseScore();

private:
    void TriggerEntered(Object& other) override;

    std::vector<std::string> gutGemacht;                    // praise
    std::string effectToInstantiate, effectToInstantiate2;  // templates

    SCENE_VALUES(ChangeScorePickup, Component, gutGemacht, effectToInstantiate, effectToInstantiate2, IncreaseScore)
};

/// Gives the spark its next colour, and brings the next obstacle.
class ChangeColorPickup : public Component {
public:
    void ChangePlayerColor();

private:
    void TriggerEntered(Object& other) override;

    std::shared_ptr<const SoundClip> colorChangeSound;

    SCENE_VALUES(ChangeColorPickup, Component, colorChangeSound, ChangePlayerColor)
};

/// The end screen.
class EndGameCanvasController : public Component {
public:
    void ReplayButtonPress();
    void MainMenuButtonPress();

private:
    void LateFrame() override;  // also in the frame in which it comes

    Ref<Text> currentScore, highestScore;

    SCENE_VALUES(EndGameCanvasController, Component, currentScore, highestScore, ReplayButtonPress, MainMenuButtonPress)
};
