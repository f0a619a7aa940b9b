/*
 * Gives games one place to drive the help box, clock, portraits, coins and messages, passing most
 * calls on to the parts that show them. The help box behaves in two ways depending on
 * `TutorialActive`: during the tutorial closing it means skipping, later it means going on. Coins
 * are also noted in the game manager, outside this component.
 */
#include "framework/hud/ui_control.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "app/utility.h"
#include "engine/clock.h"
#include "engine/drawing/screen.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/scene/scenes.h"
#include "flow/game_manager.h"

COMPONENT(UIControl)

// ---- the help box

void UIControl::ShowHelp() {
    Log("Show Help");
    if (p_gameobject_helpbox->IsShown()) return;
    // Speech and effects of the tutorial are cut off so that they don't talk over the help. Music
    // goes on, and so do sources that run without the time scale.
    if (TutorialActive) {
        LocalizationManager::Stop(0);
        for (SoundSource* source : Sound::All())
            if (source->group != SoundSource::Group::Music && !source->object().RunsWithoutTimeScale()) source->Stop();
    }
    p_script_helpVoice->clip = TutorialActive ? p_audio_help : p_audio_pause;
    helpRepeat->Show(TutorialActive ? explainsAgain : startsOver);
    p_gameobject_helpbox->Show();
}

void UIControl::HideHelp() {
    p_gameobject_helpbox->Hide();
    if (TutorialActive) {
        SkipTutorial.Raise();
        LocalizationManager::Stop(0);
    }
    skipBTN->Hide();
}

void UIControl::RestartGame() {
    // Repeating the tutorial keeps the scene, so the box has to be closed here; loading the scene
    // anew needs no such step.
    if (TutorialActive && RepeatTutorial.HasHandlers()) {
        p_gameobject_helpbox->Hide();
        return RepeatTutorial.Raise();
    }
    TxUtility::SetTimeScaleAndAudioPitches(1);
    Scenes::Load(Scenes::ActiveName());
}

// ---- the clock

int UIControl::Clock_GetTimeTakenInMs() const {
    // With 10 seconds set and 7.5 left, this gives 2500.
    return Clock::Milliseconds(p_script_clock->m_timeTotal - Clock_GetTimer());
}

// ---- the answer

void UIControl::SetFaces(bool Happy, float Time, bool muteAudioFeedback) {
    // An earlier reaction still waiting would otherwise set the faces to idle in the middle of the
    // new one.
    faces.Stop();
    if (!hidesPortraits) faces = Start(ShowFaces(Happy, Time));
    if (muteAudioFeedback) return;
    const auto& clips = Happy ? p_audio_correct : p_audio_wrong;
    int language = LocManTextManager::instance().currentLanguageIndex;
    // Each clip exists under two endings; every language other than these two indices gets the
    // English one.
    bool isGerman = language == 1 || language == 4;
    Sound::PlayOnce(clips[Random().Index(int(clips.size()))] + (isGerman ? "_de" : "_en"));
}

Task UIControl::ShowFaces(bool happy, float seconds) {
    PlayFaces(happy ? "happy" : "curious");
    co_await Seconds(seconds);
    PlayFaces("idle");
}

void UIControl::PlayFaces(const char* clip) {
    m_boneanim_orvela->Play(clip);
    m_boneanim_morwick->Play(clip);
}

void UIControl::p_hide_portraits(bool hide) {
    hidesPortraits = hide;
    for (auto& portrait : portraits) portrait->Show(!hide);
}

// Clears what the previous game left, so that a game without coins counts as 0.
void UIControl::Started() { TxGameManager::coinsEarnedLastGame = 0; }

void UIControl::p_coins(int coins) {
    TxGameManager::coinsEarnedLastGame = coins;
    p_script_points->m_coinValue(coins);
    // Setting the count to 0 stays silent, as when a game resets it.
    if (coins > 0) Sound::PlayOnce(p_audio_coin);
}

void UIControl::p_text_message(const std::string& words) {
    p_textmesh_message->Words(words);
    p_textmesh_message->object().Show(!words.empty());
}

Vec3 UIControl::RandomScreenPos() {
    constexpr int margin = 200;
    // A side of 1280 pixels gives values from 200 up to 1080. Both sides must be longer than 400,
    // or the range is empty.
    auto within = [](float length) { return float(Random().Exclusive(margin, int(length) - margin)); };
    return {within(Screen::Size().x), within(Screen::Size().y), -5};
}
