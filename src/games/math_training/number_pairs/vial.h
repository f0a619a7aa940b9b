#pragma once
#include "engine/interface/press.h"
#include "engine/sound/sound.h"
#include "games/math_training/number_pairs/tube.h"

/// A tube that is made for one block, and takes its own presses.
class Vial : public Tube, public PressHandler {
public:
    enum class VialMode { Dots, Fluid, None };

    void SetVialMode(VialMode vMode);
    void SetVialLength(int vLength);  // empty, and whole again
    void SetDots(int left, int right, bool fillRestWithRed);
    void ShowNumber(bool show);
    void SetTransparency(bool transparent);

    void Glow() override;
    void GlowDisable();
    void Shatter();
    /// Its dots fly into the other's last cells. That one is full then, or it breaks.
    void SendDots(Vial& targetVial) { Start(Send(&targetVial)); }

    VialMode mode = VialMode::None;
    int length = mostCells;
    int valueLeft = 0, valueRight = 0;
    bool clickable = false;

private:
    void Started() override;
    void Pressed(const Press&) override;
    Task Send(Ref<Vial> targetVial);
    Task SelfTest();
    bool ShowsDots() const { return mode == VialMode::Dots; }

    std::shared_ptr<const SoundClip> shatter;
    Ref<Vial> testVial;  // with one, it shows all that it can, for ever

    SCENE_VALUES(Vial, Tube, shatter, testVial)
};
