/*
 * Lays the cards on the balance and into the tray, and moves the tray, its bar and the weights.
 * Cards become children of the bowl or the tray and are scaled and placed within it. A tapped card
 * joins stack but also stays in m_answerBoxes, which is the list that gives the cards back.
 * FillTray appends to that list, so ClearCards has to run between two tasks.
 */
#include "games/math_training/weighing/weighing_view.h"
#include "engine/tweens/tween.h"
#include "framework/boxes/cards.h"
#include "framework/numbers/place_values.h"
#include <algorithm>

COMPONENT(WeighingView)

namespace {

constexpr float rim = -26;        // of a bowl, from its middle
constexpr float stackRoom = 330;  // above it: a raised bowl's cards stay below the HUD
constexpr float overlap = 7;      // of two cards in a stack
constexpr float largest = 1.35f;  // scale of a card
constexpr float belowView = -200;

// Without the card's scale, which the callers multiply in themselves.
Vec2 SizeOf(const boxClass& card) { return card.p_sprite_background->Size(); }

/// Where a card of that scale has its place when its lower middle is at `foot`.
Vec3 PlaceOf(const boxClass& card, float scale, Vec3 foot) {
    // A card is placed by its upper left corner. One of 200 by 100 at scale 1.35 with its foot at
    // (0, -26) goes to (-135, 109).
    return foot + Vec3(-SizeOf(card).x / 2 * scale, SizeOf(card).y * scale);
}

/// In a stack, a badge above a card would cover the next one. It does not shrink with its card.
void PutBadgeBeside(boxClass& card, float scale, int side) {
    Object& badge = *card.object().Child("card/badge");
    // Undoes a scale below 1: at 0.5 the badge gets 2 and keeps its full size, and its gap of 34
    // doubles to match. On an enlarged card it grows along.
    float ownScale = std::max(1 / scale, 1.f);
    badge.Scale(ownScale);
    badge.Place({side * (SizeOf(card).x / 2 + 34 * ownScale), 0});
}

void Fade(Object& top, bool shown) {
    for (Drawable* part : top.AllBelow<Drawable>()) Tween(FadeTo(*part, shown), {.time = 1});
}

}  // namespace

void WeighingView::Created() {
    // HideBottom brings the tray back to this height, so it must be read before the tray first
    // moves.
    trayHeight = p_slicedsprite_container->object().Position().y;
    for (Drawable* part : weights->AllBelow<Drawable>()) part->Alpha(0);
}

// ---- the cards

boxClass& WeighingView::ShowTarget(const Card& target) {
    m_targetBox = Cards::Take(target.Template(), {}, target.value, target.text);
    Object& card = m_targetBox->object();
    card.Parent(&p_script_scale->p_sprite_bowlL(), Keep::Local);
    card.Scale(largest);
    card.Place(PlaceOf(*m_targetBox, largest, {0, rim, -8}));
    PutBadgeBeside(*m_targetBox, largest, -1);
    Cards::Grow(*m_targetBox, 0.6f);
    return *m_targetBox;
}

const std::vector<Ref<boxClass>>& WeighingView::FillTray(const std::vector<Card>& cards,
                                                         const std::vector<int>& slots) {
    Vec2 room = p_slicedsprite_container->Size() - Vec2{50, 34};
    float slot = room.x / cards.size();
    for (size_t i = 0; i < cards.size(); i++) {
        boxClass& card =
            *m_answerBoxes.emplace_back(Cards::Take(cards[i].Template(), {}, cards[i].value, cards[i].text));
        Vec2 size = SizeOf(card);
        // The tightest limit wins: the largest scale, the slot's width less a gap of 6 percent, or
        // the tray's height.
        float scale = std::min({largest, slot * 0.94f / size.x, room.y / size.y});
        card.object().Parent(&p_slicedsprite_container->object(), Keep::Local);
        card.object().Scale(scale);
        // Slots are counted from the left, but places from the tray's middle. With a room of 800
        // and four cards, slot 0 has its centre at 100 - 400 = -300. The foot lies half a card
        // below the middle, which centres the card in height.
        card.object().Place(PlaceOf(card, scale, {slot * (slots[i] + 0.5f) - room.x / 2, -size.y / 2 * scale, -3}));
        Cards::Grow(card, 0.6f);
    }
    return m_answerBoxes;
}

void WeighingView::PutOnBowl(boxClass& card, float seconds) {
    card.object().Parent(&p_script_scale->p_sprite_bowlR());
    stack.push_back(&card);

    // The loop takes off one overlap too many, so the sum starts with one. Four cards 100 high
    // make 7 + 4 * 93 = 379, and 330 / 379 gives a scale of 0.87; two make 193 and keep the
    // largest scale.
    float height = overlap;
    for (auto& each : stack) height += SizeOf(*each).y - overlap;
    float scale = std::min(largest, stackRoom / height);
    Vec3 foot{0, rim, -8};
    // Each new card may shrink the whole stack, so the earlier ones are placed anew as well.
    for (auto& each : stack) {
        PutBadgeBeside(*each, scale, 1);
        // A card may still be growing or flying from an earlier tap, and two tweens would pull it
        // to different places.
        Tweens::Stop(each->object());
        Tween({LocalMoveTo(each->object(), PlaceOf(*each, scale, foot)), ScaleTo(each->object(), scale)},
              {.time = seconds});
        // The step in depth gives overlapping cards a fixed order.
        foot = foot + Vec3(0, (SizeOf(*each).y - overlap) * scale, -1);
    }
}

void WeighingView::ShowCounters() {
    m_targetBox->ShowNotificationCounter(true);
    for (auto& card : stack) card->ShowNotificationCounter(true);
}

void WeighingView::ClearCards() {
    // Emptied as it is returned, so a second call, or one before any target was shown, does
    // nothing with it.
    if (m_targetBox) Cards::Return(*std::exchange(m_targetBox, nullptr));
    Cards::ReturnAll(m_answerBoxes);
    // Its cards have been returned with m_answerBoxes, so only the references are dropped.
    stack.clear();
}

// ---- the tray and the weights

void WeighingView::HideBottom(bool hide) {
    Tween(MoveYTo(p_slicedsprite_container->object(), hide ? belowView : trayHeight), {.time = hide ? 0.3f : 1});
}

void WeighingView::Lock() {
    Tween(TurnTo(*p_sprite_barLock, 90), {.time = 1, .ease = Ease::BounceOut});
    Sound::PlayOnce(p_audio_lock, 0.5f);
    HideBottom(true);
}

void WeighingView::Unlock() {
    Tween(TurnTo(*p_sprite_barLock, 0), {.time = 1});
    HideBottom(false);
}

void WeighingView::ShowWeights(bool show, int sumLeft, int sumRight) {
    // Hides both sizes on both sides. Showing only fades in the ones chosen, so this has to come
    // between two results, or a big and a small weight could stand on one side.
    if (!show) return Fade(*weights, false);
    auto showWeight = [&](const std::string& side, int sum, int other) {
        // Equal sums get two big weights. For 7 against 5 the left is big, the right small, and
        // the sign is ">".
        Object& weight = *weights->Child(side + (sum >= other ? "/big" : "/small"));
        weight.GetBelow<Text>()->Words(TextToInlineTobixGradient(std::to_string(sum)));
        Fade(weight, true);
    };
    showWeight("left", sumLeft, sumRight);
    showWeight("right", sumRight, sumLeft);

    Object& sign = *weights->Child("sign");
    const char* unequal = sumLeft > sumRight ? ">" : "<";
    sign.GetBelow<Text>()->Words(sumLeft == sumRight ? "=" : unequal);
    Fade(sign, true);
}
