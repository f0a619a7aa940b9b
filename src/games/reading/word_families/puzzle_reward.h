#pragma once
#include "engine/animation/particles.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/canvas.h"
#include "engine/sound/sound.h"
#include "framework/reading/draws.h"

/// A picture that appears behind a soft front, which crosses it.
class DissolvingPicture : public Sprite {
public:
    float dissolveAmount = 0;  // 0 hides it, 1 shows all
    float rotation = 0;        // degrees: where the front goes

    void Draw(Pen& pen) const override;

private:
    SCENE_VALUES(DissolvingPicture, Sprite)
};

/// After a block the pieces come together, and a picture of the land appears on them.
class RewardSequence : public Component {
public:
    /// Sets the signal when the picture is complete, and goes away by itself some seconds later.
    void PlayRewardSequence(Signal complete);
    void ResetReward();

private:
    void Created() override;
    void Started() override { ResetReward(); }
    Task Assemble(Signal complete);

    Ref<CanvasGroup> rewardCanvasGroup;
    Ref<Object> puzzlePieces;  // its children, where they belong
    Ref<DissolvingPicture> puzzleImage;
    std::vector<std::string> puzzleSprites;  // pictures
    std::vector<Vec2> randomPuzzlePiecePositions;
    Ref<Particles> rewardParticleSystem;  // hidden
    std::shared_ptr<const SoundClip> puzzleSound, puzzleMusic;
    float timeToShowPuzzleReward = 3;

    std::vector<Vec2> puzzlePieceImagePositions;
    reading::Bag<std::string> puzzleSpriteQueue;

    SCENE_VALUES(RewardSequence, Component, rewardCanvasGroup, puzzlePieces, puzzleImage, puzzleSprites,
                 randomPuzzlePiecePositions, rewardParticleSystem, puzzleSound, puzzleMusic, timeToShowPuzzleReward)
};
