#include "word_check.h"

#include <doctest/doctest.h>
#include <espeak-ng/speak_lib.h>

namespace {

const fs::path lists = CONTENT "/resourcestxs/txs/words";

WordCheck& Check() {
    static WordCheck check(CONTENT);
    return check;
}

/// Where the dictionaries are wrong, or know more than a child does.
std::set<std::string> Exceptions() {
    const struct {
        const char *fault, *words;
    } table[] = {
        // Right, but hunspell lacks them.
        {"unknown spelling", "Bällchen Dino Häschen Hummel Kännchen Lämmchen Mausefalle Minze Panda Pflänzchen "
                             "Purzelbaum Roller Tintenklecks Wiesenblume mitschwimmen quaken quakt"},
        // Compounds that a child knows, and no dictionary.
        {"is not in use", "Elefantenrüssel Frühstücksei Hundeknochen Nasenbär Tafelkreide"},
        // Bent forms that look like a noun, or like none.
        {"wrong case", "Bergen falte reife schneide teile zeichne"},
        // Used as nouns: that is what the last levels of the flow text ask for.
        {"wrong case", "Altes Aufräumen Einschlafen Glänzendes Gutes Leckeres Neues Schlimmes Schönes Spannendes Süßes "
                       "Üben Warmes Wichtiges"},
        // Hunspell takes it for a compound of "Telefon" and "Iren".
        {"sounds like Telefoniren", "telefonieren"},
        // What can't be counted is lengthened by its adjective, which has an entry of its own.
        {"is not known as golden", "Gold"},
        {"is not known as sandig", "Sand"},
        {"is not known as staubig", "Staub"},
        // The dictionary lacks this plural.
        {"is not known as Urlaube", "Urlaub"},
    };
    std::set<std::string> exceptions;
    for (auto& [fault, words] : table)
        for (auto& word : Split(words, ' ')) exceptions.insert(word + ": " + fault);
    return exceptions;
}

/// What is really heard in the clip of a word, sound by sound, as the synthesiser tells it while it speaks.
std::string HeardInClip(const std::string& word) {
    static const Speakers speakers(CONTENT "/voices.json");
    Line line(word, "orvela", "de", speakers);
    speakers.Sounds(word, "de");  // the synthesiser must be awake before it's told where to tell
    char* sounds = nullptr;
    size_t size = 0;
    FILE* told = open_memstream(&sounds, &size);
    espeak_SetPhonemeTrace(espeakPHONEMES_SHOW | ' ' << 8, told);
    Speak(line, speakers);
    espeak_SetPhonemeTrace(0, nullptr);
    fclose(told);
    std::string heard = sounds;
    free(sounds);
    return heard.substr(0, heard.find_last_not_of(" \n") + 1);
}

}  // namespace

TEST_CASE("every row of every word list is spelled right, has one answer, and is said as it is asked") {
    const std::set<std::string> exceptions = Exceptions();
    std::set<std::string> unneeded = exceptions;
    int checked = 0;
    for (auto& file : fs::directory_iterator(lists)) {
        std::string game = file.path().stem();
        for (auto& fault : Check().Faults(game, ReadFile(file))) {
            CHECK_MESSAGE(exceptions.contains(fault), game, ": ", fault);
            unneeded.erase(fault);
        }
        checked++;
    }
    CHECK(checked == 12);
    for (auto& exception : unneeded) FAIL_CHECK("no longer an exception: ", exception);
}

TEST_CASE("the clip of a word has each of its syllables once") {
    struct {
        std::string word, heard;
    } cases[] = {
        {"Lehrer", "l 'e:: R 3"},
        {"Kletterer", "k l 'E t @ R 3"},
        {"Geisterfahrer", "g 'aI s t 3 f ,A:: R 3"},
        {"Zuhörer", "ts 'u:: h ,Y:: R 3"},
        {"Telefonhörer", "t ,e:: l e:: f 'o:: n h ,Y:: R 3"},
        {"Klavierlehrer", "k l a v 'i:: r l ,e:: R 3"},
        {"Hurra!", "h U R 'A:"},
        {"Spiegel", "S p 'i:: g @ l"},
        {"Spiegelei", "S p 'i:: g @ l _| ,aI"},
        {"Handspiegel", "h 'a n tS p ,i:: g @ l"},
    };
    for (auto& c : cases) {
        CAPTURE(c.word);
        CHECK(HeardInClip(c.word) == c.heard);
    }
}

TEST_CASE("the word check finds what is put into a list") {
    struct {
        std::string game, rows, fault;
    } cases[] = {
        // game, added rows, fault
        {"m4g01", "Lied;1;ie;lied", "Lied: sounds like Lid"},
        {"m4g04", "Mond;4;kurz;einfach;o;Mo[nd];;item_mond;", "Mond: is said with o:"},
        {"m4g05", "1;W[a]l;[W]al;item_wal", "Wal: sounds like Wahl"},
        {"m4g05", "1;[w]iese;wies[e];item_wiese", "wiese: wrong case"},
        {"m4g08", "3;Ma[nn];Ma[nn];item_mann", "Mann: sounds like man"},
        {"m4g08", "1;So[n]e;So[n]e;item_sone", "Sone: unknown spelling"},
        {"m4g08", "3;Schne[ll];Schne[ll];item_schnell", "Schnell: wrong case"},
        {"m4g13", "Wir baden im [].;Fluß;1;1;m4g05;m4g05;item_fluss;item_fluss", "Fluß: unknown spelling"},
        {"m4g15", "1;Der hund bellt.;[Der Hund] bellt.;Der Hund bellt.;1", "Der Hund bellt.: shows hund"},
        {"m4g18", "Haustür;1;99;Haus,Tür;;;item_haustuer\nHandschuh;1;99;Hand,Schuh;;;item_handschuh",
         "Haustür: its runes also make Hausschuh"},
        {"m4g19", "lesen;1;;le;sen;Verb;item_lesen", "lesen: unknown prefix or suffix"},
        {"m4g07", "1;item_rad;Ra[d];Rä[d]er;item", "Rad: sounds like Rat"},
        {"m4g06", "2;1;item_haeute;H[äu]te;H[au]t;Häute", "Häute: sounds like heute"},
        {"m4g03", "Maler;item_maler;1;Mal(er);malen;99;0\nmerkt;item_merkt;1;merk(t);merken;99;4",
         "wordgroup 99: needs three families"},
    };
    for (auto& added : cases) {
        std::string columns = Split(ReadFile(lists / (added.game + ".csv")), '\n')[0];
        CAPTURE(added.fault);
        CHECK(Check().Faults(added.game, columns + "\n" + added.rows).contains(added.fault));
    }
}
