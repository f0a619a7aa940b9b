#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace math_training::letter_lanterns {

constexpr std::string_view letters = "AJLOQTVX";  // their names sound unlike each other
constexpr char noAnswer = '0';
constexpr int mostQuestions = 3;

struct Level {
    int lanterns, questions;
};
const Level& LevelAt(int level);  // from 0

/// One task: a letter at each lantern, and the lanterns that are asked for.
struct Quiz {
    std::string sequence;    // from left to right; no letter twice
    std::vector<int> asked;  // none twice in a row
    std::string answers;     // so far

    char Solution(int question) const { return sequence[asked[question]]; }
    bool IsRight(int question) const;  // not one without an answer
    bool IsAllRight() const;

    // For the result row; -1 stands for none.
    int Request(int question) const;
    int Response(int question) const;  // its place among the letters
};
Quiz DrawQuiz(const Level& level);

}  // namespace math_training::letter_lanterns
