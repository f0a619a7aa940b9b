#pragma once
#include "games/math_training/shared/typing_game.h"
#include "training_test.h"

/// A child in one of the games in which it types a number.
struct TypingTest : TrainingTest {
    TypingGame& Game() { return Find<TypingGame>("Script"); }
    /// Waits for the next task, and gives its number.
    std::string NextNumber() {
        Until([&] { return Game().IsWaitingForAnswer(); });
        return std::to_string(Game().Target());
    }
    void Push(const std::string& digits) {
        for (char digit : digits) Game().KeyOf(digit - '0').Push();
    }
    /// Answers rightly until a number comes whose last two digits differ, neither being 0; gives it with those swapped.
    std::string NextNumberSwapped() {
        for (;; UntilRow()) {
            std::string number = NextNumber(), swapped = number;
            if (number.size() > 1) std::swap(swapped.back(), swapped[number.size() - 2]);
            if (swapped != number && swapped.find('0') == swapped.npos) return swapped;
            Push(number);
        }
    }
    std::string Words(const std::string& path) {
        size_t slash = path.find('/');
        return Scenes::Find(path.substr(0, slash))->Child(path.substr(slash + 1))->Need<Text>().PlainWords();
    }
};
