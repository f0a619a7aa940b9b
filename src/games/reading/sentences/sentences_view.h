#pragma once
#include "engine/animation/character.h"
#include "framework/reading/keyboard_modes.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include "games/reading/shared/universe.h"

/// The bridge of Pling's flying bottle: a monitor with the sentence, the answer field above the keyboard, and outside
/// the planets with those who live on them.
class m4g13_ui : public Component {
public:
    Event<> Answered;  // by Enter

    // ---- the monitor
    enum class MonitorMode { Zoom, Unzoom, TurnOn, TurnOff };
    void ControlMonitor(MonitorMode mode);
    bool monitorZoomed = false;
    void ShowTextOnMonitor(const std::string& sentence) { taskText->Words(sentence); }
    void ShowEar(bool shown) { ear->Show(shown); }  // a tap says the word again

    enum class CursorMode { PointAtMonitorAndClickLoop, PointAtMonitor, ClickLoop, ClickOnce, Hide };
    void ControlCursor(CursorMode mode);

    // ---- the answer
    void SetTask(const std::string& sentence, bool clearInput);
    /// What the shift key is set to whenever the field is empty; without a value it is the child's matter.
    std::optional<bool> automaticShift;
    /// A highlighted letter is written into the field.
    void ControlKeyboard(reading::KeyboardMode mode, std::string_view letter = {});
    bool KeyboardOnScreen() const { return keyboardScript->keyboardActive; }
    void SetInputFrameActive(bool active) { inputImage->Show(inputTextures.at(active ? 0 : 1)); }
    const std::string& GetAnswerText() const { return taskInput->Words(); }

    // ---- outside
    void StarTravel();
    void SonarEffect();
    Task ShowReward();  // a creature, then the flight to the next planet; the monitor sinks until it is zoomed

    enum Sfx { Instruction, Sonar, Reveal, SpaceTravel };
    std::shared_ptr<const SoundClip> PlaySfx(Sfx sfx);

private:
    void Started() override;
    void OnPressCheckmark();
    void AdjustLayout();
    Task SpaceCreatures();

    Ref<Object> monitor;
    Ref<Object> monitorLight;  // unfolds when it is switched on
    Ref<Text> taskText;
    Ref<Object> ear;

    Ref<QaKeyboard> keyboardScript;
    Ref<Object> panelTask;
    Ref<Text> taskInput;
    Ref<Sprite> inputImage;
    std::vector<std::string> inputTextures;  // active, inactive

    Ref<Universe> universe;
    Ref<Object> sonarTargetPrefab;
    std::vector<Ref<Object>> rewardCreatures;
    reading::Bag<Ref<Object>> unusedRewardCreatures;
    Ref<Character> pilot;
    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // by `Sfx`, from the sonar on

    SCENE_VALUES(m4g13_ui, Component, monitor, monitorLight, taskText, ear, keyboardScript, panelTask, taskInput,
                 inputImage, inputTextures, universe, sonarTargetPrefab, rewardCreatures, pilot, audioClips,
                 ControlMonitor, ControlCursor, ShowTextOnMonitor, SonarEffect, ShowReward)
};
BOOST_DESCRIBE_ENUM(m4g13_ui::MonitorMode, Zoom, Unzoom, TurnOn, TurnOff)
BOOST_DESCRIBE_ENUM(m4g13_ui::CursorMode, PointAtMonitorAndClickLoop, PointAtMonitor, ClickLoop, ClickOnce, Hide)
