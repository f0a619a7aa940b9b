/*
 * Checks the word lists of the games against dictionaries, heard sounds and the texts of the
 * clips, and gathers each fault as a line of text. Faults looks up the rule of a game, clears what
 * the last list left behind, reads the rows and runs the rule over them. The rules share helpers
 * for words, sentences, clips, gaps and amounts, which all report through Require. What a list has
 * asked so far is remembered in the object, so lists are checked one after the other.
 */
#include "word_check.h"

#include <fmt/format.h>

#include <algorithm>
#include <regex>

namespace {

/// Spellings that can stand for the same sound.
const std::vector<std::vector<std::string>> rivalSpellings = {
    {"a", "ah", "aa"},
    {"e", "eh", "ee", "ä", "äh"},
    {"i", "ie", "ih", "ieh"},
    {"o", "oh", "oo"},
    {"u", "uh"},
    {"ö", "öh"},
    {"ü", "üh", "y"},
    {"ei", "ai", "eih"},
    {"eu", "äu"},
    {"b", "bb", "p", "pp"},
    {"d", "dd", "t", "tt", "dt", "th"},
    {"g", "gg", "k", "ck"},
    {"f", "ff", "v", "ph"},
    {"w", "v"},
    {"l", "ll", "hl"},
    {"m", "mm", "hm"},
    {"n", "nn", "hn"},
    {"r", "rr", "hr", "h", ""},
    {"s", "ss", "ß"},
    {"z", "tz", "ts"},
};

// The empty entry lets a word do without a prefix, and the same goes for the suffixes below.
const std::set<std::string> prefixes = {"",   "ab",  "an", "auf", "aus", "be",  "ein", "ent", "er",
                                        "ge", "mit", "um", "un",  "ver", "vor", "zer", "zu"};
const std::set<std::string> suffixes = {"", "en", "t", "st", "ig", "lich", "bar", "ung", "heit", "er", "chen"};

bool Matches(const std::string& text, const std::string& pattern) {
    return std::regex_match(text, std::regex(pattern));
}

/// Without the marks [ ], ( ) and { }.
std::string Plain(std::string marked) {
    std::erase_if(marked, [](char c) { return std::string_view("[](){}").find(c) != std::string_view::npos; });
    return marked;
}

// Turns "äu" into "au" too, since the ä in it is replaced. Capital umlauts stay as they are.
std::string WithoutUmlauts(const std::string& word) {
    return Replaced(Replaced(Replaced(word, "ä", "a"), "ö", "o"), "ü", "u");
}

// Gives "item_haeute" for "Häute" and "item_fluss" for "Fluß".
std::string ClipName(const std::string& word) {
    return "item_" + Replaced(Replaced(Replaced(Replaced(Small(word), "ä", "ae"), "ö", "oe"), "ü", "ue"), "ß", "ss");
}

// Skips the bytes that continue a UTF-8 character, so "äu" counts as 2 letters though it has 3
// bytes.
int Letters(const std::string& text) {
    return int(std::ranges::count_if(text, [](char c) { return (c & 0xc0) != 0x80; }));
}

/// "So[nn]e" is "So", "nn" and "e".
struct Gap {
    std::string before, letters, after;
};

// Each gap is seen against the whole word, with the marks of the other gaps removed from what
// stands before and after it.
std::vector<Gap> Gaps(const std::string& marked) {
    std::vector<Gap> gaps;
    for (size_t open = 0; (open = marked.find('[', open)) != std::string::npos; open++) {
        // If the bracket stays open, the gap reaches to the end of the word and nothing comes
        // after it.
        size_t close = std::min(marked.find(']', open), marked.size());
        gaps.push_back(
            {Plain(marked.substr(0, open)), Plain(marked.substr(open, close - open)), Plain(marked.substr(close))});
    }
    return gaps;
}

// Throws if nothing is marked, so a row without its gap ends the check of the list instead of
// adding a fault.
Gap FirstGap(const std::string& marked) { return Gaps(marked).at(0); }

/// What the letters become if one of their sounds is spelled differently.
std::set<std::string> Rivals(const std::string& letters) {
    // Each spelling found in the letters is exchanged, at its first place, for the others of its
    // row: "d" gives "dd", "t", "tt", "dt" and "th". The empty spelling is never searched for but
    // may be put in, so an "h" can also vanish. Many results are no words, which CheckGaps sorts
    // out.
    std::set<std::string> rivals;
    for (auto& spellings : rivalSpellings)
        for (auto& written : spellings)
            if (size_t at = letters.find(written); !written.empty() && at != std::string::npos)
                for (auto& other : spellings) rivals.insert(std::string(letters).replace(at, written.size(), other));
    rivals.erase(letters);
    return rivals;
}

std::vector<std::map<std::string, std::string>> ReadRows(const std::string& list) {
    std::vector<std::string> lines = Split(list, '\n'), columns = Split(lines[0], ';');
    // Drops blank lines, such as the one behind the last line break. The columns were read before,
    // so the header has to be the very first line.
    std::erase(lines, "");
    std::vector<std::map<std::string, std::string>> rows(lines.size() - 1);
    for (size_t i = 0; i < rows.size(); i++) {
        std::vector<std::string> cells = Split(lines[i + 1], ';');
        // With a cell too many or too few, the values would land under the wrong columns, so this
        // throws instead of noting a fault.
        if (cells.size() != columns.size()) throw std::runtime_error("not a cell for each column: " + lines[i + 1]);
        for (size_t column = 0; column < cells.size(); column++) rows[i][columns[column]] = cells[column];
    }
    return rows;
}

}  // namespace

WordCheck::WordCheck(const fs::path& content) : german(content / "voices.json") {
    // Keeps the rows with exactly two cells, name and text. Lines of another width, like the one
    // that names the speaker, are passed over.
    for (auto& table : fs::directory_iterator(content / "resourcestxs/txs/sfx/items"))
        if (table.path().extension() == ".voices")
            for (auto& line : Split(ReadFile(table), '\n'))
                if (auto cells = Split(line, ';'); cells.size() == 2) clips[cells[0]] = cells[1];
}

std::set<std::string> WordCheck::Faults(const std::string& game, const std::string& list) {
    // The keys are the file names of the lists without their extension. A game that isn't here
    // makes `at` throw, so a new list needs its entry.
    static const std::map<std::string, void (WordCheck::*)(const Rows&)> rules = {
        {"m4g01", &WordCheck::Shelves},       {"m4g02", &WordCheck::Shelves}, {"m4g03", &WordCheck::WordFamilies},
        {"m4g04", &WordCheck::CookieFactory}, {"m4g05", &WordCheck::Ships},   {"m4g06", &WordCheck::TreasureMap},
        {"m4g07", &WordCheck::Ocean},         {"m4g08", &WordCheck::Gems},    {"m4g13", &WordCheck::Sentences},
        {"m4g15", &WordCheck::FlowText},      {"m4g18", &WordCheck::Runes},   {"m4g19", &WordCheck::StarSigns},
    };
    // Both sets belong to the object and are filled by the helpers. Left uncleared, words of the
    // last list would count as standing twice in this one.
    faults.clear();
    asked.clear();
    (this->*rules.at(game))(ReadRows(list));
    return faults;
}

// ---- What all lists have in common

void WordCheck::Require(bool holds, const std::string& word, const std::string& fault) {
    // Notes the fault and goes on, so the code behind a Require must cope with rows that failed
    // it. The same fault from several gaps or rows is kept once.
    if (!holds) faults.insert(word + ": " + fault);
}

void WordCheck::CheckWord(const std::string& word) {
    Require(german.IsSpelledRight(word), word, "unknown spelling");
    Require(german.HasRightCase(word), word, "wrong case");
}

void WordCheck::CheckSentence(const std::string& sentence) {
    static const std::regex signs("[.,!?]");
    bool isFirst = true;
    for (auto& written : Split(sentence, ' ')) {
        std::string word = std::regex_replace(written, signs, "");
        // The first word has a capital whatever it is, so it can't be judged like the others, and
        // its spelling is all that's asked.
        if (isFirst) Require(word == Capital(word) && german.IsSpelledRight(word), word, "begins no sentence");
        else CheckWord(word);
        // A sign other than a comma ends a sentence, and the next word begins a new one. In "Komm,
        // Tom! Lies." the word after "Komm," isn't first, but "Lies" is.
        isFirst = written != word && !written.ends_with(',');
    }
    // After the last word, isFirst tells whether that word closed its sentence.
    Require(isFirst, sentence, "has no end");
}

void WordCheck::CheckClip(const std::string& clip, const std::string& text) {
    // Lists name clips with or without "item_", but the table has the full name. Text and clip may
    // differ in capitals.
    auto found = clips.find(clip.starts_with("item_") ? clip : "item_" + clip);
    Require(found != clips.end() && Small(found->second) == Small(text), text, "not said by " + clip);
}

void WordCheck::CheckTask(const std::string& word, const std::string& clip) {
    CheckWord(word);
    CheckClip(clip, word);
    // Capitals don't make another word here: "Essen" and "essen" would stand twice.
    Require(asked.insert(Small(word)).second, word, "stands twice");
}

void WordCheck::CheckGaps(const std::string& marked) {
    std::string word = Plain(marked);
    for (auto& [before, letters, after] : Gaps(marked)) {
        // Something of the word must stay visible, so the gap can't be all of it.
        Require(Letters(letters) >= 1 && Letters(letters) <= 4 && letters != word, marked,
                "a gap takes 1 to 4 letters");
        // A gap has one right answer if no other spelling gives a real word that sounds the same.
        // For "W[a]l" the rival "wahl" is no word in small letters, but "Wahl" is, and it's heard
        // like "Wal", so that is a fault.
        for (auto& other : Rivals(Small(letters))) {
            std::string rival = Small(before + other + after);
            if (!german.IsSpelledRight(rival)) rival = Capital(rival);
            if (german.IsSpelledRight(rival))
                Require(german.Heard(rival) != german.Heard(word), word, "sounds like " + rival);
        }
    }
}

// Rows are counted by their values in the given columns, under a key like "itemLevel 1,
// itemCategory ie". A combination without a single row isn't noticed, since there is nothing to
// count.
void WordCheck::CheckAmounts(const Rows& rows, const std::vector<std::string>& columns, int least) {
    std::map<std::string, int> amounts;
    for (auto& row : rows) {
        std::string kind;
        for (auto& column : columns) kind += fmt::format("{}{} {}", kind.empty() ? "" : ", ", column, row.at(column));
        amounts[kind]++;
    }
    for (auto& [kind, amount] : amounts) Require(amount >= least, kind, fmt::format("fewer than {} rows", least));
}

// ---- The games

void WordCheck::Shelves(const Rows& rows) {
    // The letters stand just once. A short i stands before two consonants.
    static const std::map<std::string, std::regex> rules = {
        {"ie", std::regex("[^i]*ie[^i]*")},
        {"i", std::regex("([^i]*[^ie])?i[^aeiouäöü]{2}[^i]*")},
        {"stsp", std::regex("(?!.*sch)(?!.*s[tp].*s[tp]).*s[tp].*")},
        {"sch", std::regex("(?!.*s[tp])(?!.*sch.*sch).*sch.*")},
    };
    for (auto& row : rows) {
        const std::string &word = row.at("word"), &shelf = row.at("itemCategory");
        CheckTask(word, row.at("itemAudio"));
        CheckClip(Small(word), word);  // a repeat goes by the word
        // The lookaheads forbid the letters of the other shelf and a second pair of the own one. A
        // shelf without a rule throws.
        Require(std::regex_match(Small(word), rules.at(shelf)), word, "belongs on another shelf");
        std::string sounds = german.Heard(word);
        // The list has no marks, so the gap is put in here. That's how "Lied" is found to sound
        // like "Lid".
        if (shelf == "ie") CheckGaps(Replaced(word, "ie", "[ie]"));
        // One test serves both shelves: a long "i:" must be heard on "ie" and must not be heard on
        // "i". Below, the same is done with "S" before t or p.
        if (shelf == "ie" || shelf == "i")
            Require((sounds.find("i:") != std::string::npos) == (shelf == "ie"), word, "is said with the other i");
        else Require(Matches(sounds, ".*S[tp].*") == (shelf == "stsp"), word, "is said for the other shelf");
    }
    CheckAmounts(rows, {"itemLevel", "itemCategory"}, 6);
}

void WordCheck::CookieFactory(const Rows& rows) {
    std::map<std::string, int> firstLevel;
    for (auto& row : rows) {
        const std::string &word = row.at("word"), &vowel = row.at("letter"), &kind = row.at("itemCategory");
        int level = std::stoi(row.at("itemLevel"));
        // emplace keeps the level of the first row. A word first seen on level 3 may come again on
        // level 4, but not on 3 or 5, and the lower level has to stand first.
        auto [first, isNew] = firstLevel.emplace(word, level);
        Require(isNew || level == first->second + 1, word, "stands twice");
        Require(Plain(row.at("wordMarkup")) == word, word, "differs from its markup");
        // Works in both directions: levels 5 and 6 need the related form, and the levels below
        // must leave it empty.
        Require(row.at("wordStem").empty() == (level < 5), word, "a related form belongs to levels 5 and 6");
        CheckWord(word);
        CheckClip(row.at("itemAudio"), word);
        if (level >= 5) {
            CheckWord(Plain(row.at("wordStem")));
            CheckClip(row.at("wordStemAudio"), Plain(row.at("wordStem")));
        }

        auto [before, consonants, after] = FirstGap(row.at("wordMarkup"));
        // With the vowel right before the gap and nowhere else in the word, the syllable that
        // HeardAt finds is that of the asked vowel.
        Require(Small(before).ends_with(vowel) && Small(word).find(vowel) == Small(word).rfind(vowel), word,
                "the asked vowel must stand once, before the gap");
        Syllable heard = german.HeardAt(word, before);
        Require(heard.isStressed && heard.IsLong() == (row.at("itemType") == "lang"), word,
                "is said with " + heard.vowel);
        // What follows is about the consonants after a short vowel. A long one is done here.
        if (row.at("itemType") == "lang") continue;
        // Two equal letters are "doppelt", like "nn", and two different ones must be of another
        // kind, like the "nd" in "Mo[nd]". "ck" and "tz" are neither, and "ch" and "ng" are one
        // sound.
        Require(!Matches(consonants, ".*(ck|tz|ch|ng|x).*") && consonants.size() == 2 &&
                    (consonants[0] == consonants[1]) == (kind == "doppelt"),
                word, "is not " + kind);
        CheckGaps(row.at("wordMarkup"));
    }
    CheckAmounts(rows, {"itemLevel", "itemType", "itemCategory"}, 22);
}

void WordCheck::Ships(const Rows& rows) {
    for (auto& row : rows) {
        const std::string &one = row.at("itemVariantOne"), &two = row.at("itemVariantTwo");
        CheckTask(Plain(one), row.at("itemAudio"));
        // The two variants differ in where the gap lies, not in the word: "W[a]l" and "[W]al" will
        // do.
        Require(one != two && Plain(one) == Plain(two), one, "needs two ways to cut one word");
        // Another gap has other rivals, so each variant is checked by itself.
        for (auto& variant : {one, two}) {
            Require(Gaps(variant).size() == 1, variant, "needs one gap");
            CheckGaps(variant);
        }
    }
    CheckAmounts(rows, {"itemLevel"}, 28);
}

void WordCheck::Gems(const Rows& rows) {
    std::map<std::string, std::vector<bool>> doubledByLevel;
    for (auto& row : rows) {
        const std::string &marked = row.at("itemVariantOne"), word = Plain(marked);
        CheckTask(word, ClipName(word));
        Require(row.at("itemType") == marked && row.at("itemAudio") == ClipName(word), word, "its columns differ");
        // Levels above 10 ask for at least two gaps, the others for no more than one.
        Require((Gaps(marked).size() > 1) == (std::stoi(row.at("itemLevel")) > 10), word, "wrong number of gaps");
        CheckGaps(marked);
        for (auto& [before, letters, after] : Gaps(marked)) {
            // "ck" and "tz" stand in for "kk" and "zz", so they count as doubled.
            bool isDoubled = letters != "ß" && Matches(letters, "(.)\\1|ck|tz");
            doubledByLevel[row.at("itemLevel")].push_back(isDoubled);
            // The ear decides: one consonant follows a long vowel, two follow a short one.
            bool isAlone = Letters(letters) == 1 && !Matches(before, ".*[lnr]");
            // A single letter behind l, n or r is the second consonant after its vowel, as the k
            // in "Wol[k]e", so the vowel is expected to be short there.
            Syllable heard = german.HeardAt(word, before);
            Require(heard.IsLong() == isAlone, word, "is said with " + heard.vowel);
        }
    }
    for (auto& [level, doubled] : doubledByLevel) {
        // Counted by gaps and not by rows: with 20 gaps on a level, 7 to 9 may be undoubled. That
        // way neither answer can be given blindly.
        double share = double(std::ranges::count(doubled, false)) / double(doubled.size());
        Require(share >= 0.35 && share <= 0.45, "itemLevel " + level,
                fmt::format("{:.2f} of the gaps are not doubled", share));
    }
    CheckAmounts(rows, {"itemLevel"}, 20);
}

void WordCheck::Sentences(const Rows& rows) {
    for (auto& row : rows) {
        const std::string &sentence = row.at("sentence"), &word = row.at("word");
        std::string whole = Replaced(sentence, "[]", word);
        CheckSentence(whole);
        CheckClip(row.at("sentenceName"), whole);
        CheckClip(row.at("itemAudio"), word);
        // The key holds the linked games too, so a word may come back for other games.
        Require(asked.insert(row.at("linkedGames") + word).second, word, "stands twice");
        // At the beginning every word has a capital, which would hide whether this one needs it.
        Require(Gaps(sentence).size() == 1 && !sentence.starts_with('['), whole,
                "needs one gap, behind the first word");
        bool isEasy = row.at("itemLevel") == "1";
        int category = std::stoi(row.at("itemCategory"));
        Require(Split(whole, ' ').size() <= (isEasy ? 6 : 10), whole, "too long");
        // Categories 1 to 4 make up the easy level. Of all categories, 1 and 5 are those whose
        // words have a capital, and the comparison holds both ways.
        Require((category < 5) == isEasy && (category == 1 || category == 5) == (word == Capital(word)), word,
                "wrong category");
        Require(row.at("linkedGames").find(row.at("taskGroup")) != std::string::npos, word,
                "needs a rule of a later game");
    }
    CheckAmounts(rows, {"itemLevel", "linkedGames"}, 40);
}

void WordCheck::FlowText(const Rows& rows) {
    static const std::regex tags("<[^>]*>");
    for (auto& row : rows) {
        std::string text = Plain(row.at("itemVariantTwo"));
        CheckSentence(text);
        Require(asked.insert(text).second, text, "stands twice");
        // Three columns carry one text: this one with tags, the right one with brackets, and the
        // shown one in small letters.
        Require(std::regex_replace(row.at("wordMarkup"), tags, "") == text, text, "differs from its markup");
        std::vector<std::string> shown = Split(row.at("itemVariantOne"), ' '), right = Split(text, ' ');
        Require(shown.size() == right.size() && shown[0] == right[0], text, "is shown with other words");
        Require(row.at("itemVariantOne").find('{') != std::string::npos, text, "has nothing to tap");
        // A difference in length was noted above but doesn't stop the check, so the loop ends with
        // the shorter text. The first word is skipped, because it's shown with its capital.
        for (size_t i = 1; i < std::min(shown.size(), right.size()); i++) {
            bool needsCapital = right[i] == Capital(right[i]);
            // Each word is shown small, and braces stand around exactly those that need a capital:
            // "Der Hund bellt." is shown as "Der {hund} bellt."
            Require(Plain(shown[i]) == Small(right[i]) && shown[i].starts_with('{') == needsCapital, text,
                    "shows " + shown[i]);
        }
    }
    CheckAmounts(rows, {"itemLevel"}, 12);
}

void WordCheck::Runes(const Rows& rows) {
    for (auto& row : rows) {
        const std::string &word = row.at("word"), &link = row.at("wordPrefix");
        std::vector<std::string> parts = Split(row.at("syllables"), ',');
        CheckTask(word, row.at("itemAudio"));
        for (auto& part : parts) CheckWord(part);
        // "Haus" and "Tür" make "Haustür": the second part loses its capital, and a link goes in
        // between if there is one. `at` throws if a part is missing.
        Require(parts.at(0) + link + Small(parts.at(1)) == word, word, "is not made of its parts");
        Require(german.IsListed(word), word, "is not in use");
        // The link is spoken with the first part, and the second as a word of its own. This finds
        // compounds that the synthesiser cuts in the wrong place.
        Require(german.Heard(word) == german.Heard(parts[0] + link, parts[1]), word, "doesn't sound like its parts");
        // Even levels have both a link and distractors, odd levels neither.
        bool hasLinks = std::stoi(row.at("itemLevel")) % 2 == 0;
        Require(link.empty() != hasLinks && row.at("distractorWords").empty() != hasLinks, word,
                "belongs to another level");

        // A word is heard only after the answer: no other way to lay the runes of its field may be right.
        Rows field;
        // The field is all rows of the same group, this one among them.
        std::ranges::copy_if(rows, std::back_inserter(field),
                             [&](auto& other) { return other.at("wordGroup") == row.at("wordGroup"); });
        for (auto& other : field) {
            std::string second = Split(other.at("syllables"), ',').at(1);
            Require(other.at("itemLevel") == row.at("itemLevel"), word, "its group has two levels");
            // The row itself is in the field and must not count as its own double.
            Require(other == row || second != parts[1], word, "its second part stands twice");
            for (auto& linking : field) {
                // Tries the first part with each link and each second part of the field. "Haustür"
                // and "Handschuh" can't share one, because "Haus" and "Schuh" make "Hausschuh",
                // which is in use.
                std::string cross = parts[0] + linking.at("wordPrefix") + Small(second);
                Require(cross == word || !german.IsListed(cross), word, "its runes also make " + cross);
            }
        }
        // If all words of a group had the same link, there would be nothing to choose.
        Require(!hasLinks || std::ranges::any_of(field, [&](auto& other) { return other.at("wordPrefix") != link; }),
                word, "its group has one kind of link");
        Require(field.size() >= (std::stoi(row.at("itemLevel")) > 2 ? 6 : 4), word, "its group is too small");
    }
    CheckAmounts(rows, {"itemLevel"}, 60);
}

void WordCheck::StarSigns(const Rows& rows) {
    for (auto& row : rows) {
        const std::string &word = row.at("word"), &prefix = row.at("wordPrefix"), &stem = row.at("wordStem"),
                          &suffix = row.at("wordSuffix");
        CheckTask(word, row.at("itemAudio"));
        // A stem that is the whole word is refused, so at least one of prefix and suffix is there.
        Require(prefix + stem + suffix == Small(word) && stem != Small(word), word, "is not made of its parts");
        Require(prefixes.contains(prefix) && suffixes.contains(suffix), word, "unknown prefix or suffix");
        // A stem counts if some real word can be built on it. The first try is a verb form with
        // the prefix, the others are nouns with and without umlaut: "häus" from "häuslich" passes
        // as "Haus".
        bool isWord = german.IsSpelledRight(prefix + stem + "en");  // "ge-sung-en", "ver-gess-en"
        for (auto& root : {stem, WithoutUmlauts(stem)})
            for (const char* ending : {"", "e", "en"}) isWord |= german.IsSpelledRight(Capital(root + ending));
        Require(isWord, word, stem + " is no stem");
    }
    CheckAmounts(rows, {"itemLevel"}, 40);
}

void WordCheck::Ocean(const Rows& rows) {
    // Maps the written letter to the one heard at the end of a word. p, t and k stay themselves,
    // which marks the rows where nothing changes.
    static const std::map<std::string, std::string> hardened = {{"b", "p"}, {"d", "t"}, {"g", "k"},
                                                                {"p", "p"}, {"t", "t"}, {"k", "k"}};
    for (auto& row : rows) {
        std::string word = Plain(row.at("word")), longer = Plain(row.at("wordDerivation"));
        Gap gap = FirstGap(row.at("word")), longerGap = FirstGap(row.at("wordDerivation"));
        CheckTask(word, row.at("itemName"));
        CheckWord(longer);
        CheckGaps(row.at("word"));
        const std::string& hard = hardened.at(gap.letters);
        // "item" rows are those where ear and spelling differ, as in "Rad", which ends in a "t".
        // The longer form must have its gap at the same letter.
        Require(longerGap.letters == gap.letters && (hard != gap.letters) == (row.at("itemType") == "item"), word,
                "wrong kind");
        // The pattern is matched up to the gap: "König" is refused, but "Zweig" passes because an
        // e stands before its "ig".
        Require(!Matches(gap.before + gap.letters, ".*([^e]ig|ng|ck|tt|dt)"), word, "follows another rule");
        auto isHeard = [&](const std::string& sound, const std::string& in, const Gap& at) {
            return german.HeardAt(in, at.before).consonantsAfter.find(sound) != std::string::npos;
        };
        // The hard sound must be heard and the written one must not. If the same letter follows
        // the gap, it may be heard from there, so that is let through.
        Require(isHeard(hard, word, gap) &&
                    (hard == gap.letters || !isHeard(gap.letters, word, gap) || gap.after.starts_with(gap.letters)),
                word, "is not said with " + hard);
        // The longer word is the hint of the game, so it must make the written letter audible: in
        // "Räder" the d of "Rad" is heard.
        Require(isHeard(gap.letters, longer, longerGap), longer, "is not said with " + gap.letters);
        // The levels are compared as text, which orders them rightly while they have one digit.
        // Higher levels may use relatives that no dictionary entry joins.
        if (row.at("itemLevel") <= "2") Require(german.AreInOneEntry(word, longer), word, "is not known as " + longer);
    }
    CheckAmounts(rows, {"itemLevel", "itemType"}, 12);
}

void WordCheck::TreasureMap(const Rows& rows) {
    for (auto& row : rows) {
        std::string word = Plain(row.at("word")), relative = Plain(row.at("baseword"));
        std::string kernel = Small(FirstGap(row.at("word")).letters);
        CheckTask(word, row.at("itemName"));
        CheckWord(relative);
        CheckGaps(row.at("word"));
        // Target 0 marks the words without a relative in a: they're written with "e" or "eu", and
        // the base word just repeats the word with its marks.
        if (row.at("target") == "0") {
            Require((kernel == "e" || kernel == "eu") && row.at("baseword") == row.at("word"), word, "wrong kind");
            continue;
        }
        // The gap of the base word must be that of the word without its umlaut: "H[äu]te" goes
        // with "H[au]t".
        Require((kernel == "ä" || kernel == "äu") &&
                    Small(FirstGap(row.at("baseword")).letters) == WithoutUmlauts(kernel),
                word, "wrong kind");
        if (row.at("itemlevel") <= "2")
            Require(german.AreInOneEntry(word, relative), word, "is not known as " + relative);
    }
    CheckAmounts(rows, {"itemlevel", "target"}, 12);
}

void WordCheck::WordFamilies(const Rows& rows) {
    static const std::regex affixes("\\([^)]*\\)");
    std::map<std::string, std::set<std::string>> familiesOfGroup, phenomenaOfFamily, familiesOfWord;
    // All rows are gathered before one is judged, because a word can clash with a row further
    // down.
    for (auto& row : rows) {
        familiesOfGroup[row.at("wordgroup")].insert(row.at("wordfamily"));
        phenomenaOfFamily[row.at("wordfamily")].insert(row.at("Phänomene"));
        familiesOfWord[row.at("Items")].insert(row.at("wordfamily"));
    }
    for (auto& row : rows) {
        const std::string &word = row.at("Items"), &family = row.at("wordfamily"), &group = row.at("wordgroup");
        CheckWord(word);
        CheckWord(family);
        CheckClip(ClipName(word), word);
        Require(Plain(row.at("word")) == word && row.at("item_items") == ClipName(word), word, "its columns differ");
        // Within a group a word stands once. In another group it may come back, but with the same
        // family.
        Require(asked.insert(group + word).second && familiesOfWord[word].size() == 1 && word != family, word,
                "stands twice");
        Require(phenomenaOfFamily[family].size() == 1, family, "has two phenomena");
        // On item level 1 the stem stands in the header of its box. It never stands in that of another.
        std::string stem = Small(std::regex_replace(row.at("word"), affixes, ""));
        // "Mal(er)" without its ending leaves "mal", which begins "malen". On item level 1 that
        // must hold for its own family, on the other levels it must not, and for the other
        // families of the group it never may.
        for (auto& header : familiesOfGroup[group])
            Require(Small(header).starts_with(stem) == (header == family && row.at("itemLevel") == "1"), word,
                    "its stem against " + header);
    }
    for (auto& [group, families] : familiesOfGroup) {
        std::set<char> firstLetters;
        for (auto& family : families) firstLetters.insert(Small(family)[0]);
        Require(families.size() == 3, "wordgroup " + group, "needs three families");
        // With three families, at least two have to share their first letter, or a look at it
        // would be enough to sort the words.
        Require(firstLetters.size() < families.size(), "wordgroup " + group, "the first letter decides");
    }
    CheckAmounts(rows, {"wordgroup", "itemLevel"}, 6);
}
