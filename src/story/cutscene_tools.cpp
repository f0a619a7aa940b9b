/*
 * Carries out what the steps of a story scene order. Most commands start a tween, a timer or a
 * task and return at once, so a step never waits for them. Taps pass through `UserMayClick`, which
 * opens the gate and shows a hint, and `Trigger_MouseDown`, which closes it and raises the event
 * that leads on. The overlay's item has a resting place and size, noted on creation, to which each
 * new item returns. Both ways of leaving early share one flag, so the scene is ended only once.
 */
#include "story/cutscene_tools.h"
#include "app/sound/audio_mixer.h"
#include "app/sound/voice.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "engine/tweens/tween.h"
#include "story/story_scene.h"

COMPONENT(CS_Tools)
COMPONENT(SlidesIn)
COMPONENT(CS_Button)

static constexpr Vec3 belowTheView{0, -400};

/// To a place as scene data tells it, whatever it is counted from.
static Change MoveToPlace(Object& object, Vec3 place) { return LocalMoveBy(object, place - object.Place()); }

void CS_Tools::Created() {
    Tweens::ReplaceInScene();
    _bgmSource = &object().Add<SoundSource>();
    _bgmSource->group = TxAudiomixerManager::mixerGroupMusic;
    _loopAudio = &object().Add<SoundSource>();
    // The item's place and size are noted before any step can move or shrink it; `GUI_ShowItem`
    // sets out from them.
    _v3ItemPos = Item().Place();
    itemScale = Item().Scale();
    if (handCursor) handCursorStartPos = handCursor->Place();
    gui_right->clicked.Add(this, &CS_Tools::targetObjectBtn_MouseDown);
    After(5, [this] { allowClick = true; });
}

// ---- the pace

void CS_Tools::UserMayClick(bool clickEnabled, Object* thing) {
    _userMayClick = clickEnabled;
    tapHint->Show(clickEnabled && !thing);
    thingHint->Show(clickEnabled && thing);
    // Keeping its local placement, the hint sits on the thing just as it sat on the tools. Without
    // a thing it comes back to them.
    thingHint->Parent(thing ? thing : &object(), Keep::Local);
    // The former reminder ends first, so a new permission starts the 15 seconds afresh and no two
    // reminders run side by side.
    StopReminding();
    if (clickEnabled) Start(Remind());
}

Task CS_Tools::Remind() {
    for (;;) {
        co_await Seconds(15);
        if (tapHint->IsActive() || thingHint->IsActive())
            tapIt = LocalizationManager::PlayOneShot("tx/cutscenes/tap_it");
    }
}
void CS_Tools::StopReminding() {
    StopTask<&CS_Tools::Remind>();
    if (tapIt) tapIt->Stop();
}

// Only the hints and the reminder end here; `_userMayClick` stays as it was.
void CS_Tools::ComeToRest() {
    tapHint->Hide();
    thingHint->Hide();
    StopReminding();
}

void CS_Tools::Trigger_MouseDown() {
    if (!_userMayClick) return;
    // The permission is withdrawn before the event is raised; the other way round, a listener that
    // permits the next tap would be overruled.
    UserMayClick(false);
    UserClickTrigger.Raise();
}

void CS_Tools::Story_Pause(float sec) {
    LocalizationManager::Pause(0);
    if (sec > 0) After(sec, [this] { Story_Resume(); });
}
void CS_Tools::Story_Resume() { LocalizationManager::Resume(0); }
void CS_Tools::Story_EndScenePause(float sec) {
    // Raises the event itself, so it leads on whether or not a tap is permitted.
    After(sec, [this] { UserClickTrigger.Raise(); });
}

// ---- leaving early

void CS_Tools::skipCutscene() {
    // The order counts: while `allowClick` is false the exchange is not reached, so a press that
    // comes too early does not use up the skip.
    if (!allowClick || std::exchange(alreadySkippingLevel, true)) return;
    StoryScene::instance().End(StoryScene::Skipped);
}

/// Eleven presses at a stretch, for somebody who knows of them. A child that taps here now and then stays.
void CS_Tools::targetObjectBtn_MouseDown(const Press&) {
    constexpr float longestPause = 1;
    // Each press notes its time, also one that starts the count anew. Ten presses return below;
    // the next one, if no pause was longer than a second, raises the count to 11 and goes on.
    if (Clock::Seconds() - std::exchange(skipClickedAt, Clock::Seconds()) > longestPause) skipClickCount = 0;
    if (alreadySkippingLevel || ++skipClickCount <= 10) return;
    alreadySkippingLevel = true;
    StoryScene::instance().End(StoryScene::Escaped);
}

// ---- the whole picture

void CS_Tools::GUI_Transition(Transition t, float time, float delay, bool fadeSceneIn) {
    sprTransitionBlack->object().Show(t == Transition::Black);
    sprTransitionWhite->object().Show(t == Transition::White);
    Sprite& cover = t == Transition::Black ? *sprTransitionBlack : *sprTransitionWhite;
    // It is the cover that fades, so a scene fading in means alpha from 1 to 0. Afterwards the
    // cover is still shown, but transparent.
    Tween(FadeTo(cover, fadeSceneIn ? 0 : 1).From(fadeSceneIn ? 1 : 0),
          {.time = time, .delay = delay, .ease = Ease::Linear});
}

void CS_Tools::GUI_TransitionFadeOutAndIn(Transition t, float totalTime, float delayBetweenFades) {
    Start(FadeOutAndIn(t, totalTime, delayBetweenFades));
}
Task CS_Tools::FadeOutAndIn(Transition t, float totalTime, float delayBetweenFades) {
    GUI_TransitionFadeOut(t, totalTime / 2, 0);
    // The pause comes on top of `totalTime`: with 2 and 0.5 the view is covered after 1 second,
    // begins to clear at 1.5 and is clear at 2.5.
    co_await Seconds(totalTime / 2 + delayBetweenFades);
    GUI_TransitionFadeIn(t, totalTime / 2, 0);
}

void CS_Tools::Sprites_FadeInAndEnable(Object& baseObject, float time) {
    baseObject.Show();
    // Each part ends fully opaque, whatever alpha it had before.
    for (Drawable* each : baseObject.AllBelow<Drawable>())
        Tween(FadeTo(*each, 1).From(0), {.time = time, .ease = Ease::Linear});
}
void CS_Tools::Sprites_FadeOutAndDisable(Object& baseObject, float time) {
    for (Drawable* each : baseObject.AllBelow<Drawable>())
        Tween(FadeTo(*each, 0).From(1), {.time = time, .ease = Ease::Linear});
    // A little later than the fade, so that nothing vanishes before it has faded out.
    After(time + 0.1f, [object = Ref<Object>(&baseObject)] { object->Hide(); });
}

// ---- the overlay

void SlidesIn::Created() {
    // The place from the scene must be noted before the part is moved out, since `SlideIn` brings
    // it back there.
    home = object().Place();
    object().Place(home + outside);
}
void SlidesIn::SlideIn() { Tween(MoveToPlace(object(), home), {.time = 2, .ease = Ease::CircOut}); }

void CS_Tools::GUI_SetScrollText(int count) { txtScrollText->Words(fmt::format("{} /  12", count)); }

void CS_Tools::GUI_SetElements(std::array<bool, 8> found) {
    for (size_t i = 0; i < found.size(); i++) {
        elements.at(i)->Child("on")->Show(found[i]);
        elements.at(i)->Child("off")->Show(!found[i]);
    }
}

std::string CS_Tools::ItemPicture(const std::string& spritename) {
    // The pages of the song are numbered, and all look alike.
    bool isPage = spritename.starts_with("item_magic_scroll_") && std::isdigit(spritename.back());
    // "item_magic_scroll_3" becomes "page", while a name that goes on after the prefix but ends in
    // a letter keeps its own picture.
    return "tx/gfx/story/items/" + (isPage ? "page" : spritename);
}

void CS_Tools::GUI_ShowItem(const std::string& spritename) {
    // The former item may still be on its way into the bag. Without these two stops its tweens
    // would carry the new item off, and the task would hide it.
    itemFlight.Stop();
    Tweens::Stop(Item());
    sprItemAtBottom->Alpha(1);  // the former one may have faded
    Item().Show(!spritename.empty());
    // One ball at a time: the one that is to be tapped.
    bool isBall = spritename.starts_with("icon_ball");
    if (isBall && goGuiBall->IsShown()) Sprites_FadeOutAndDisable(*goGuiBall, 0.3f);
    else if (!isBall && !goGuiBall->IsShown()) Sprites_FadeInAndEnable(*goGuiBall, 0.3f);
    if (spritename.empty()) return;
    // A flight into the bag leaves the item elsewhere and may have been halted while it was small,
    // so size and place are both set anew.
    Item().Scale(itemScale);
    Item().Place(_v3ItemPos + belowTheView);
    sprItemAtBottom->Show(ItemPicture(spritename));
    Tween(MoveToPlace(Item(), _v3ItemPos), {.time = 2, .ease = Ease::CircOut});
}

void CS_Tools::GUI_TweenToBag(Object& item) {
    // Any other object gets back the size it has now. The overlay's item may be caught in
    // mid-flight, so it gets the noted size, and its task is kept for `GUI_ShowItem` to stop.
    if (&item != &Item()) {
        Start(FlyIntoBag(&item, item.Scale()));
        return;
    }
    itemFlight.Stop();
    itemFlight = Start(FlyIntoBag(&item, itemScale));
}
Task CS_Tools::FlyIntoBag(Ref<Object> item, Vec3 scale) {
    Tween(MoveTo(*item, goBag->Position() + Vec3(0, 0, -5)), {.time = 2, .ease = Ease::CircInOut});
    Tween(ScaleTo(*item, 0.2f), {.time = 2, .ease = Ease::CircIn});
    // Just longer than both tweens. The size is put back only after hiding, so nobody sees the
    // thing grow again in the bag.
    co_await Seconds(2.1f);
    item->Hide();
    item->Scale(scale);
}

// ---- the hand

void CS_Tools::MoveCursorToObject(float duration, bool loop) {
    if (!handCursor) return;
    Tween(MoveTo(*handCursor, handCursorDestination->Position()),
          {.time = duration, .delay = 0.5f, .onEnd = [this, loop] {
               // Begun on arrival, so the hand does not tap on its way.
               Tween(TurnTo(*handCursor, Vec3(35, 15, 0)), {.time = 0.5f, .loops = loop ? -1 : 2});
           }});
}
void CS_Tools::MoveCursorToStartPos(float duration) {
    if (!handCursor) return;
    // Also ends the tapping, which may be an endless loop. The tilt it leaves behind is taken back
    // on arrival.
    Tweens::Stop(*handCursor);
    Tween(MoveToPlace(*handCursor, handCursorStartPos),
          {.time = duration, .onEnd = [this] { handCursor->LocalAngles({}); }});
}

void CS_Button::Created() { targetScriptObject = &Scenes::First<CS_Tools>()->object(); }
void CS_Button::Pressed(const Press&) {
    // The call goes by name, so `Trigger_MouseDown` must stay listed in the scene values of
    // `CS_Tools`.
    if (!targetScriptObject->Send("Trigger_MouseDown")) LogError("'{}' knows no taps", targetScriptObject->name);
}

// ---- sound

void CS_Tools::FadeVolume(Ref<SoundSource> source, float volume, float time) {
    Tween(ValueTo(
              *source, [=] { return source->volume; }, [=](float value) { source->volume = value; }, volume),
          {.time = time});
}

void CS_Tools::Ambient_Play(Clip bgmClip, float volume) {
    _bgmSource->loop = true;
    // Music that is already playing fades out for 1.5 seconds before the new clip fades in for as
    // long; out of silence a clip starts at its full volume.
    if (_bgmSource->IsPlaying()) {
        Start(GoOverTo(bgmClip, volume));
        return;
    }
    _bgmSource->volume = volume;
    _bgmSource->Play(bgmClip);
}
Task CS_Tools::GoOverTo(Clip clip, float volume) {
    constexpr float half = 1.5f;
    FadeVolume(_bgmSource, 0, half);
    co_await Seconds(half);
    // Set outright, so the new clip starts from silence even if the tween has not quite arrived.
    _bgmSource->volume = 0;
    _bgmSource->Play(clip);
    FadeVolume(_bgmSource, volume, half);
}

void CS_Tools::SFX_LoopPlay(Clip sfxClip, float volume, float speed) {
    _loopAudio->loop = true;
    _loopAudio->volume = 0;
    _loopAudio->Play(sfxClip);
    // `speed` is the length of the fade in seconds, so a greater value is slower; the same holds
    // for `SFX_LoopStop`.
    FadeVolume(_loopAudio, volume, speed);
}
void CS_Tools::SFX_LoopStop(float speed) {
    FadeVolume(_loopAudio, 0, speed);
    After(speed + 0.1f, [this] { _loopAudio->Stop(); });
}
