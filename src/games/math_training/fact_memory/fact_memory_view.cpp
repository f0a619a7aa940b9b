/*
 * Puts the sums on two slabs, one for the sum that is asked and one for what is typed, with a lens
 * for each field and boxes of points below the answer. SpawnBoxes takes three boxes, one or none,
 * and the later methods go by that number. It only adds boxes, so Clear has to give back those of
 * one sum before the next gets its own.
 */
#include "games/math_training/fact_memory/fact_memory_view.h"
#include "engine/scene/pool.h"
#include "engine/tweens/tween.h"
#include "framework/boxes/cards.h"
#include "framework/numbers/place_values.h"

COMPONENT(SumLine)
COMPONENT(FactMemoryView)

using namespace math_training::fact_memory;

constexpr float lensRaised = 0, lensAtRest = -125;
constexpr float boxesBelow = 94;  // their fields
constexpr float badgeAside = -122;

// ---- a slab

void SumLine::ShowSigns(const Sum& sum) {
    sign->Words(TextToInlineTobixGradient(sum.p_sign));
    equals->Words("=");
    addition->Show(sum.IsAddition());
    subtraction->Show(!sum.IsAddition());
}

void SumLine::ShowSum(const Sum& sum) {
    ShowSigns(sum);
    for (int field = 0; field < 3; field++) ShowNumber(field, std::to_string(sum.Numbers()[field]));
}

void SumLine::ShowNumber(int field, const std::string& digits) {
    numbers[field]->Words(TextToInlineTobixGradient(digits));
}

void SumLine::Highlight() {
    for (int field = 0; field < 3; field++)
        if (Loan sparks = Pool::Take("txr/fact_memory/FX Highlight")) sparks->Position(PlaceOf(field) + Vec3(0, 0, 1));
}

void SumLine::Clear() {
    // This empties the texts, signs included; the addition and subtraction marks are hidden
    // separately.
    for (Text* text : object().AllBelow<Text>()) text->Words("");
    addition->Hide();
    subtraction->Hide();
}

// ---- all together

void FactMemoryView::BlowSumAway() {
    calculation->Clear();
    gust->Hide();
    gust->Show();  // its sand flies anew
}

void FactMemoryView::TweenLens(int lens) {
    for (int field = 0; field < 3; field++) {
        Sprite& glass = *p_sprites_lenses[field];
        bool rises = field == lens;
        // Ends a slide that is still under way, so that two tweens don't pull at the same glass.
        Tweens::CompleteBelow(glass.object());
        Tween({LocalMoveYTo(glass.object(), rises ? lensRaised : lensAtRest), FadeTo(glass, rises ? 1 : 0)},
              {.time = 1, .ease = Ease::QuintOut});
    }
    if (lens != Answer::noLens) Sound::PlayOnce(p_audio_lensSlide, 0.5f);
}

void FactMemoryView::SpawnBoxes(const Sum& sum) {
    if (sum.MaxNum() > 20) return;
    for (int field : sum.IsAddition() ? std::vector{0, 1, 2} : std::vector{1}) {
        Vec2 middle = answer->PlaceOf(field).XY() - Vec2{0, boxesBelow};
        boxClass& box = *m_displayBoxes.emplace_back(Cards::Take("box20", middle, 0));
        box.object().Scale(boxScale);
        box.Middle(middle);
        // Above the box it would cover the child's number, below its middle the light on the door that rises.
        Object& badge = *box.object().Child("card")->Child("badge");
        // The absolute value keeps the badge below the middle even if the box comes with it
        // already there.
        badge.Place({badgeAside, -std::abs(badge.LocalPosition().y)});
    }
}

void FactMemoryView::ShowTyped(const Answer& typed) {
    for (int field = 0; field < 3; field++) answer->ShowNumber(field, typed.m_cleanNumberStrings[field]);
    UpdateDisplayBoxes(typed);
}

void FactMemoryView::UpdateDisplayBoxes(const Answer& typed) {
    // With three boxes the index is the field. A lone box stands below field 1 but gets the number
    // of field 0: for 9 - 4 it is set to 9, with 4 points transparent.
    for (int field = 0; field < int(m_displayBoxes.size()); field++)
        m_displayBoxes[field]->p_value(typed.Number(field));
    if (m_displayBoxes.size() == 1) m_displayBoxes[0]->p_transparentPoints = typed.Number(1);  // are taken away
}

void FactMemoryView::ShowSolution(const Sum& sum) {
    calculation->ShowSum(sum);
    // The lone box of a subtraction keeps what was typed; only an addition's three boxes are set
    // to the solution.
    if (m_displayBoxes.size() < 3) return;
    for (int field = 0; field < 3; field++) {
        m_displayBoxes[field]->p_value(sum.Numbers()[field]);
        m_displayBoxes[field]->ShowNotificationCounter(true);
    }
    m_displayBoxes[2]->p_TrennStrich = sum.p_valueL - 1;
}

void FactMemoryView::ColorizeResultLine(Verdict verdict) {
    // The verdict is the index, so the colours have to stay in the order of Verdict.
    constexpr Colour colours[] = {{1, 1, 1, 1}, {0.742f, 0.996f, 0.363f, 1}, {0.957f, 0.484f, 0.391f, 1}};
    for (auto& part : p_sprites_colorBG) Tween(ColourTo(*part, colours[int(verdict)]), {.time = 1});
}

void FactMemoryView::Clear() {
    calculation->Clear();
    answer->Clear();
    Cards::ReturnAll(m_displayBoxes);
}
