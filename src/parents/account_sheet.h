#pragma once
#include "engine/drawing/text.h"

/// Shows what the start has loaded: the account and its children.
class AccountSheet : public Component {
private:
    void Started() override;
    void ShowAccount();

    Ref<Text> account;
    Ref<Object> children;    // a list

    SCENE_VALUES(AccountSheet, Component, account, children)
};
