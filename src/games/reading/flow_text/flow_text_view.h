#pragma once
#include "engine/animation/state_machine.h"
#include "engine/interface/widgets.h"
#include "engine/sound/sound.h"
#include "games/reading/flow_text/flow_text_manager.h"

/// The elves' sledge on its way through the snow, and below it the panel with the text.
///
///     [ start ][ ... ][ ... ] … [ party ]        screens side by side; they move, the sledge stays
class m4g15_ui : public Component {
public:
    // ---- the panel
    enum class PanelMode {
        InitialPosition,
        OffScreen,
        OnScreen,
        InputInactive,  // of the OK button
        InputActive,
        InputFakeActive,  // it only looks so
        Lock,             // nothing on the panel works
    };
    void ControlPanel(PanelMode mode);
    void SetPanelText(const std::string& text, const std::string& correctText,
                      const std::string& textContentWithMarkup);
    void ShowTextWithMarkup(bool active);  // the elves say it as it should be, and the words are put right
    FlowTextManagerM4G15& PanelText() const { return *panelText; }
    Object& OkButton() const { return okButton->object(); }

    // ---- the ride
    enum class ScreenMode { None, Next, NextNext, Reset, Reward };
    void ControlScreen(ScreenMode mode);
    enum class PlayerMode { Positive, Negative, Smile, ToParty };
    void ControlPlayer(PlayerMode mode, bool forceLaugh = false);
    void Fade(bool visible);
    void Crossfade();
    static constexpr float fadeTime = 0.7f;

    enum class CursorMode { PointAtPlayer, ClickLoop, ClickOnce, Hide, MoveToWord, MoveToOkButton };
    void ControlCursor(CursorMode mode, const std::string& targetWord = {});

    enum Sfx { SharedClick, Swoosh, Interaction, RewardJingle, Happy, Sad, Dance, SleighBells };
    void PlaySfx(Sfx sfx, float volume = 1, bool oneShot = true);  // otherwise it replaces the last such sound

    void ShowExample();  // for developers

private:
    void Started() override;
    void HappyElves();
    void ShowOkButton(bool works, bool looksActive);
    void MoveScreens(int count, float seconds);
    void ShuffleScreens();
    float ScreenWidth() const { return gameScreens.at(0)->Size().x; }

    Ref<Object> panelInput;
    Ref<CanvasGroup> inputCanvas;
    Ref<FlowTextManagerM4G15> panelText;
    Ref<Text> textWithMarkupBackground;  // in its bubble
    Ref<Button> okButton;
    Colour activeColor = Colour::white, inactiveColor = Colour::Bytes(255, 255, 255, 120);
    bool panelIsOnScreen = false;

    Ref<Object> playerContainer;
    Ref<StateMachine> playerAnimation;
    Ref<Object> buttonPlayerStartPosition;  // where the hand asks for a tap
    Ref<Object> scrollingScreens;
    std::vector<Ref<Rectangle>> gameScreens;
    std::vector<Ref<Object>> rewardElves;
    Ref<CanvasGroup> blackFadeout;
    Ref<SoundSource> sfxSourceTension;
    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // by `Sfx`

    SCENE_VALUES(m4g15_ui, Component, panelInput, inputCanvas, panelText, textWithMarkupBackground, okButton,
                 activeColor, inactiveColor, playerContainer, playerAnimation, buttonPlayerStartPosition,
                 scrollingScreens, gameScreens, rewardElves, blackFadeout, sfxSourceTension, audioClips, ControlScreen,
                 ShowTextWithMarkup, Crossfade, ShowExample)
};
BOOST_DESCRIBE_ENUM(m4g15_ui::ScreenMode, None, Next, NextNext, Reset, Reward)
