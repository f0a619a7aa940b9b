#pragma once
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"

/// Where an account without children begins: the greeting for parents. From here they let their child start, or play a
/// day of their own first.
class ParentalInfoScene : public Component {
public:
    /// Parents play their test day: from its start to the next menu, in every scene. Nobody's levels and results count.
    static bool isParentDemo();
    static void SetCameFromParentTestDay();
    static bool GetCameFromParentTestDay();  // which ends with that

private:
    void Started() override { Start(Greet()); }
    Task Greet();

    static inline Ref<Object> parentDemoObject;

    SCENE_VALUES(ParentalInfoScene, Component)
};

/// What the greeting holds: it tells the version of the app and leads to the child's first day.
class VelmorMessageBoxIntroSlides : public Component {
public:
    Task StartKid();

private:
    void Started() override;
    void LeaveForChildren();

    Ref<Text> text;      // "{0}" becomes the version, "{1}" the number of the account
    Ref<Canvas> canvas;  // lies below all other boxes, and below the menu

    SCENE_VALUES(VelmorMessageBoxIntroSlides, Component, text, canvas, StartKid)
};
