#pragma once
#include "framework/keyboards/stone_keyboard.h"
#include "framework/loops/training_game.h"
#include "games/math_training/word_problems/book.h"
#include "games/math_training/word_problems/calculation_view.h"
#include "games/math_training/word_problems/ice_sledge.h"

/// Scene "Game_17". A scroll tells of children in the elves' sledge and on the ice; the child writes the whole
/// calculation that answers its question, and confirms it.
class Game_17 : public TrainingGame {
public:
    using Problem = math_training::word_problems::Problem;
    Game_17();

    bool IsWaitingForAnswer() const { return userMayClick; }
    const Problem& CurrentProblem() const { return _currentTask; }
    Object& KeyOf(char key) const;  // a digit, '+' or '-'
    Object& CheckButton() const { return yesBTN->object(); }
    Object& ClearButton() const { return noBTN->object(); }
    Object& FirstField() const { return view->Field(0).object(); }

private:
    void Begin() override;
    void ClearStage();
    Task TutorialSteps() override;
    void ResetTutorialView() override;

    Task Round() override;
    void chooseQuestion();
    void GenerateBlock();
    Task Present();
    Task Answer();
    void Judge();
    void ReportAnswer();
    void CheckForCoachingTrigger() override;
    void CleanUp();

    // ---- writing
    void OpenKeys(bool open);
    void Write(const std::function<void()>& change);  // only while an answer is awaited
    void ChooseSign(char sign);
    void OnFrame() override;  // the sign keys of a real keyboard
    void Confirm();
    void ShowWritten();

    std::vector<Problem> tasks;  // the rest of the block
    int _currentBlock = 0;       // for which they were made
    Problem _currentTask;
    math_training::word_problems::Calculation written;
    bool userMayClick = false;

    Ref<book> scriptScroll;
    Ref<Eisschlitten> schlitten;
    Ref<CalculationView> view;
    Ref<Object> userInput;  // the slab under the fields
    Ref<Object> keys;       // digits and signs
    Ref<StoneKeyboard> p_script_keyboard;
    Ref<StoneKey> plusBTN, minusBTN;
    Ref<GenericButton> yesBTN, noBTN;
    Ref<Object> butterflys, icesparkle;
    std::vector<Ref<Character>> onlookers;
    Ref<SoundSource> p_audio_source;
    std::shared_ptr<const SoundClip> childrenHappy, click, paper, schlitten01, schlitten02;

    SCENE_VALUES(Game_17, TrainingGame, scriptScroll, schlitten, view, userInput, keys, p_script_keyboard, plusBTN,
                 minusBTN, yesBTN, noBTN, butterflys, icesparkle, onlookers, p_audio_source, childrenHappy, click,
                 paper, schlitten01, schlitten02)
};
