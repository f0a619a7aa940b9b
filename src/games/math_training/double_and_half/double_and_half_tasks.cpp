/*
 * Holds the levels of doubling and halving and draws blocks of questions for them. Each question
 * starts from its top number; the right answer follows from that, and two wrong ones are drawn
 * around it before all three are shuffled. A block has the kinds its level allows, and each
 * question knows the top number before it, so that none comes twice running within a kind.
 */
#include "games/math_training/double_and_half/double_and_half_tasks.h"
#include "engine/log.h"
#include "engine/random.h"
#include "framework/levels/level_row.h"

namespace math_training::double_and_half {

constexpr Level levels[] = {
    // seconds, kinds, greatest number, cards
    {15, Kinds::Doubling, 10, Shown::Dots},  // level 1
    {10, Kinds::Halving, 10, Shown::Dots},   // 2
    {10, Kinds::Both, 10, Shown::Dots},      // 3
    {10, Kinds::Both, 10, Shown::Either},    // 4
    {8, Kinds::Both, 10, Shown::Either},     // 5
    {8, Kinds::Both, 20, Shown::Either},     // 6
    {6, Kinds::Both, 20, Shown::Either},     // 7
    {6, Kinds::Both, 20, Shown::Digits},     // 8
    {5, Kinds::Both, 20, Shown::Digits},     // 9
    {5, Kinds::Both, 20, Shown::Digits},     // 10
};

const Level& LevelAt(int level) { return RowOf(levels, level); }

static Question DrawQuestion(int greatest, bool divide, int formerTop) {
    // Keeps the double within the limit: with 10, doubling draws 1 to 5 and halving the even
    // numbers 2 to 10. A formerTop of 0 bars nothing, as the smallest draw is 1.
    int top = DrawAgainWhile([&](int drawn) { return drawn == formerTop; },
                             [&] { return Random().Inclusive(1, greatest / 2) * (divide ? 2 : 1); });
    Question question{top, divide, {}};
    int right = question.Right();
    // Draws direction and distance anew until the result fits: next to a right answer of 10 out of
    // 10 only 8 and 9 remain.
    int near = DrawAgainWhile([&](int drawn) { return drawn < 1 || drawn > greatest; },
                              [&] {
                                  int direction = Random().Index(2) ? 1 : -1;
                                  return right + direction * Random().Inclusive(1, 2);
                              });
    // At most three numbers are barred, so with a limit of 10 or more there is always one left to
    // find.
    int far = DrawAgainWhile([&](int drawn) { return drawn == right || drawn == near || drawn == top; },
                             [&] { return Random().Inclusive(1, greatest); });
    question.answers = {right, near, far};
    Random().Shuffle(question.answers);
    Log("{} Task: {} -> {}", divide ? "Halve" : "Double", top, fmt::join(question.answers, ", "));
    return question;
}

std::deque<Question> DrawBlock(const Level& level, int size) {
    std::deque<Question> block;
    auto add = [&](bool divide) {
        // Both kinds share the block evenly: a size of 10 gives 5 and 5, an odd 9 only 4 and 4.
        int count = level.kinds == Kinds::Both ? size / 2 : size;
        // The first question of a kind has no predecessor to avoid; for the first of the block,
        // back() would have nothing to return.
        for (int i = 0; i < count; i++)
            block.push_back(DrawQuestion(level.greatest, divide, i == 0 ? 0 : block.back().BoxTop));
    };
    if (level.kinds != Kinds::Halving) add(false);
    if (level.kinds != Kinds::Doubling) add(true);
    return block;
}

}  // namespace math_training::double_and_half
