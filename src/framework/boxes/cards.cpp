/*
 * Lends number cards from the pool, takes them back and animates their appearance. Take puts right
 * what an earlier user may have left on a card.
 */
#include "framework/boxes/cards.h"
#include "engine/scene/pool.h"
#include "engine/tweens/tween.h"

Ref<boxClass> Cards::Take(const std::string& kind, Vec2 middle, int value, const std::string& text) {
    Loan loan = Pool::Take(kind.find('/') == kind.npos ? "txr/boxes/" + kind : kind);
    if (!loan) throw std::runtime_error("there is no card '" + kind + "'");
    boxClass& card = loan->Need<boxClass>();
    // The scale comes before Middle, because the distance from a box's corner to its middle
    // depends on it.
    loan->Scale(1);
    card.p_draggable = false;
    card.p_transparentPoints = 0;
    card.p_boxText(text.empty() ? std::to_string(value) : text);
    card.p_value(value);
    card.Middle(middle);
    return &card;
}

void Cards::Return(boxClass& card) { Pool::Return(Pool::LoanOf(card.object())); }

void Cards::ReturnAll(std::vector<Ref<boxClass>>& cards) {
    for (auto& card : cards)
        if (card) Return(*card);
    cards.clear();
}

void Cards::Grow(boxClass& card, float seconds) {
    Object& object = card.object();
    // A box may have its origin in the corner, so scaling alone would grow it from there. Moving
    // from the middle to the place in step with the scale keeps the middle still.
    Vec3 place = object.Position(), middle(card.Middle(), place.z);
    Tween({MoveTo(object, place).From(middle), ScaleTo(object, object.Scale()).From(0.f)},
          {.time = seconds, .ease = Ease::BackOut});
}

void Cards::Shrink(boxClass& card, float seconds) {
    Object& object = card.object();
    Tween({MoveTo(object, Vec3(card.Middle(), object.Position().z)), ScaleTo(object, 0)},
          {.time = seconds, .ease = Ease::BackIn});
}
