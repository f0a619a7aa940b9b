/*
 * Sets up a timed arithmetic test on top of GapTest: the items, three announced parts, the extra
 * result columns and the scores. The stored line of an item drives everything, as KindOf reads the
 * type from it for both the result row and the scores. AsShown changes only what the child sees.
 */
#include "assessment/calculation/calculation.h"
#include "app/texts/texts.h"
#include "assessment/shared/test_voice.h"
#include "engine/data/text.h"

COMPONENT(Test_RE)

namespace {

// X is the gap and the number beside the line its answer. An entry has one form for everybody or
// three by grade: item 20 asks for 25, 49 or 88. Keep a blank before the first sign, since KindOf
// looks there.
constexpr GapTest::Entry calculations[] = {
    // id; for all, or up to the second grade, in the third, above
    {"B1", {{"5 = 4 + X", 1}}},
    {"B2", {{"4 + 3 = X", 7}}},
    {"B3", {{"9 - 5 = X", 4}}},
    {"1", {{"1 + 6 = X", 7}}},
    {"2", {{"5 + 7 = X", 12}}},
    {"3", {{"19 + 7 = X", 26}}},
    {"4", {{"23 + 15 = X", 38}}},
    {"5", {{"14 + 13 = X", 27}, {"67 + 26 = X", 93}, {"63 + 28 = X", 91}}},
    {"6", {{"18 + 29 = X", 47}, {"110 + 210 = X", 320}, {"410 + 210 = X", 620}}},
    {"7", {{"27 + 46 = X", 73}, {"117 + 245 = X", 362}, {"1045 + 245 = X", 1290}}},
    {"8", {{"9 - 7 = X", 2}}},
    {"9", {{"50 - 40 = X", 10}}},
    {"10", {{"57 - 23 = X", 34}}},
    {"11", {{"33 - 18 = X", 15}}},
    {"12", {{"82 - 13 = X", 69}, {"87 - 19 = X", 68}, {"91 - 17 = X", 74}}},
    {"13", {{"43 - 36 = X", 7}, {"114 - 12 = X", 102}, {"114 - 17 = X", 97}}},
    {"14", {{"75 - 57 = X", 18}, {"231 - 17 = X", 214}, {"1250 - 210 = X", 1040}}},
    {"15", {{"10 = 6 + X", 4}}},
    {"16", {{"4 = X - 1", 5}}},
    {"17", {{"2 * 3 = X", 6}}},
    {"18", {{"3 * 5 = X", 15}}},
    {"19", {{"17 = 3 + X", 14}, {"27 = 13 + X", 14}, {"47 = 23 + X", 24}}},
    {"20", {{"15 = X - 10", 25}, {"37 = X - 12", 49}, {"77 = X - 11", 88}}},
    {"21", {{"2 * 8 = X", 16}, {"4 * 8 = X", 32}, {"6 * 9 = X", 54}}},
    {"22", {{"3 * 7 = X", 21}, {"5 * 7 = X", 35}, {"5 * 8 = X", 40}}},
};

// Items 1 to 7 add, 8 to 14 subtract, and 15 to 22 are mixed. Items moved across these borders
// would follow the wrong announcement.
constexpr struct {
    const char* announcement;
    size_t lastItem;
} parts[] = {{"AddStart", 7}, {"SubStart", 14}, {"MixedStart", 22}};

/// By the first sign.
std::string KindOf(std::string_view line) {
    // Takes the character after the first blank: "2 * 3 = X" gives the asterisk, while "17 = 3 +
    // X" gives the equals sign and so counts as Fill, though it has a plus. The line must not be
    // empty.
    switch (line[line.find(' ') + 1]) {
    case '+': return "Addition";
    case '-': return "Subtraction";
    case '*': return "Multiplication";
    default: return "Fill";
    }
}

}  // namespace

Test_RE::Test_RE()
    : GapTest({.title = "Rechnen",
               .introduction = "TestRE",
               .table = &TobixMathData::reList,
               .timeLimit = 120,
               .extraColumns = {"calculation", "type"}},
              calculations) {}

Task Test_RE::TestItems() {
    co_await Quiet();
    for (auto& part : parts) {
        assessment::voice::Play(part.announcement);
        // The part gets the announcement's length along with its last item, since the voice has
        // only just begun. Awaiting it keeps the next announcement back until this part is done.
        co_await TimedPart(part.lastItem, assessment::voice::Length(part.announcement));
    }
}

// In the order of extraColumns above: the line, then its type.
MixedRow Test_RE::ExtraCells(std::string_view line) const { return {line, KindOf(line)}; }

std::string Test_RE::AsShown(const std::string& line) const {
    bool isGerman = LocManTextManager::currentLanguageShortPrefix() == "de";
    // Works on a copy. The stored line must keep its asterisk, or KindOf would no longer find a
    // multiplication.
    return Replace(line, "*", isGerman ? "·" : "x");
}

void Test_RE::Score(TobixMathEvaluationRequest& scores) const {
    // Counts the right answers of one type. The names must match those of KindOf letter for
    // letter; another spelling would give 0.
    auto rightOf = [this](std::string_view type) {
        return float(RightAnswers([=](const Item& item) { return KindOf(item.stim) == type; }));
    };
    scores.test5AdditionScore = rightOf("Addition");
    scores.test5SubtractionScore = rightOf("Subtraction");
    scores.test5MultiplicationScore = rightOf("Multiplication");
    scores.test5FillScore = rightOf("Fill");
}
