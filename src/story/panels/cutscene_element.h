#pragma once
#include "engine/animation/timeline.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/press.h"

/// A part of a panel cutscene. The one at its root is the `Story`: it chooses the timeline and starts it.
class CutsceneElement : public Component {
public:
    enum ElementType { Story, Sheet, Panel, Speak, Shout, Think, Item, Button, Sfx, Bgm, Particles };
    BOOST_DESCRIBE_NESTED_ENUM(ElementType, Story, Sheet, Panel, Speak, Shout, Think, Item, Button, Sfx, Bgm, Particles)
    ElementType type = Story;

    static inline Ref<TimelineDirector> playableDirector;  // of the cutscene that plays now

    bool IsFinished() const;
    void SkipCutscene();  // to the end, as if it had been watched

private:
    void Started() override;
    void SelectTimeline();
    void StartTimeline();
    void LoadSprite(bool forceUpdate);

    std::string filePath;  // of a panel's or an item's picture, in the content's folder `files`
    Ref<Sprite> image;     // shows it
    bool isLoaded = false;
    Timeline timelineDe, timelineEn;

    SCENE_VALUES(CutsceneElement, Component, type, filePath, image, timelineDe, timelineEn)
};

/// Holds the timeline from the moment it appears until it is tapped.
class CutscenePanelButton : public Component, public PressHandler {
public:
    void OnPointerUp();

private:
    void Enabled() override;
    bool FillsRectangle() const override { return true; }
    void Released(const Press& press) override;

    Ref<TimelineDirector> director;  // none: the first one above it

    SCENE_VALUES(CutscenePanelButton, Component, director, OnPointerUp)
};
