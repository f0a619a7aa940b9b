#pragma once
#include "engine/random.h"
#include <functional>
#include <type_traits>

namespace TxGameHelper {

template <class T> using Equality = std::type_identity_t<std::function<bool(const T&, const T&)>>;

/// How many entries equal the element, at `position` and the `maxRepitions` places before it.
template <class T> int CountOccurencesBefore(const std::vector<T>& list, int position, int maxRepitions,
                                             const T& elementToInsert, const Equality<T>& equal = std::equal_to<T>()) {
    int count = 0;
    for (int at = position - maxRepitions; at <= position; at++)
        count += at >= 0 && at < int(list.size()) && equal(list[at], elementToInsert);
    return count;
}

/// Adds one more to a list that ends with `limit` of its kind: it takes the first place where it makes no longer run,
/// and what stood there goes to the end. Where there is no such place, it is appended all the same.
template <class T> void FitIn(std::vector<T>& list, T candidate, int limit, const Equality<T>& equal) {
    for (int at = 0; at < int(list.size()); at++) {
        bool fits = !equal(list[at], candidate);
        for (int behind = 0; behind <= limit; behind++)
            fits = fits && CountOccurencesBefore(list, at + behind, limit, candidate, equal) < limit;
        if (!fits) continue;
        std::swap(candidate, list[at]);
        break;
    }
    list.push_back(std::move(candidate));
}

/// Empties both lists into one, in a random order in which only so many equal entries follow each other.
/// `randomSelectItem` is the coin that says whether an item comes next.
template <class T> std::vector<T> ShuffleWithLimitedRepititions(
    std::vector<T>& itemList, std::vector<T>& distractorList, int maxItemsInRow, int maxDistractorsInRow,
    const Equality<T>& comparerFunc = std::equal_to<T>(),
    const std::function<bool()>& randomSelectItem = [] { return Random().Index(100) % 2 == 0; }) {
    std::vector<T> result;
    while (!itemList.empty() || !distractorList.empty()) {
        bool isItem = (randomSelectItem() && !itemList.empty()) || distractorList.empty();
        std::vector<T>& own = isItem ? itemList : distractorList;
        std::vector<T>& other = isItem ? distractorList : itemList;
        int limit = isItem ? maxItemsInRow : maxDistractorsInRow;

        T candidate = Random().Take(own);
        if (CountOccurencesBefore(result, int(result.size()), limit, candidate, comparerFunc) < limit) {
            result.push_back(std::move(candidate));
        } else if (!other.empty()) {
            own.push_back(std::move(candidate));
            result.push_back(Random().Take(other));
        } else {
            FitIn(result, std::move(candidate), limit, comparerFunc);
        }
    }
    return result;
}

}  // namespace TxGameHelper
