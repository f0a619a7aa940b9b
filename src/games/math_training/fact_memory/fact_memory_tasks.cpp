/*
 * Makes a block of rounds from a level's row: the codes are written out one by one, the row's
 * ranges are shared among them, and each code, in random order, becomes one sum or a family of
 * four. A kind's function draws the numbers, and DrawSum tries again when the block already has
 * that sum. Ranges has to be built from the full list of codes, before GenerateBlock uses that
 * list up. Only the remembered families pass from one block to the next.
 */
#include "games/math_training/fact_memory/fact_memory_tasks.h"
#include "engine/data/text.h"
#include "engine/random.h"
#include "framework/levels/level_row.h"
#include <algorithm>

namespace math_training::fact_memory {

// In each row the ranges come to 16 rounds, and so do the codes when FF counts as four: the first
// has 6 + 2 + 2 + 4 + 2. Ranges needs that balance to have an entry for every code.
constexpr Level levels[] = {
    // rounds up to 10, 20 and 100; seconds to look, and to type; codes
    {16, 0, 0, 5, 15, "Z10+ *6, +1 *2, VD + *2, FF, E+E *2"},
    {16, 0, 0, 5, 10, "Z10+ *6, +1, -1, VD + *2, FF, E+E, E-E"},
    {16, 0, 0, 4, 10, "Z10+ *4, +1, -1, VD +, VD -, FF, E+E *2, E-E *2"},
    {16, 0, 0, 4, 8, "Z10+ *4, Z10- *2, +1, -1, VD +, VD -, FF, E+E, E-E"},
    {16, 0, 0, 3, 8, "Z10+ *2, Z10- *2, +1, -1, VD + *2, VD -, FF, E+E, E-E *2"},
    {12, 4, 0, 4, 10, "Z10+ *2, Z10- *2, +1, -1, VD +, VD -, FF, E+E, ZE+E, E-E, ZE-E"},
    {10, 6, 0, 4, 10, "Z10+, Z10-, +1, -1, VD +, VD -, FF, E+E, ZE+E, Z0+E, E-E, ZE-E, UZE-E"},
    {8, 8, 0, 4, 10, "Z10+, Z10-, VD +, VD -, FF, E+E, ZE+E, Z0+E, E-E, ZE-E, UE+E, UZE+E, UZE-E"},
    {8, 8, 0, 3, 8, "Z10+, Z10-, FF, E+E, ZE+E, Z0+E, E-E, ZE-E, UE+E, UZE+E, UE+ZE, UZE-E, UZ0-E"},
    {8, 8, 0, 3, 8, "Z10+, Z10-, FF, ZE+E, E+ZE, E+Z0, E-E, ZE-E, UE+E, UZE+E, UE+ZE, UZE-E, UZ0-E"},
    {6, 8, 2, 4, 8, "Z10+, Z10-, FF, ZE+E, Z0+E, E+ZE, E+Z0, ZE+ZE, ZE-E, ZE-ZE, UZE+E, UE+ZE, UZE+ZE"},
    {4, 8, 4, 4, 8, "Z10+, Z10-, FF, ZE+ZE, Z0+ZE, Z0+Z0, ZE-Z0, Z0-ZE, Z0-Z0, UZE+E, UE+ZE, UZE+ZE, UZE-E"},
    {4, 6, 6, 4, 8, "Z10+, Z10-, FF, ZE+Z0, Z0+ZE, Z0+Z0, ZE-Z0, Z0-ZE, Z0-Z0, UE+E, UZE+E, UE+ZE, UZE-E"},
    {4, 6, 6, 4, 8, "Z10+, Z10-, FF, Z0+ZE, Z0+Z0, Z0-ZE, Z0-Z0, UE+E, UZE+E, UE+ZE, UZE+ZE, UZE-E, UZ0-E"},
    {4, 6, 6, 3, 8, "Z10+, Z10-, FF, Z0+ZE, Z0+Z0, Z0-ZE, Z0-Z0, UE+E, UZE+E, UE+ZE, UZE+ZE, UZE-E, UZ0-E"},
    {4, 6, 6, 3, 8, "Z10+, Z10-, FF, Z0+ZE, Z0+Z0, Z0-ZE, Z0-Z0, UZE+E, UE+ZE, UZE+ZE, UZE-E, UZ0-E, UZE-ZE"},
    {4, 4, 8, 3, 8, "Z10+, Z10-, FF, ZE+Z0, Z0+ZE, Z0-ZE, Z0-Z0, UZE+E, UE+ZE, UZE+ZE, UZE-E, UZ0-E, UZE-ZE"},
    {4, 4, 8, 3, 8, "Z10+, Z10-, FF, ZE+Z0, Z0+ZE, ZE-Z0, Z0-Z0, UE+ZE, UZE+ZE, UZE-E, UZ0-E, UZE-ZE, UZ0-ZE"},
    {4, 4, 8, 3, 8, "Z10+, Z10-, FF, ZE+ZE, Z0+ZE, ZE-ZE, Z0-ZE, UE+ZE, UZE+ZE, UZE-E, UZ0-E, UZE-ZE, UZ0-ZE"},
    {4, 4, 8, 3, 8, "Z10+, Z10-, FF, ZE+ZE, ZE-ZE, UE+E, UZE+E, UE+ZE, UZE+ZE, UZE-E, UZ0-E, UZE-ZE, UZ0-ZE"},
};
// Counted from 0: levels 0 to 6 have both, 7 to 13 are only seen, and from 14 on the sums are only
// heard.
constexpr int firstOnlySeen = 7, firstOnlyHeard = 14;  // levels of the game that speaks; those before have both

const Level& LevelAt(int level) { return RowOf(levels, level); }

int Sum::MaxNum() const { return std::ranges::max(Numbers()) > 20 ? 100 : 20; }

std::string Sum::Text() const { return fmt::format("{} {} {} = {}", p_valueL, p_sign, p_valueM, p_valueR); }

namespace {

// ---- the kinds of sums

int Draw(int first, int end) { return Random().Exclusive(first, end); }
Sum Plus(int left, int middle) { return {left, middle, left + middle, "+"}; }
Sum Minus(int left, int middle) { return {left, middle, left - middle, "-"}; }
Sum Swapped(const Sum& sum) { return Plus(sum.p_valueM, sum.p_valueL); }

/// What a sum is made within.
struct Bounds {
    // hi itself is not drawn: 2 and 9 give tens from 20 to 80.
    int lo, hi;    // of the tens digit
    bool crosses;  // a ten

    int Tens(int fewer = 0) const { return 10 * Draw(lo, hi - fewer); }
    int HigherTens() const { return 10 * Draw(lo + 1, hi); }
    // Keeps the tens of both numbers together below hi: with hi at 9, 34 gets 10 to 50 and ends at
    // 84 at most.
    int TensToAdd(int number) const { return 10 * Draw(1, hi - number / 10); }
    // To cross, a 7 gets 3 to 9 and reaches or passes the ten; otherwise it gets 1 or 2. A 9 would
    // leave nothing to add without crossing, so callers that stay below the ten draw ones up to 8.
    int OnesToAdd(int number) const { return crosses ? Draw(10 - number % 10, 10) : Draw(1, 10 - number % 10); }
};
int WithOnes(int tens, int first = 1, int end = 10) { return tens + Draw(first, end); }
// Leaves at least one ten: 54 loses 10 to 40. The number has to be 20 or more.
int TensToTake(int number) { return 10 * Draw(1, number / 10); }
// Rounded up: 47 gives 24, so the double is 48, one more than was drawn.
int Half(Bounds within) { return (WithOnes(within.Tens()) + 1) / 2; }

Sum UpToTen(Bounds within) {
    int left = WithOnes(within.Tens());
    return Plus(left, 10 - left % 10);
}
Sum DownToTen(Bounds within) {
    int left = WithOnes(within.Tens());
    return Minus(left, left % 10);
}
Sum OneMore(Bounds within) { return Plus(WithOnes(within.Tens(), 1, 9), 1); }
Sum OneLess(Bounds within) { return Minus(WithOnes(within.Tens(), 2, 10), 1); }
Sum Doubled(Bounds within) {
    int half = Half(within);
    return Plus(half, half);
}
Sum Halved(Bounds within) {
    int half = Half(within);
    return Minus(2 * half, half);
}

Sum OnesPlusOnes(Bounds within) {
    int left = Draw(1, within.crosses ? 10 : 9);
    return Plus(left, within.OnesToAdd(left));
}
Sum MixedPlusOnes(Bounds within) {
    int left = WithOnes(within.Tens(within.crosses), 1, 9);
    return Plus(left, within.OnesToAdd(left));
}
Sum TensPlusOnes(Bounds within) {
    int left = within.Tens();
    return Plus(left, Draw(1, 10));
}
Sum MixedPlusMixed(Bounds within) {
    // tens depends on left, so left has to be drawn first. When crossing, 38 may get 20 + 5 and
    // make 63.
    int left = WithOnes(within.Tens(1 + within.crosses), 1, 9), tens = within.TensToAdd(left);
    return Plus(left, tens + within.OnesToAdd(left));
}
Sum MixedPlusTens(Bounds within) {
    int left = WithOnes(within.Tens(1));
    return Plus(left, within.TensToAdd(left));
}
Sum TensPlusTens(Bounds within) {
    int left = within.Tens(1);
    return Plus(left, within.TensToAdd(left));
}
Sum OnesPlusMixed(Bounds within) { return Swapped(MixedPlusOnes(within)); }
Sum OnesPlusTens(Bounds within) { return Swapped(TensPlusOnes(within)); }
Sum TensPlusMixed(Bounds within) { return Swapped(MixedPlusTens(within)); }

Sum OnesMinusOnes(Bounds) {
    int left = Draw(2, 10);
    return Minus(left, Draw(1, left));
}
Sum MixedMinusOnes(Bounds within) {
    int left = WithOnes(within.Tens(), 1, 9);
    // From 34, crossing takes 5 to 9 and staying takes 1 to 4. The ones of left end at 8, so there
    // is a greater digit to take.
    return Minus(left, within.crosses ? Draw(left % 10 + 1, 10) : Draw(1, left % 10 + 1));
}
Sum MixedMinusMixed(Bounds within) {
    int left = WithOnes(within.HigherTens(), 1, within.crosses ? 9 : 10), tens = TensToTake(left);
    // Fewer tens are taken than left has, so even a crossing stays above 0: from 54 at most 49
    // goes, which leaves 5.
    return Minus(left, within.crosses ? WithOnes(tens, left % 10 + 1, 10) : WithOnes(tens, 1, left % 10));
}
Sum MixedMinusTens(Bounds within) {
    int left = WithOnes(within.HigherTens());
    return Minus(left, TensToTake(left));
}
Sum TensMinusOnes(Bounds within) {
    int left = within.Tens() + 10;
    return Minus(left, Draw(1, 10));
}
Sum TensMinusMixed(Bounds within) {
    int left = within.HigherTens() + 10;
    return Minus(left, WithOnes(TensToTake(left)));
}
Sum TensMinusTens(Bounds within) {
    int left = within.HigherTens() + 10;
    return Minus(left, TensToTake(left));
}

/// Which of a block's ranges a kind gets: whatever is left, 10, one of 20 and 100, or 100.
enum class Group { Free, Ten, Flexible, Hundred };
using enum Group;

/// E is a digit, Z0 a whole ten, ZE a mixed number with both. With a U before it a sum crosses a ten.
struct Kind {
    std::string_view code;
    Group group;
    Sum (*draw)(Bounds);
};
constexpr std::string_view family = "FF";  // four rounds
// Kinds with a U share their function with those without; DrawSum sees the U at the start of the
// code and sets crosses. FF has no function, since DrawFamily makes its sums.
constexpr Kind m_levelTasks[] = {
    // code, group, how it is drawn
    {"Z10+", Free, UpToTen},
    {"Z10-", Free, DownToTen},
    {"+1", Free, OneMore},
    {"-1", Free, OneLess},
    {"VD +", Free, Doubled},
    {"VD -", Free, Halved},
    {family, Ten, nullptr},
    {"E+E", Ten, OnesPlusOnes},
    {"ZE+E", Flexible, MixedPlusOnes},
    {"Z0+E", Flexible, TensPlusOnes},
    {"E+ZE", Flexible, OnesPlusMixed},
    {"E+Z0", Flexible, OnesPlusTens},
    {"ZE+ZE", Hundred, MixedPlusMixed},
    {"ZE+Z0", Hundred, MixedPlusTens},
    {"Z0+ZE", Hundred, TensPlusMixed},
    {"Z0+Z0", Flexible, TensPlusTens},
    {"E-E", Ten, OnesMinusOnes},
    {"ZE-E", Flexible, MixedMinusOnes},
    {"ZE-ZE", Flexible, MixedMinusMixed},
    {"ZE-Z0", Flexible, MixedMinusTens},
    {"Z0-ZE", Flexible, TensMinusMixed},
    {"Z0-Z0", Flexible, TensMinusTens},
    {"UE+E", Free, OnesPlusOnes},
    {"UZE+E", Flexible, MixedPlusOnes},
    {"UE+ZE", Flexible, OnesPlusMixed},
    {"UZE+ZE", Hundred, MixedPlusMixed},
    {"UZE-E", Flexible, MixedMinusOnes},
    {"UZ0-E", Free, TensMinusOnes},
    {"UZE-ZE", Flexible, MixedMinusMixed},
    {"UZ0-ZE", Flexible, TensMinusMixed},
};
const Kind& KindOf(std::string_view code) {
    auto* kind = std::ranges::find(m_levelTasks, code, &Kind::code);
    if (kind == std::end(m_levelTasks)) throw std::invalid_argument(fmt::format("there are no tasks '{}'", code));
    return *kind;
}

Bounds BoundsOf(int range, bool crosses) {
    if (range == 100) return {2, 9, crosses};
    return range == 20 ? Bounds{1, 1, crosses} : Bounds{0, 0, crosses};
}

// ---- a block

std::vector<std::string> CodesOf(const Level& level) {
    std::vector<std::string> codes;
    for (const std::string& entry : Split(level.codes, ',')) {
        std::vector<std::string> parts = Split(entry, '*');
        // "VD + *2" gives "VD +" twice. The trim takes off the blanks next to commas and star,
        // with which KindOf would find no match.
        codes.insert(codes.end(), parts.size() > 1 ? std::stoi(parts[1]) : 1, std::string(Trim(parts[0])));
    }
    return codes;
}

/// Shares the ranges of a block among its codes.
class Ranges {
public:
    // Fixed kinds claim their ranges first, then the flexible ones, and the Free kinds get what
    // remains. In the row with 6, 8 and 2, FF takes four 10s, and ZE+ZE and UZE+ZE take both 100s.
    // The eight flexible kinds then take all the 20s, and two 10s are left for Z10+ and Z10-.
    Ranges(const Level& level, const std::vector<std::string>& codes) {
        free.insert(free.end(), level.upTo10, 10);
        free.insert(free.end(), level.upTo20, 20);
        free.insert(free.end(), level.upTo100, 100);
        // The ranges went in from low to high, so the last is the level's highest. It has to be
        // read before any are removed.
        int highest = free.back();
        for (const std::string& code : codes) {
            Group group = KindOf(code).group;
            if (group == Ten || group == Hundred)
                for (int rounds = code == family ? 4 : 1; rounds > 0; rounds--) Remove(Take(group));
        }
        for (const std::string& code : codes)
            if (KindOf(code).group == Flexible) flexible.push_back(SetAside(highest));
    }

    // Ten and Hundred draw on no pool, as the constructor has already removed their share; the
    // other two use up one entry a call.
    int Take(Group group) {
        switch (group) {
        case Ten: return 10;
        case Hundred: return 100;
        case Flexible: return Random().Take(flexible);
        default: return Random().Take(free);
        }
    }

private:
    int SetAside(int highest) {
        // Either range by chance, or the other when that one is used up. With neither left, some
        // remaining entry is spent instead, so that the count still fits, and the result is capped
        // at the level's highest range.
        int chosen = Draw(0, 2) ? 100 : 20, other = chosen == 20 ? 100 : 20;
        if (Remove(chosen)) return chosen;
        if (Remove(other)) return other;
        Random().Take(free);
        return std::min(chosen, highest);
    }
    bool Remove(int range) {
        auto found = std::ranges::find(free, range);
        if (found == free.end()) return false;
        free.erase(found);
        return true;
    }

    std::vector<int> free, flexible;
};

}  // namespace

std::deque<Round> Generator::GenerateBlock(int number) {
    const Level& level = LevelAt(number);
    std::vector<std::string> codes = CodesOf(level);
    Ranges ranges(level, codes);
    bool isHeard = speaks && (number < firstOnlySeen || number >= firstOnlyHeard);
    bool isSeen = !speaks || number < firstOnlyHeard;

    std::deque<Round> rounds;
    while (!codes.empty()) {
        std::string code = Random().Take(codes);
        int range = ranges.Take(KindOf(code).group);
        auto add = [&](const Sum& sum) {
            rounds.push_back(
                {sum, code, fmt::format("W{}", range), level.displaySeconds, level.editingSeconds, isHeard, isSeen});
        };
        if (code == family) std::ranges::for_each(DrawFamily(), add);
        else add(DrawSum(code, range, rounds));
    }
    return rounds;
}

Sum Generator::DrawSum(const std::string& code, int range, const std::deque<Round>& earlier) const {
    auto hasZero = [&](const Sum& sum) { return speaks && std::ranges::count(sum.Numbers(), 0) > 0; };
    Sum sum;
    // The last attempt stands even if it repeats an earlier sum, but a 0 does not pass in the game
    // that speaks: if the last attempt is 4 - 4 = 0, 1 + 9 takes its place. 2 + 4 and 4 + 2 count
    // as different sums.
    for (int attempts = speaks ? 25 : 10; attempts > 0; attempts--) {
        sum = KindOf(code).draw(BoundsOf(range, code.starts_with('U')));
        if (!hasZero(sum) && std::ranges::none_of(earlier, [&](const Sum& each) { return each == sum; })) break;
    }
    return hasZero(sum) ? Plus(1, 9) : sum;
}

std::array<Sum, 4> Generator::DrawFamily() {
    constexpr size_t remembered = 7;
    while (m_factFamilies.size() > remembered) m_factFamilies.pop_front();
    int a = 0, b = 0;
    // 2 + 5 and 5 + 2 are one family, so the stored number may match either of the two.
    auto isTheSame = [&](const FactFamily& each) { return each.c == a + b && (each.a == a || each.a == b); };
    for (int draws = 100; draws > 0; draws--) {
        a = Draw(1, 9);
        // b is at most 9 - a, so the whole family stays below 10.
        b = Draw(1, 10 - a);
        // Equal numbers would give each sum of the family twice. There are sixteen families to
        // draw, so seven remembered ones leave at least nine; the hundredth draw stands whatever
        // it is.
        if (a != b && std::ranges::none_of(m_factFamilies, isTheSame)) break;
    }
    m_factFamilies.push_back({a, a + b});
    return {Plus(a, b), Plus(b, a), Minus(a + b, a), Minus(a + b, b)};
}

}  // namespace math_training::fact_memory
