#pragma once
#include "engine/animation/character.h"
#include "engine/interface/press.h"

/// The developers' scene: everything that the platform layer can do, at a glance. The guide explains it; what he speaks
/// of appears at the marks of his voice.
class Showcase : public Component {
public:
    void Tell();  // from the beginning
    void Cheer();

private:
    void Started() override;
    Task Tour();

    Ref<Character> guide;
    std::vector<Ref<Object>> things;  // in the order in which he names them
    Signal mark;

    SCENE_VALUES(Showcase, Component, guide, things, Tell, Cheer)
};

/// Can be dragged about; swings back to its place when it is let go elsewhere than on a `DropPlace`.
class DragCard : public Component, public PressHandler {
private:
    void Started() override { home = object().Place(); }
    bool TakesDrag() const override { return true; }
    void DragBegan(const Press& press) override;
    void Dragged(const Press& press) override;
    void DragEnded(const Press& press) override;

    friend class DropPlace;
    Vec3 home;

    SCENE_VALUES(DragCard, Component)
};

class DropPlace : public Component, public PressHandler {
private:
    bool TakesDrop() const override { return true; }
    void Dropped(const Press& press, Object& piece) override;

    SCENE_VALUES(DropPlace, Component)
};
