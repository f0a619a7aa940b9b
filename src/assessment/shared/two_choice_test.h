#pragma once
#include "assessment/shared/test_procedure.h"
#include "engine/input/keys.h"

/// A test that is answered with F, on the left, or J, on the right.
class TwoChoiceTest : public TestProcedure {
public:
    Key CorrectKey() const { return CurrentItem().correct == Response(true) ? Key::F : Key::J; }

protected:
    /// With what the rows call the two answers.
    TwoChoiceTest(Rules rules, std::string left, std::string right)
        : TestProcedure(std::move(rules)), left(std::move(left)), right(std::move(right)) {}

    MixedValue Response(bool isLeft) const { return isLeft ? left : right; }

private:
    std::optional<MixedValue> ReadAnswer() override;

    std::string left, right;

    SCENE_VALUES(TwoChoiceTest, TestProcedure)
};
