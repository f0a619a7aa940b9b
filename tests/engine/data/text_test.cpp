/*
 * Checks splitting, filling, letter case, sorting, tables and digests on short texts. Texts are
 * UTF-8, so lengths and changes of case are tested with umlauts and Cyrillic letters, whose bytes
 * outnumber their characters. Of the two table readers, TextTable is lenient and hands out
 * fallbacks, while ReadRows fills structs and throws on bad data.
 */
#include "engine/data/digest.h"
#include "engine/data/table.h"
#include "engine/data/text.h"

#include <algorithm>
#include <doctest/doctest.h>

using Texts = std::vector<std::string>;

TEST_CASE("parts of a text") {
    CHECK(Split("a;;b;", ';') == Texts{"a", "", "b", ""});
    CHECK(Split("a;;b;", ';', EmptyParts::Drop) == Texts{"a", "b"});
    CHECK(Split("", ',') == Texts{""});
    // Both "\r\n" and "\n\r" count as one line end, and the last one doesn't open another line.
    CHECK(Lines("a\r\nb\n\rc\n") == Texts{"a", "b", "c"});
    CHECK(Join({"a", "b", "c"}, ", ") == "a, b, c");
    CHECK(Trim(" \t a b\r\n") == "a b");
    CHECK(Replace("aXbXX", "X", "--") == "a--b----");

    CHECK(RemoveTags("<b>1 < 2</b> <color=red>x") == "1  x");  // the shortest match from the first "<"
    CHECK(RemoveTags("a <b\n> c") == "a <b\n> c");
    CHECK(RemoveTags("a<i>b", "  ") == "a  b");
    CHECK(SplitAtBrackets("So[nn]e") == Texts{"So", "[nn]", "e"});
    // A bracket that is never closed stays in the plain text.
    CHECK(SplitAtBrackets("[B][äu] [m") == Texts{"[B]", "[äu]", " [m"});

    CHECK(Fill("{1}, {0}! {2} {x} {", {"A", "B"}) == "B, A! {2} {x} {");
    CHECK(Fill("{0}", {"{1}", "no"}) == "{1}");  // values are not filled themselves
}

TEST_CASE("characters are letters, not bytes") {
    CHECK(Length("Bäume") == 5);
    // The byte order mark is dropped, and "a" with its separate diaeresis becomes one letter.
    CHECK(Length(Composed("\uFEFFBa\u0308ume")) == 5);
    CHECK(Utf8(Characters("Їжак ß 🦊")) == "Їжак ß 🦊");
    CHECK(Length("a\xC3") == 2);  // a broken end counts, and does no harm

    // The ß stays, as its usual capital form would be two letters.
    CHECK(UpperCase("größe її") == "GRÖßE ЇЇ");
    CHECK(LowerCase("ÄPFEL ЇЖАК") == "äpfel їжак");
    CHECK(FirstUpper("äpfel") == "Äpfel");
    CHECK(FirstLower("ÄPFEL") == "äPFEL");
    CHECK(TitleCase("anna-lena ÖZIL mcKay") == "Anna-Lena ÖZIL Mckay");
    CHECK(EqualIgnoringCase("Straße_OUT", "straße_out"));
}

TEST_CASE("words in the order of a dictionary") {
    Texts words = {"Zug", "Äpfel", "apfel", "Masse", "Maße", "Ofen", "öde", "Affe"};
    // Umlauts sort like their base letters: "öde" comes before "Ofen" because d comes before f.
    std::stable_sort(words.begin(), words.end(), AlphabetLess);
    CHECK(words == Texts{"Affe", "Äpfel", "apfel", "Masse", "Maße", "öde", "Ofen", "Zug"});
}

TEST_CASE("a table of items and levels") {
    // Names in the header lose their blanks and empty lines are skipped. Cells keep their blanks,
    // which only the reading of a number ignores.
    auto table = TextTable::Semicolons(" name;level;parts;speed \r\n\r\nHund; 3 ;a,b;1,5\nKatze;x\r\n");
    REQUIRE(table.RowCount() == 2);
    CHECK(table.Columns() == Texts{"name", "level", "parts", "speed"});
    CHECK(table.Int(0, "level") == 3);
    CHECK(table.Text(0, "level") == " 3 ");
    CHECK(table.List(0, "parts") == Texts{"a", "b"});
    // "x" is no number, so the fallback 1 is returned.
    CHECK(table.Int(1, "level", 1) == 1);
    CHECK(table.List(1, "parts") == Texts{""});
    CHECK(SortedNumbers("7;\n1.2;x;3,5;") == std::vector<float>{1.2f, 3.5f, 7});
}

TEST_CASE("word data is read whole or not at all") {
    struct Word {
        std::string word = "none";
        int level = 5;
    };
    auto read = [](const char* text) {
        std::string result;
        for (auto& row : ReadRows<Word>(text, {{"Phänomene", &Word::word}, {"level", &Word::level}}))
            result += row.word + "=" + std::to_string(row.level) + " ";
        return result;
    };
    // Columns are found by name in whatever order, and "other" is ignored. An empty level cell
    // gives 0, but a row that ends early keeps the struct's default, so "7" yields "none=7".
    CHECK(read("level;;Phänomene;other\r\n 2 ;x; Hund;y\n\n;;Katze\r\n7") == " Hund=2 Katze=0 none=7 ");
    CHECK(read("level; Phänomene\n1;a") == "none=1 ");  // names match exactly, blanks included
    // A bad number, a column named twice, no text at all, and a header of blanks are refused.
    for (const char* text : {"level\n1\n2x", "level;level\n1;2", "", " ; \n1;2"}) {
        CAPTURE(text);
        CHECK_THROWS_AS(read(text), TableError);
    }
}

TEST_CASE("digests and encodings agree with the published examples") {
    CHECK(Sha256Hex("abc") == "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    CHECK(Md5Hex("message digest") == "f96b697d7cb7938d525a2f31aaf161d0");
    // The message comes first, the key second.
    CHECK(Hex(HmacSha256("what do ya want for nothing?", "Jefe")) ==
          "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
    struct {
        std::string bytes, text;
    } cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\0\xFF", 2), "AP8="},
    };
    for (auto& c : cases) CHECK(Base64(c.bytes) == c.text);
}
