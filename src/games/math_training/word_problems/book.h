/*
 * Puts a problem's words on a scroll; the words and the four sprites of the paper change apart
 * from each other, so either can be shown without the other.
 */
#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"

/// The scroll on which a problem is told.
class book : public Component {
public:
    void SetText(const std::string& text);
    void OpenScroll(bool /*showEmblem*/, const std::string& text) { SetText(text); }
    void ShowPaper(bool shown);
    void FadeIn(float seconds);

private:
    Ref<Text> textMessage;
    Ref<Sprite> spriteBackground, spriteEmblem, spriteEndLeft, spriteEndRight;

    SCENE_VALUES(book, Component, textMessage, spriteBackground, spriteEmblem, spriteEndLeft, spriteEndRight)
};
