#pragma once
#include "engine/math.h"
#include <string>
#include <string_view>
#include <vector>

enum class Align { Left, Centre, Right };
enum class AlignUp { Top, Middle, Bottom };

/// How words are set.
struct TextStyle {
    float size = 32;                           // of the font, in units; a line is 1.25 times as high
    float width = 0;                           // wraps there; 0 = never
    float letterSpacing = 0, lineSpacing = 0;  // units more
    Align align = Align::Centre;
    AlignUp alignUp = AlignUp::Middle;
    bool rich = true, bold = false;
    int greatestLength = 0;  // characters shown; 0 = all
    Colour colour;

    bool operator==(const TextStyle&) const = default;
};

/// Words with the place of every letter, counted from the point where they are held: with `Align::Left` and
/// `AlignUp::Top` the upper left corner.
struct TextLayout {
    struct Letter {
        char32_t letter;
        Vec2 at;  // the beginning of its base line
        float size, advance;
        bool bold;
        int line, link;       // the link's number, -1 = none
        Colour upper, lower;  // a colour row runs from one to the other
    };
    struct Line {
        float left, width, top, height;
    };
    struct Underline {
        Rect place;
        Colour colour;
    };

    std::vector<Letter> letters;  // one for each character that is no tag; blanks too
    std::vector<Line> lines;
    std::vector<Underline> underlines;
    std::vector<std::string> links;
    Vec2 size;  // blanks at both ends included

    Rect Bounds() const;
    Rect Box(int index) const;  // of one letter, as high as its line
};

/// Tags: <b> <u> <color=#RRGGBB> <color=red> <size=40> <size=+10> <br> <nobr> <pos=35%> <indent=8%> <link=id>, each
/// with its closing form; quotes and blanks around the value don't matter; what is no tag is text. Codes: "^1" sets
/// what follows in the colour of the tens (0 hundreds, 1 tens, 2 units, 3 the text's own colour, 4 thousands, 6
/// ten-thousands).
TextLayout LayOut(std::string_view words, const TextStyle& style);

/// The words alone, without tags and codes.
std::string WithoutTags(std::string_view words);
/// For words from outside within a rich text: what looks like a tag or code in them is shown as it stands.
std::string TagsAsWords(std::string_view words);
