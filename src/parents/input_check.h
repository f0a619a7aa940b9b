#pragma once
#include "engine/interface/input_field.h"

/// Checks what parents type before it is sent, and tints the field: green when it will do, red when not.
class UUIValidator {
public:
    enum ValidStatus { Neutral, Valid, Invalid };

    bool ValidateRegisterEmail(InputField& field) const;
    std::string lastAlreadyExistingRegisterEmail;  // the backend has refused it

    static bool EmailIsValidNoRegex(std::string_view text);
    static void SetValidationStatus(InputField& field, ValidStatus status);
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
