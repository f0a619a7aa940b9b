/*
 * Draws a phial from its public values and animates its dots. Commit turns the values into glass,
 * cells, label and digits, so a changed value shows only after the next Commit. MoveToAndTo flies
 * the group of dots to another phial and back while the glass stays, and Disabled undoes an
 * interrupted flight before the phial is used again.
 */
#include "games/math_training/number_pairs/phial.h"
#include "engine/drawing/camera.h"
#include "engine/tweens/tween.h"

COMPONENT(Phiole)

constexpr Vec3 dotsAtHome{0, 0, -1};

// ---- how it looks

void Phiole::Commit() {
    ShowLabel(p_showNumber, Number(), GapBefore());
    for (Object* part : {&p_sprite_glass->object(), &*p_sprite_capL, &*p_sprite_capR}) part->Show(p_showCapsAndGlass);
    FitGlass(p_size);
    SetSprites();
    ShowDigits();
    for (Drawable* part : object().AllBelow<Drawable>(Hidden::Included))
        if (part->object().name != "glow") part->Alpha(p_transparency);
}

void Phiole::SetSprites() {
    Arrange(p_size, GapBefore());
    // In dot mode the gap comes after five cells: of ten-cell choices, 1 to 5 hide the separator
    // and 6 to 9 keep it.
    if (p_showNumber && Number() <= p_size - GapBefore()) p_sprite_seperator->Hide();  // it would lie beside the bottle
    rightPotion = PotionOf(p_dotsR);
    for (int i = 0; i < p_size; i++) Fill(i, CellAt(i, p_size, p_dotsL, p_dotsR, p_fillWithRedDots), p_dotMode);
}

/// Each stands on the inner end of its potion.
void Phiole::ShowDigits() {
    firstDigit->Hide();
    secondDigit->Hide();
    if (p_dotMode) return;
    // With 3 and 7 of ten cells these are cells 2 and 3. Without left cells the first place is
    // meaningless, and the digit goes to the right one.
    float left = CellPlace(p_dotsL - 1, p_dotsL).x, right = CellPlace(p_size - p_dotsR, p_dotsL).x;
    ShowDigit(*firstDigit, Number(), p_dotsL ? left : right);
    if (p_dotsL && p_dotsR) ShowDigit(*secondDigit, p_dotsR, right);
}

void Phiole::ShowContent(bool shown) {
    for (int i = 0; i < p_size; i++) {
        cells[i].hole->object().Show(shown);
        cells[i].dot->object().Show(shown);
    }
}

void Phiole::Glow() {
    KillGlow();
    for (Parts& cell : cells) Tween(FadeTo(*cell.glow, 1), {.time = 0.5f, .loops = 6});
}

void Phiole::KillGlow() {
    for (Parts& cell : cells) {
        Tweens::Stop(*cell.glow);
        cell.glow->Alpha(0);
    }
}

void Phiole::Shatter() {
    GlasBroken(true);
    ScatterShards("FX Glass Shatter", 0, p_size);
}

// ---- what it does

void Phiole::ClickTrigger() {
    if (p_clickable) MouseDown.Raise(*this, MyEventArgs(Number()));
}

Task Phiole::MoveToAndTo(Vec3 aboveTarget, Vec3 target, int targetVialSize, bool answerCorrect, int tooMany,
                         float tooManyYpos) {
    Object& dots = *p_dotMoveGroup;
    Vec3 home = dots.Position();
    // The last `tooMany` cells find room. A choice of 7 where 3 are missing fills cells 3 to 9: 3
    // to 6 turn red, 7 to 9 move on.
    int first = p_size - p_dotsR, firstWithRoom = p_size - tooMany;
    auto colourSurplus = [&](Cell with) {
        // Without the test for `tooMany`, a fitting choice would turn red altogether, as
        // `firstWithRoom` is then the end.
        for (int i = first; tooMany > 0 && i < firstWithRoom; i++) Fill(i, with, p_dotMode);
    };

    // Both right ends will meet, so for a target of 8 the gap after five cells there is the gap
    // after 10 - 8 + 5 = 7 here.
    if (p_dotMode) Rearrange(p_size - targetVialSize + 5, 1);  // the gap of the other phial
    Tween(MoveTo(dots, aboveTarget), {.time = 0.8f, .ease = Ease::SineInOut});
    co_await Seconds(0.8f);

    Tweens::Complete(dots);
    dots.Position(Vec3(aboveTarget.XY(), target.z - 0.5f));
    Tween(MoveTo(dots, target - Vec3(0, 0, 0.5f)), {.time = 1, .ease = Ease::SineOut});
    colourSurplus(Cell::Red);
    for (int i = firstWithRoom; i < p_size; i++)
        Tween(LocalMoveYTo(cells[i].dot->object(), p_height / 2 + tooManyYpos),
              {.time = 1, .delay = 1, .ease = Ease::SineOut});
    co_await Seconds(7.2f);

    // Also brings back the height of the cells that had moved on.
    Rearrange(GapBefore(), 0.5f);
    co_await Seconds(0.3f);
    if (!answerCorrect) ScatterShards("FX Glass Shatter_green", first, p_size);
    colourSurplus(Cell::Right);
    Vec3 outOfView{Camera::Main()->View().Right() + 50, home.y, home.z};
    Tween(MoveTo(dots, home).From(outOfView), {.time = 1, .ease = Ease::SineInOut});
    Sound::PlayOnce(p_audio_dotsrefill);
}

void Phiole::Rearrange(int gapBefore, float seconds) {
    for (int i = 0; i < p_size; i++)
        Tween(LocalMoveTo(cells[i].dot->object(), CellPlace(i, gapBefore)), {.time = seconds});
}

/// Back in the pool: a flight has ended with its task.
void Phiole::Disabled() {
    p_clickable = false;
    Tweens::StopBelow(object());
    KillGlow();
    p_dotMoveGroup->LocalPosition(dotsAtHome);
}
