#pragma once
#include "engine/interface/press.h"
#include "games/math_training/number_pairs/number_pairs.h"
#include "games/math_training/number_pairs/phial.h"

/// Scene "Game_9_ZFR". The chosen phial's dots fly over: the task's phial is full, or it turns red and breaks. From
/// level 4 on the phials hold potions with digits. There is no coaching.
class Game_9_ZFR : public NumberPairs {
public:
    Game_9_ZFR();

    Phiole& ChoiceOf(int number) const override { return *m_PhiolenR.at(number - 1); }
    Phiole& PresentPhial() const { return *m_PhiolenL.back(); }

private:
    using Phials = std::vector<Ref<Phiole>>;

    void Begin() override;
    void PrepareExample(Lesson lesson) override;
    void ResetTutorialView() override;
    Task Round() override;
    void OnFrame() override;

    void TouchUp(const Press& press);
    void box_MouseDown(Tube& phial, const MyEventArgs& choice);
    void Pour(int choice) override;
    Task SetBox(Ref<Phiole> phial, bool right, int wrongNumber);

    Phiole& TakePhial(Vec3 place, int size, int left, int right);
    void ReFillRight();
    void ShowNextBox(int holds, float seconds) override;
    Task DestroyOldBlock(Phials tasks);
    void Return(Phials& phials);

    Phials m_PhiolenL, m_PhiolenR;  // the block's tasks so far, and the choices
    bool m_numberMode = true;       // dots

    Ref<Object> phiole;  // whirls away at the beginning
    std::shared_ptr<const SoundClip> p_audio_dotsinsert, p_audio_Shatter;

    SCENE_VALUES(Game_9_ZFR, NumberPairs, phiole, p_audio_dotsinsert, p_audio_Shatter)
};
