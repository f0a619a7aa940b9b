#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/drawing/sprite.h"
#include "engine/sound/sound.h"

// What lies and lives in the segments of the ocean.

/// Gives a segment its reef walls, and three to five plants that lean out from them.
class OceanSegmentContent : public Component {
    void Enabled() override;

    std::vector<Ref<Sprite>> reef;            // at the left and at the right
    std::vector<std::string> reefs, foliage;  // pictures
    std::vector<float> anchorsX, anchorsY;    // where plants can stand, as parts of the segment
    std::string imagePrefab;
    std::vector<Colour> colors;
    float foliageScaleMultiplier = 2;

    SCENE_VALUES(OceanSegmentContent, Component, reef, reefs, foliage, anchorsX, anchorsY, imagePrefab, colors,
                 foliageScaleMultiplier)
};

/// A swarm that crosses its segment, from the left or from the right.
class SeaCreatures : public Component {
    void Started() override;

    std::vector<std::string> seaCreatures;                   // pictures
    std::vector<std::vector<Colour>> gradients;              // over a creature's way
    Ref<Particles> leftParticleSystem, rightParticleSystem;  // both hidden

    SCENE_VALUES(SeaCreatures, Component, seaCreatures, gradients, leftParticleSystem, rightParticleSystem)
};

/// Somebody lives in it.
class Clam : public Component {
public:
    void Open(const std::string& creature);
    void Close() { fxGlow->Hide(); }

private:
    void Started() override;

    Ref<Sprite> inhabitantSpot;
    Ref<Object> bubbles, fxGlow;
    Ref<Character> shellSkeletonAnimation;
    std::shared_ptr<const SoundClip> audioBlubb, audioOpen;

    SCENE_VALUES(Clam, Component, inhabitantSpot, bubbles, fxGlow, shellSkeletonAnimation, audioBlubb, audioOpen)
};

enum class Waterlevels { Surface, Shallow, ShallowToNormal, Normal, NormalToDeep, Deep, Floor };
BOOST_DESCRIBE_ENUM(Waterlevels, Surface, Shallow, ShallowToNormal, Normal, NormalToDeep, Deep, Floor)

/// One segment that can become any depth. The strip is made of templates instead; the scene "ReadingParts" shows this.
class OceanSegment : public Component {
public:
    void GenerateOceanSegment(Waterlevels waterlevel);
    void GenerateFloorSegment();

private:
    Ref<Sprite> background, caustics, backgroundMoat, foregroundMoat, oceanFloor;
    std::vector<std::string> backgrounds;  // one picture for each water level
    std::vector<std::string> backgroundMoats, foregroundMoats;

    SCENE_VALUES(OceanSegment, Component, background, caustics, backgroundMoat, foregroundMoat, oceanFloor, backgrounds,
                 backgroundMoats, foregroundMoats, GenerateOceanSegment, GenerateFloorSegment)
};
