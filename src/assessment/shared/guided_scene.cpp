/*
 * Runs a scene as a task that moves on only when it is quiet. Say starts or resumes the single
 * introduction clip, the trigger set in Started pauses it at its next mark, and Quiet then lets
 * the scene continue. AskForStart plays the last part and waits for Space, with the button and a
 * reminder as tasks beside it. Meanwhile EveryFrame watches for a developer's skip and for the
 * speaker's request to begin anew.
 */
#include "assessment/shared/guided_scene.h"
#include "app/sound/voice.h"
#include "assessment/shared/alternate_input.h"
#include "assessment/shared/result_manager.h"
#include "assessment/shared/test_voice.h"
#include "backend/children/subusers.h"
#include "engine/clock.h"
#include "engine/input/input.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"

using namespace assessment;

void GuidedScene::Started() {
    Tweens::ReplaceInScene();
    AlternateInput::CheckInstantiated();
    LocalizationManager::OnTrigger.Add(this, [] { LocalizationManager::Pause(voice::instructions); });
    Start(Run());
}

void GuidedScene::EveryFrame() {
    Subuser* child = Subusers::ActiveChild();
    if (ReadSkipKey() && child && child->developer) Skip();
    if (!LocalizationManager::IsPlaying()) orvela->StopTalking();
    if (speaker->AsksForIntroduction()) Restart();
}

bool GuidedScene::MayRestart() const { return ResultManager::Instance().TutorialReloadable(); }
void GuidedScene::Restart() { ResultManager::Instance().ReloadTutorial(); }

bool GuidedScene::ReadSkipKey() { return AlternateInput::GetKeyDown(Key::N); }

void GuidedScene::Skip() {
    StopTasks();
    Tweens::StopAll();
    Input::ShowPointer(true);
    LocalizationManager::StopAll();
    TxGameManager::EndScene();
}

// ---- waiting

bool GuidedScene::IsQuiet() const {
    return !LocalizationManager::IsPlaying() && !Clock::IsHeld() && Clock::Seconds() >= restsUntil - Clock::tolerance;
}

Task GuidedScene::Quiet() {
    co_await Until([this] { return IsQuiet(); });
}

// A shorter rest doesn't cut a longer one: at second 10, with a rest until 13, Rest(0.5) leaves it
// at 13.
void GuidedScene::Rest(float seconds) { restsUntil = std::max(restsUntil, Clock::Seconds() + seconds); }

// ---- the introduction

void GuidedScene::SpeakOn() {
    orvela->StartTalking();
    if (std::exchange(hasBegunToSpeak, true)) LocalizationManager::Resume(voice::instructions);
    else voice::Play(introduction);
    // Keeps IsQuiet false for a moment even if the clip isn't reported as playing yet, so that
    // Quiet can't return at once.
    Rest(0.1f);
}

Task GuidedScene::Say(float silence) {
    SpeakOn();
    co_await Quiet();
    Rest(silence);
    co_await Quiet();
}

void GuidedScene::PointAt(Vec3 place) {
    hand->Position({place.x, place.y, hand->Position().z});
    hand->Show();
}

Task GuidedScene::AskForStart(Prompt prompt) {
    hand->Hide();
    space->Counts(false);
    // Both run while the last words are spoken, so the button can already be seen, still pale,
    // before a press counts.
    TaskHandle button = Start(ShowStartButton(prompt.delay)), reminder = Start(SpaceTimer(prompt.firstReminder));
    co_await Say(prompt.silence);

    space->Counts(true);
    awaited = Awaited::Start;
    co_await Until([this] { return IsQuiet() && AlternateInput::GetKeyDown(Key::Space); });
    awaited = Awaited::Nothing;
    button.Stop();
    // SpaceTimer has no end of its own and would go on reminding.
    reminder.Stop();
    if (stillThere) {
        stillThere->Stop();
        orvela->StopTalking(true);
    }
    space->object().Hide();
    speaker->Instructions = false;
}

Task GuidedScene::ShowStartButton(float delay) {
    if (delay > 0) co_await Seconds(delay);
    space->object().Show();
    speaker->InstructionsEnded = true;
}

Task GuidedScene::SpaceTimer(float firstReminder) {
    // Only the first wait uses the caller's value; later ones take the default of 10 seconds. Each
    // is counted from a moment when no voice plays.
    for (float patience = firstReminder;; patience = Prompt().firstReminder) {
        co_await NextFrame();
        co_await Until([] { return !LocalizationManager::IsPlaying(); });
        co_await Seconds(patience);
        stillThere = voice::PlayAside("StillThere");
        orvela->Talk(voice::Length("StillThere"));
    }
}
