#pragma once
#include <string>

/// What comes with the events of number boxes, keys, buttons and clocks: a number, a text or nothing.
struct MyEventArgs {
    int Number = 0;
    std::string Text;

    MyEventArgs() = default;
    explicit MyEventArgs(int number) : Number(number) {}
    explicit MyEventArgs(std::string text) : Text(std::move(text)) {}
};
