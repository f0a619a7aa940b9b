/*
 * Small parts that a scene can use one by one; none of them calls another. Each works from its own
 * start, its frames or a press, and ClockBar and HelpBox tell the outcome by events, so whoever
 * needs it has to listen to TimesUp or HelpClicked.
 */
#include "framework/older/widgets.h"
#include "engine/drawing/screen.h"
#include "engine/interface/widgets.h"
#include "engine/log.h"
#include "framework/tutorial/talker.h"

COMPONENT(ClockBar)
COMPONENT(HelpBox)
COMPONENT(TalkAnimationAutomatorClient)
COMPONENT(PlaySteps)
COMPONENT(FullScreenButton)
COMPONENT(FullScreenControl)

void ClockBar::ResetTimer(int TimerSeconds) {
    timeRemaining = startTime = float(TimerSeconds);
    m_isPaused = true;
}

void ClockBar::CountDown() {
    timeRemaining = std::max(0.f, timeRemaining - FrameTime());
    // The time is cut off at exactly 0, so this comparison holds. The bar then pauses itself,
    // which keeps TimesUp to once for each run.
    m_timeIsUp = m_isPaused = timeRemaining == 0;
    // The check for 0 also avoids a division by zero after ResetTimer(0).
    percent = m_timeIsUp ? 0 : timeRemaining / startTime * 100;
    if (m_timeIsUp) TimesUp.Raise(*this, MyEventArgs());
}

void ClockBar::EveryFrame() {
    if (!m_isPaused) CountDown();
    for (Object* part : {clockBG.Get(), clockFG.Get(), &textmesh->object()}) part->Show(!m_hidden);
    if (m_hidden) return;
    clockFG->Scale({percent / 100 * clockFGMaxWidth, clockFG->Scale().y, 1});
    int seconds = int(timeRemaining) % 60;
    // 75.4 seconds are shown as "1:15".
    textmesh->Words(fmt::format("{}:{:02}", int(timeRemaining) / 60, seconds));
    textmesh->ColourOf(seconds > 2 || m_isPaused ? Colour::white : Colour{1, 0, 0});
}

void HelpBox::Started() {
    pScriptTobixButtonPlay->clicked.Add(this, [this] {
        // A disabled button still takes the press, but it gives only the refusing sound, and the
        // explanation goes on.
        if (disabled) Sound::PlayOnce(p_audio_notAllowed, 1);
        else Answer(1);
    });
    pScriptTobixButtonRepeat->clicked.Add(this, [this] { Answer(2); });
    p_audio_source->Play(p_audio_explanation);
}

void HelpBox::Answer(int number) {
    HelpClicked.Raise(*this, MyEventArgs(number));
    p_audio_source->Stop();
}

void HelpBox::DisableCheckmark() {
    for (Sprite* picture : pScriptTobixButtonPlay->object().AllBelow<Sprite>(Hidden::Included))
        picture->ColourOf(Colour::white.WithAlpha(0.35f));
    disabled = true;
}

void TalkAnimationAutomatorClient::Started() {
    bAnim = Get<Character>();
    if (bAnim) return bAnim->Play(idleAnimation);
    LogError("Boneanimation not found!");
    SwitchOn(false);
}

void TalkAnimationAutomatorClient::EveryFrame() {
    constexpr int silence = 0;
    // Goes on only when what is heard differs from what is shown. Since cd is set only when
    // talking begins, the mouth moves for at least a second, while silence can turn into talk at
    // once.
    if (!bAnim || (cd -= FrameTime()) > 0 || isTalking == TxTalkerSound::AnybodyTalks(silence)) return;
    isTalking = !isTalking;
    if (isTalking) cd = 1;
    bAnim->Play(isTalking ? talkAnimation : idleAnimation);
}

void FullScreenButton::Started() {
    if (object().name == "FullscreenButton2") object().Hide();
}

void FullScreenButton::Pressed(const Press&) {
    bool wasFull = Screen::IsFull();
    // The state before the press decides: whoever leaves full screen now sees the picture for
    // going back to it.
    if (pSpriteFullscreen) pSpriteFullscreen->Show(wasFull);
    if (pSpriteWindowmode) pSpriteWindowmode->Show(!wasFull);
    Screen::Full(!wasFull);
    Sound::PlayOnce(cSound, 1);
}

void FullScreenControl::Started() {
    startSize = Screen::Size();
    object().Hide();
}

void FullScreenControl::EveryFrame() {
    if (!Screen::IsFull() && Screen::Size() != startSize) Screen::ResizeWindow(startSize);
}
