#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"

/// A roll of paper that opens to both sides and tells something.
class Scroll : public Component {
public:
    void OpenScroll(bool showEmblem, const std::string& setText);
    void SetText(const std::string& setText);

private:
    void Created() override;

    Ref<Sprite> spriteBackground, spriteEndLeft, spriteEndRight, spriteEmblem;
    Ref<Text> textMessage;

    SCENE_VALUES(Scroll, Component, spriteBackground, spriteEndLeft, spriteEndRight, spriteEmblem, textMessage)
};
