#pragma once

/// Counts what is under way, for as long as it lives. In a task it also ends when the task is cut off.
class UnderWay {
public:
    explicit UnderWay(int& count) : count(count) { count++; }
    ~UnderWay() { count--; }
    UnderWay(const UnderWay&) = delete;

private:
    int& count;
};
