/*
 * Sets the rules for a game with groups of dots and animates its field and its reward. RuleOf
 * turns a row of the level table into limits, a way to draw groups and a number of pairs. After an
 * answer the field gathers its shown dots into rows, and after a right one the elves blow, fly off
 * and cheer. Celebrate grows random plants and clears them away later.
 */
#include "games/math_edition/multiplication/multiplication.h"
#include "app/sound/voice.h"
#include "engine/tweens/tween.h"
#include "rewards/garden/coin_game_item.h"

using namespace math_edition;
using enum Field;

COMPONENT(TxrGame22)
COMPONENT(TxrGame22Field)

namespace {

struct TxrGame22Levelling {
    DotLevel level;
    int minFaktor1, maxFaktor1, minFaktor2, maxFaktor2;
};

constexpr TxrGame22Levelling levelling[] = {
    // {field, covered, seconds, seconds of feedback}, groups, dots of a group
    {{Field50, 0, 10, 1.5f}, 2, 4, 2, 4},      // level 1
    {{Field50, 1, 10, 1.5f}, 2, 4, 2, 5},      // 2
    {{Field50, 2, 10, 1.75f}, 2, 5, 2, 5},     // 3
    {{Field50, 3, 10, 1.75f}, 2, 5, 2, 5},     // 4
    {{Field50, 4, 10, 2}, 2, 5, 2, 7},         // 5
    {{Field50, 5, 10, 2.25f}, 2, 5, 2, 10},    // 6
    {{Field50, 6, 8, 2.25f}, 2, 5, 2, 10},     // 7
    {{Field100, 7, 10, 2.5f}, 2, 5, 2, 10},    // 8
    {{Field100, 8, 10, 2.5f}, 2, 6, 2, 10},    // 9
    {{Field100, 9, 10, 2.5f}, 2, 8, 2, 10},    // 10
    {{Field100, 10, 10, 2.5f}, 2, 10, 2, 10},  // 11
    {{Field100, 10, 8, 2.5f}, 2, 10, 2, 10},   // 12
    {{Field100, 10, 7, 2.5f}, 2, 10, 2, 10},   // 13
    {{Field100, 10, 6, 2.5f}, 2, 10, 2, 10},   // 14
};

}  // namespace

DotTasks::Rule TxrGame22::RuleOf(int level) const {
    // A level outside the table takes the nearest row: −1 gets the first, 20 the last.
    const TxrGame22Levelling& row = levelling[std::clamp<int>(level, 0, std::size(levelling) - 1)];
    // The reference stays valid after the return, as the table lives as long as the program.
    auto draw = [&row] {
        return Groups{Random().Inclusive(row.minFaktor1, row.maxFaktor1),
                      Random().Inclusive(row.minFaktor2, row.maxFaktor2)};
    };
    // Counts the pairs on the basis that both factors start at 2, as they do in each row. Level 1
    // has 3 × 3 = 9 pairs and gives 8; level 2 has 12 and is held at 10.
    size_t pairs = (row.maxFaktor1 - 1) * (row.maxFaktor2 - 1);  // one of them must stay free
    return {row.level, draw, std::min<size_t>(pairs - 1, 10)};
}

Task TxrGame22::PressTutorialKeys() {
    display->HighlightKeyboard(1);
    co_await PauseVoice(1);
    display->HighlightKeyboard(2);
}

Task TxrGame22::Celebrate() {
    std::vector<Ref<Object>> slots(plants->Children().begin(), plants->Children().end()), planted;
    // With 8 slots, 4 to 7 are planted, so one at least stays bare. The range needs five slots or
    // more.
    for (int left = Random().Inclusive(4, int(slots.size()) - 1); left > 0 && !slots.empty(); left--) {
        Ref<Object> slot = Random().Take(slots);
        Ref<Object> plant = planted.emplace_back(slot->Child(Random().Index(int(slot->Children().size()))));
        co_await Seconds(Random().Float(0, 0.2f));
        plant->Show();
        plant->Need<CoinGameItem>().SetColor(plantColors.at(Random().Index(int(plantColors.size()))));
        plant->Need<CoinGameItem>().SetAnimation({"grow"});
    }
    co_await Seconds(2);
    Sound::PlayOnce(flute);
    co_await Seconds(5);
    // The list is copied into the callback, which runs when this task has already ended.
    After(1, [planted] {  // once the elves have left
        for (auto& plant : planted) {
            plant->Need<CoinGameItem>().ResetItem();
            plant->Hide();
        }
    });
}

// ---- the field

Task TxrGame22Field::SadElves() {
    // These fades are not awaited: they begin after one second, while the base class plays its own
    // part.
    for (Row& line : lines) Tween(FadeTo(line.elf->Need<Character>(), 0), {.time = 0.5f, .delay = 1});
    co_await DotField::SadElves();
}

Task TxrGame22Field::TweenDots(bool wasCorrect) {
    ShowFrames(false);
    if (wasCorrect) DoBlowingElves();
    GatherDots();
    // Three seconds outlast both the gathering, which takes two at most, and the elves' flight of
    // two.
    co_await Seconds(3);
    if (wasCorrect)
        for (Row& line : lines) line.elf->Play("happy");
}

void TxrGame22Field::DoBlowingElves() {
    constexpr float away = 2600;  // out of sight on the widest screen
    Sound::PlayOnce(blowing);
    for (Row& line : lines) {
        Object& elf = line.elf->object();
        // Ends a movement that is still running, so that the way out starts from its final place.
        Tweens::Complete(elf);
        line.elf->Play("pusten");
        Tween(LocalMoveBy(elf, {away, 0}), {.time = 2});
    }
}

/// One after the other moves up to the first free place. Full tens turn blue.
void TxrGame22Field::GatherDots() {
    std::vector<Ref<Sprite>> lit;
    std::ranges::copy_if(dots, std::back_inserter(lit), [](auto& dot) { return dot->object().IsShown(); });
    int count = int(lit.size());
    // Each dot starts when the one before is halfway, so the last lands after flies / 2 × (count +
    // 1), at most 2 seconds. Up to 15 dots take 0.25 seconds each; more dots fly faster.
    float flies = std::min(4.f / (count + 1), 0.25f);
    for (int k = 0; k < count; k++) {
        TweenOptions flight{.time = flies, .delay = flies / 2 * k, .ease = Ease::SineIn};
        // Of 24 dots, the first 20 turn blue as they land and the other 4 keep their colour.
        if (k < count / 10 * 10) flight.onEnd = [this, dot = lit[k]] { dot->Override(blueDot); };
        Tween(LocalMoveTo(lit[k]->object(), PlaceOf(k)).Whole(), flight);
    }
}
