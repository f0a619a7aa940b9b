#pragma once
#include "engine/animation/character.h"
#include "engine/tweens/ease.h"
#include "games/reading/shared/gap_word_view.h"

/// The bay: fourteen ships of fog, the ring of the lighthouse's beam on one of them, and medals.
class m4g05_ui : public GapWordView {
public:
    enum class ShipMode {
        SpawnShips,
        HideShips,
        SelectNext,      // brings a new fleet when no ship is left to aim at
        KillCurrent,     // it dissolves
        DisableCurrent,  // it stays, and isn't aimed at again
        KillAll,
    };
    void ControlShips(ShipMode shipMode);

    enum class MedalMode { Show, Hide };
    void ControlMedal(MedalMode medalMode, int rank = 0);  // rank 0 is one medal, rank 2 three

private:
    enum Sfx { WaterMagic, MagicWin, MagicFail, AimAtShip };

    void Started() override;
    void PlaySfx(Sfx sfx);
    void SpawnShips();
    const std::vector<std::string>& DrawSizeClass() const;
    void AnimateShip(Object& ship);
    void SelectNext();
    void KillCurrent();
    void DisableCurrent();
    void ShrinkCrosshair(Ease back);
    void EndFleet();
    Task AnimateWater();
    Task AnimateBirds();
    void Cheer();

    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // by `Sfx`
    std::vector<Ref<Object>> allShipPositions;
    std::vector<std::string> shipTexturesSmall, shipTexturesMedium, shipTexturesLarge;
    Ref<Sprite> crosshairBack, crosshairFront;  // the light on the water, and the ring
    Ref<Sprite> beam;                           // begins at the lighthouse's lamp
    std::vector<Ref<Sprite>> medals;
    std::vector<std::string> medalTextures;  // by rank
    Ref<Particles> revealPfx, killPfx;       // hidden, to be copied; so are the waves
    std::vector<Ref<Particles>> shipWaves;
    Ref<Particles> waterPfx;
    std::vector<Ref<Particles>> shorePfx, birdPfx;
    Ref<Character> captain;

    std::vector<Vec3> moorings;    // where the ships stand at rest
    std::vector<int> livingShips;  // can still be aimed at
    int selectedShipId = 0;

    SCENE_VALUES(m4g05_ui, GapWordView, audioClips, allShipPositions, shipTexturesSmall, shipTexturesMedium,
                 shipTexturesLarge, crosshairBack, crosshairFront, beam, medals, medalTextures, revealPfx, killPfx,
                 shipWaves, waterPfx, shorePfx, birdPfx, captain)
};
