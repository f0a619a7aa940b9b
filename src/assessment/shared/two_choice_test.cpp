#include "assessment/shared/two_choice_test.h"
#include "assessment/shared/alternate_input.h"

/// Only what goes down in this frame counts; both at once are F.
std::optional<MixedValue> TwoChoiceTest::ReadAnswer() {
    const std::string& pressed = AlternateInput::inputString();
    if (pressed.find_first_of("FJ") == pressed.npos) return {};
    return Response(pressed.find('F') != pressed.npos);
}
