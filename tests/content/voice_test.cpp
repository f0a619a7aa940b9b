/*
 * Checks spoken clips from the text in a voice file down to the samples: when words begin, how
 * loud they are, which lines are spoken again, and how recordings with their marks replace the
 * synthesiser. Each case sets up its own Workplace with the speakers below, runs Make, and
 * compares the samples, the text files with marks or the faults. Where a case runs Make several
 * times, the order of writing and making is what is tested.
 */
#include "speech.h"
#include "workplace.h"

#include <algorithm>

namespace {

// The opening brace must stay the very first character, because a later case inserts another key
// right behind it.
const char* speakers = R"({ "languages": { "de": "de", "en": "en-us" },
    "speakers": { "high": { "pitch": 220, "size": 0.9 }, "low": { "pitch": 100, "pace": 120, "size": 1.1 } } })";

/// The loudest sample between two seconds.
float LoudestIn(const std::vector<float>& samples, double from, double to) {
    // A stretch without samples gives 0, so a check for silence also holds beyond the end of a
    // clip. `from` must not be negative, as it becomes a size_t.
    float peak = 0;
    for (size_t i = size_t(from * speechRate); i < std::min(samples.size(), size_t(to * speechRate)); ++i)
        peak = std::max(peak, std::abs(samples[i]));
    return peak;
}

// strtod moves `at` behind the number it read, and the step of the loop then passes over one ';'.
// "0.7;1.2" gives 0.7 and 1.2. The text must hold nothing but such numbers and separators, since
// strtod doesn't move on at other signs.
std::vector<double> Marks(const std::string& text) {
    std::vector<double> marks;
    for (const char* at = text.c_str(); *at; at += *at == ';')
        marks.push_back(std::strtod(at, const_cast<char**>(&at)));
    return marks;
}

}  // namespace

TEST_CASE("words begin exactly at their marks, whoever speaks, and after the silence that leads up to a second") {
    Workplace place;
    place.Write("voices.json", speakers);
    // Both languages have three plain bars, and so three marks. |+1| and |7.5| set a pause and a
    // time and add no mark, and [low] changes the speaker in the middle of the line.
    place.Write("tx/a.voice", "speaker: high\n"
                              "de: |Hallo! | Schön, |+1| dass du [low] da bist. |7.5| Los! |\n"
                              "en: Hello!\n    | Tap {Riese}. ||\n");
    REQUIRE(place.Make().faults == std::vector<std::string>());
    for (std::string name : {"tx/a_de", "tx/a_en"}) {
        CAPTURE(name);
        auto samples = place.Heard(name + ".ogg");
        auto marks = Marks(place.Made(name + ".txt"));
        REQUIRE(marks.size() == 3);
        CHECK(marks[0] >= 0.1);
        for (double mark : marks) {
            // The stretch stops 3 ms short of the mark, so a word may begin that little bit early.
            CHECK(LoudestIn(samples, mark - 0.03, mark - 0.003) < 0.01f);
            // Both lines end in a bar, so no words follow the last mark and nothing needs to sound
            // there.
            if (mark < marks.back()) CHECK(LoudestIn(samples, mark, mark + 0.1) > 0.05f);
        }
        CHECK(marks.back() + 0.2 < double(samples.size()) / speechRate);  // heard, not only told after the end
    }
    auto german = place.Heard("tx/a_de.ogg");
    // The words before |7.5| are over by 6 seconds. "Los!" has to wait for its time instead of
    // following at once.
    CHECK(LoudestIn(german, 6, 7.49) < 0.01f);
    CHECK(LoudestIn(german, 7.5, 7.6) > 0.05f);
}

TEST_CASE("everybody is equally loud and nothing is cut off at the top") {
    Workplace place;
    place.Write("voices.json", speakers);
    // Both speakers say the same German sentence, so a difference in loudness could only come from
    // the voice.
    place.Write("tx/a.voices", "speaker: high\nname;de;en\n1;Der Bär sucht seinen blauen Hut.;One\n"
                               "speaker: low\n2;Der Bär sucht seinen blauen Hut.;Two\n");
    REQUIRE(place.Make().faults == std::vector<std::string>());
    for (const char* name : {"tx/1_de.ogg", "tx/2_de.ogg", "tx/1_en.ogg", "tx/2_en.ogg"}) {
        CAPTURE(name);
        auto samples = place.Heard(name);
        // The epsilon is relative: 0.05 of about 21 lets the loudness be roughly 1 off.
        CHECK(Loudness(samples, speechRate) == doctest::Approx(-20).epsilon(0.05));
        CHECK(Peak(samples) < -0.5);
    }
}

TEST_CASE("a word sounds as the table says, and a word alone holds its long vowels") {
    Workplace place;
    // The inserted text ends in a comma, which keeps the JSON valid in front of "languages".
    place.Write("voices.json", std::string(speakers).insert(1, R"("sounds": { "de": { "psst": "ps:t" } },)"));
    // Each word has a twin that spells out what should be heard, as sounds in [[ ]] or with the
    // colon moved into the braces. Clips of equal length, within 0.05 seconds, pass as the same.
    place.Write("tx/a.voices", "speaker: low\nname;en;de\n"
                               "quiet;;Psst, sei still!\nquiet as meant;;[[ps:t]], sei still!\n"
                               "fly;;Fliege\nfly as meant;;[[fl'i::g@]]\n"
                               "colon;{Riese}: yes.\ncolon as meant;{Riese:} yes.\n");
    REQUIRE(place.Make().faults == std::vector<std::string>());
    auto length = [&](const std::string& name) {
        return double(place.Heard("tx/" + name + ".ogg").size()) / speechRate;
    };
    CHECK(std::abs(length("quiet_de") - length("quiet as meant_de")) < 0.05);
    CHECK(std::abs(length("fly_de") - length("fly as meant_de")) < 0.05);
    CHECK(std::abs(length("colon_en") - length("colon as meant_en")) < 0.05);
}

TEST_CASE("only the line that changed is spoken again, and a recording takes the place of its clip") {
    Workplace place;
    place.Write("voices.json", speakers);
    place.Write("tx/words/a.voices", "speaker: high\nname;*;en\nitem_hut;Hut;\nzahl;;one\n");
    place.Write("tx/long.voice", "speaker: low\nde: Ja! | Gut.\nen: Yes! | Good.\n");
    // The clips are item_hut, zahl_en, long_de and long_en. An empty cell makes none, and the
    // column "*" makes one without a language in its name.
    CHECK(place.Make().made == 5);  // the table of texts among them
    CHECK(place.Has("tx/words/item_hut.ogg"));
    CHECK(place.Has("tx/words/zahl_en.ogg"));

    // The English clip plays the part of a German recording. Its bytes differ from the spoken
    // German, so the comparison further down shows which of the two was kept.
    std::string recorded = place.Made("tx/long_en.ogg");
    place.Write("tx/long_de.ogg", recorded);
    place.Write("tx/words/a.voices", "speaker: high\nname;*;en\nitem_hut;Haus;\nzahl;;one\n");
    Report report = place.Make();
    REQUIRE(report.faults.size() == 1);
    // The marks that came with the spoken clip don't count for a recording, which must bring its
    // own. "Ja! | Gut." has one bar, hence 1 mark.
    CHECK(report.faults[0].find("long.voice:2: long_de.ogg is recorded, but long_de.txt with its 1 marks is missing") !=
          std::string::npos);

    place.Write("tx/long_de.txt", "0.7");
    report = place.Make();
    CHECK(report.faults == std::vector<std::string>());
    CHECK(place.Made("tx/long_de.ogg") == recorded);
    CHECK(place.Made("tx/long_de.txt") == "0.7");
    // Nothing was written since the last Make, so this one finds its results still valid.
    CHECK(place.Make().kept == 6);
}

// A comma as decimal sign, a last ';' and a line break are all accepted, but a negative time is no
// mark: "-0.7;1.2" counts as 1. A language without a line of its own is still held to the number
// of marks, and its fault names no line.
TEST_CASE("a recording has as many marks as its words, in whatever language") {
    const struct {
        const char *clip, *timing, *message;
    } cases[] = {
        {"long_de", "1.2; 0,7;\n", ""},
        {"long_de", "0.7", "long.voice:2: long_de.txt has 1 marks, but the words have 2"},
        {"long_en", "0.7;1.2;1.9", "long.voice:3: long_en.txt has 3 marks, but the words have 2"},
        {"long_fi", "-0.7;1.2", "long.voice: long_fi.txt has 1 marks, but the words have 2"},
        {"hat_de", "0.7", "short.voices:3: hat_de.txt has 1 marks, but the words have 0"},
    };
    for (auto& c : cases) {
        CAPTURE(&c - cases);
        Workplace place;
        place.Write("voices.json", speakers);
        place.Write("tx/long.voice", "speaker: low\nde: Ja! | Gut. |\nen: Yes! | Good. |\n");
        place.Write("tx/short.voices", "speaker: low\nname;de\nhat;Hut\n");
        // This first Make is there to yield hat_de.ogg, which then serves as the recording in
        // every case, whatever its words.
        place.Make();
        place.Write(fmt::format("tx/{}.ogg", c.clip), place.Made("tx/hat_de.ogg"));
        place.Write(fmt::format("tx/{}.txt", c.clip), c.timing);
        Report report = place.Make();
        // An empty message stands for a case that must pass without a fault.
        REQUIRE(report.faults.size() == (*c.message ? 1 : 0));
        if (*c.message) CHECK(report.faults[0].ends_with(c.message));
    }
}

TEST_CASE("marks without their recording don't take the place of the spoken ones") {
    Workplace place;
    place.Write("voices.json", speakers);
    place.Write("tx/a.voice", "speaker: low\nde: Ja! | Gut. |\n");
    // One mark for two bars would be a fault too, but the missing recording is the one that gets
    // reported.
    place.Write("tx/a_de.txt", "0.7");
    Report report = place.Make();
    REQUIRE(report.faults.size() == 1);
    CHECK(report.faults[0].ends_with("a.voice:2: a_de.txt is there, but a_de.ogg is missing"));
}

TEST_CASE("a fault in a voice names its line") {
    const struct {
        const char *text, *message;
    } cases[] = {
        {"speaker: nobody\n\nde: Ja", ":3: \"nobody\" isn't in voices.json"},
        {"speaker: low\nde: Ja [he] nein", ":2: \"he\" isn't in voices.json"},
        {"speaker: low\nde: Ja\nen: Tap {Riese", ":3: '{' without its '}'"},
        {"speaker: low\n// x\nde: Das hier dauert aber lange. |1| Ja", ":3: the words before |1| last"},
        {"speaker: low\nfi: Joo", ":2: nobody speaks \"fi\""},
        {"speaker: low\nHallo", ":2: begins neither"},
        {"speaker: low\nde: Pst, leise!", ":2: \"Pst\" would be spelled"},
        {"speaker: low\nde: Ja. | Gut. |\nen: Yes. | Good.", ":3: 1 marks here, but 2 in the language before"},
    };
    // Blank lines and comments count as lines here too. |1| fails because the sentence before it
    // takes longer than a second, and "Pst" because this voices.json has no sounds for it.
    for (auto& c : cases) {
        CAPTURE(c.text);
        Workplace place;
        place.Write("voices.json", speakers);
        place.Write("tx/a.voice", c.text);
        Report report = place.Make();
        REQUIRE(report.faults.size() == 1);
        CHECK(report.faults[0].find(std::string("a.voice") + c.message) != std::string::npos);
    }
}

TEST_CASE("sounds whose bracket stays open are read as words") {
    Workplace place;
    place.Write("voices.json", speakers);
    // Without "]]" nothing is taken as sounds, and the text comes back unchanged.
    CHECK(Speakers(place.options.source / "voices.json").Pronounced("Ja [[oh", "de") == "Ja [[oh");
}
