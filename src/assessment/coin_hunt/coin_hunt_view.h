#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"
#include "engine/sound/sound.h"

/// What the child sees and hears during the coin hunt and its tutorials.
///
///     (Tobix)      ● ● ● ● ○   the bonus        (skip)
///                  ▬▬▬▬▬▬▬     the time
///               │ 7 + 5 = __ │  (win or fail)           or a row of three numbers,
///             0 1 2 3 4 5 6 7 8 9                       with yes and no below it
class LerntestUiController : public Component {
public:
    enum class CalcSign { Add, Sub, None };
    enum TobixKugelState { ShowCenterIdle, ShowCenterTalk, ShowTopLeftTalk, ShowTopLeftIdle, Hide };

    void HideAll();  // tasks, bonus and skip button
    void HideAllCalculations();
    void ShowCoinsArea() { panelCoins->Show(); }
    void ShowSkipButton(bool shown) { skipButtonContainer->Show(shown); }
    void EnableInput(bool enabled) { mainCanvasGroup->interactable = enabled; }  // of all but the skip button
    void ShowTobixKugel(TobixKugelState state);
    void MoveBgImageForward();               // into the next gallery
    void Announce(const std::string& task);  // what comes there, while Tobix tells of it; "" when it is there
    void FillWaggon(int coins);              // so many are won by now
    void PlayClickSound();
    void PlayButtonSound() { Sound::PlayOnce(clickedButton); }

    // ---- a task. Both tell it as a result row has it.
    std::string ShowCalculation(int num1, int num2, int num3, CalcSign sign);  // a gap for each digit of `num3`
    std::string ShowNumRow(const std::vector<int>& numbers);
    void ShowCalculationNumberEntered(int digit);  // in the leftmost gap
    bool HasGap() const;
    void SetBonusCoins(int coins);
    void SetLernTestTimeBar(float percent);
    void ShowResponse(bool correctAnswer);

    Ref<Object> panelCalculation, panelNumRow;
    Ref<Text> Num1, Sign, Num2, Equals, Num3;
    std::vector<Ref<Text>> textObjects;  // of the row
    Ref<Object> panelButtonNumbers, panelButtonYesNo;

    // ---- the tutorials
    void ShowCalculationForTutorial(std::string first, std::string second, std::string result);
    void HideExamples();
    void ClearTutorial();             // at whatever step it is
    void OnTutorialButton(bool end);  // or repeat

    Ref<Object> panelAdditionExample, panelSubtractionExample, panelRowExample, panelEndTutorial;
    Ref<Object> cursor;     // below the key that it shows
    Ref<Object> buttonYes;  // the tutorial points it out
    bool endTutorial = false, repeatTutorial = false;

private:
    void Created() override { clickSounds = &object().Add<SoundSource>(); }
    void ShowSum(std::string first, std::string sign, std::string second, std::string result);

    Ref<CanvasGroup> mainCanvasGroup;
    Ref<Object> panelCoins, skipButtonContainer, tobixKugel, tobixKugelTopLeft;
    std::vector<Ref<Object>> coinImages;
    Ref<Sprite> timeBar, win, fail;
    Ref<Rectangle> backgroundImage;  // as wide as one gallery
    Ref<Text> announced;
    Ref<Character> cart;
    Ref<Object> heap;          // of coins in the waggon
    Ref<Particles> won, lost;  // coins that fall in and jump out
    std::shared_ptr<const SoundClip> clickedButton, winSound, failSound, coinMissed;

    Ref<SoundSource> clickSounds;
    Ref<Text> textToFillForCalculation;
    int initialTimeBarSize = 0, coinsInWaggon = 0;

    SCENE_VALUES(LerntestUiController, Component, panelCalculation, panelNumRow, Num1, Sign, Num2, Equals, Num3,
                 textObjects, panelButtonNumbers, panelButtonYesNo, panelAdditionExample, panelSubtractionExample,
                 panelRowExample, panelEndTutorial, cursor, buttonYes, mainCanvasGroup, panelCoins, skipButtonContainer,
                 tobixKugel, tobixKugelTopLeft, coinImages, timeBar, win, fail, backgroundImage, announced, cart, heap,
                 won, lost, clickedButton, winSound, failSound, coinMissed, OnTutorialButton)
};
