/*
 * Dresses elves in one of ten colourings and moves a pair of them through the reward. ComeIn,
 * Dance and Leave must run in that order: ComeIn shows the object and picks the jump times, Dance
 * starts endless movements, and Leave stops them, reuses the jump times and hides the object
 * again.
 */
#include "games/math_edition/shared/elves.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"

COMPONENT(Elf)
COMPONENT(RewardElves)

namespace {

// Takes the bytes from the top: 0xE8573F becomes 232, 87 and 63.
constexpr Colour Hex(int rgb) { return Colour::Bytes(rgb >> 16, rgb >> 8 & 255, rgb & 255); }

constexpr struct {
    Colour clothes, hair, skin;
} colourings[] = {
    // clothes, hair, skin
    {Hex(0xE8573F), Hex(0xFFCB47), Hex(0xFFE3C8)}, {Hex(0x43B0CE), Hex(0x885436), Hex(0xD9A271)},
    {Hex(0xFFCB47), Hex(0x552F20), Hex(0xB97F55)}, {Hex(0x9A74C2), Hex(0xF79A5E), Hex(0xFFE3C8)},
    {Hex(0x8FCB54), Hex(0xC4502E), Hex(0xF7CFA6)}, {Hex(0xF48A9A), Hex(0x552F20), Hex(0xD9A271)},
    {Hex(0x3BB5A8), Hex(0xFFF0D6), Hex(0xF7CFA6)}, {Hex(0xF79A3E), Hex(0x472B73), Hex(0xB97F55)},
    {Hex(0x5F72C4), Hex(0xFFE58A), Hex(0xFFE3C8)}, {Hex(0xFFFBF0), Hex(0xAE774C), Hex(0xF7CFA6)},
};

}  // namespace

// Shuffles all the numbers and cuts the list, so none comes twice; asking for more than ten gives
// ten.
std::vector<int> Elf::DrawNumbers(int count) {
    std::vector<int> numbers(std::size(colourings));
    std::iota(numbers.begin(), numbers.end(), 1);
    Random().Shuffle(numbers);
    numbers.resize(std::min<size_t>(count, numbers.size()));
    return numbers;
}

void Elf::Dress(int number) {
    auto& figure = Need<Character>();
    // Numbers start at 1 and aren't checked here, so callers must stay within 1 to 10.
    auto [clothes, hair, skin] = colourings[number - 1];
    figure.ColourPart("body", clothes);
    // Both hats are coloured each time, and the one not worn is made clear.
    figure.ColourPart("cap", wearsStraw ? Colour::clear : clothes);
    figure.ColourPart("straw_hat", wearsStraw ? Colour::white : Colour::clear);
    figure.ColourPart("hair", hair);
    for (const char* part : {"head", "arm_near", "arm_far"}) figure.ColourPart(part, skin);
}

// ---- the reward

/// It arrives after a second, however long it takes.
void RewardElves::Jump(Elf& elf, const Object& to, float seconds) {
    // A jump of 0.8 seconds waits 0.2 first, so both elves land together after setting off apart.
    // The time must not exceed 1, or the delay would be negative.
    Tween(JumpTo(elf.object(), to.LocalPosition(), 10, 10), {.time = seconds, .delay = 1 - seconds});
}

Task RewardElves::ComeIn() {
    object().Show();
    Sound::PlayOnce(giggle1);
    Sound::PlayOnce(giggle2);
    std::vector<int> numbers = Elf::DrawNumbers(2);
    elf1->Dress(numbers[0]);
    elf2->Dress(numbers[1]);
    elf1->object().LocalPosition(leftStart->LocalPosition());
    elf2->object().LocalPosition(rightStart->LocalPosition());
    leftTakes = Random().Float(0.8f, 1);
    rightTakes = Random().Float(0.8f, 1);
    Jump(*elf1, *leftEnd, leftTakes);
    Jump(*elf2, *rightEnd, rightTakes);
    co_await Seconds(1);
}

void RewardElves::Dance() {
    for (auto& elf : {elf1, elf2}) {
        Tween(LocalMoveBy(elf->object(), {0, 600}),
              {.time = 1, .delay = Random().Float(0, 0.2f), .ease = Ease::Linear, .loops = -1});
        Tween(ShakeTurn(elf->object(), {0, 0, 20}), {.time = 0.5f, .loops = -1});
    }
    Sound::PlayOnce(fanfare);
}

Task RewardElves::Leave() {
    // The dance has no end of its own and would go on moving the elves during the jump.
    for (auto& elf : {elf1, elf2}) Tweens::Stop(elf->object());
    // The times are swapped, so the elf that jumped faster on the way in is the slower one on the
    // way out.
    Jump(*elf1, *leftStart, rightTakes);
    Jump(*elf2, *rightStart, leftTakes);
    co_await Seconds(1);
    // The shaking may have been stopped in mid-turn, so the elves are set upright for their next
    // entrance.
    for (auto& elf : {elf1, elf2}) elf->object().LocalAngles({});
    object().Hide();
}
