#pragma once
#include "framework/boxes/number_box.h"
#include "games/math_training/fact_memory/answer.h"

/// Three numbers, a sign and "=", on the wall that the scene brings.
class SumLine : public Component {
public:
    void ShowSigns(const math_training::fact_memory::Sum& sum);
    void ShowSum(const math_training::fact_memory::Sum& sum);
    void ShowNumber(int field, const std::string& digits);
    void Highlight();  // sparks around each number
    void Clear();

    Vec3 PlaceOf(int field) const { return numbers[field]->object().Position(); }

private:
    std::vector<Ref<Text>> numbers;
    Ref<Text> sign, equals;
    Ref<Object> addition, subtraction;  // what lies behind the sign

    SCENE_VALUES(SumLine, Component, numbers, sign, equals, addition, subtraction)
};

/// The sum and the answer, the lenses that mark the field to be typed, and the points of what is typed.
///
///     calculation     4  +  2  =  6
///     answer         (4) +     =
///     boxes          ••••  ___   ___
class FactMemoryView : public Component {
public:
    Ref<SumLine> calculation, answer;

    void BlowSumAway();  // with a gust of sand, or of light

    /// Raises that one and lowers the others; with `noLens`, all.
    void TweenLens(int lens);

    /// Up to 20: a box for each number of an addition, one for a whole subtraction.
    void SpawnBoxes(const math_training::fact_memory::Sum& sum);
    void ShowTyped(const math_training::fact_memory::Answer& typed);  // in fields and boxes
    void ShowSolution(const math_training::fact_memory::Sum& sum);    // on the upper slab, and in the boxes

    enum class Verdict { None, Right, Wrong };
    void ColorizeResultLine(Verdict verdict);
    void Clear();  // slabs and boxes

private:
    void UpdateDisplayBoxes(const math_training::fact_memory::Answer& typed);

    std::vector<Ref<boxClass>> m_displayBoxes;
    float boxScale = 1;
    Ref<Object> gust;
    std::vector<Ref<Sprite>> p_sprites_lenses, p_sprites_colorBG;
    std::shared_ptr<const SoundClip> p_audio_lensSlide;

    SCENE_VALUES(FactMemoryView, Component, calculation, answer, gust, boxScale, p_sprites_lenses, p_sprites_colorBG,
                 p_audio_lensSlide)
};
