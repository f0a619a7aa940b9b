#pragma once
#include "assessment/matrix_span/matrix_box.h"
#include "assessment/shared/test_procedure.h"
#include "assessment/shared/touch_areas.h"
#include "engine/scene/pool.h"

/// The scene "Test_MS": dots lie in a grid for a while. Each grid then makes two items:
///
///     dots ─ the question: did one lie in the yellow row or column? ─ the child sets them all again
///
/// Only the second is scored, and three mistakes in a row end the test.
class Test_MS : public TestProcedure {
public:
    Test_MS();

    bool AsksQuestion() const { return _currentTask % 2 == 0; }
    Object& Cell(size_t index) const { return *_boxes.at(index); }  // row by row, from the upper left
    size_t Cells() const { return _boxes.size(); }

private:
    std::vector<Item> InitTasks() const override;
    Task Introduction() override;
    void WaitBetweenTasks() override;
    Task Present() override;
    void ShowItem(const Item& item) override;
    std::optional<MixedValue> ReadAnswer() override { return std::exchange(given, {}); }
    bool BreaksOff() const override;
    void Clear() override;
    void Score(TobixMathEvaluationRequest& scores) const override;

    void DisplayEmpty();
    void DisplayDots();
    void DisplayMark();
    void HideGrid();

    void Give(MixedValue answer);
    void BoxClick(int cell);
    std::string DotPositions() const;

    Ref<Object> controls1, controls2;  // yes and no; next
    Ref<Clickable> buttonYes, buttonNo, buttonNext;
    Ref<Sprite> matrixBox;  // a cell, for its size
    std::vector<Loan> _boxes;
    std::optional<MixedValue> given;  // in this frame

    SCENE_VALUES(Test_MS, TestProcedure, controls1, controls2, buttonYes, buttonNo, buttonNext, matrixBox)
};
