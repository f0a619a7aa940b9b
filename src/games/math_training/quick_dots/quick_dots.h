#pragma once
#include "framework/boxes/circle_field.h"
#include "framework/loops/training_game.h"
#include "games/math_training/quick_dots/key_grid.h"
#include "games/math_training/quick_dots/mist.h"
#include "games/math_training/quick_dots/quick_dots_tasks.h"

/// Scene "Game_8_BLI". Dots are seen for half a second, then Fenja's mist hides them. How many were there?
class Game_8_BLI : public TrainingGame {
public:
    Game_8_BLI() : TrainingGame({.music = 0.4f, .beginsAfter = 1, .nextRoundAfter = 1}) {}

    bool IsWaitingForAnswer() const { return userCanClick; }
    int Quantity() const { return m_generatedNumber; }
    boxClass& ActiveBox() const { return *m_boxes[m_activeBox]; }
    const OSKeyboard& Keyboard() const { return *p_script_keyboard; }

private:
    using Box = math_training::quick_dots::Box;

    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void GenerateRandomNumberAndControl();
    Task Flash();
    Task Seen(float seconds);
    Task Ask();
    void HandleP_script_keyboardUserClicked(const MyEventArgs& key);
    void ShowAnswer();
    void ClearAway();

    void ShowBox(Box box, int quantity);
    void HideBoxes();
    void ShowKeys(int last);
    void FrameAnswer(bool right);

    std::vector<Ref<boxClass>> m_boxes;
    Box m_activeBox{};
    int m_generatedNumber = 0;
    int m_chosenNumber = -1;    // none
    bool takesKeys = false;     // from when they begin to grow
    bool userCanClick = false;  // the clock runs

    Ref<boxCircleField> p_script_boxCircleField, p_script_boxCircleFieldAsym;
    Ref<boxClass> p_script_box10, p_script_box20;
    Ref<Object> p_sprite_cross;
    Ref<Mist> p_script_particleCloudEffect;
    Ref<OSKeyboard> p_script_keyboard;        // for the answer; then it shows that alone
    Ref<OSKeyboard> p_script_keyboardResult;  // shows the right number beside it
    Ref<Character> fenja;
    std::shared_ptr<const SoundClip> p_audio_alert, p_audio_chime, p_audio_pop;

    SCENE_VALUES(Game_8_BLI, TrainingGame, p_script_boxCircleField, p_script_boxCircleFieldAsym, p_script_box10,
                 p_script_box20, p_sprite_cross, p_script_particleCloudEffect, p_script_keyboard,
                 p_script_keyboardResult, fenja, p_audio_alert, p_audio_chime, p_audio_pop)
};
