#pragma once
#include "engine/drawing/sprite.h"

/// Dresses what lies below it in the edition's colours: reading is blue with orange buttons, math the other way round.
/// It colours every "Image Background", every "Button Close", buttons whose words have a shadow, and its own camera.
class TxTintElementsForProduct : public Component {
private:
    void Started() override;

    std::shared_ptr<const Picture> orangeCloseButton, blueCloseButton;
    Colour orangeColor = Colour::Bytes(217, 117, 59);
    Colour blueColor = Colour::Bytes(57, 130, 145);
    Colour orangeShadow = Colour::Bytes(36, 74, 83);  // in the orange theme, so on a blue button
    Colour blueShadow = Colour::Bytes(139, 69, 33);

    SCENE_VALUES(TxTintElementsForProduct, Component, orangeCloseButton, blueCloseButton, orangeColor, blueColor,
                 orangeShadow, blueShadow)
};
