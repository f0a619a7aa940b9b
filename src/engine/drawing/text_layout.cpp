/*
 * Turns words with tags and colour codes into letters, lines, underlines and links with their
 * places. `Setter` passes once over the characters: tags and codes change its state, other
 * characters are appended at x, counted from the line's start. `EndLine` records each line's width
 * and height, and `Place` moves everything to the alignment at the end, since only then are all
 * measures known. `WithoutTags` recognises tags and codes with the same functions, so it drops
 * what the setter would take as such.
 */
#include "engine/drawing/text_layout.h"
#include "engine/data/text.h"
#include "engine/drawing/font.h"
#include <algorithm>
#include <charconv>
#include <optional>

// ---- colours

constexpr struct {
    std::string_view name;
    Colour colour;
} colourNames[] = {
    {"red", Colour::Bytes(255, 0, 0)},      {"green", Colour::Bytes(0, 128, 0)},
    {"blue", Colour::Bytes(0, 0, 255)},     {"white", Colour::Bytes(255, 255, 255)},
    {"black", Colour::Bytes(0, 0, 0)},      {"grey", Colour::Bytes(128, 128, 128)},
    {"gray", Colour::Bytes(128, 128, 128)}, {"yellow", Colour::Bytes(255, 235, 4)},
    {"orange", Colour::Bytes(255, 165, 0)},
};

/// The rows that "^0" to "^6" choose, upper and lower colour. They agree with the colour tags for place values.
constexpr struct {
    Colour upper, lower;
} colourRows[] = {
    {Colour::Bytes(255, 104, 44), Colour::Bytes(224, 52, 0)},     // hundreds
    {Colour::Bytes(134, 149, 248), Colour::Bytes(82, 99, 226)},   // tens
    {Colour::Bytes(121, 184, 40), Colour::Bytes(75, 132, 8)},     // units
    {},                                                           // the text's own colour
    {Colour::Bytes(196, 106, 190), Colour::Bytes(150, 58, 146)},  // thousands
    {},                                                           // not used
    {Colour::Bytes(64, 186, 184), Colour::Bytes(24, 134, 140)},   // ten-thousands, and "+"
};
// Stands for "no row": `Put` then leaves the text's own or the tag's colour.
constexpr int ownColour = 3;

// Takes a listed name in exactly that spelling, or "#" with six or eight hexadecimal digits.
// Anything else gives none, as does "#12345g", where reading stops early.
static std::optional<Colour> ColourFrom(std::string_view text) {
    for (auto& [name, colour] : colourNames)
        if (name == text) return colour;
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
    uint32_t value = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    // Without its own alpha a colour is opaque: "#102030" becomes 0x102030ff.
    if (text.size() == 7) value = value << 8 | 255;
    return Colour::Bytes(value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255);
}

// ---- tags

struct Tag {
    std::string name, value;
    bool closes = false;
    size_t length = 0;  // in the text, brackets included
};

/// The tag that begins here, if it is one that we know.
static std::optional<Tag> TagAt(std::u32string_view text) {
    size_t end = text.find(U'>');
    // A "<" without a ">" within the next 200 characters stays an ordinary character.
    if (text.empty() || text[0] != U'<' || end == text.npos || end > 200) return {};
    std::string inner = Trim(Utf8(text.substr(1, end - 1)));
    Tag tag;
    tag.length = end + 1;
    // The slash in front closes, as in "</b>"; the one behind, as in "<br/>", is dropped.
    if (inner.starts_with('/')) tag.closes = true, inner.erase(0, 1);
    if (inner.ends_with('/')) inner.pop_back();
    size_t equals = inner.find('=');
    tag.name = LowerCase(Trim(inner.substr(0, equals)));
    if (equals != inner.npos) tag.value = Trim(inner.substr(equals + 1));
    if (tag.value.size() > 1 && (tag.value[0] == '"' || tag.value[0] == '\''))
        tag.value = tag.value.substr(1, tag.value.size() - 2);
    // "i" and "sprite" are recognised but change nothing in `Apply`, so they vanish from the text.
    // Tags not named here are shown as they were typed.
    static constexpr std::string_view known[] = {"b",    "i",   "u",      "br",   "nobr",  "color",
                                                 "size", "pos", "indent", "link", "sprite"};
    if (std::ranges::find(known, tag.name) == std::end(known)) return {};
    return tag;
}

static std::optional<int> RowAt(std::u32string_view text) {
    if (text.size() < 2 || text[0] != U'^' || text[1] < U'0' || text[1] > U'9') return {};
    return int(text[1] - U'0');
}

static float NumberFrom(const std::string& text, float otherwise) {
    // `from_chars` refuses a leading plus, so it is skipped. Whatever follows the number is
    // ignored: "40px" gives 40. Without a number the other value remains, and so it does for
    // "inf".
    const char* begin = text.c_str() + (text.starts_with('+') ? 1 : 0);
    float value = otherwise;
    std::from_chars(begin, text.c_str() + text.size(), value);
    return std::isfinite(value) ? value : otherwise;
}

/// "35%" of the width, or units.
static float Place(const std::string& value, float width) {
    // "35%" of a width of 400 is 140; where no width is set, every percentage is 0.
    return value.ends_with('%') ? NumberFrom(value, 0) / 100 * width : NumberFrom(value, 0);
}

std::string WithoutTags(std::string_view words) {
    std::u32string text = Characters(words), plain;
    for (size_t i = 0; i < text.size();) {
        std::u32string_view rest = std::u32string_view(text).substr(i);
        if (auto tag = TagAt(rest)) {
            if (tag->name == "br") plain += U'\n';
            i += tag->length;
        } else if (RowAt(rest)) {
            i += 2;
        } else {
            plain += text[i++];
        }
    }
    return Utf8(plain);
}

std::string TagsAsWords(std::string_view words) {
    std::string shown;
    for (char each : words) {
        shown += each;
        // "<b>" becomes "<<i>b>": the first bracket now begins the unknown tag "<i" and is shown,
        // then "<i>" vanishes and "b>" follows. Likewise "^1" becomes "^<i>1". Going byte by byte
        // is enough, as neither character occurs inside a longer UTF-8 sequence.
        if (each == '<' || each == '^') shown += "<i>";  // changes nothing, but no tag or code goes on behind it
    }
    return shown;
}

// ---- setting

namespace {

constexpr float greatestSize = 5000;  // units; a name that somebody typed may hold any tag

/// Reads the words once and sets letter after letter; a line that grows too wide is broken at its last blank.
class Setter {
public:
    Setter(std::string_view words, const TextStyle& style) : style(style), text(Characters(words)), size(style.size) {}

    TextLayout Set() {
        BeginLine();
        for (size_t i = 0; i < text.size();) {
            std::u32string_view rest = std::u32string_view(text).substr(i);
            // Counts the letters set so far, blanks included, tags and codes not. Wrapping doesn't
            // change that number.
            if (style.greatestLength && int(layout.letters.size()) >= style.greatestLength) break;
            if (style.rich) {
                if (auto tag = TagAt(rest)) {
                    Apply(*tag);
                    i += tag->length;
                    continue;
                }
                if (auto chosen = RowAt(rest)) {
                    // 7 to 9 have no row and lead back to the text's own colour. A code also ends
                    // the colour of a tag before it.
                    row = *chosen < int(std::size(colourRows)) ? *chosen : ownColour;
                    colour.reset();
                    i += 2;
                    continue;
                }
            }
            if (text[i] == U'\n') EndLine(), BeginLine();
            else if (text[i] != U'\r') Put(text[i]);
            i++;
        }
        // Runs for empty words too, so there is at least one line, with the height of the current
        // size.
        EndLine();
        Place();
        // Gives the layout away, so a setter can be used once.
        return std::move(layout);
    }

private:
    void BeginLine() {
        lineBegin = layout.letters.size();
        // Zero is never beyond `lineBegin`, so it means that the line has no place to break yet.
        breakAfter = 0;
        x = indent;
    }

    void Put(char32_t letter) {
        if (letter == U'\t') letter = U' ';
        if (letter == U'_') PartUnderscores();
        float advance = Font::Advance(letter, bold) * size + style.letterSpacing;
        bool blank = letter == U' ';
        // The spacing behind the last letter doesn't count: at x = 95 a letter of 7 with spacing 2
        // still fits a width of 100. Blanks may hang over the edge, and a word with no break
        // before it runs on beyond the width.
        if (style.width > 0 && !blank && x + advance - style.letterSpacing > style.width + 0.01f &&
            breakAfter > lineBegin)
            Wrap();
        auto& to = layout.letters.emplace_back();
        to = {letter, {x, 0}, size, advance, bold, 0, link, Own(), Own()};
        // A tag's colour goes before a row's. Rows take the alpha of the text, so they fade with
        // it.
        if (!colour && row != ownColour) {
            to.upper = colourRows[row].upper.WithAlpha(style.colour.a);
            to.lower = colourRows[row].lower.WithAlpha(style.colour.a);
        }
        if (underline) underlined.push_back(layout.letters.size() - 1);
        x += advance;
        // A hyphen stays on the old line. Between "nobr" tags no place is noted, so an earlier one
        // holds and the group moves as a whole.
        if (!together && (blank || letter == U'-')) breakAfter = layout.letters.size();
    }

    /// They stand for letters, and would otherwise melt into one line that can't be counted.
    void PartUnderscores() {
        if (layout.letters.size() == lineBegin || layout.letters.back().letter != U'_') return;
        float gap = 0.16f * size;
        // Both the letter and x grow, so the boxes still touch. At size 50 the gap is 8 units.
        layout.letters.back().advance += gap;
        x += gap;
    }

    // Alphas are multiplied: a half in the tag and a half in the text give a quarter.
    Colour Own() const { return colour ? colour->WithAlpha(colour->a * style.colour.a) : style.colour; }

    /// What stands behind the last blank goes to a new line.
    void Wrap() {
        size_t moved = breakAfter;
        // The letters are taken out and put back in the same order, so the indices in `underlined`
        // stay right.
        std::vector<TextLayout::Letter> rest(layout.letters.begin() + moved, layout.letters.end());
        layout.letters.resize(moved);
        // The blank at which the line is broken takes no room.
        float end = indent;
        for (size_t i = lineBegin; i < moved; i++) {
            if (layout.letters[i].letter != U' ') end = layout.letters[i].at.x + layout.letters[i].advance;
        }
        // `EndLine` takes the line's width from x, so x has to go back to the end of the last
        // visible letter first.
        x = end;
        EndLine();
        BeginLine();
        for (auto& letter : rest) {
            // The rest starts at the indent, its letters as far apart as before. Their line number
            // follows when that line ends.
            letter.at.x = x;
            x += letter.advance;
            layout.letters.push_back(letter);
        }
    }

    void EndLine() {
        float greatest = 0;
        // The largest letter decides the height of the line; an empty line takes the current size.
        for (size_t i = lineBegin; i < layout.letters.size(); i++) {
            layout.letters[i].line = int(layout.lines.size());
            greatest = std::max(greatest, layout.letters[i].size);
        }
        if (greatest == 0) greatest = size;
        bool any = layout.letters.size() > lineBegin;
        // x includes the spacing behind the last letter, which would push centred and
        // right-aligned lines to the left.
        float width = any ? x - style.letterSpacing : 0;
        layout.lines.push_back({0, std::max(0.0f, width), 0, greatest * Font::lineHeight});
    }

    void Apply(const Tag& tag) {
        // Opening puts the present value aside and closing brings it back: after
        // "<size=40>a<size=20>b</size>" the size is 40 again. A closing tag too many does nothing.
        auto nested = [&](auto& stack, auto& now, auto value) {
            if (!tag.closes) stack.push_back(now), now = value;
            else if (!stack.empty()) now = stack.back(), stack.pop_back();
        };
        // Bold, underline and "nobr" are mere switches: the first closing tag ends them, however
        // many were opened. A text that is bold by its style stays bold.
        if (tag.name == "b") bold = !tag.closes || style.bold;
        if (tag.name == "u") underline = !tag.closes;
        if (tag.name == "nobr") together = !tag.closes;
        if (tag.name == "br") EndLine(), BeginLine();
        // An unreadable colour is put on the stack as none, so its closing tag still finds its
        // partner.
        if (tag.name == "color") nested(colours, colour, tag.closes ? colour : ColourFrom(tag.value));
        if (tag.name == "size") {
            bool relative = tag.value.starts_with('+') || tag.value.starts_with('-');
            // With a sign the number is added to the present size: "+10" at 32 gives 42. The
            // result stays between 1 and `greatestSize`.
            nested(sizes, size, std::clamp(NumberFrom(tag.value, 0) + (relative ? size : 0), 1.0f, greatestSize));
        }
        if (tag.name == "pos" && !tag.closes) x = ::Place(tag.value, style.width);
        if (tag.name == "indent") {
            // Holds for the following lines too, through `BeginLine`. On the present one it only
            // moves x forwards, never back over letters already set.
            indent = tag.closes ? 0 : ::Place(tag.value, style.width);
            if (!tag.closes) x = std::max(x, indent);
        }
        if (tag.name == "link") {
            // Letters carry the index of their link, -1 for none, so the same id may occur twice
            // as two links.
            link = tag.closes ? -1 : int(layout.links.size());
            if (!tag.closes) layout.links.push_back(tag.value);
        }
    }

    /// Moves the lines to where the text is held.
    void Place() {
        float height = 0;
        for (auto& line : layout.lines) {
            layout.size.x = std::max(layout.size.x, line.width);
            // Line spacing lies between lines, not below the last.
            height += line.height + (&line == &layout.lines.back() ? 0 : style.lineSpacing);
        }
        layout.size.y = height;
        // The origin is the point the text is held at, with y up. A centred line of 80 begins at
        // -40, and a height of 100 in the middle has its top at 50.
        float side = style.align == Align::Left ? 0 : style.align == Align::Centre ? 0.5f : 1;
        float top = style.alignUp == AlignUp::Top ? 0 : style.alignUp == AlignUp::Middle ? height / 2 : height;
        for (auto& line : layout.lines) {
            line.left = -line.width * side;
            line.top = top;
            top -= line.height + style.lineSpacing;
        }
        for (auto& letter : layout.letters) {
            auto& line = layout.lines[letter.line];
            // Until here x counted from the line's start. Every letter of a line gets the same y,
            // so different sizes stand on one baseline.
            letter.at = {line.left + letter.at.x, line.top - line.height * (Font::above / Font::lineHeight)};
        }
        for (size_t index : underlined) {
            auto& letter = layout.letters[index];
            // At size 50 the bar lies 7 units below the baseline and is 3 thick.
            Rect place{letter.at.x, letter.at.y - 0.14f * letter.size, letter.advance, 0.06f * letter.size};
            auto* last = layout.underlines.empty() ? nullptr : &layout.underlines.back();
            // Neighbours become one bar if height and colour agree and they touch within a
            // hundredth of the size. Another letter size lies at another height and begins a new
            // one.
            if (last && last->place.bottom == place.bottom &&
                std::abs(last->place.Right() - place.left) < 0.01f * letter.size && last->colour == letter.lower) {
                last->place.width += place.width;
            } else {
                layout.underlines.push_back({place, letter.lower});
            }
        }
    }

    // Must stand before `bold`, which is initialised from it. It only refers to the caller's
    // style, which has to last until `Set` is done.
    const TextStyle& style;
    std::u32string text;
    TextLayout layout;
    std::vector<size_t> underlined;
    size_t lineBegin = 0, breakAfter = 0;
    float x = 0, indent = 0, size;
    bool bold = style.bold, underline = false, together = false;
    int row = ownColour, link = -1;
    std::optional<Colour> colour;
    std::vector<std::optional<Colour>> colours;
    std::vector<float> sizes;
};

}  // namespace

TextLayout LayOut(std::string_view words, const TextStyle& style) { return Setter(words, style).Set(); }

Rect TextLayout::Bounds() const {
    if (lines.empty()) return {};
    // Starting from 0 keeps the held point within the width, whatever the alignment.
    float left = 0, right = 0;
    for (auto& line : lines) left = std::min(left, line.left), right = std::max(right, line.left + line.width);
    return {left, lines.front().top - size.y, right - left, size.y};
}

Rect TextLayout::Box(int index) const {
    // An index outside the letters gives an empty box.
    if (index < 0 || index >= int(letters.size())) return {};
    auto& letter = letters[index];
    auto& line = lines[letter.line];
    return {letter.at.x, line.top - line.height, letter.advance, line.height};
}
