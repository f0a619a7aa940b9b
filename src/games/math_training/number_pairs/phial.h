#pragma once
#include "engine/sound/sound.h"
#include "games/math_training/number_pairs/tube.h"

/// A tube from the pool. Whoever takes one sets all of its values, and commits them.
class Phiole : public Tube {
public:
    int p_size = 1;                // cells
    int p_dotsL = 0, p_dotsR = 0;  // filled ones at each end
    bool p_dotMode = true;         // else potions with digits
    bool p_showNumber = false, p_showCapsAndGlass = false;
    bool p_fillWithRedDots = false;  // the free cells
    float p_transparency = 1;
    bool p_clickable = false;
    void Commit();

    int Number() const { return p_dotsL ? p_dotsL : p_dotsR; }
    float p_width() const { return p_size * cellWidth; }
    void ClickTrigger();  // a finger was lifted over it

    void EnableAllContent() { ShowContent(true); }
    void DisableAllContent() { ShowContent(false); }  // glass and labels stay
    void Glow() override;
    void Shatter();

    /// Its dots fly to a phial of that size, lie there, and are back after 9.3 seconds. With `tooMany` they stop above
    /// it: so many cells go on by `tooManyYpos`, and the dots that find no room turn red.
    Task MoveToAndTo(Vec3 aboveTarget, Vec3 target, int targetVialSize, bool answerCorrect, int tooMany,
                     float tooManyYpos);

private:
    void Started() override { Commit(); }
    void Disabled() override;
    void SetSprites();
    void ShowDigits();
    void ShowContent(bool shown);
    void KillGlow();
    void Rearrange(int gapBefore, float seconds);
    int GapBefore() const { return p_dotMode ? 5 : p_dotsL; }

    std::shared_ptr<const SoundClip> p_audio_dotsrefill;

    SCENE_VALUES(Phiole, Tube, p_audio_dotsrefill)
};
