#pragma once
#include <string>
#include <vector>

namespace math_training::dragon_boat {

enum class CardType { Zahl, Menge10, Menge20, Menge100 };
const char* TemplateOf(CardType type);

struct Level {
    int maxFirst, maxSum;
    CardType first, second, answers;
    int additions, subtractions;  // in a bag of ten
    struct Band {                 // how far a wrong answer lies from the result
        int min, max;
    } near, far;
    float seconds;
};
const Level& LevelAt(int level);  // from 0

/// One task.
struct Cargo {
    int first = 0, second = 0;
    bool isAddition = true;
    std::vector<int> answers;  // the result and two others, from right to left

    int Result() const { return isAddition ? first + second : first - second; }
    std::string Sign() const { return isAddition ? "+" : "-"; }
    std::string Text() const;  // "7 - 3"
};

/// Draws the tasks of one game. What is left in its bag of operations stays when the level changes.
class Generator {
public:
    Cargo Next(const Level& level);

private:
    enum class Operation { Plus, Minus };
    std::vector<Operation> m_AddOrSub;
    int lastAnswer = 0;  // is not the next result, if that can be helped
};

}  // namespace math_training::dragon_boat
