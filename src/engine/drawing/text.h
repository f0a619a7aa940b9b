#pragma once
#include "engine/drawing/drawable.h"
#include "engine/drawing/text_layout.h"

/// Words in the scene or on a canvas. Understands rich tags (<b> <color=#RRGGBB> <size=40> <br> …) and colour codes
/// ("^1": the following characters in the colour of the tens); see text_layout.h. Every change shows and can be
/// measured at once, shown or not.
///
///     "Text": { "text": "Los geht's!", "size": 40, "colour": "#3B2437", "align": "Left" }
class Text : public Drawable {
public:
    const std::string& Words() const { return text; }
    void Words(std::string words) { text = std::move(words); }
    std::string PlainWords() const { return WithoutTags(text); }

    float Size() const { return size; }
    void Size(float to) { size = to; }  // of the font, in units; a line is 1.25 times as high
    float width = 0;                    // wraps at this width; 0 never wraps; on a canvas: the rectangle's
    bool wraps = true;
    float letterSpacing = 0, lineSpacing = 0;  // units more
    Align align = Align::Centre;
    AlignUp alignUp = AlignUp::Middle;
    bool rich = true, bold = false;
    bool shrink = false;     // makes the size smaller until the words fit the rectangle or the width
    int greatestLength = 0;  // characters shown; 0 = all

    float outline = 0;  // units around each letter
    Colour outlineColour = Colour::white;
    Vec2 shadow;
    Colour shadowColour = Colour::clear;

    Vec2 Measure() const { return Layout().size; }
    /// As this text would show them, wrapped alike; blanks at both ends included.
    Vec2 Measure(std::string_view words) const { return LayOut(words, Style()).size; }
    Vec2 Natural() const;                // in one line, as far as the words have no breaks of their own
    Rect CharacterBox(int index) const;  // in own units; tags and codes are not counted
    std::string LinkAt(Vec2 own) const;  // the id of the link there, or nothing
    const TextLayout& Layout() const;

    /// Called for each new text whose words are "#" and something: the app knows texts by their ids.
    static inline void (*hasId)(Text& text) = nullptr;

    Rect Local() const override;
    void Draw(Pen& pen) const override;

private:
    void Created() override;
    TextStyle Style() const;
    Vec2 HeldAt() const;  // the point of the rectangle from which the words hang

    std::string text;
    float size = 32;

    // Laid out anew only after something changed.
    mutable TextLayout laidOut;
    mutable TextStyle laidStyle;
    mutable std::string laidWords;
    mutable bool isLaidOut = false;
    mutable uint32_t drawnAt = 0;
    mutable TextStyle naturalStyle;
    mutable std::string naturalWords;
    mutable Vec2 natural;

    SCENE_VALUES(Text, Drawable, text, size, width, wraps, letterSpacing, lineSpacing, align, alignUp, rich, bold,
                 shrink, greatestLength, outline, outlineColour, shadow, shadowColour)
};
BOOST_DESCRIBE_ENUM(Align, Left, Centre, Right)
BOOST_DESCRIBE_ENUM(AlignUp, Top, Middle, Bottom)
