/*
 * Runs one round of the mini game, from the first tap to the end screen. Taps kick the spark
 * upwards; a star it touches raises the score, and a colour changer gives it the next colour and
 * has the obstacles follow. A collision plays the death effects, hides the spark and later brings
 * the end screen. The current score is a static that outlives the scene, while the best one is
 * kept in the preferences.
 */
#include "rewards/mini_game/spark.h"
#include "app/resources/asset_bundle.h"
#include "app/resources/resource.h"
#include "engine/drawing/camera.h"
#include "engine/input/input.h"
#include "engine/physics/body.h"
#include "engine/random.h"
#include "engine/storage/preferences.h"
#include "engine/tweens/tween.h"
#include "rewards/mini_game/effects.h"
#include "rewards/mini_game/fader.h"
#include "rewards/mini_game/obstacles.h"

COMPONENT(PlayerController)
COMPONENT(ChangeScorePickup)
COMPONENT(ChangeColorPickup)
COMPONENT(EndGameCanvasController)

static constexpr const char* highestScoreKey = "highestPlayerScore";

int TemporaryGameVars::highestPlayerScore() { return Preferences().Int(highestScoreKey); }

// ---- the spark

void PlayerController::Created() {
    // A static keeps its value when the scene is loaded again, so each run has to clear it.
    TemporaryGameVars::playerScore = 0;
    endGameCanvas->Hide();
    // The array needs an entry for each `PlayerColor`; `at` throws if one is lacking.
    playerRenderer->ColourOf(playerColorArray.at(int(playerColor)));
    Need<Body>().falls = false;
    tapArea->pressed.Add(this, [this](const Press&) { Jump(); });
}

void PlayerController::Jump() {
    // The tap area is not part of the spark, so taps still arrive when the spark is hidden or the
    // game is paused.
    if (!IsActive() || ScreenFaderSingleton::instance().isPaused) return;
    playerActivated = true;
    Body& body = Need<Body>();
    body.falls = true;
    body.Kick({0, upwardForce});
    // Ends the last punch at its resting scale. Quick taps would otherwise start from a
    // half-squeezed shape and distort the sprite for good.
    Tweens::Complete(playerRenderer->object());
    Tween(PunchScale(playerRenderer->object(), {-0.2f, 0.3f}, 4), {.time = 0.3f});
}

void PlayerController::EveryFrame() {
    if (!Input::IsDown(Key::U) || !Input::IsDown(Key::I)) {
        buttonCount = holdsKeys;
    } else if ((buttonCount -= FrameTime()) < 0) {
        DebugMode();
        buttonCount = holdsKeys;
    }
}

void PlayerController::SwitchPlayerColor() {
    // Yellow, number 3, goes to (3 + 1) % 4 = 0, pink. The colliders are not touched here; the
    // caller has to update them.
    playerColor = PlayerColor((int(playerColor) + 1) % numOfColors);
    playerRenderer->ColourOf(playerColorArray.at(int(playerColor)));
}

void PlayerController::CollisionEntered(Object&) {
    // One crash can touch several colliders, and only the first may start the effects and the end
    // screen.
    if (testingMode || isPlayerDead) return;
    PlayerDeathEffectsOnly();
    // Has to come after the effects: they hide the spark, and `Disabled` cancels the calls that
    // are pending then.
    After(1.75f, [this] { ShowEndGameCanvasAndScore(); });
}

void PlayerController::PlayerDeathEffectsOnly() {
    Camera::Main()->Need<ChromaticAberration>().StartAbberation();
    Camera::Main()->Need<SimpleCameraShake>().StartShake();
    if (deathSound) Sound::PlayOnce(deathSound, 2 * 5 * TemporaryGameVars::soundVolume);
    CopyTemplate(deathParticles).Position(object().Position());
    CopyTemplate(flashObject).Position(object().Position() + Vec3{0, 7});
    object().Hide();
    isPlayerDead = true;
}

void PlayerController::PlayerDeath() {
    PlayerDeathEffectsOnly();
    ScreenFaderSingleton::instance().FadeAndReloadLevel();
}

void PlayerController::ShowEndGameCanvasAndScore() {
    // Stored before the canvas is shown, so that its first frame already has the new best. An
    // equal score is not written again.
    if (TemporaryGameVars::highestPlayerScore() < TemporaryGameVars::playerScore)
        UpdateHighestScore(TemporaryGameVars::playerScore);
    endGameCanvas->Show();
    Sound::PlayOnce(uhlala, 0.25f);
}

void PlayerController::UpdateHighestScore(int amt) { Preferences().Set(highestScoreKey, amt); }

// ---- what it collects

void ChangeScorePickup::TriggerEntered(Object& other) {
    // `IncreaseScore` hides the star, so a second contact no longer counts.
    if (other.HasTag("Player") && IsActive()) IncreaseScore();
}

void ChangeScorePickup::IncreaseScore() {
    Scenes::FindTagged("ScoreText")->Need<Text>().Words(std::to_string(++TemporaryGameVars::playerScore));
    Sound::PlayOnce(TxResource::Load<SoundClip>(gutGemacht.at(Random().Index(int(gutGemacht.size())))), 1);
    for (const std::string& effect : {effectToInstantiate, effectToInstantiate2})
        CopyTemplate(effect).Position(object().Position());
    // Being hidden makes a star from the pool free for a later obstacle.
    object().Hide();
}

void ChangeColorPickup::TriggerEntered(Object& other) {
    if (other.HasTag("Player") && IsActive()) ChangePlayerColor();
}

void ChangeColorPickup::ChangePlayerColor() {
    // The colour changes first, because both calls below read it: from pink to purple, the purple
    // segments open, the pink ones close, and the next obstacle may be turned for purple.
    Scenes::FindTagged("Player")->Need<PlayerController>().SwitchPlayerColor();
    auto& obstacles = Scenes::FindTagged("ColliderController")->Need<ColorColliderController>();
    obstacles.ChangeColorColliderState();
    obstacles.IncrementObstacleProgression();
    if (colorChangeSound) Sound::PlayOnce(colorChangeSound, 2 * 2 * TemporaryGameVars::soundVolume);
    object().Hide();
}

// ---- the end

void EndGameCanvasController::LateFrame() {
    // Read anew in each frame, so after a press on replay it shows 0 for the last tenth of a
    // second before the scene is loaded.
    currentScore->Words(std::to_string(TemporaryGameVars::playerScore));
    highestScore->Words(std::to_string(TemporaryGameVars::highestPlayerScore()));
}

void EndGameCanvasController::ReplayButtonPress() { ScreenFaderSingleton::instance().FadeAndReloadLevel(); }
void EndGameCanvasController::MainMenuButtonPress() { TxAssetBundle::LoadScene("CS_Credits"); }
