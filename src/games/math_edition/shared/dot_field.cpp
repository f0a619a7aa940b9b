#include "games/math_edition/shared/dot_field.h"
#include "engine/assets/assets.h"
#include "engine/drawing/text.h"
#include "engine/tweens/tween.h"

static constexpr float away = 3000;
static constexpr float forElves = 250, forNumbers = 130, rim = 50;  // room on the slab, beside and above the dots

// ---- building

void DotField::Created() {
    auto add = [](const char* name, Object& parent, Vec3 place, const auto& picture, Vec2 size) -> Sprite& {
        Object& made = MakeObject(name, &parent);
        made.LocalPosition(place);
        auto& sprite = made.Add<Sprite>();
        sprite.Show(picture);
        sprite.Size(size);
        return sprite;
    };
    add("slab", object(), {(forNumbers - forElves) / 2, 0}, slab,
        Grid().Size() + Vec2{forElves + forNumbers + rim, 2 * rim});
    for (int row = 0; row < rows; row++) BuildRow(row);
    float dotSize = 0.9f * std::min(pitch.x, pitch.y);
    for (int dot = 0; dot < rows * columns; dot++) {
        add("hollow", object(), Vec3(Grid().Place(dot), -0.5f), hollow, {dotSize, dotSize});
        dots.push_back(&add("dot", object(), PlaceOf(dot), plainDot, {dotSize, dotSize}));
    }

    cover = &MakeObject("cover", &object());
    for (int row = 2; row < rows; row += 5)
        for (int column = 2; column < columns; column += 5)
            add("piece", *cover, Vec3(Grid().Place(row, column), -5), coverPiece, pitch * 5.7f);
    object().Hide();
}

void DotField::BuildRow(int row) {
    Object& line = CopyTemplate(rowTemplate, &object());
    line.LocalPosition({-Grid().Size().x / 2, Grid().Place(row, 0).y});
    Row& made = lines.emplace_back(line.GetBelow<Elf>(), line.Child("frame")->Get<Sprite>(), line.Child("indicator"));
    // Where the rows are close, the elves stand in two files.
    bool isClose = rows > 5;
    float before = isClose ? 75 + row % 2 * 100 : 110;
    made.elfPlace = {-before, -pitch.y * 0.55f, -6 - row * 0.1f};
    made.elf->object().Scale(isClose ? 0.34f : 0.38f);
    made.indicator->Scale(std::min(1.f, pitch.y / 100));
}

// ---- what lies on it

void DotField::SetGroups(int groups, int dotsEach) {
    int rowsEach = (dotsEach + columns - 1) / columns;
    for (int row = 0; row < rows; row++) {
        int inGroup = row % rowsEach;
        if (row / rowsEach >= groups) SetRow(row, 0, false, false);
        else SetRow(row, std::min(dotsEach - inGroup * columns, columns), inGroup == 0, inGroup == rowsEach - 1);
        lines[row].indicator->GetBelow<Text>(Hidden::Included)->Words(std::to_string(dotsEach));
    }
}

void DotField::SetRow(int row, int count, bool showElf, bool showIndicator) {
    Row& line = lines[row];
    line.count = count;
    line.endsGroup = showIndicator;
    line.elf->object().Show(showElf);
    float length = math_edition::DotGrid{1, std::max(count, 1), pitch}.Size().x;
    line.frame->Size({length, pitch.y * 0.98f});
    line.indicator->LocalPosition({length + forNumbers / 2, 0, -2});
    for (int i = row * columns; i < (row + 1) * columns; i++) {
        Object& dot = dots[i]->object();
        Tweens::Stop(dot);
        dot.LocalPosition(PlaceOf(i));
        dot.Show(i % columns < count);
        dots[i]->Override(count == 10 ? blueDot : nullptr);
    }
}

void DotField::ShowCover(bool visible) { cover->Show(visible); }

void DotField::ShowFrames(bool visible) {
    for (Row& line : lines) {
        line.frame->object().Show(visible && line.count > 0);
        line.indicator->Show(visible && line.endsGroup);
    }
}

// ---- coming and going

void DotField::Prepare() {
    object().LocalPosition({-away, 0});
    object().Show();
}

void DotField::Reset() {
    CancelCalls();
    Tweens::StopBelow(object());
    object().Hide();
}

Task DotField::TweenFieldIn(float duration) {
    std::vector<int> numbers = Elf::DrawNumbers(rows);
    for (int row = 0; row < rows; row++) lines[row].elf->Dress(numbers[row]);
    NeutralElves();
    ShowFrames(false);
    Sound::PlayOnce(stoneMove);
    Tween(LocalMoveXTo(object(), 0).Whole(), {.time = duration});
    co_await Seconds(duration);
}

Task DotField::TweenFieldOut(float duration) {
    Sound::PlayOnce(stoneMove);
    Tween(LocalMoveXTo(object(), away).Whole(), {.time = duration});
    co_await Seconds(duration);
    Reset();
}

// ---- the elves

void DotField::NeutralElves() {
    for (Row& line : lines) {
        line.elf->object().LocalPosition(line.elfPlace);
        line.elf->object().LocalAngles({});
        line.elf->Need<Character>().Alpha(1);
        line.elf->Play("neutral");
    }
}

Task DotField::HappyElves() {
    auto giggle = elvesGiggle.at(Random().Index(int(elvesGiggle.size())));
    Sound::PlayOnce(giggle);
    for (Row& line : lines) {
        line.elf->Play("happy");
        Tween(LocalMoveBy(line.elf->object(), {0, 10}), {.time = 0.1f, .ease = Ease::BounceInOut, .loops = 10});
        Tween(ShakeTurn(line.elf->object(), {0, 0, 15}), {.time = 0.1f, .loops = 10});
    }
    co_await Seconds(giggle->length);
}

Task DotField::SadElves() {
    for (Row& line : lines) {
        line.elf->Play("sad");
        Tween({LocalMoveBy(line.elf->object(), {15, -20}), TurnBy(line.elf->object(), -33)}, {.time = 0.25f});
    }
    co_await Seconds(0.5f);
}
