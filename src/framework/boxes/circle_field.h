#pragma once
#include "framework/boxes/dot_box.h"

/// Up to nine circles, scattered anew whenever their number changes: so many can be seen without counting.
class boxCircleField : public DotBox {
public:
    bool p_symmetricPoints = true;  // in rows and columns; else each row and column is shifted

private:
    void p_value_Update() override;
    void Scatter();

    SCENE_VALUES(boxCircleField, DotBox, p_symmetricPoints)
};
