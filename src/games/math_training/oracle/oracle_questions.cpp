/*
 * Turns tab-separated text into questions and deals them out at random. The pool refers to
 * questions by index: one list holds those not drawn since loading, the other those asked in the
 * block, and Draw picks from the first without the second.
 */
#include "games/math_training/oracle/oracle_questions.h"
#include "app/resources/resource.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/random.h"
#include <algorithm>
#include <numeric>

namespace math_training::oracle {

std::vector<Question> ReadQuestions(std::string_view text, std::string_view name) {
    constexpr size_t fieldsNeeded = 7;
    std::vector<Question> questions;
    bool isHeading = true;
    int number = 0;
    for (const std::string& line : Split(text, '\n')) {
        number++;
        // Empty lines don't use up the heading, but they count in the number that is logged.
        if (line.empty() || std::exchange(isHeading, false)) continue;
        // Dropped empty parts count as missing: a line of seven fields with one left blank has six
        // and is refused.
        std::vector<std::string> fields = Split(Trim(line), '\t', EmptyParts::Drop);
        if (fields.size() < fieldsNeeded) {
            LogError("{}, line {}: a question needs {} fields, not {}", name, number, fieldsNeeded, fields.size());
            continue;
        }
        for (std::string& field : fields) field = Trim(field);
        questions.push_back({fields[1], {fields[2], fields[3], fields[4], fields[5]}, fields[6]});
    }
    if (questions.empty()) LogError("{}: there is no question", name);
    return questions;
}

std::vector<Question> LoadQuestions(const std::string& name) {
    auto asset = TxResource::Load<TextAsset>(name);
    return asset ? ReadQuestions(asset->text, asset->name) : std::vector<Question>{};
}

void QuestionPool::Load(std::vector<Question> loaded) {
    questions = std::move(loaded);
    // Keeps the pool from being empty after a load, so that Draw has something to take.
    if (questions.empty()) questions.push_back({"1, 2, 3 oder 4?", {"1", "2", "3", "4"}, "default"});
    availableQuestions.resize(questions.size());
    std::iota(availableQuestions.begin(), availableQuestions.end(), 0);
}

Question QuestionPool::Draw() {
    auto wasAsked = [this](int question) { return std::ranges::count(_blockQuestions, question) > 0; };
    // If the block has asked all that are left, repeats are allowed rather than having nothing to
    // draw.
    if (std::ranges::all_of(availableQuestions, wasAsked)) ForgetBlock();
    // With 2 and 5 available and 2 asked in this block, only 5 is fresh; 2 stays available for
    // later.
    std::vector<int> fresh = availableQuestions;
    std::erase_if(fresh, wasAsked);
    int numQuestion = Random().Take(fresh);
    std::erase(availableQuestions, numQuestion);
    _blockQuestions.push_back(numQuestion);
    return questions[numQuestion];
}

}  // namespace math_training::oracle
