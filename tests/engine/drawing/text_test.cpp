/*
 * Checks how words become letters with places: which parts of a text are tags or codes, where
 * lines break, and where boxes lie for each alignment. Much of it calls LayOut alone and compares
 * widths with those of plain words, so it doesn't depend on the exact measures of the font. The
 * tests with a scene also draw the text and hold the covered pixels against the measured boxes.
 * The last one compares single letters with and without an outline.
 */
#include "engine/drawing/font.h"
#include "engine/drawing/text.h"
#include "picture_test.h"

TEST_CASE("tags and codes take no place, and say how the words look") {
    TextStyle style{.size = 100, .align = Align::Left};
    // Holds the style by reference, at size 100, so the sizes in tags are easy to compare: 50
    // gives half the width of an a, and +100 makes it 200, twice the width.
    auto width = [&](const char* words) { return LayOut(words, style).size.x; };
    float a = width("a"), blank = width(" ");
    CHECK(a > 40);
    CHECK(blank > 15);
    // The width is that of the longest line, so a break between two letters leaves it at one.
    // Blanks count at both ends. What isn't a complete tag or code is set as it is written, like
    // an open bracket or a lone ^.
    struct {
        const char* words;
        float width;
        const char* plain;
    } cases[] = {
        {"<color=#FF0000>a</color>", a, "a"},
        {"<color=\"red\">a", a, "a"},
        {"^2a", a, "a"},
        {"<size= 50>a</size>", a / 2, "a"},
        {"<size=+100>a</size>", 2 * a, "a"},
        {"  a ", a + 3 * blank, "  a "},
        {"a<br>a", a, "a\na"},
        {"<link=help>a</link>", a, "a"},
        {"<a", width("<") + a, "<a"},
        {"^", width("^"), "^"},
        {"ä", width("ä"), "ä"},
    };
    for (auto& c : cases) {
        CAPTURE(c.words);
        CHECK(width(c.words) == doctest::Approx(c.width).epsilon(0.001));
        CHECK(WithoutTags(c.words) == c.plain);
        // The way back: once its tags are turned into words, a text comes out of WithoutTags just
        // as it was typed.
        CHECK(WithoutTags(TagsAsWords(c.words)) == c.words);
    }
    // Each of these letters takes several bytes, and one that had no width would be caught here.
    for (const char* letters : {"ÄÖÜäöüß", "ЇїЄєІіҐґ", "åÅéž", "−–„“×·"}) {
        for (auto& letter : LayOut(letters, style).letters) CHECK(letter.advance > 10);
    }

    TextLayout coloured = LayOut("<b>1</b>^1<color=#00FF0080>2</color>3", style);
    CHECK(coloured.letters[0].bold);
    CHECK(coloured.letters[1].upper == Colour::Bytes(0, 255, 0, 128));
    CHECK(coloured.letters[2].lower.b > 0.8f);  // the tens are blue
    style.rich = false;
    // In a style that isn't rich nothing is read as a tag, so all five characters are letters.
    CHECK(LayOut("<b>^1", style).letters.size() == 5);
}

TEST_CASE("whatever somebody types can be set and drawn") {
    PictureTest scene(R"({ "name": "words", "Text": {} })");
    auto& text = scene.Find<Text>("words");
    // Numbers that are infinite, no number, negative or near the limit of a float, and a character
    // that breaks off after the first of its two bytes.
    for (std::string words : {"<size=inf>a", "<size=1e38>a<size=+1e38>b", "<size=nan><u>a", "<pos=inf>a",
                              "<indent=-1e38%>a", "a\xC3<", "<size=-5>a"}) {
        CAPTURE(words);
        text.Words(words);
        // One look at the sum is enough: if either part is infinite or no number, the sum isn't
        // finite.
        CHECK(std::isfinite(text.Measure().x + text.Measure().y));
        scene.Look();
    }
    // Line ends take no index, so box 0 belongs to the a behind 40,000 of them. The text hangs
    // down from 0, and the bottom of its last line is therefore minus its whole height.
    TextLayout many = LayOut(std::string(40'000, '\n') + "a", {.alignUp = AlignUp::Top});
    CHECK(many.Box(0).bottom == doctest::Approx(-many.size.y));
}

TEST_CASE("words wrap at their last blank and stand where they are held") {
    TextStyle style{.size = 20, .align = Align::Left, .alignUp = AlignUp::Top};
    float width = LayOut("eins zwei", style).size.x;
    // One unit of room to spare, so that rounding doesn't break the line too early.
    style.width = width + 1;
    TextLayout two = LayOut("eins zwei drei", style);
    REQUIRE(two.lines.size() == 2);
    // The blank at which the line was broken doesn't count towards its width. Each line is 25 high
    // at size 20, so two make 50 and the second begins at -25.
    CHECK(two.lines[0].width == doctest::Approx(width));
    CHECK(two.size.y == doctest::Approx(50));
    CHECK(two.Box(0).left == 0);
    CHECK(two.Box(10).left == 0);  // "drei" begins a line
    CHECK(two.Box(10).Top() == doctest::Approx(-25));
    // The two words in nobr stay together and move down as one, which leaves "eins" alone in the
    // first line. A word without a blank isn't broken at all, even where it is too wide.
    CHECK(LayOut("eins <nobr>zwei drei</nobr>", style).lines[0].width < width);
    CHECK(LayOut("einszweidreivier", style).lines.size() == 1);

    style.width = 0;
    style.align = Align::Right;
    style.alignUp = AlignUp::Bottom;
    Rect bounds = LayOut("ab\nc", style).Bounds();
    CHECK(bounds.Right() == doctest::Approx(0));
    CHECK(bounds.bottom == doctest::Approx(0));
    // The longest line has two letters and grows by 10 once: the spacing lies between letters and
    // isn't added behind the last.
    style.letterSpacing = 10;
    CHECK(LayOut("ab\nc", style).size.x == doctest::Approx(bounds.width + 10));
}

TEST_CASE("a text shows every change at once, where its letters are measured") {
    PictureTest scene(R"({ "name": "it", "at": [100, 50], "Text": { "text": "H", "size": 100, "align": "Left" } })");
    auto& text = scene.Find<Text>("it");
    // Boxes are measured from the place of the text, so its position is added to compare them with
    // the screen. That holds while the text has a scale of 1; after the change of scale below just
    // the width is used.
    auto boxOf = [&](int index) {
        Rect box = text.CharacterBox(index);
        return Rect{box.left + 100, box.bottom + 50, box.width, box.height};
    };
    scene.Look();
    Rect covered = scene.Covered(), box = boxOf(0);
    CHECK(covered.left >= box.left);
    CHECK(covered.Right() <= box.Right());
    CHECK(covered.height == doctest::Approx(71).epsilon(0.03));      // capitals
    CHECK(covered.Centre().y == doctest::Approx(50).epsilon(0.03));  // stand in the middle
    // Four pixels in from the left edge lies within the upright stroke of the H.
    CHECK(scene.At(covered.left + 4, 50) == "FFFFFF");

    text.Words("   H");
    text.ColourOf(Colour::Bytes(255, 0, 0));
    scene.Look();
    // The blanks count as characters, so the H has index 3 now, and the first visible pixel may
    // not lie left of its box.
    CHECK(scene.Covered().left >= boxOf(3).left);
    CHECK(scene.At(scene.Covered().left + 4, 50) == "FF0000");
    text.object().Scale(0.5f);
    scene.Look();
    CHECK(scene.Covered().height == doctest::Approx(35.5).epsilon(0.05));
    text.object().Hide();
    // Measuring works on a hidden text and without a new look, and it is in the text's own units,
    // untouched by the scale.
    text.Words("HH");
    CHECK(text.Measure().x == doctest::Approx(2 * boxOf(0).width));
}

TEST_CASE("an outline is as wide on every side of a letter") {
    for (char32_t letter : {U'Z', U'g', U'ä'}) {
        const Font::Letter plain = Font::Drawn(letter, true, 60), outlined = Font::Drawn(letter, true, 60, 5);
        // Left and top are compared directly, right and bottom as the sum of start and size. The
        // tolerance comes to about one pixel.
        CHECK(plain.left - outlined.left == doctest::Approx(5).epsilon(0.2));
        CHECK(plain.top - outlined.top == doctest::Approx(5).epsilon(0.2));
        CHECK(outlined.left + outlined.width - plain.left - plain.width == doctest::Approx(5).epsilon(0.2));
        CHECK(outlined.top + outlined.height - plain.top - plain.height == doctest::Approx(5).epsilon(0.2));
    }
}
