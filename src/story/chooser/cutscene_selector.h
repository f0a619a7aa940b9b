#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"
#include "engine/sound/sound.h"

/// Where a child that knows the first story picks the one for today, or none once it knows them all. The clouds part,
/// the books pop up, and a tap on one begins the day.
class TxCutsceneSelector : public Component {
public:
    static constexpr int noStory = -1;
    void OnSelectEpisode(int i) { Start(SelectEpisodeTask(i)); }

    Ref<Canvas> panelCanvas;
    Ref<Object> skipStoryButton;

private:
    enum Sfx { CloudsPart, BookPops };

    void Started() override;
    void SpawnClouds();
    void PlaySfx(int sfxId, float delay);
    Task SelectEpisodeTask(int i);
    void BeginDay(bool skipStory);

    Ref<Rectangle> cloudCanvas;
    std::vector<Ref<Object>> cloudTypes;
    Ref<SoundSource> sfxSource;  // as loud as it is
    std::vector<std::shared_ptr<const SoundClip>> sfx;
    bool dayHasBegun = false;

    SCENE_VALUES(TxCutsceneSelector, Component, panelCanvas, skipStoryButton, cloudCanvas, cloudTypes, sfxSource, sfx,
                 OnSelectEpisode)
};

/// The book of one story: its title, how far the child is, a trophy once it was finished, and the child's animal on the
/// one that was picked last.
class CutsceneSelectorPanel : public Component {
public:
    int id = 0;  // of the story

    void SetupCutsceneSelectorPanel(const std::string& storyTitle, bool isLocked, bool isLastPickedEpisode,
                                    int episodeProgress, int episodeLength, int finishedCount);

private:
    Ref<Text> titleText;
    Ref<Object> lockedIcon, progressBar, progressBar2, activeFlag;
    Ref<Sprite> trophy;

    SCENE_VALUES(CutsceneSelectorPanel, Component, id, titleText, lockedIcon, progressBar, progressBar2, activeFlag,
                 trophy)
};

/// Lets a lock come down on a story. So far none is ever locked.
class TxCutsceneLockHandler : public Component {
public:
    void OnClickLock() {}

private:
    void Enabled() override;

    Ref<CanvasGroup> lockCanvas;

    SCENE_VALUES(TxCutsceneLockHandler, Component, lockCanvas, OnClickLock)
};
