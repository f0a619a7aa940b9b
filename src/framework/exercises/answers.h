#pragma once
#include "engine/random.h"
#include <optional>

/// Of the answers that are offered the one closest to the right one without being it; of two as close, the first.
std::optional<int> NearestWrong(const std::vector<int>& answers, int right);

/// Puts each item in turn somewhere before the last one so far. Not even: the first one always ends last.
template <class Item> std::vector<Item> ShuffledByInsertion(std::vector<Item> items) {
    std::vector<Item> shuffled;
    for (Item& item : items) shuffled.insert(shuffled.begin() + Random().Index(int(shuffled.size())), std::move(item));
    return shuffled;
}
