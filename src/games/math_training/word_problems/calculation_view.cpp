/*
 * Draws what is written and, after the answer, the solution with its verdict. It keeps no input
 * itself: a tap on a field only raises FieldTapped, and the owner passes the changed Calculation
 * back to Show.
 */
#include "games/math_training/word_problems/calculation_view.h"
#include "framework/boxes/number_box.h"
#include "framework/numbers/place_values.h"

COMPONENT(CalculationView)

using namespace math_training::word_problems;
using TxRichTextExtensions::SetColoredInt;

void CalculationView::Created() {
    // Read before ShowSign first moves the sign; the offsets for plus and minus count from here,
    // so they don't add up.
    origPos = rechenzeichenInput->object().LocalPosition();
    for (int i = 0; i < std::ssize(fields); i++) fields[i]->MouseDown.Add(this, [this, i] { FieldTapped.Raise(i); });
}

void CalculationView::Show(const Calculation& written) {
    for (size_t i = 0; i < fields.size(); i++)
        SetColoredInt(fields[i]->object().Child("number")->Need<Text>(), written.fields[i]);
    ShowSign(written.sign);
}

/// The font's minus is a short hyphen that lies low.
void CalculationView::ShowSign(std::optional<char> sign) {
    bool isMinus = sign == '-';
    rechenzeichenInput->Words(sign ? std::string(1, *sign) : "");
    rechenzeichenInput->ColourOf(isMinus ? Colour(1, 0, 0) : Colour(1, 0.8f, 0));
    rechenzeichenInput->object().LocalPosition(origPos + (isMinus ? Vec3(0, 10, 0) : Vec3(-2, 2, 0)));
    rechenzeichenInput->object().Scale(isMinus ? Vec3(1.5f, 1.5f, 1) : Vec3(1, 1, 1));
}

void CalculationView::ShowFocus(std::optional<int> field) {
    // An empty focus equals no index, so all frames are hidden.
    for (int i = 0; i < std::ssize(fields); i++) fields[i]->object().Child("frame")->Show(field == i);
}

void CalculationView::ShowSolution(const Problem& problem, bool wasRight) {
    ShowFocus({});
    for (auto& border : borders) {
        border->ColourOf(wasRight ? boxClass::goodBorder : boxClass::badBorder);
        border->object().Show();
    }
    // The numbers stand in the problem's order, even if the child wrote a sum the other way round.
    SetColoredInt(*anwser01, problem.zahl1);
    anwserSign->Words(problem.sign > 0 ? "^6+" : "^0−");
    SetColoredInt(*anwser02, problem.zahl2);
    SetColoredInt(*anwser03, problem.zielzahl);
    answerStuff->Show();
}

void CalculationView::Clear() {
    Show({});
    ShowFocus({});
    for (auto& border : borders) border->object().Hide();
    answerStuff->Hide();
}
