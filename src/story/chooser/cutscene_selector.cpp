/*
 * Runs the screen on which a child picks a story. On start the selector covers the view with
 * clouds, fills each book's panel from the story manager, and lets the books grow as the clouds
 * leave. A tap arrives as a story id or as `noStory`; a change of story first has to pass a
 * question, and then the pick is stored and the day's chain of scenes is built. `dayHasBegun`
 * guards this path: once it is set, further taps come to nothing.
 */
#include "story/chooser/cutscene_selector.h"
#include "app/message_boxes/message_box.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"
#include "flow/start_kid_day.h"
#include "flow/story_manager.h"
#include <algorithm>

COMPONENT(TxCutsceneSelector)
COMPONENT(CutsceneSelectorPanel)
COMPONENT(TxCutsceneLockHandler)

static std::string TitleOf(const TobixStory& story) { return TextOf(story.titleTranslationId); }

void TxCutsceneSelector::Started() {
    // In seconds. A cloud waits 1 to 2 and flies for 1 to 2, so it is gone between 2 and 4 after
    // the start; the first book follows at 3.5 + 1/3, about 3.83.
    constexpr float cloudsAreGone = 3.5f;
    TxGameManager::PlayMusic(TxResource::Load<SoundClip>("tx/sfx/jester_ambient", true), true, 0.5f);
    SpawnClouds();
    int lastPicked = TxTobixStoryManager::GetLastPickedStoryId();
    skipStoryButton->Show(TxTobixStoryManager::GetSkipStoryUnlocked());

    int count = 0;
    for (auto* panel : panelCanvas->object().AllBelow<CutsceneSelectorPanel>()) {
        // The result is dereferenced at once, so the `id` that the scene gives a panel must be
        // that of a story.
        const TobixStory& story = *TxTobixStoryManager::GetTobixStoryById(panel->id);
        panel->SetupCutsceneSelectorPanel(TitleOf(story), false, story.id == lastPicked,
                                          TxTobixStoryManager::GetProgressForStoryId(story.id), story.maxDay,
                                          story.progress()->finishedCount);
        Tween(ScaleTo(panel->object(), 1).From(0), {.time = 0.6f,
                                                    .delay = ++count / 3.f + cloudsAreGone,
                                                    .ease = {Ease::BackOut, 5},
                                                    .owner = this,
                                                    .onStart = [this] { PlaySfx(BookPops, 0.3f); }});
    }
    LocalizationManager::PlayDelayed("tx/sfx/adventure_choose", cloudsAreGone);
}

void TxCutsceneSelector::SpawnClouds() {
    for (int i = 0; i < 30; i++) {
        Object& cloud = Copy(*cloudTypes[Random().Index(2)], &cloudCanvas->object());
        cloud.Show();
        cloud.LocalPosition(Vec3(Random().Exclusive(-800, 800), Random().Exclusive(-600, 600), 0));
        // The side is drawn without regard to where the cloud stands, so some cross the whole
        // view. 2000 lies far beyond the 800 within which they are strewn.
        float side = Random().Float(0, 1) < 0.5f ? -2000 : 2000;
        Tween(LocalMoveXTo(cloud, side),
              {.time = Random().Float(1, 2), .delay = Random().Float(1, 2), .ease = Ease::ExpoIn, .onEnd = [&cloud] {
                   Destroy(&cloud);
               }});
    }
    PlaySfx(CloudsPart, 1);
}

/// The books pop up faster than one pop is over.
void TxCutsceneSelector::PlaySfx(int sfxId, float delay) {
    // `sfxSource` only lends its volume, which is read when the sound is due and not when it is
    // ordered.
    After(delay, [this, sfxId] { Sound::PlayOnce(sfx[sfxId], sfxSource->volume); });
}

Task TxCutsceneSelector::SelectEpisodeTask(int i) {
    if (dayHasBegun) co_return;
    if (i == noStory) co_return BeginDay(true);

    const TobixStory& story = *TxTobixStoryManager::GetTobixStoryById(i);
    const TobixStory* last = TxTobixStoryManager::GetTobixStoryById(TxTobixStoryManager::GetLastPickedStoryId());
    if (last && last != &story) {
        // The box reads these by position: the titles at 0 and 1, the ids at 2 and 3, from which
        // it makes the names of the cover pictures.
        MixedRow stories{TitleOf(story), TitleOf(*last), i, last->id};
        co_await VelmorMsgBox::Show(VelmorMsgBox::SwitchEpisodeNotification, {}, stories);
        // Another tap may have begun the day while the question was open, so the flag is looked at
        // again after the wait. A refusal leaves the last picked story as it was.
        if (VelmorMessagebox::response == VelmorMessagebox::Cancel || dayHasBegun) co_return;
    }
    // `BeginDay` is not told which story was picked, so the pick has to be stored before.
    TxTobixStoryManager::SetLastPickedStory(story);
    BeginDay(false);
}

/// Only once: a chain that is built a second time is that of a day which has begun, without its coin hunt.
void TxCutsceneSelector::BeginDay(bool skipStory) {
    dayHasBegun = true;
    TxStartKidDay::GenerateAndPlayScenechain(skipStory);
}

// ---- a story's book

void CutsceneSelectorPanel::SetupCutsceneSelectorPanel(const std::string& storyTitle, bool isLocked,
                                                       bool isLastPickedEpisode, int episodeProgress, int episodeLength,
                                                       int finishedCount) {
    constexpr Vec2 fullBar{625, 128};
    titleText->Words(storyTitle);
    lockedIcon->Show(isLocked);

    // Progress counts from 1, the state in which nothing is done. Of 10 days, 1 gives an empty
    // bar, 6 gives half and 11 the full one; a progress of 0 would give -0.1 and is held at 0.
    float done = std::clamp(float(episodeProgress - 1) / episodeLength, 0.f, 1.f);
    for (auto& bar : {progressBar, progressBar2}) bar->Need<Rectangle>().Size({done * fullBar.x, fullBar.y});

    activeFlag->Need<Sprite>().Show(isLastPickedEpisode ? TxResource::LoadCurrentUserIconSprite() : nullptr);
    activeFlag->Show(isLastPickedEpisode);

    // Story 3 shows "trophy_3" once it was finished; before that, all stories share "notrophy".
    std::string cup = finishedCount > 0 ? "trophy_" + std::to_string(id) : "notrophy";
    trophy->Show(TxResource::GetSpriteFromImageInStreamingAssets("tx/cutscenes/trophies/" + cup));
}

void TxCutsceneLockHandler::Enabled() {
    Object& lock = lockCanvas->object();
    Tween(FadeTo(Need<CanvasGroup>(), 1).From(0), {.time = 1});
    Tween(FadeTo(*lockCanvas, 1).From(0), {.time = 1.5f, .delay = 1});
    // The lock falls from 2.5 times its size to the size it has in the scene. It lands after 1.75
    // seconds, while its fade goes on until 2.5.
    Tween(ScaleTo(lock, lock.Scale()).From(lock.Scale() * 2.5f), {.time = 0.75f, .delay = 1});
}
