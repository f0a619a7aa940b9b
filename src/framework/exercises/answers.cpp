/*
 * Scans the answers once by distance, and returns nothing when every answer equals the right one.
 */
#include "framework/exercises/answers.h"

std::optional<int> NearestWrong(const std::vector<int>& answers, int right) {
    std::optional<int> nearest;
    for (int answer : answers)
        if (answer != right && (!nearest || std::abs(answer - right) < std::abs(*nearest - right))) nearest = answer;
    return nearest;
}
