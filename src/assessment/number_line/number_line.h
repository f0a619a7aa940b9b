#pragma once
#include "assessment/shared/test_procedure.h"
#include "assessment/shared/touch_areas.h"
#include "engine/drawing/text.h"

/// The scene "Test_ZS": where does a number lie on a bare line from 0 to 100? The child taps the line, or drags the
/// marker along it.
class Test_ZS : public TestProcedure {
public:
    Test_ZS();

    Vec2 PlaceOf(float number) const;  // on the line

private:
    std::vector<Item> InitTasks() const override;
    Task Introduction() override;
    void ShowItem(const Item& item) override;
    void ResetMarker();
    void Mark(Vec2 pixels);
    std::optional<MixedValue> ReadAnswer() override { return std::exchange(marked, {}); }
    bool IsRight(const MixedValue& given) const override;
    void Practised(bool isRight) override;
    void Clear() override;
    void Score(TobixMathEvaluationRequest& scores) const override;

    Ref<Sprite> scale;
    Ref<Dragable> controlTriangle;
    Ref<Text> targetNumber;
    std::shared_ptr<const Picture> neutral, right, wrong;  // of the marker
    std::optional<int> marked;                             // in this frame

    SCENE_VALUES(Test_ZS, TestProcedure, scale, controlTriangle, targetNumber, neutral, right, wrong)
};
