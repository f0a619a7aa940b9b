/*
 * Checks what was typed into a field and tints its background by the outcome. The checks of fields
 * end in `Mark`, which sets the tint and remembers a failed field for `ActivateLastInvalidField`.
 * A `StartupResetStatusOnInput` on the field notes the refused text and takes the tint back once
 * the text differs.
 */
#include "parents/input_check.h"
#include "engine/data/text.h"
#include "engine/tweens/tween.h"
#include <algorithm>

COMPONENT(StartupResetStatusOnInput)

static constexpr Colour colOk{0.9f, 1, 0.9f}, colErr{1, 0.9f, 0.9f};

bool UUIValidator::EmailIsValidNoRegex(std::string_view text) {
    size_t at = text.find('@'), point = text.rfind('.');
    return Length(text) >= 5 && at != text.npos && point != text.npos && point > at &&
           text.find_first_of(",;") == text.npos && at != 0 && text.front() != '.' && text.back() != '.' &&
           text.find("..") == text.npos && text.rfind('@') == at;
}

bool UUIValidator::ValidateInputfield(InputField& field) {
    const std::string& words = field.Words();
    switch (field.kind) {
    case InputField::Kind::Email: return Mark(field, EmailIsValidNoRegex(words));
    case InputField::Kind::Password:
        // A password equal to `lastWrongPassword` fails even if it is long enough.
        return Mark(field, Length(words) >= minimumPasswordLength && words != lastWrongPassword);
    default: return Mark(field, !words.empty());
    }
}

bool UUIValidator::Validate(InputField& field, int minPassLength) {
    // Stays in force for later calls of `ValidateInputfield`, until another length is given.
    minimumPasswordLength = minPassLength;
    return ValidateInputfield(field);
}

bool UUIValidator::ValidateRegisterEmail(InputField& field) {
    return Mark(field, field.Words() != lastAlreadyExistingRegisterEmail && EmailIsValidNoRegex(field.Words()));
}

bool UUIValidator::ValidateLoginEmail(InputField& field) {
    // The form of the address isn't checked here, unlike at registration: any text passes except
    // the one noted as unknown.
    return Mark(field, !field.Words().empty() && field.Words() != lastUnknownLoginEmail);
}

bool UUIValidator::CheckIfOneWasToggled(const std::vector<Toggle*>& toggles) {
    return std::ranges::any_of(toggles, &Toggle::IsSet);
}

bool UUIValidator::Mark(InputField& field, bool isValid) {
    SetValidationStatus(field, isValid ? Valid : Invalid);
    // When several fields are checked in turn, the last one that fails is remembered. A valid one
    // doesn't clear it.
    if (!isValid) lastInvalidField = &field;
    return isValid;
}

void UUIValidator::ActivateLastInvalidField() {
    if (lastInvalidField) lastInvalidField->Activate();
}

void UUIValidator::SetValidationStatus(InputField& field, ValidStatus status) {
    auto* reset = field.Get<StartupResetStatusOnInput>();
    // The text is noted along with the tint, because `LateFrame` compares against it.
    if (status == Invalid && reset) reset->MarkedInvalid();
    Colour tint = status == Valid ? colOk : status == Invalid ? colErr : Colour::white;
    Tween(ColourTo(field.object().Child("background")->Need<Sprite>(), tint), {.time = 0.5f});
}

// ---- back to white

void StartupResetStatusOnInput::MarkedInvalid() {
    wasInvalid = true;
    lasttext = Need<InputField>().Words();
}

void StartupResetStatusOnInput::LateFrame() {
    if (!wasInvalid || Need<InputField>().Words() == lasttext) return;
    // Cleared first, so that the way back to white starts once and not again in every frame.
    wasInvalid = false;
    UUIValidator::SetValidationStatus(Need<InputField>(), UUIValidator::Neutral);
}
