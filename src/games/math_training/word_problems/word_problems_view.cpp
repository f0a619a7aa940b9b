/*
 * Shows the calculation that the child writes and, after the answer, the right one with coloured
 * borders, and also shows or fades in the paper of the scroll. Taps on the fields leave as
 * FieldTapped with the field's index. The methods keep nothing of what was written: the caller
 * hands the whole calculation to Show each time.
 */
#include "games/math_training/word_problems/word_problems_view.h"
#include "framework/numbers/place_values.h"

COMPONENT(book)
COMPONENT(CalculationView)

using namespace math_training::word_problems;
using TxRichTextExtensions::SetColoredInt;

void book::ShowPaper(bool shown) {
    for (auto& part : {spriteBackground, spriteEmblem, spriteEndLeft, spriteEndRight}) part->Alpha(shown ? 1 : 0);
}

// Starts from the present alpha, so a fade is seen only if the parts were transparent before, as
// after ShowPaper(false).
void book::FadeIn(float seconds) {
    for (auto& part : {spriteBackground, spriteEmblem, spriteEndLeft, spriteEndRight})
        Tween(FadeTo(*part, 1), {.time = seconds});
}

void CalculationView::Created() {
    // Taken before ShowSign first moves the sign. Its offsets are added to this place, so they do
    // not pile up with each change.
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
    // An empty sign is not equal to '-', so it takes the plus branch with an empty text.
    bool isMinus = sign == '-';
    rechenzeichenInput->Words(sign ? std::string(1, *sign) : "");
    rechenzeichenInput->ColourOf(isMinus ? Colour(1, 0, 0) : Colour(1, 0.8f, 0));
    rechenzeichenInput->object().LocalPosition(origPos + (isMinus ? Vec3(0, 10, 0) : Vec3(-2, 2, 0)));
    rechenzeichenInput->object().Scale(isMinus ? Vec3(1.5f, 1.5f, 1) : Vec3(1, 1, 1));
}

void CalculationView::ShowFocus(std::optional<int> field) {
    // An empty field equals no index and so hides every frame.
    for (int i = 0; i < std::ssize(fields); i++) fields[i]->object().Child("frame")->Show(field == i);
}

void CalculationView::ShowSolution(const Problem& problem, bool wasRight) {
    constexpr Colour green(0.24f, 0.874f, 0.36f), red(0.972f, 0.352f, 0.352f);
    ShowFocus({});
    for (auto& border : borders) {
        border->ColourOf(wasRight ? green : red);
        border->object().Show();
    }
    SetColoredInt(*anwser01, problem.zahl1);
    // This minus is the long character, not the hyphen of ShowSign, and gets neither its offset
    // nor its scale.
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
