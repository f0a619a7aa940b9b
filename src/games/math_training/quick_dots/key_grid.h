#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/press.h"
#include "framework/event_args.h"

/// One key of an `OSKeyboard`. Its sprite tells how far apart the keys stand.
class OSKeyboard_Key : public Component, public PressHandler {
public:
    Event<const MyEventArgs&> UserClicked;  // at the press, with its text

    const std::string& p_text() const { return text; }
    void p_text(std::string to);  // a number gets the colours of its places
    void ShowBorder(bool shown, Colour colour);

private:
    void Pressed(const Press&) override { UserClicked.Raise(MyEventArgs(text)); }

    std::string text;
    Ref<Text> p_textmesh_keytext;
    Ref<Sprite> p_slicedsprite_border;

    SCENE_VALUES(OSKeyboard_Key, Component, p_textmesh_keytext, p_slicedsprite_border)
};

/// Rows of keys, made anew from a list of texts. They grow in one after the other, from the upper left.
///
///      1  2  3  4  5  6  7  8  9 10      ◄ the object's place is at the height of the first row
///     11 12 13 14 15 16 17 18 19 20
class OSKeyboard : public Component {
public:
    Event<const MyEventArgs&> UserClicked;  // with the key's text

    void ShowNumbers(int min, int max);
    void ShowCustom(std::vector<std::string> texts);
    void Hide();  // the keys shrink, and stay until the next ones come
    void Show();  // activates them
    const std::vector<Ref<OSKeyboard_Key>>& Keys() const { return m_keys; }

    int p_keysPerRow = 5;  // falls to the number of keys when there are fewer
    int p_align = 0;       // rows have their middle at the object's place (0), their end (1), or else their beginning
    Colour p_color_border;
    bool p_showborder() const { return _showborder; }
    void p_showborder(bool shown);

private:
    void GenerateKeys();
    Vec2 PlaceOf(int key, Vec2 size) const;

    std::string p_prefab_key;
    std::vector<std::string> p_stringsToShow;
    std::vector<Ref<OSKeyboard_Key>> m_keys;
    bool _showborder = false;

    SCENE_VALUES(OSKeyboard, Component, p_prefab_key, p_keysPerRow, p_align)
};
