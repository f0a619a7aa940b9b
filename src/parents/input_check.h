#pragma once
#include "engine/interface/widgets.h"

/// Checks what parents type before it is sent, and tints the field: green when it will do, red when not. What the backend
/// has refused is refused here as well, once it is remembered.
class UUIValidator {
public:
    enum ValidStatus { Neutral, Valid, Invalid };

    bool Validate(InputField& field) { return ValidateInputfield(field); }
    bool Validate(InputField& field, int minPassLength);
    bool Validate(const std::vector<Toggle*>& toggles) const { return CheckIfOneWasToggled(toggles); }
    bool CheckIfOneWasToggled(const std::vector<Toggle*>& toggles) const;

    bool ValidateInputfield(InputField& field);        // by its kind
    bool ValidateRegisterEmail(InputField& field);
    bool ValidateLoginEmail(InputField& field);        // any text: whether there is such an account, the backend says

    static bool EmailIsValidNoRegex(std::string_view text);

    static void SetValidationStatus(InputField& field, ValidStatus status);
    void ActivateLastInvalidField();

    int minimumPasswordLength = 1;
    std::string lastWrongPassword, lastUnknownLoginEmail, lastAlreadyExistingRegisterEmail;

private:
    bool Judge(InputField& field, bool isValid);

    Ref<InputField> lastInvalidField;
};

/// Beside a field: it stays red only until its words are changed.
class StartupResetStatusOnInput : public Component {
public:
    void MarkedInvalid();

private:
    void LateFrame() override;

    bool wasInvalid = false;
    std::string lasttext;

    SCENE_VALUES(StartupResetStatusOnInput, Component)
};
