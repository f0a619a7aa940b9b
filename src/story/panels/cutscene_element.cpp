/*
 * Runs the parts of a panel cutscene, each by its type. The Story picks the timeline for the
 * language, stays hidden for three seconds and then plays it; panels and items load their
 * pictures. The director is shared by all elements, so IsFinished and SkipCutscene work on
 * whichever cutscene was set last.
 */
#include "story/panels/cutscene_element.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "engine/scene/scenes.h"

COMPONENT(CutsceneElement)
COMPONENT(CutscenePanelButton)

void CutsceneElement::Started() {
    constexpr float stillAtFirst = 3;
    switch (type) {
    case Story:
        // Sets playableDirector, which RebuildGraph below needs.
        SelectTimeline();
        if (Object* skip = Scenes::Find("Button Skip")) skip->Hide();
        playableDirector->RebuildGraph();
        object().Hide();
        After(stillAtFirst, [this] { StartTimeline(); });
        break;
    case Panel:
    case Item: LoadSprite(false); break;
    case Sfx:
    case Bgm:
        if (auto* sign = Get<Sprite>()) sign->SwitchOn(false);
        break;
    default: break;
    }
}

void CutsceneElement::SelectTimeline() {
    playableDirector = &Need<TimelineDirector>();
    // Without a voice in the English timeline the German one plays in every language.
    bool isGerman = LocalizationManager::Language() == "DE" || !timelineEn.voice;
    playableDirector->timeline = isGerman ? timelineDe : timelineEn;
}

void CutsceneElement::StartTimeline() {
    object().Show();
    Need<TimelineDirector>().Play();
}

void CutsceneElement::LoadSprite(bool forceUpdate) {
    if (filePath.empty() || (isLoaded && !forceUpdate)) return;
    image->Override(TxResource::GetSpriteFromImageInStreamingAssets(filePath));
    image->keepRatio = true;
    isLoaded = true;
}

bool CutsceneElement::IsFinished() const {
    auto& director = playableDirector;
    // A timeline without length would otherwise count as finished at once, as 0 equals 0.
    return director && director->Duration() > 0 && director->Time() == director->Duration();
}

void CutsceneElement::SkipCutscene() {
    if (playableDirector) playableDirector->Time(playableDirector->Duration());
}

// ---- the button

void CutscenePanelButton::Enabled() {
    if (!director) director = object().GetAbove<TimelineDirector>();
    director->Pause();
}

void CutscenePanelButton::Released(const Press& press) {
    if (press.over) OnPointerUp();
}

void CutscenePanelButton::OnPointerUp() { director->Play(); }
