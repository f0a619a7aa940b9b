/*
 * Builds a field of rows once and then lays it out anew for each task. SetGroups decides which
 * rows and dots show, and notes in each row its count and whether it ends a group; ShowFrames
 * relies on both, so it comes later. The field waits on the left, slides to the middle and leaves
 * on the right, where it is reset. Dots hang on the field itself and not on their row, so they are
 * shown, hidden and moved one by one.
 */
#include "games/math_edition/shared/dot_field.h"
#include "engine/assets/assets.h"
#include "engine/drawing/text.h"
#include "engine/tweens/tween.h"

static constexpr float away = 3000;
static constexpr float forNumbers = 150;  // room after the dots

// ---- building

static Sprite& Add(const char* name, Object& parent, Vec3 place, const std::shared_ptr<const Picture>& picture,
                   Vec2 size) {
    Object& made = MakeObject(name, &parent);
    made.LocalPosition(place);
    auto& sprite = made.Add<Sprite>();
    sprite.Show(picture);
    sprite.Size(size);
    return sprite;
}

void DotField::Created() {
    for (int row = 0; row < rows; row++) BuildRow(row);
    // The smaller pitch counts, so the dots keep a gap in both directions.
    float dotSize = 0.9f * std::min(pitch.x, pitch.y);
    for (int dot = 0; dot < rows * columns; dot++)
        dots.push_back(&Add("dot", object(), PlaceOf(dot), plainDot, {dotSize, dotSize}));
    object().Hide();
}

void DotField::BuildRow(int row) {
    Object& line = CopyTemplate(rowTemplate, &object());
    float length = Grid().Size().x;
    // The origin of a row is its left edge, so places from the grid, which are measured from the
    // middle, get half the length added below.
    line.LocalPosition({-length / 2, Grid().Place(row, 0).y});
    Row& made = lines.emplace_back(&line, line.GetBelow<Elf>(), line.Child("frame")->Get<Sprite>(),
                                   line.Child("indicator"), &MakeObject("cover", &line));
    // Shrinks with rows lower than 100 but never grows: a pitch of 80 gives 0.8.
    made.indicator->Scale(std::min(1.f, pitch.y / 100));

    // They are higher than a row: so they stand in files, the first one outside, clear of the equation. A sad one leans
    // towards the dots and must not cover them.
    constexpr float nearest = 170, apart = 130, halfAnElf = 80;
    int files = rows > 5 ? 3 : 2;
    // With two files, row 0 stands at -300 and row 1 at -170; with three, rows 0 to 2 stand at
    // -430, -300 and -170.
    made.elfPlace = {-nearest - (files - 1 - row % files) * apart, -pitch.y * 0.3f, -6 - row * 0.1f};

    // How far the bed reaches to the left of the dots, 380 for an elf at -300. Its middle is
    // shifted by half of what the two ends differ, so it runs from there to 150 past the last dot.
    float before = halfAnElf - made.elfPlace.x;
    Add("bed", line, {(length + forNumbers - before) / 2, 0}, bed, {before + length + forNumbers, pitch.y * 0.96f})
        .ModeOf(Sprite::Mode::Tiled);
    for (int column = 0; column < columns; column++) {
        // A smaller z lies on top: hollows at -0.5, dots at -3, covers at -5 and elves from -6 on.
        Vec3 place(Grid().Place(row, column).x + length / 2, 0, -0.5f);
        Add("hollow", line, place, hollow, {});
        // The middle column of each five carries the piece, so ten columns get theirs at 2 and 7.
        // It is slightly wider than five dots, so that no gap shows between pieces.
        if (column % 5 == 2)
            Add("piece", *made.cover, place - Vec3(0, 0, 4.5f), coverPiece, {pitch.x * 5.3f, pitch.y * 1.02f});
    }
}

// ---- what lies on it

void DotField::SetGroups(int groups, int dotsEach) {
    // Rounded up: 14 dots in rows of ten take two rows, with 10 and 4. dotsEach must be at least
    // 1, as it is divided by below, and the rows must suffice for all groups, since what goes
    // beyond them is not shown.
    int rowsEach = (dotsEach + columns - 1) / columns;
    for (int row = 0; row < rows; row++) {
        int inGroup = row % rowsEach;
        if (row / rowsEach >= groups) SetRow(row, 0, false, false);
        else SetRow(row, std::min(dotsEach - inGroup * columns, columns), inGroup == 0, inGroup == rowsEach - 1);
        // The number is set even where it is hidden, so ShowFrames only has to switch it on.
        lines[row].indicator->GetBelow<Text>(Hidden::Included)->Words(std::to_string(dotsEach));
    }
}

void DotField::SetRow(int row, int count, bool showElf, bool showIndicator) {
    Row& line = lines[row];
    line.object->Show(count > 0);
    line.count = count;
    line.endsGroup = showIndicator;
    line.elf->object().Show(showElf);
    // An empty row is measured as if it held one dot, so the grid never has zero columns.
    float length = math_edition::DotGrid{1, std::max(count, 1), pitch}.Size().x;
    line.frame->Size({length, pitch.y * 0.98f});
    line.indicator->LocalPosition({length + forNumbers / 2, 0, -2});
    for (int i = row * columns; i < (row + 1) * columns; i++) {
        Object& dot = dots[i]->object();
        // An answer may have sent the dots elsewhere, so each is stopped and put back before its
        // row is used again.
        Tweens::Stop(dot);
        dot.LocalPosition(PlaceOf(i));
        dot.Show(i % columns < count);
        dots[i]->Override(count == 10 ? blueDot : nullptr);
    }
}

void DotField::ShowCover(bool visible) {
    for (Row& line : lines) line.cover->Show(visible);
}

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
    // Calls still waiting and tweens still running would otherwise go on changing the field while
    // it is hidden.
    CancelCalls();
    Tweens::StopBelow(object());
    object().Hide();
}

Task DotField::TweenFieldIn(float duration) {
    std::vector<int> numbers = Elf::DrawNumbers(rows);
    for (int row = 0; row < rows; row++) lines[row].elf->Dress(numbers[row]);
    // The poses after an answer are relative moves and turns, so without a fresh start they would
    // add up from task to task.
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
        // Ten loops of 0.1 s make one second of hopping, whereas the task lasts as long as the
        // giggle.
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
