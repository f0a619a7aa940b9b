/*
 * Computes the centres of dots around the origin, either scattered at random or arranged like the
 * face of a domino.
 */
#include "assessment/shared/dot_patterns.h"
#include "engine/random.h"
#include <algorithm>
#include <string_view>

namespace assessment::dots {

static bool AreInARow(Vec2 a, Vec2 b, Vec2 c, float tolerance) {
    Vec2 toB = b - a, toC = c - a;
    // Twice the area divided by the longest side is the triangle's height, so this asks whether
    // the height is below the tolerance. For (0,0), (10,0) and (5,1) it is 10 / 10 = 1.
    float twiceTheArea = std::abs(toB.x * toC.y - toB.y * toC.x);
    return twiceTheArea < tolerance * std::max({toB.Length(), toC.Length(), (c - b).Length()});
}

// The seed determines the draws. The area must have room for `count` dots, as the loop ends only
// when all are placed.
std::vector<Vec2> Scattered(int count, int seed, Vec2 area, float diameter) {
    RandomNumbers numbers(seed);
    std::vector<Vec2> dots;
    auto somewhere = [&] {
        int right = int(area.x / 2), top = int(area.y / 2);
        return Vec2{float(numbers.Inclusive(-right, right)), float(numbers.Inclusive(-top, top))};
    };
    auto doesNotFit = [&](Vec2 dot) {
        for (size_t i = 0; i < dots.size(); i++) {
            // Centres stay at least one and a half diameters apart, which leaves a gap of half a
            // diameter.
            if ((dot - dots[i]).Length() < 1.5f * diameter) return true;
            for (size_t k = 0; k < i; k++)
                if (AreInARow(dot, dots[i], dots[k], diameter / 4)) return true;
        }
        return false;
    };
    constexpr int patience = 300;  // tries after which the first dots are taken to have left no room
    for (int tries = 1; int(dots.size()) < count; tries++) {
        if (tries % patience == 0) dots.clear();
        if (Vec2 dot = somewhere(); !doesNotFit(dot)) dots.push_back(dot);
    }
    return dots;
}

std::vector<Vec2> OfDomino(int count, float pitch) {
    // The places of a face:  1 2 3
    //                        4 5 6
    //                        7 8 9
    constexpr std::string_view faces[]{"",      "5",      "37",      "357",      "1379",
                                       "13579", "134679", "1345679", "12346789", "123456789"};
    std::vector<Vec2> dots;
    // `count` must be 0 to 9. With a pitch of 10, "37" gives (10,10) and (-10,-10).
    for (char place : faces[count]) {
        int column = (place - '1') % 3, row = (place - '1') / 3;
        dots.push_back({(column - 1) * pitch, (1 - row) * pitch});
    }
    return dots;
}

}  // namespace assessment::dots
