#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "framework/buttons/generic_button.h"
#include "games/math_training/word_problems/calculation.h"

/// The three fields and the sign into which the child writes, and the solution below them.
///
///     [ 5 ] (+) [ 3 ]  =  [ 8 ]
///
/// Each field has the parts "number", "frame" (the focus) and "border" (the verdict).
class CalculationView : public Component {
public:
    Event<int> FieldTapped;
    GenericButton& Field(int field) const { return *fields[field]; }

    void Show(const math_training::word_problems::Calculation& written);
    void ShowFocus(std::optional<int> field);
    void ShowSolution(const math_training::word_problems::Problem& problem, bool wasRight);
    void Clear();

    Ref<Object> inputStuff;  // all that is written into

private:
    void Created() override;
    void ShowSign(std::optional<char> sign);

    Vec3 origPos;  // of the sign

    std::vector<Ref<GenericButton>> fields;
    std::vector<Ref<Sprite>> borders;  // the sign's, too
    Ref<Text> rechenzeichenInput;
    Ref<Object> answerStuff;
    Ref<Text> anwser01, anwserSign, anwser02, anwser03;

    SCENE_VALUES(CalculationView, Component, inputStuff, fields, borders, rechenzeichenInput, answerStuff, anwser01,
                 anwserSign, anwser02, anwser03)
};
