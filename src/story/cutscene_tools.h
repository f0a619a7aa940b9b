#pragma once
#include "engine/animation/character.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/press.h"
#include "engine/sound/sound.h"
#include <array>
#include <utility>

/// What the steps of a story scene ask for beyond showing and moving things: the pace of the voice, taps, the overlay
/// at the edges of the view, sounds, the hand; also the two ways to leave early. Every command acts at once or goes on
/// by itself. The parts that it drives stand in the template "tx/story/Overlay".
class CS_Tools : public Component {
public:
    // ---- the pace: a mark of the voice leads to the next step, and so does this event
    Event<> UserClickTrigger;
    void Trigger_MouseDown();  // a tap of the child: counts if one is permitted, and uses that up
    void UserMayClick(bool clickEnabled, Object* thing = nullptr);  // what glows meanwhile, if not the item
    void Story_Pause(float sec);                                    // 0: until `Story_Resume`
    void Story_Resume();
    void Story_EndScenePause(float sec);  // then the next step comes by itself
    void ComeToRest();                    // nothing glows or calls below the box that may follow

    // ---- the whole picture
    enum class Transition { White, Black };
    void GUI_TransitionFadeIn(Transition t, float time, float delay) { GUI_Transition(t, time, delay, true); }
    void GUI_TransitionFadeOut(Transition t, float time, float delay) { GUI_Transition(t, time, delay, false); }
    void GUI_TransitionFadeOutAndIn(Transition t, float totalTime, float delayBetweenFades);
    void Sprites_FadeInAndEnable(Object& baseObject, float time);
    void Sprites_FadeOutAndDisable(Object& baseObject, float time);

    // ---- the overlay
    void GUI_SetScrollText(int count);
    /// Of wind, earth, water and fire first the small lantern, then the light in it.
    void GUI_SetElements(std::array<bool, 8> found);
    void GUI_ShowItem(const std::string& spritename);  // rises from below; none hides it
    void GUI_TweenToBag(Object& item);
    Object& Item() const { return sprItemAtBottom->object(); }
    static std::string ItemPicture(const std::string& spritename);

    // ---- the hand that shows where to tap
    void MoveCursorToObject(float duration, bool loop);
    void MoveCursorToStartPos(float duration);

    // ---- a figure stands still in the middle of its clip
    void BoneAnimation_Pause(Character& ba) { _lastSpeed = std::exchange(ba.speed, 0); }
    void BoneAnimation_Resume(Character& ba) const { ba.speed = _lastSpeed; }

    // ---- sound
    using Clip = std::shared_ptr<const SoundClip>;
    void Ambient_Play(Clip bgmClip, float volume);  // goes over from the one before
    void Ambient_Stop() { _bgmSource->Stop(); }
    void SFX_LoopPlay(Clip sfxClip, float volume, float speed);
    void SFX_LoopStop(float speed);

    /// The menu's way out; not in the first seconds.
    void skipCutscene();

private:
    void Created() override;
    Task Remind();
    void StopReminding();  // in the middle of the word, too
    void GUI_Transition(Transition t, float time, float delay, bool fadeSceneIn);
    Task FadeOutAndIn(Transition t, float totalTime, float delayBetweenFades);
    Task FlyIntoBag(Ref<Object> item, Vec3 scale);
    Task GoOverTo(Clip clip, float volume);
    void FadeVolume(Ref<SoundSource> source, float volume, float time);
    void targetObjectBtn_MouseDown(const Press&);

    Ref<Sprite> sprTransitionBlack, sprTransitionWhite;  // over everything
    Ref<Object> goBag, goGuiBall;
    Ref<Text> txtScrollText;
    std::vector<Ref<Object>> elements;  // the eight; each has two looks, "on" and "off"
    Ref<Sprite> sprItemAtBottom;
    Ref<Object> tapHint, thingHint;  // one is there while the child may tap: on the item, or on another thing
    Ref<Object> handCursor, handCursorDestination;
    Ref<PressArea> gui_right;  // nobody presses it eleven times by accident

    Vec3 _v3ItemPos, itemScale, handCursorStartPos;
    TaskHandle itemFlight;
    Ref<SoundSource> _loopAudio, _bgmSource;
    Ref<SoundSource> tapIt;  // what the reminder says
    bool _userMayClick = false;
    bool allowClick = false, alreadySkippingLevel = false;  // the menu may skip; a skip has ended the scene
    int skipClickCount = 0;
    double skipClickedAt = 0;
    float _lastSpeed = 1;  // of the figure that was halted last

    SCENE_VALUES(CS_Tools, Component, sprTransitionBlack, sprTransitionWhite, goBag, goGuiBall, txtScrollText, elements,
                 sprItemAtBottom, tapHint, thingHint, handCursor, handCursorDestination, gui_right, _userMayClick,
                 Trigger_MouseDown, skipCutscene)
};

/// A part of the overlay: waits outside of the view until a step calls it in, then stays.
class SlidesIn : public Component {
public:
    void SlideIn();

private:
    void Created() override;

    Vec3 outside;  // counted from where it stands in the scene
    Vec3 home;

    SCENE_VALUES(SlidesIn, Component, outside)
};

/// Passes a press of its object on to the tools of the scene.
class CS_Button : public Component, public PressHandler {
    void Created() override;  // it can be pressed before it starts
    void Pressed(const Press&) override;

    Ref<Object> targetScriptObject;

    SCENE_VALUES(CS_Button, Component, targetScriptObject)
};
