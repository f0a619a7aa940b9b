#pragma once
#include "engine/interface/widgets.h"

/// Checks what parents type before it is sent, and tints the field: green when it will do, red when not.
class UUIValidator {
public:
    enum ValidStatus { Neutral, Valid, Invalid };

    /// By the field's kind: an address must be one, a password long enough, anything else not empty.
    bool ValidateInputfield(InputField& field);
    bool Validate(InputField& field) { return ValidateInputfield(field); }
    bool Validate(InputField& field, int minPassLength);  // which holds from now on
    bool ValidateRegisterEmail(InputField& field);
    bool ValidateLoginEmail(InputField& field);  // of any form: old logins are no addresses
    void ActivateLastInvalidField();             // typing goes on there

    static bool CheckIfOneWasToggled(const std::vector<Toggle*>& toggles);
    static bool Validate(const std::vector<Toggle*>& toggles) { return CheckIfOneWasToggled(toggles); }

    int minimumPasswordLength = 1;
    std::string lastWrongPassword, lastUnknownLoginEmail,
        lastAlreadyExistingRegisterEmail;  // the backend has refused them

    static bool EmailIsValidNoRegex(std::string_view text);
    static void SetValidationStatus(InputField& field, ValidStatus status);

private:
    bool Mark(InputField& field, bool isValid);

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
