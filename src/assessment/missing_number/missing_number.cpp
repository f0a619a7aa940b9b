/*
 * Holds the number rows with their solutions and hands them to GapTest, which runs the test on
 * them. An entry has one to three variants of its row, with X in the gap and the missing number
 * beside it. The raw row fills the extra column, while the child gets a more widely spaced form.
 */
#include "assessment/missing_number/missing_number.h"
#include "engine/data/text.h"

COMPONENT(Test_FZ)

static constexpr GapTest::Entry rows[] = {
    // id; for all, or up to the second grade, in the third, above
    {"B1", {{"1,2,X,4", 3}}},
    {"B2", {{"2,4,6,X", 8}}},
    {"B3", {{"3,2,X", 1}}},
    {"1", {{"9,10,X,12", 11}}},
    {"2", {{"17,16,15,X", 14}}},
    {"3", {{"4,7,10,X", 13}}},
    {"4", {{"22,21,20,X", 19}}},
    {"5", {{"X,34,35,36", 33}}},
    {"6", {{"X,20,25,30", 15}}},
    {"7", {{"18,X,14,12", 16}, {"80,90,100,X", 110}}},
    {"8", {{"40,50,X,70", 60}, {"152,X,146,143", 149}}},
    {"9", {{"66,64,62,X", 60}, {"95,98,X,104", 101}}},
    {"10", {{"X,84,89,94", 79}, {"X,302,306,310", 298}}},
    {"11", {{"X,42,45,48", 39}, {"25,X,225,325", 125}}},
    {"12", {{"71,X,67,65", 69}, {"X,400,405,410", 395}}},
    {"13", {{"92,88,X", 84}, {"610,X,606", 608}, {"990,X,1030", 1010}}},
    {"14", {{"40,X,36", 38}, {"89,99,X", 109}, {"2991,X,3011", 3001}}},
    {"15", {{"36,39,X", 42}, {"X,703,713", 693}, {"5500,X,5490", 5495}}},
    {"16", {{"X,47,37", 57}, {"X,798,794", 802}, {"14199,X,14203", 14201}}},
};
static constexpr float looksAtEachStep = 1.5f;

// ExtraCells() returns a single cell to match the one name in extraColumns, so the two must change
// together.
Test_FZ::Test_FZ()
    : GapTest({.title = "Fehlende Zahl",
               .introduction = "TestFZ",
               .table = &TobixMathData::fzList,
               .timeLimit = 120,
               .extraColumns = {"numberRow"}},
              rows, looksAtEachStep) {}

// "1,2,X,4" becomes "1   2   X   4".
std::string Test_FZ::AsShown(const std::string& line) const { return Replace(line, ",", "   "); }
