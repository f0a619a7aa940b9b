/*
 * Draws a picture that dissolves in cell by cell, and runs the reward in which scattered pieces
 * come together beneath it. The places of the pieces are noted once, ResetReward scatters the
 * pieces, and Assemble sends each back to its noted place. Assemble then drives dissolveAmount
 * from 0 to 1, which Draw turns into one opacity per cell. It ends with ResetReward, so that the
 * next run starts from the same state.
 */
#include "games/reading/word_families/puzzle_reward.h"
#include "app/utility.h"
#include "engine/assets/assets.h"
#include "engine/drawing/pen.h"
#include "engine/tweens/tween.h"
#include "framework/reading/sounds.h"
#include <numbers>

COMPONENT(DissolvingPicture)
COMPONENT(RewardSequence)

void DissolvingPicture::Draw(Pen& pen) const {
    constexpr int cells = 40;      // across and down; each has one opacity
    constexpr float front = 0.4f;  // its depth, as a part of the way
    if (dissolveAmount <= 0 || !Shown()) return;
    if (dissolveAmount >= 1) return Sprite::Draw(pen);

    float angle = rotation * std::numbers::pi_v<float> / 180, step = 1.f / cells;
    Vec2 way(std::cos(angle), std::sin(angle));
    Rect whole = Local();
    for (int row = 0; row < cells; row++) {
        for (int column = 0; column < cells; column++) {
            float x = float(column) * step, y = float(row) * step;
            // Position along the front's way, 0 at the first corner it reaches and 1 at the last.
            // Dividing by the sum of both parts keeps that range at any angle: at 0 degrees it is
            // just x, at 45 degrees the corner (0, 0) gives 0 and (1, 1) gives 1.
            float along = ((x - 0.5f) * way.x + (y - 0.5f) * way.y) / (std::abs(way.x) + std::abs(way.y)) + 0.5f;
            // At dissolveAmount 0.5 this is (0.7 - along) / 0.4: full up to 0.3, nothing from 0.7
            // on. The factor 1 + front lets the soft edge leave the picture completely at 1.
            float opacity = std::min((dissolveAmount * (1 + front) - along) / front, 1.f);
            if (opacity <= 0) continue;
            Rect cell{whole.left + x * whole.width, whole.bottom + y * whole.height, step * whole.width,
                      step * whole.height};
            // Rows count from the bottom but the texture from its top, so row 0 takes the strip
            // from 0.975 to 1.
            pen.Picture(cell, *Shown()->texture, {x, 1 - y - step, x + step, 1 - y}, colour.WithAlpha(opacity), 0);
        }
    }
}

void RewardSequence::Created() {
    // Must come before ResetReward moves the pieces, as their places in the scene are kept nowhere
    // else. Entry i belongs to child i, so the children must keep their order.
    for (Object* piece : puzzlePieces->Children()) puzzlePieceImagePositions.push_back(piece->Place().XY());
}

void RewardSequence::ResetReward() {
    for (Object* piece : puzzlePieces->Children())
        piece->Need<Rectangle>().Anchored(reading::AnyOf(randomPuzzlePiecePositions));
    puzzleImage->dissolveAmount = 0;
    rewardParticleSystem->object().Hide();
}

void RewardSequence::PlayRewardSequence(Signal complete) { Start(Assemble(complete)); }

Task RewardSequence::Assemble(Signal complete) {
    constexpr float dissolveTime = 2.15f;
    Tween(FadeTo(*rewardCanvasGroup, 1), {.time = 0.1f});
    co_await Seconds(2);
    for (int i = 0; i < std::ssize(puzzlePieceImagePositions); i++) {
        Tween(AnchoredMoveTo(*puzzlePieces->Child(i), puzzlePieceImagePositions[i]).Whole(),
              {.time = 1.5f, .ease = {Ease::ElasticOut, 0.00001f, 1.8f}});
        Sound::PlayOnce(puzzleSound);
        // A piece takes 1.5 seconds but the next starts after 0.12, so several are under way at
        // once.
        co_await Seconds(0.12f);
    }
    TxUtility::PlayClipSafe(puzzleMusic);
    puzzleImage->Show(puzzleSpriteQueue.Take(puzzleSprites));
    co_await Seconds(2.2f);

    puzzleImage->rotation = float(Random().Exclusive(0, 360));
    rewardParticleSystem->object().LocalAngles({0, 0, puzzleImage->rotation});
    rewardParticleSystem->object().Show();
    reading::PlaySharedAudioClip(reading::Clips::shared_sfx_magic_select);
    co_await Tween(ValueTo(
                       *this, [] { return 0.f; }, [this](float amount) { puzzleImage->dissolveAmount = amount; }, 1),
                   {.time = dissolveTime, .ease = Ease::Linear});
    co_await Seconds(1);
    // Set before the picture fades, so whoever waits for it goes on while the rest of this task
    // still runs.
    complete.Set();

    co_await Seconds(timeToShowPuzzleReward);
    co_await Tween(FadeTo(*rewardCanvasGroup, 0), {.time = 2});
    ResetReward();
}
