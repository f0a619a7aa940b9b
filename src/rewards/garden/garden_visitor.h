#pragma once
#include "engine/animation/character.h"
#include "engine/interface/press.h"

/// A butterfly that flies from plant to plant, and away when it is touched.
class GardenVisitor : public Component, public PressHandler {
private:
    void Started() override { Start(Fly()); }
    void Pressed(const Press&) override {
        StopTasks();
        Start(Fly());
    }
    Task Fly();
    Vec3 NextPlace() const;

    Colour wings;

    SCENE_VALUES(GardenVisitor, Component, wings)
};
