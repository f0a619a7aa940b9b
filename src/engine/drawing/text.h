#pragma once
#include "engine/drawing/drawable.h"

enum class Align { Left, Centre, Right };
enum class AlignUp { Top, Middle, Bottom };

/// Words in the scene or on a canvas. Understands rich tags (<b> <color=#RRGGBB> <size=40> <br> …) and colour codes
/// ("^1": the following characters in the colour of the tens). Every change can be measured at once, shown or not.
class Text : public Drawable {
public:
    const std::string& Words() const { return text; }
    void Words(std::string text);
    std::string PlainWords() const;            // without tags and codes

    float Size() const;
    void Size(float size);                     // height of a line in units
    float width = 0;                           // wraps at this width; 0 never wraps; on a canvas: the rectangle's
    float letterSpacing = 0;
    Align align = Align::Centre;
    AlignUp alignUp = AlignUp::Middle;
    bool rich = true, bold = false;
    bool shrink = false;                       // makes the size smaller until the words fit the rectangle
    int greatestLength = 0;                    // characters shown; 0 = all

    Vec2 Measure() const { return Measure(text); }
    Vec2 Measure(std::string_view words) const;       // as this text would show them, blanks at both ends included
    Rect CharacterBox(int index) const;               // local, tags not counted
    std::string LinkAt(Vec2 local) const;             // the id of the link there, or nothing
    Rect Bounds() const override;
};
