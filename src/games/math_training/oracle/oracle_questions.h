#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace math_training::oracle {

struct Question {
    std::string text;                    // its gap is "___"
    std::array<std::string, 4> answers;  // the right one first
    std::string type;
};

/// Below a line of headings, one question a line, with tabs between its fields:
///
///     number    question    right answer    three wrong ones    type
///
/// A line with fewer fields is logged under the file's name and left out.
std::vector<Question> ReadQuestions(std::string_view text, std::string_view name);

/// Those of a text asset, in the child's language.
std::vector<Question> LoadQuestions(const std::string& name);

/// Hands out the questions of a level, each once until all were asked, and none twice in a block.
class QuestionPool {
public:
    void Load(std::vector<Question> loaded);  // without any, there is a stand-in
    int Left() const { return int(availableQuestions.size()); }
    Question Draw();  // while some are left
    void ForgetBlock() { _blockQuestions.clear(); }

private:
    std::vector<Question> questions;
    std::vector<int> availableQuestions;  // not asked since they were loaded
    std::vector<int> _blockQuestions;     // asked in this block
};

}  // namespace math_training::oracle
