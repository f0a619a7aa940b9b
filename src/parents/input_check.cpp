#include "parents/input_check.h"
#include "engine/data/text.h"
#include "engine/tweens/tween.h"

COMPONENT(StartupResetStatusOnInput)

static constexpr Colour colOk{0.9f, 1, 0.9f}, colErr{1, 0.9f, 0.9f};

bool UUIValidator::EmailIsValidNoRegex(std::string_view text) {
    size_t at = text.find('@'), point = text.rfind('.');
    return Length(text) >= 5 && at != text.npos && point != text.npos && point > at &&
           text.find_first_of(",;") == text.npos && at != 0 && text.front() != '.' && text.back() != '.' &&
           text.find("..") == text.npos && text.rfind('@') == at;
}

bool UUIValidator::ValidateRegisterEmail(InputField& field) const {
    bool isValid = field.Words() != lastAlreadyExistingRegisterEmail && EmailIsValidNoRegex(field.Words());
    SetValidationStatus(field, isValid ? Valid : Invalid);
    return isValid;
}

void UUIValidator::SetValidationStatus(InputField& field, ValidStatus status) {
    auto* reset = field.Get<StartupResetStatusOnInput>();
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
    wasInvalid = false;
    UUIValidator::SetValidationStatus(Need<InputField>(), UUIValidator::Neutral);
}
