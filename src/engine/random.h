#pragma once
#include "engine/math.h"
#include <cstdint>
#include <utility>
#include <vector>

/// Random numbers whose sequence for a seed is the same on every machine and in every version of the program.
class RandomNumbers {
public:
    explicit RandomNumbers(int32_t seed) { Seed(seed); }
    void Seed(int64_t seed) { state = uint64_t(seed); }

    /// Whole numbers from `first` to `end` - 1. Equal or crossed bounds give `first`.
    int Exclusive(int first, int end);
    /// Whole numbers from `first` to `last`, both ends included. Crossed bounds give `first`.
    int Inclusive(int first, int last);
    /// From 0 to `count` - 1.
    int Index(int count) { return Exclusive(0, count); }

    /// Evenly from `first` to `last`, both ends included.
    float Float(float first = 0, float last = 1);

    /// Puts the items into a random order.
    template <class List> void Shuffle(List& list);
    /// Removes a random item from a list that is not empty.
    template <class Item> Item Take(std::vector<Item>& list);
    /// A point at most 1 away from the origin.
    Vec3 InsideUnitSphere();

private:
    uint32_t Next();

    uint64_t state = 0;
};

/// The generator that the whole program shares. A test seeds it to repeat a run.
RandomNumbers& Random();

/// Draws until `isUnwanted` lets one through. Gives up after many tries, so that a rule which can't be met
/// does not stop the game, and returns the last draw.
template <class Draw, class Condition> auto DrawAgainWhile(Condition isUnwanted, Draw draw) {
    auto drawn = draw();
    for (int tries = 0; tries < 10000 && isUnwanted(drawn); tries++) drawn = draw();
    return drawn;
}

template <class List> void RandomNumbers::Shuffle(List& list) {
    for (int left = int(list.size()); left >= 2; --left) std::swap(list[Index(left)], list[left - 1]);
}

template <class Item> Item RandomNumbers::Take(std::vector<Item>& list) {
    auto chosen = list.begin() + Index(int(list.size()));
    Item item = std::move(*chosen);
    list.erase(chosen);
    return item;
}
