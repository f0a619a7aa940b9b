#pragma once
#include "engine/drawing/text.h"

/// Shows what the start has loaded: the account.
class AccountSheet : public Component {
private:
    void Started() override;

    Ref<Text> account;

    SCENE_VALUES(AccountSheet, Component, account)
};
