#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"
#include "engine/sound/sound.h"

/// The bakery. Answers are called as in the word list.
///
///     light    left oven       right oven    light
///     ═══════════ belt ═══════════════════════════►
///     ┌ left tray ───┐     ┌ right tray ────────┐
///     │ lang    kurz │ red │ doppelt    einfach │    the display; the boxes of the reward pass behind it
///     │ or the word  │     │ words      words   │
///     └──────────────┘     └────────────────────┘
class m4g04_ui : public Component {
public:
    // ---- the display
    void SetLeftScreenActive(bool active);  // always without the spelled word
    void SetRightScreenActive(bool active);
    void SetLeftPanelInteractable(bool interactable);
    void SetRightPanelInteractable(bool interactable);
    void SetButtonInteractable(bool interactable);  // the red one
    void ShowOnly(const std::string& answer);       // of the two buttons on its screen
    void SetLeftScreenButtonLongActive(bool active) { ButtonFor("lang").Show(active); }
    void SetLeftScreenButtonShortActive(bool active) { ButtonFor("kurz").Show(active); }
    void SetRightScreenButtonDoubleActive(bool active) { ButtonFor("doppelt").Show(active); }
    void SetRightScreenButtonSingleActive(bool active) { ButtonFor("einfach").Show(active); }
    void SetLeftLightOnActive(bool active) { Switch(*leftLight, left, active); }  // an oven is open meanwhile
    void SetRightLightOnActive(bool active) { Switch(*rightLight, right, active); }
    void SwitchOff();  // both screens and both lights
    void InputEnabledSound();

    Object& RedButton() const { return button->object(); }
    Object& ButtonFor(const std::string& answer) const;
    Object& ButtonBeside(const std::string& answer) const;

    // ---- words with their marks, typed letter by letter
    void SetLeftScreenFeedbackText(const std::string& upperWord, const std::string& lowerWord);
    void AddWordBelowButtonSingle(const std::string& word) { AddWord(*rightScreenSingleTexts, word); }
    void AddWordBelowButtonDouble(const std::string& word) { AddWord(*rightScreenDoubleTexts, word); }
    void ClearWordScreens();

    // ---- biscuits
    Task SpawnCookieLeft(bool shortCookie);
    Task SpawnCookiesRight(bool singleConsonantCookie);  // two different ones, or two alike
    void SpawnNoCookie();
    Task CookieCrumble();
    Task MoveBeltToSecondStation();
    Task MoveBeltToEndStation();
    void ResetBelt();
    Task ShowCookieBoxes(int count);

    // ---- story and tutorial
    void StoryChuteLeftAction() { Start(StoryChuteAction(left)); }
    void StoryChuteRightAction() { Start(StoryChuteAction(right)); }
    void StopStoryFx();
    void ClickButtonAnimation(bool loop);  // the red button works from now on
    void TutorialClickCookieButton(const std::string& answer);

    struct Oven {
        Ref<Character> chute;
        std::string clips;   // what their names begin with
        Ref<Object> puff;    // hidden
        Ref<Object> holder;  // of its biscuits, on the belt; inside the oven until they drop
    };

private:
    void Created() override;
    void Switch(Sprite& light, const Oven& oven, bool on);
    void AddWord(Object& list, const std::string& word);
    void ShowCookie(Sprite& cookie, int shape);
    Task Heat(Oven oven);
    Task Bake(Oven oven);
    void Cheer();
    void PutBack(const Oven& oven);
    Task MoveBelt(float to, float overshoot);
    Task StoryChuteAction(Oven oven);

    Ref<Object> display;
    Ref<Button> button;
    Ref<Object> invitation;  // says what to do while the hand waits on the red button
    Ref<Button> leftScreenButtonLong, leftScreenButtonShort, rightScreenButtonDouble, rightScreenButtonSingle;
    Ref<Object> leftScreenSeperator, rightScreenActive;
    Ref<Object> leftScreenFeedbackScreen, leftScreenFeedbackScreenArrow;
    Ref<Text> leftScreenFeedbackUpperText, leftScreenFeedbackCenterText, leftScreenFeedbackLowerText;
    Ref<Object> rightScreenDoubleTexts, rightScreenSingleTexts, textRowPrefab;
    Ref<Sprite> leftLight, rightLight;
    std::shared_ptr<const Picture> lightOnSprite;

    Oven left, right;
    Ref<Rectangle> belt;
    Ref<Sprite> leftCookie, rightCookie1, rightCookie2;
    std::vector<std::string> cookies;  // pale shapes: long vowel, short vowel, a consonant, another one
    std::vector<Colour> flavours;      // their colours, and those of their crumbs
    Ref<Particles> crumbleParticles;   // hidden
    Ref<Character> baker;

    Ref<Rectangle> cookieBoxBeltTransform;
    Ref<Object> cookieBoxLeft, cookieBoxCenter, cookieBoxRight;
    std::vector<std::string> cookieBoxes;  // pictures

    std::shared_ptr<const SoundClip> ovenOnClip, ovenOffClip, lightBulbClip, inputEnabledClip, cookieCrumbleClip;
    Ref<SoundSource> beltAudio, effectAudio;

    int currentCookie = 0;  // the flavour of this word
    TaskHandle feedbackTyping;

    SCENE_VALUES(m4g04_ui, Component, display, button, invitation, leftScreenButtonLong, leftScreenButtonShort,
                 rightScreenButtonDouble, rightScreenButtonSingle, leftScreenSeperator, rightScreenActive,
                 leftScreenFeedbackScreen, leftScreenFeedbackScreenArrow, leftScreenFeedbackUpperText,
                 leftScreenFeedbackCenterText, leftScreenFeedbackLowerText, rightScreenDoubleTexts,
                 rightScreenSingleTexts, textRowPrefab, leftLight, rightLight, lightOnSprite, left, right, belt,
                 leftCookie, rightCookie1, rightCookie2, cookies, flavours, crumbleParticles, baker,
                 cookieBoxBeltTransform, cookieBoxLeft, cookieBoxCenter, cookieBoxRight, cookieBoxes, ovenOnClip,
                 ovenOffClip, lightBulbClip, inputEnabledClip, cookieCrumbleClip, beltAudio, effectAudio)
};
BOOST_DESCRIBE_STRUCT(m4g04_ui::Oven, (), (chute, clips, puff, holder))
