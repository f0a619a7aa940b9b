/*
 * Turns a press on a tile into an event with its letter, and marks the tile with one of two
 * borders. Presses are passed on unfiltered; the listener decides whether one counts.
 */
#pragma once
#include "engine/drawing/text.h"
#include "engine/interface/press.h"
#include "framework/event_args.h"

/// A wooden tile with a letter.
class Mahjong : public Component, public PressHandler {
public:
    Event<const MyEventArgs&> UserClicked;  // at every press, with its letter

    const std::string& p_text() const { return p_textmesh_text->Words(); }
    void p_text(std::string letter) { p_textmesh_text->Words(std::move(letter)); }

    enum class CardStatus { Neutral, Good, Bad };
    void SetCardStatus(CardStatus status);

private:
    // Read at the press, so the text shown is the answer given.
    void Pressed(const Press&) override { UserClicked.Raise(MyEventArgs(p_text())); }

    Ref<Object> p_sprite_borderOK, p_sprite_borderBAD;
    Ref<Text> p_textmesh_text;

    SCENE_VALUES(Mahjong, Component, p_sprite_borderOK, p_sprite_borderBAD, p_textmesh_text)
};
