#pragma once
#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

namespace math_training::word_problems {

/// How the picture shows its quantities: as dots and children, as numbers, or not at all.
BOOST_DEFINE_ENUM_CLASS(BoxType, Box10, BoxText, None)
/// Which number it shows where, and what happens in it after a right answer: see ice_sledge.cpp.
BOOST_DEFINE_ENUM_CLASS(ResultType, InSledge, OnIce, HiddenSledge, HiddenSledgeUnknown, HiddenIce, HiddenIceUnknown,
                        NoneSledge, NoneIce, NoneSledgeCP1, NoneIceCP1, NoneSledgeCP2, NoneIceCP2, None)

/// What a child has not understood who gets a problem wrong: adding, a difference, a part of a whole, going away.
enum class AufgabenTyp { Typ1, Typ2, Typ3, Typ5 };
enum class Kind { combine, change, compare };
BOOST_DESCRIBE_ENUM(Kind, combine, change, compare)

/// One of the stories that are told with changing numbers.
struct Story {
    const char* id;  // of its text, in which X1, X2 and X3 stand for the three numbers
    Kind kind;
    int sign;
    ResultType resultType;
    AufgabenTyp type;
};
const std::vector<Story>& Stories();

struct Problem {
    int zahl1 = 0, zahl2 = 0, zielzahl = 0;
    int sign = 1;  // or -1
    int time = 0;  // seconds
    std::string text = {};
    int scaffolding = 0;  // 1 is the most help, 3 none
    AufgabenTyp type = AufgabenTyp::Typ1;
    BoxType box = BoxType::None;
    ResultType resultType = ResultType::None;

    char Sign() const { return sign < 0 ? '-' : '+'; }
};

std::string TextOf(const Story& story, const Problem& problem);  // in the child's language

/// Ten problems; levels count from 0.
std::vector<Problem> DrawBlock(int level);

}  // namespace math_training::word_problems
