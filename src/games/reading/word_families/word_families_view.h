#pragma once
#include "engine/animation/character.h"
#include "games/reading/word_families/boxes.h"
#include "games/reading/word_families/puzzle_reward.h"

/// The bottle spirit who watches. Each mood stays until the next one.
class Pimbo : public Component {
public:
    void Positive() {
        Need<Character>().Fade("happy");
        Need<Character>().Queue("glad");
    }
    void Neutral() { Need<Character>().Fade("idle"); }
    void Negative() { Need<Character>().Fade("sorry"); }

private:
    SCENE_VALUES(Pimbo, Component)
};

/// The troll's hand, which brings a puzzle piece for each word and drops it into the box of the word's family:
///
///     off screen ─► middle ─► the tapped box ─► (wrong: it shakes ─► the right box) ─► the piece drops ─► off screen
class m4g03_view : public Component {
public:
    using Word = reading::word_families::Word;
    using WordGroup = reading::word_families::WordGroup;

    void EnableInput(bool enabled);                 // of the boxes
    void ShowEar(bool shown) { ear->Show(shown); }  // while a touch of the piece says the word again

    Task CreateBoxes(WordGroup group);  // in the place of those that stand
    void SetCorrectBox(const Word& asked);
    void ShowTrollHandAndPuzzlePiece();
    Task PositiveFeedback();
    Task NegativeFeedback(bool isTimeUp);
    void ShowReward(Signal complete);

    void ResetTaskView();
    void ResetView();             // the boxes go, too
    void SetPositionOffScreen();  // whatever hand and piece were doing

    Ref<Boxes> boxes;
    Ref<Object> puzzlePiece, screenButton;
    Ref<Object> pieceInvitation, boxInvitation;  // say what to do while the tutorial waits for a touch

private:
    void Started() override { SetPositionOffScreen(); }
    Vec2 PlaceOf(const Object& marker) const;  // in the units of hand and piece
    void StopMoving();
    Task LocalMove(Vec2 target, float time);
    Task MoveToSelectedBox(float time) { return LocalMove(PlaceOf(*boxes->Selected().targetTransform), time); }
    Task Shake();
    Task DropIntoSelectedBox(bool stays);
    Task FadeWordBox(bool fadeIn);

    Ref<Object> iceTrollHand, centerTransform, ear;
    Ref<CanvasGroup> wordBox;
    Ref<Text> wordField;
    Ref<RewardSequence> rewardSequence;
    Ref<Pimbo> pimbo;
    std::vector<std::shared_ptr<const SoundClip>> pimboSounds;  // four for a wrong answer, three for a right one
    std::vector<std::string> puzzlePieceSprites;
    std::shared_ptr<const SoundClip> moveAudioClip, shakeAudioClip;
    Vec2 topPosition{0, 1350};

    Word word;
    bool hasPuzzlePieceBeenUsed = false;

    SCENE_VALUES(m4g03_view, Component, boxes, puzzlePiece, screenButton, pieceInvitation, boxInvitation, iceTrollHand,
                 centerTransform, ear, wordBox, wordField, rewardSequence, pimbo, pimboSounds, puzzlePieceSprites,
                 moveAudioClip, shakeAudioClip, topPosition)
};
