#pragma once
#include "engine/scene/listed.h"

/// Hears when the last camera has lost sight of its object's picture, drawn or not. A component derives from this
/// beside `Component`.
class Watched : public Listed<Watched> {
protected:
    virtual ~Watched() = default;
    virtual void OutOfView() = 0;

private:
    friend void TellOutOfView();
    bool seen = false;  // at the end of the frame before
};

void TellOutOfView();  // for the frame loop
