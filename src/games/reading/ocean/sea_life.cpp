/*
 * Dresses the ocean with random plants, swarms and walls, and animates the clam of the reward.
 * Plants and swarms are drawn anew for each copy of a template, so equal segments look different.
 * The clam waits shut until Open is called.
 */
#include "games/reading/ocean/sea_life.h"
#include "engine/assets/assets.h"
#include "engine/interface/rectangle.h"
#include "engine/tweens/tween.h"
#include "framework/reading/draws.h"

COMPONENT(OceanSegmentContent)
COMPONENT(SeaCreatures)
COMPONENT(Clam)
COMPONENT(OceanSegment)

using reading::AnyOf;

void OceanSegmentContent::Enabled() {
    int plants = Random().Inclusive(3, 5);
    for (auto& wall : reef) wall->Show(AnyOf(reefs));
    // Copies, because drawing without repeats uses the lists up while the scene's own stay whole.
    // The shortest list sets the limit: with two pictures there are two plants at most.
    std::vector<std::string> pictures = foliage;
    std::vector<float> xs = anchorsX, ys = anchorsY;
    for (; plants > 0 && !pictures.empty() && !xs.empty() && !ys.empty(); plants--) {
        float x = Random().Take(xs), y = Random().Take(ys), jitter = Random().Float(-0.05f, 0.05f);
        Object& plant = CopyTemplate(imagePrefab, &object());
        // Both anchors are the same point, so the plant keeps its own size. With x 0.3, y 0.6 and
        // jitter 0.02 it stands at 0.32, 0.62.
        plant.Need<Rectangle>().Anchors({x + jitter, y + jitter}, {x + jitter, y + jitter});
        plant.Scale(plant.Scale() * foliageScaleMultiplier);
        plant.LocalAngles({0, 0, x > 0.5f ? 30.f : -30.f});
        Sprite& sprite = *plant.GetBelow<Sprite>(Hidden::Included);
        sprite.Show(Random().Take(pictures));
        sprite.ColourOf(AnyOf(colors));
    }
}

void SeaCreatures::Started() {
    // The other swarm stays hidden. Colours and picture are set before Show, so that the swarm
    // doesn't appear without them.
    Particles& swarm = Random().Index(2) == 0 ? *leftParticleSystem : *rightParticleSystem;
    swarm.colours = AnyOf(gradients);
    swarm.Show(Assets::Find<Picture>(AnyOf(seaCreatures)));
    swarm.object().Show();
}

void Clam::Started() {
    inhabitantSpot->Alpha(0);
    // Speed 0 holds the skeleton still until Open sets it to 1.
    shellSkeletonAnimation->speed = 0;
    bubbles->Hide();
}

void Clam::Open(const std::string& creature) {
    inhabitantSpot->Show(creature);
    shellSkeletonAnimation->speed = 1;
    shellSkeletonAnimation->Play("open_creature");
    Sound::PlayOnce(audioBlubb);
    Sound::PlayOnce(audioOpen);
    bubbles->Show();
    // The shell gets 1.5 seconds to open first; the creature is fully visible after 2.5.
    Tween(FadeTo(*inhabitantSpot, 1), {.time = 1, .delay = 1.5f});
    fxGlow->Show();
}

void OceanSegment::GenerateOceanSegment(Waterlevels waterlevel) {
    switch (waterlevel) {
    case Waterlevels::Surface:
    case Waterlevels::Shallow: break;
    case Waterlevels::ShallowToNormal: caustics->Alpha(0.18f); break;
    case Waterlevels::Normal: caustics->Alpha(0.14f); break;
    case Waterlevels::NormalToDeep: caustics->Alpha(0.1f); break;
    case Waterlevels::Deep: caustics->Alpha(0.06f); break;
    case Waterlevels::Floor:
        caustics->Alpha(0.04f);
        GenerateFloorSegment();
        break;
    default: throw std::out_of_range("waterlevel");
    }
    // The order of the enum is the order of the pictures: Deep is number 5, and Floor needs a
    // seventh picture, or at throws.
    background->Show(backgrounds.at(int(waterlevel)));
    backgroundMoat->Show(AnyOf(backgroundMoats));
    foregroundMoat->Show(AnyOf(foregroundMoats));
}

void OceanSegment::GenerateFloorSegment() { Tween(FadeTo(*oceanFloor, 1), {.time = 1}); }
