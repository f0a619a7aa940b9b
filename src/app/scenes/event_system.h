#pragma once
#include "app/services.h"

/// Lets go of whatever is pressed when a new scene comes: no finger reaches through from the old one.
class TxEventSystemCleaner : public TxSingleton<TxEventSystemCleaner> {
public:
    static constexpr ServicePolicy policy{};

private:
    void Began() override;

    SCENE_VALUES(TxEventSystemCleaner, Component)
};
