#pragma once
#include "engine/random.h"
#include <algorithm>
#include <functional>
#include <vector>

/// Mixes two lists so that equal entries seldom follow each other.
struct TxGameHelper {
    /// At most so many equal items, or distractors, in a row. Where a list does not allow that, its last entries come as they
    /// are.
    template <class T>
    static std::vector<T> ShuffleWithLimitedRepititions(std::vector<T> itemList, std::vector<T> distractorList, int maxItemsInRow,
                                                        int maxDistractorsInRow,
                                                        std::function<bool(const T&, const T&)> comparerFunc = std::equal_to<T>(),
                                                        std::function<bool()> randomSelectItem = [] { return Random().Index(2) == 0; }) {
        std::vector<T> result;
        while (!itemList.empty() || !distractorList.empty()) {
            bool takeItem = distractorList.empty() || (!itemList.empty() && randomSelectItem());
            auto& own = takeItem ? itemList : distractorList;
            auto& other = takeItem ? distractorList : itemList;
            int limit = takeItem ? maxItemsInRow : maxDistractorsInRow;

            T candidate = Random().Take(own);
            auto fitsAt = [&](int position) {
                return CountOccurencesBefore(result, position, limit, candidate, comparerFunc) < limit;
            };
            int end = int(result.size());
            if (fitsAt(end)) {
                result.push_back(std::move(candidate));
            } else if (!other.empty()) {
                own.push_back(std::move(candidate));
                result.push_back(Random().Take(other));
            } else {
                // It changes places with an earlier one.
                for (int i = 0; i < end; i++) {
                    if (comparerFunc(result[i], candidate)) continue;
                    bool fits = true;
                    for (int j = 0; j <= limit; j++) fits &= fitsAt(i + j);
                    if (!fits) continue;
                    std::swap(result[i], candidate);
                    break;
                }
                result.push_back(std::move(candidate));
            }
        }
        return result;
    }

    /// How often an element occurs at `position` and up to `maxRepitions` places before it.
    template <class T, class Equal>
    static int CountOccurencesBefore(const std::vector<T>& list, int position, int maxRepitions, const T& elementToInsert, Equal equal) {
        int first = std::max(position - maxRepitions, 0), last = std::min(position, int(list.size()) - 1), count = 0;
        for (int i = first; i <= last; i++) count += equal(list[i], elementToInsert);
        return count;
    }
};
