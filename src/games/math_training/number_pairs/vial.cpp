/*
 * Runs a single vial: its look, its presses and the flight of its dots into another vial.
 * SetVialMode, SetVialLength and SetDots belong in this order, as each paints with what the one
 * before has set. Send compares its dots with the target's free cells, lets them fly, then brings
 * them home and repaints the target as if they had arrived. A target that is not exactly filled
 * shatters.
 */
#include "games/math_training/number_pairs/vial.h"
#include "engine/tweens/tween.h"

COMPONENT(Vial)

constexpr int gapBefore = 5;
constexpr float fliesAt = 600, hoversBy = 40;  // heights

void Vial::Started() {
    if (testVial) Start(SelfTest());
}

void Vial::Pressed(const Press&) {
    if (clickable) MouseDown.Raise(*this, MyEventArgs(valueLeft ? valueLeft : valueRight));
}

// ---- how it looks

void Vial::SetVialMode(VialMode vMode) {
    mode = vMode;
    for (Parts& cell : cells) cell.hole->drawn = ShowsDots();
}

void Vial::SetVialLength(int vLength) {
    length = vLength;
    Arrange(length, gapBefore);
    FitGlass(length);
    GlasBroken(false);
    for (int i = 0; i < length; i++) {
        Fill(i, Cell::Free, ShowsDots());
        Tweens::Stop(*cells[i].dot);
        // Shatter fades the dots out and Fill keeps their alpha, so a vial that was broken needs
        // this to show dots again.
        cells[i].dot->Alpha(1);
    }
}

void Vial::SetDots(int left, int right, bool fillRestWithRed) {
    if (mode == VialMode::None) SetVialMode(VialMode::Dots);
    valueLeft = left;
    valueRight = right;
    for (int i = 0; i < length; i++) {
        Cell cell = CellAt(i, length, left, right, fillRestWithRed);
        Fill(i, cell == Cell::Right ? Cell::Left : cell, ShowsDots());  // one potion for both
    }
    firstDigit->Hide();
    // The digit sits on the last filled cell: for 4 that is cell 3, at 43 * 3.5 = 150.5.
    if (!ShowsDots() && left > 0 && left < 10 && right == 0 && !fillRestWithRed)
        ShowDigit(*firstDigit, left, CellPlace(left - 1, gapBefore).x);
}

void Vial::ShowNumber(bool show) {
    ShowLabel(show, valueRight, gapBefore);
    p_sprite_capL->Show(!show);
    p_sprite_capR->Show(!show);
    p_sprite_glass->object().Show(!show || mode == VialMode::Fluid);
    // Comes last, since the press area is wider while the label is shown.
    FitGlass(length);
}

void Vial::SetTransparency(bool transparent) {
    // Parts at alpha 0, such as a glow that was faded out, are passed over, or they would appear.
    for (Drawable* part : object().AllBelow<Drawable>(Hidden::Included))
        if (part->Alpha() > 0) part->Alpha(transparent ? 0.5f : 1);
}

void Vial::Glow() {
    for (Parts& cell : cells) Tween(FadeTo(*cell.glow, 1), {.time = 0.25f, .loops = 6});
}

void Vial::GlowDisable() {
    for (Parts& cell : cells) {
        Tweens::Stop(*cell.glow);
        Tween(FadeTo(*cell.glow, 0), {.time = 0.25f});
    }
}

void Vial::Shatter() {
    GlasBroken(true);
    ScatterShards("FX Glass Shatter", 0, length);
    for (int i = 0; i < length; i++) {
        cells[i].bubbles->object().Hide();
        // With eight cells the last fade starts after 1.7 seconds and ends after 2.2.
        Tween(FadeTo(*cells[i].dot, 0), {.time = 0.5f, .delay = 1 + 0.1f * i});
    }
    firstDigit->Hide();
    Sound::PlayOnce(shatter, 0.5f);
}

// ---- what it does

Task Vial::Send(Ref<Vial> targetVial) {
    // A target of length 8 that holds 5 has room for 3. Then 4 dots are a surplus and hover 40
    // above the cells, while 2 are too few.
    int room = targetVial->length - targetVial->valueLeft;
    bool isSurplus = valueRight > room, isRight = valueRight == room;
    float above = isSurplus ? hoversBy : 0;
    std::vector<TweenHandle> flights;
    for (int i = 1; i <= valueRight; i++) {
        Object& dot = cells[length - i].dot->object();
        dot.Position(dot.Position() - Vec3(0, 0, 100));
        Vec3 aim = targetVial->DotPlace(std::max(targetVial->length - i, 0));  // what has no cell goes to the first
        float z = dot.Position().z;
        flights.push_back(Sequence({{MoveTo(dot, {aim.x, fliesAt + above, z}), {.ease = Ease::QuartInOut}},
                                    {MoveYTo(dot, aim.y + above), {.ease = Ease::QuartInOut}}}));
    }
    co_await Seconds(2);

    for (int i = 0; i < int(flights.size()); i++) {
        // The flights were stored from the last cell backwards, so flight 0 belongs to cell length
        // - 1.
        int index = length - 1 - i;
        flights[i].Stop();
        cells[index].dot->object().LocalPosition(CellPlace(index, gapBefore));
        Tween(FadeTo(*cells[index].dot, 1).From(0.f), {.time = 1, .delay = 0.1f * i});
    }
    // The target can be destroyed during the wait, for instance when the tutorial's view is reset.
    if (!targetVial) co_return;
    // With 2 dots for cells 5 to 7, cells 6 and 7 fill and cell 5 turns red. A surplus passes 0,
    // so that all three turn red.
    targetVial->SetDots(targetVial->valueLeft, isSurplus ? 0 : valueRight, !isRight);
    if (!isRight) targetVial->Shatter();
}

Task Vial::SelfTest() {
    for (;;) {
        co_await Seconds(2);
        // Mends both vials after the turn before: 5 dots sent to 4 of 10 break the other one, and
        // Shatter breaks this one.
        SetVialLength(10);
        testVial->SetVialLength(10);
        SetDots(0, 5, false);
        testVial->SetDots(4, 0, false);
        co_await Seconds(3);
        SetTransparency(true);
        co_await Seconds(2);
        SetTransparency(false);
        co_await Seconds(1);
        ShowNumber(true);
        co_await Seconds(3);
        ShowNumber(false);
        co_await Seconds(2);
        SendDots(*testVial);
        co_await Seconds(6);
        for (int size = 0; size <= mostCells; size++) {
            SetVialLength(size);
            co_await Seconds(0.5f);
        }
        for (int left = 0; left <= mostCells; left++) {
            SetDots(left, 0, false);
            co_await Seconds(0.5f);
        }
        Glow();
        co_await Seconds(3);
        GlowDisable();
        co_await Seconds(1);
        Shatter();
        co_await Seconds(1);
    }
}
