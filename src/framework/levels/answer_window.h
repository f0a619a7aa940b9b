#pragma once
#include <deque>
#include <numeric>

/// A child's latest answers in a game, right or wrong, by which its level is judged.
class AnswerWindow {
public:
    void Add(bool right, int size) {
        answers.push_back(right);
        while (Count() > size) answers.pop_front();
    }
    void Clear() { answers.clear(); }

    int Count() const { return int(answers.size()); }
    int Right() const { return std::accumulate(answers.begin(), answers.end(), 0); }
    int Wrong() const { return Count() - Right(); }

private:
    std::deque<bool> answers;  // the oldest first
};
