#include "app/message_boxes/message_box.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "engine/drawing/text.h"

/// Asks whether the child wants another story than last time. It is opened with the titles of the new and the old one,
/// and then their ids.
class VelmorMessageBoxSwitchEpisodeNotification : public Component {
public:
    void StopSound() { LocalizationManager::Stop(); }

private:
    void Started() override {
        const MixedRow& stories = msgBox->parametersFromMessageboxShow;
        pickedEpisodeTitle->Words(stories.at(0).Text());
        lastPickedEpisodeTitle->Words(stories.at(1).Text());
        pickedEpisodeImage->Show(CoverOf(stories.at(2)));
        lastPickedEpisodeImage->Show(CoverOf(stories.at(3)));
        LocalizationManager::Play("tx/sfx/adventure_change");
    }

    static std::shared_ptr<const Picture> CoverOf(const MixedValue& story) {
        return TxResource::GetSpriteFromImageInStreamingAssets("tx/cutscenes/messagebox/msgb_story_" + story.Text());
    }

    Ref<VelmorMessageboxCanvas> msgBox;
    Ref<Text> pickedEpisodeTitle, lastPickedEpisodeTitle;
    Ref<Sprite> pickedEpisodeImage, lastPickedEpisodeImage;

    SCENE_VALUES(VelmorMessageBoxSwitchEpisodeNotification, Component, msgBox, pickedEpisodeTitle,
                 lastPickedEpisodeTitle, pickedEpisodeImage, lastPickedEpisodeImage, StopSound)
};
COMPONENT(VelmorMessageBoxSwitchEpisodeNotification)
