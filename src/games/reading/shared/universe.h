#pragma once
#include "engine/drawing/sprite.h"
#include "framework/reading/draws.h"

/// Planets among stars, and the flight from one to the next. Its first child is the planet scene on show.
///
///     "Universe": { "planetScenes": ["planets/red", "planets/ringed"], "stars": "stars", "dust": "dust" }
class Universe : public Component {
public:
    /// Flies some 5000 units askew to another planet scene; all come before one comes again.
    void StarTravel(float seconds);
    Object* PlanetScene() const { return planetScene.Get(); }  // on show, or on its way

private:
    void Created() override;
    void Scroll(Sprite& sky, Vec2 pictures, float seconds);

    std::vector<Ref<Object>> planetScenes;  // hidden ones, to be copied
    Ref<Sprite> stars, dust;                // tiled; the dust moves half as far

    reading::Bag<Ref<Object>> unusedPlanetScenes;
    Ref<Object> planetScene;

    SCENE_VALUES(Universe, Component, planetScenes, stars, dust)
};
