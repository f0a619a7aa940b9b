/*
 * Runs a coaching from the greeting to the farewell as a chain of tasks. Loading turns the
 * template's children into slides with hidden steps; the playing task then speaks each clip while
 * marks in the sound reveal the steps. The arrow buttons don't change slides themselves: they set
 * flags that the playing task waits for, and showing a slide resets them. Hiding the object cleans
 * up, so the frame can be shown again with other content.
 */
#include "framework/coaching/coaching_frame.h"
#include "app/sound/voice.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/scene/scenes.h"
#include "engine/tweens/tween.h"

COMPONENT(TxCoachingPrefab)
COMPONENT(TxCoachingFrame)
COMPONENT(TxCoaching)

namespace {

// Below "tx/coachings/".
const std::vector<std::string> hellosForInstructions{"coaching_igreet01", "coaching_igreet02", "coaching_igreet03",
                                                     "coaching_igreet04", "coaching_igreet06"};
const std::vector<std::string> hellosForAdvices{"coaching_agreet01", "coaching_agreet02", "coaching_agreet03",
                                                "coaching_agreet04", "coaching_agreet05"};
const std::vector<std::string> wishesForInstructions{"coaching_iaff01", "coaching_iaff02", "coaching_iaff03",
                                                     "coaching_iaff04", "coaching_iaff05"};
const std::vector<std::string> wishesForAdvices{"coaching_aaff01", "coaching_aaff02", "coaching_aaff03",
                                                "coaching_aaff04"};

std::string OneOf(const std::vector<std::string>& own, const std::vector<std::string>& usual) {
    // A frame's own clips replace the usual ones completely; the two are not mixed.
    const auto& clips = own.empty() ? usual : own;
    return (own.empty() ? "tx/coachings/" : "txr/coachings/") + clips[Random().Index(int(clips.size()))];
}

void Speak(const std::string& clip) {
    if (clip.empty()) return;
    try {
        LocalizationManager::Play(clip);
    } catch (const ClipNotFoundException& missing) {
        LogError(missing.what());  // it goes on without these words
    }
}

}  // namespace

void TxCoachingFrame::Created() {
    // Kept before anything fades, because each later showing fades back to this value after
    // leaving has brought it to 0.
    darkness = fadeBg->Alpha();
    guidePlace = guide->Place().x;
}

/// A scene may have a button that belongs to it.
void TxCoachingFrame::Started() {
    After(1, [] {
        Object* button = Scenes::Find("Button Close", Hidden::Included);
        Log("Found Close Button: {}", button ? "yes" : "no");
        if (button) button->Show();
    });
}

void TxCoachingFrame::Show(const std::string& coaching, bool instruction) {
    // Has to be set before loading, which reads it to choose the slides and the repeat button.
    isInstruction = instruction;
    LoadCoaching(coaching);
    buttonsEnd->Hide();
    // Completed at once, so he starts in the middle instead of travelling there.
    PlaceGuide(true).Complete();
    LocalizationManager::OnTrigger.Add(this, [this] { ShowNextStep(); });
    Tween(FadeTo(*fadeBg, darkness).From(0), {.time = 2});
    Tween(ScaleTo(*panel, 1).From(0), {.time = 1, .delay = 1, .ease = Ease::BackOut});
    Start(Begin());
}

void TxCoachingFrame::LoadCoaching(const std::string& name) {
    auto& coaching = CopyTemplate(name, putContentHere.Get()).Need<TxCoachingPrefab>();
    coaching.Need<Rectangle>().Stretch();
    repeatTutorial->Show(coaching.isRepeatTutorial);
    repeatCoaching->Show(isInstruction);

    slides.clear();
    for (Object* child : coaching.object().Children()) {
        // A skipped child uses up no clip: if the first of three children is empty, the second one
        // gets clip 0.
        if (isInstruction && child->Children().empty()) continue;
        child->Need<Rectangle>().Stretch();
        Slide slide{.group = &child->Add<CanvasGroup>()};
        for (Object* each : child->Children())
            if (!each->IsShown()) slide.steps.push_back(each);
        // The list may be shorter than the slides; the rest keep an empty clip and are silent.
        if (slides.size() < coaching.optionalAudioFilePerSlide.size())
            slide.clip = coaching.optionalAudioFilePerSlide[slides.size()];
        slides.push_back(std::move(slide));
    }
    while (dots->Children().size() < slides.size()) Copy(*dots->Child(0), dots.Get());
    ShowSlide(none);
}

Task TxCoachingFrame::Begin() {
    // Fade and panel both end after two seconds, so the hello comes one second later.
    co_await Seconds{3};
    co_await Say(OneOf(introSounds, isInstruction ? hellosForInstructions : hellosForAdvices));
    if (isInstruction) co_await Seconds{1.5f};
    co_await PlaySlides();
}

Task TxCoachingFrame::PlaySlides() {
    buttonsEnd->Hide();
    co_await PlaceGuide(false);
    // The direction is read after a slide has ended, before the next one resets it. Going back
    // from slide 0 gives -1, which becomes the last slide; going on from the last one ends the
    // loop. Without slides the body isn't entered.
    for (int next = 0, count = int(slides.size()); next < count; next += goesBack ? -1 : 1) {
        if (next < 0) next = count - 1;
        ShowSlide(next);
        Speak(slides[next].clip);
        // A silent slide passes here at once, as nothing is playing; its time on the screen comes
        // from the pause below.
        co_await Until([this] { return buttonPressed || !LocalizationManager::IsPlaying(); });
        LocalizationManager::Stop();
        // Steps whose marks didn't come, because the clip was silent, missing or cut short, all
        // appear now.
        while (ShowNextStep()) {}
        co_await LeaveTimeToLook();
    }
    if (isInstruction) co_await Seconds{1};
    ShowSlide(none);
    PlaceGuide(true);
    co_await Say(OneOf(outroSounds, isInstruction ? wishesForInstructions : wishesForAdvices));
    co_await PlaceGuide(false);
    buttonsEnd->Show();
    // Goes on until one of the buttons stops the tasks.
    while (true) {
        co_await Say(repeatCoaching->IsShown() || repeatTutorial->IsShown() ? "tx/coachings/coaching_iend"
                                                                            : "tx/coachings/coaching_aend");
        co_await Seconds{12};  // the child hesitates
    }
}

TweenHandle TxCoachingFrame::PlaceGuide(bool hasPanelToHimself) {
    Tweens::Stop(*guide);
    return Tween(
        {AnchoredMoveXTo(*guide, hasPanelToHimself ? 0 : guidePlace), ScaleTo(*guide, hasPanelToHimself ? 1.35f : 1)},
        {.time = 0.6f, .ease = Ease::SineInOut});
}

Task TxCoachingFrame::LeaveTimeToLook() {
    const float time = isInstruction ? 3 : 1;
    // Without the arrow the pause has a fixed length. With it the time is counted by frame, so
    // after 1.5 of 3 seconds it is half full, and a press ends the wait.
    if (!fillingArrow) co_return co_await Seconds{time};
    for (float passed = 0; passed < time && !buttonPressed; passed += FrameTime()) {
        fillingArrow->Fill(passed / time);
        co_await NextFrame();
    }
    fillingArrow->Fill(0);
}

Task TxCoachingFrame::Say(std::string clip) {
    // A missing clip is only logged, so the wait ends as soon as nothing plays and the sequence
    // continues.
    Speak(clip);
    co_await Until([] { return !LocalizationManager::IsPlaying(); });
}

void TxCoachingFrame::ShowSlide(int number) {
    currentSlide = number;
    buttonPressed = goesBack = false;
    for (auto& arrow : {previousArrow, nextArrow}) arrow->Child("lit")->Hide();
    int count = int(slides.size());
    for (int i = 0; i < count; i++) {
        slides[i].group->Opacity(i == number ? 1 : 0);
        for (auto& step : slides[i].steps) {
            // Growing takes the step's current size as its goal. A step hidden at 0.4 of its size
            // would grow only to 0.4 the next time, so it has to reach its full size first.
            Tweens::Complete(*step);  // one that still grows
            step->Hide();
        }
    }
    bool several = number != none && count > 1;
    previousArrow->Show(several);
    nextArrow->Show(several);
    // Dots copied for a longer coaching stay, so those beyond the present number of slides are
    // hidden.
    for (int i = 0; Object * dot : dots->Children()) {
        dot->Show(several && i < count);
        dot->Need<Sprite>().Show(i++ == number ? "tx/gfx/ui/page_dot_on" : "tx/gfx/ui/page_dot_off");
    }
}

bool TxCoachingFrame::ShowNextStep() {
    // Marks can also come from the hello or the wishes, when no slide is there to index.
    if (currentSlide == none) return false;
    auto& steps = slides[currentSlide].steps;
    auto next = std::ranges::find_if(steps, [](auto& step) { return !step->IsShown(); });
    if (next == steps.end()) return false;
    Object& step = **next;
    step.Show();
    Tween(ScaleTo(step, step.Scale()).From(0), {.time = 0.5f, .ease = Ease::BackOut});
    return true;
}

void TxCoachingFrame::OnShowNextSlide() { Turn(*nextArrow); }
void TxCoachingFrame::OnShowPreviousSlide() { Turn(*previousArrow); }

/// The first arrow that is pressed counts, and is lit until its slide comes.
void TxCoachingFrame::Turn(Object& arrow) {
    // Setting the flag is what ends the waiting in the playing task; it stays set until the next
    // slide is shown.
    if (std::exchange(buttonPressed, true)) return;
    goesBack = &arrow == previousArrow.Get();
    arrow.Child("lit")->Show();
}

void TxCoachingFrame::OnRepeatCoaching() {
    StopTasks();
    Start(PlaySlides());
}

void TxCoachingFrame::OnRepeatTutorial() {
    Log("Reload level for Tutorial!");
    // Raised before leaving starts, so the wish is known by the time the end is announced and the
    // game goes on.
    TutorialWanted.Raise();
    OnEndCoaching();
}

void TxCoachingFrame::OnEndCoaching() {
    StopTasks();
    LocalizationManager::Stop();
    buttonsEnd->Hide();
    Start(Leave());
}

Task TxCoachingFrame::Leave() {
    Tween(FadeTo(*fadeBg, 0), {.time = 1});
    Tween(ScaleTo(*panel, 0), {.time = 0.5f, .delay = 0.5f});
    // Longer than the tweens, which are over after one second; listeners may hide the object as
    // soon as they hear of the end.
    co_await Seconds{3};
    Finished.Raise();
}

void TxCoachingFrame::Disabled() {
    LocalizationManager::OnTrigger.RemoveAll(this);
    Tweens::StopBelow(object());
    // Leaves the holder empty, so the next coaching doesn't lie on top of this one.
    for (Object* coaching : putContentHere->Children()) Destroy(coaching);
}

// ---- one that stands alone

Task TxCoaching::ShowWhenReady() {
    co_await NextFrame();
    auto& frame = Need<TxCoachingFrame>();
    // This runs each time the object is enabled; without the removal the handlers would pile up.
    frame.Finished.RemoveAll(this);
    frame.Finished.Add(this, [this] { object().Hide(); });
    frame.Show(slides, true);
}

void TxCoaching::ShowCoaching() {
    // Hiding it first makes the showing count as a new one, which starts the coaching again even
    // if the object was visible.
    object().Hide();
    object().Show();
}
