#include "games/math_edition/division/division.h"
#include "engine/tweens/tween.h"

using namespace math_edition;
using enum Field;

COMPONENT(TxrGame21)
COMPONENT(TxrGame21Field)

namespace {

struct TxrGame21Levelling {
    DotLevel level;
    int minDividend, maxDividend;  // the largest one is a guide for people: quotients always go up to ten
    int minDivisor, maxDivisor;
};

constexpr TxrGame21Levelling levelling[] = {
    // {field, covered, seconds, seconds of feedback}, dividends, divisors
    {{Field50, 0, 10, 1.5f}, 2, 16, 2, 4},      // level 1
    {{Field50, 1, 10, 1.5f}, 2, 20, 2, 5},      // 2
    {{Field50, 2, 10, 1.75f}, 2, 20, 2, 5},     // 3
    {{Field50, 3, 10, 2}, 4, 36, 2, 6},         // 4
    {{Field50, 4, 10, 2}, 4, 40, 2, 8},         // 5
    {{Field50, 5, 10, 2}, 4, 50, 2, 10},        // 6
    {{Field50, 6, 8, 2}, 4, 40, 2, 10},         // 7
    {{Field100, 7, 10, 2.25f}, 6, 50, 2, 10},   // 8
    {{Field100, 8, 10, 2.25f}, 6, 70, 2, 10},   // 9
    {{Field100, 9, 10, 2.5f}, 6, 100, 2, 10},   // 10
    {{Field100, 10, 10, 2.5f}, 6, 100, 2, 10},  // 11
    {{Field100, 10, 8, 2.5f}, 6, 100, 2, 10},   // 12
    {{Field100, 10, 7, 2.5f}, 6, 100, 2, 10},   // 13
    {{Field100, 10, 6, 2.5f}, 6, 100, 2, 10},   // 14
};

}  // namespace

DotTasks::Rule TxrGame21::RuleOf(int level) const {
    const TxrGame21Levelling& row = levelling[std::clamp<int>(level, 0, std::size(levelling) - 1)];
    auto draw = [&row] {
        int divisor = Random().Inclusive(row.minDivisor, row.maxDivisor);
        return Groups{divisor, Random().Inclusive(std::max(row.minDividend, divisor) / divisor, 10)};
    };
    return {row.level, draw};
}

Task TxrGame21::PressTutorialKeys() {
    display->HighlightKeyboard(4);
    co_return;
}

Task TxrGame21::Celebrate() {
    particles->Show();
    item->Show(items.at(Random().Index(int(items.size()))));
    item->object().Show();
    Tween(FadeTo(*item, 1).From(0), {.time = 1, .ease = Ease::BounceIn});
    co_await Seconds(1);
    particles->Hide();
    co_await Seconds(2);
    After(1, [this] { item->object().Hide(); });  // once the elves have left
}

// ---- the field

Task TxrGame21Field::TweenDots(bool wasCorrect) {
    if (wasCorrect) FlyDotsToElves(1.5f);
    co_await Seconds(wasCorrect ? 2 : 1);
}

/// They arrive one after the other, the nearest first; a group's second row a little later.
void TxrGame21Field::FlyDotsToElves(float duration) {
    constexpr float rowLater = 0.1f, soundBefore = 0.2f;  // seconds
    std::set<float> arrivals;
    for (int row = 0, head = 0; row < rows; row++) {
        if (lines[row].elf->object().IsShown()) head = row;
        Vec2 hands = lines[head].elf->Need<Character>().PartPlace("body").XY();
        for (int column = 0; column < lines[row].count; column++) {
            Ref<Object> dot = &dots[row * columns + column]->object();
            float arrival = duration / columns * (column + 1) + (row - head) * rowLater,
                  start = Random().Float(0, 0.1f);
            Tween(MoveTo(*dot, Vec3(hands, dot->Position().z)),
                  {.time = arrival - start, .delay = start, .ease = Ease::SineIn, .onEnd = [dot] { dot->Hide(); }});
            arrivals.insert(arrival);
        }
    }
    for (float arrival : arrivals) After(std::max(arrival - soundBefore, 0.f), [this] { PlayCollect(); });
}

void TxrGame21Field::PlayCollect() {
    Sound::PlayOnce(collectClips.at(Random().Index(int(collectClips.size()))), 0.25f,
                    Random().Float(pitchMin, pitchMax));
}
