#pragma once
#include "engine/animation/character.h"
#include "framework/boxes/number_box.h"
#include "games/math_training/number_sequence/number_sequence_tasks.h"

/// Bramm's bridge: four stones in its crown, and three loose ones that drop onto the scaffold above it.
class BridgeView : public Component {
public:
    /// Writes the row on the stones and takes the missing one out; the answers fall for so many seconds.
    void Show(const math_training::number_sequence::g16Task& task, const std::vector<int>& answers, float seconds);
    void Clear();  // a whole bridge without numbers

    const std::vector<Ref<boxClass>>& Answers() const { return boxes; }
    int ValueOf(int stone) const { return stones[stone]->p_value(); }  // 0 for the missing one

    void PulseStone(int stone);  // or its gap
    void PulseAnswers();

    void MarkAnswers(int right);
    void FillGap(boxClass& answer);
    void Refuse(boxClass& answer);

private:
    void Created() override;

    std::vector<Vec3> abovePlaces;  // of the answers, out of sight

    std::vector<Ref<boxClass>> stones, boxes;
    Ref<Object> gap;
    Ref<Character> bramm;
    std::shared_ptr<const Picture> blank;  // a stone without the plate for a number

    SCENE_VALUES(BridgeView, Component, stones, boxes, gap, bramm, blank)
};
