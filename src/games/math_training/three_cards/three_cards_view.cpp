/*
 * Slides the three cards of a task over the ice, seats elves on them and moves a card to where its
 * lane was tapped. KillAndGenerateNewBoxclasses hands the old cards and elves to SendOff, fills
 * m_boxes and m_tarnuks anew and copies the card list to the lane controller. The controller then
 * moves those cards by itself while userMayClick is set. A card's place in the list is its lane,
 * counted from below, so cards must be added in that order.
 */
#include "games/math_training/three_cards/three_cards_view.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/boxes/cards.h"
#include "games/math_training/shared/line.h"
#include <algorithm>

COMPONENT(zs3linecontroller)
COMPONENT(ThreeCardsView)

using namespace math_training::three_cards;

// ---- the lanes

void zs3linecontroller::Started() {
    for (int lane = 0; lane < int(object().Children().size()); lane++) {
        object().Child(lane)->Child("edge")->Need<Sprite>().ColourOf(Zahlenstrahl::StrongColourOfCard(lane));
        object().Child(lane)->Need<PressArea>().released.Add(this, [this, lane](const Press& press) {
            released = Release{lane, press.place.x};
        });
    }
    Input::Swiped.Add(this, [this](Input::Direction, float, Object*) { swiped = true; });
}

// A release is only noted when it comes and is acted on here, so a swipe reported later in the
// same frame can still cancel it. Both notes are wiped even while clicking is off; otherwise an
// old release would move a card later.
void zs3linecontroller::LateFrame() {
    if (released && !swiped && userMayClick) SetBoxPos(*cards.at(released->lane), released->x);
    released.reset();
    swiped = false;
}

void zs3linecontroller::SetBoxPos(boxClass& card, float x) { card.Middle({x, card.Middle().y}); }

// ---- the cards

// Of a card's left edge.
constexpr float comesFrom = -820, leavesTo = 1900;
constexpr float waitsAt = 55;  // clear of the grown-ups' tab on narrow screens

/// Three cards of a hundred have room above each other.
static float ScaleOf(CardType type) {
    switch (type) {
    case CardType::box20: return 1.3f;
    case CardType::box100: return 0.84f;
    default: return 1;
    }
}

boxClass& ThreeCardsView::AddCard(const Card& shown) {
    int lane = int(m_boxes.size());
    boxClass& card = *m_boxes.emplace_back(Cards::Take(shown.Template(), {}, shown.value, shown.text));
    card.object().Scale(ScaleOf(shown.type));
    card.object().Position({waitsAt, lanes->HeightOf(lane) + card.p_height() / 2.f, 10.f * lane});
    return card;
}

void ThreeCardsView::AddExample(const Card& example) {
    boxClass& card = AddCard(example);
    AddTarnukToBox(card, int(m_tarnuks.size()));
    Cards::Grow(card);
}

void ThreeCardsView::KillAndGenerateNewBoxclasses(const Triple& task) {
    // Emptying both lists first makes AddCard count from lane 0 again, while SendOff works on the
    // old ones in lists of its own.
    Start(SendOff(std::exchange(m_boxes, {}), std::exchange(m_tarnuks, {})));
    // A single card of a hundred leaves all three without elves, so an elf's index stays equal to
    // its lane.
    bool hasElves = std::ranges::count(task, CardType::box100, &Card::type) == 0;
    for (int lane = 0; lane < int(task.size()); lane++) {
        boxClass& card = AddCard(task[lane]);
        if (hasElves) AddTarnukToBox(card, lane);
        // AddCard has put the card at 55, so the shift of -875 starts it at -820.
        card.object().Position(card.object().Position() + Vec3(comesFrom - waitsAt, 0));
        Tween(MoveXTo(card.object(), waitsAt), {.time = 1, .delay = 0.1f + 0.2f * lane, .ease = Ease::BounceOut});
    }
    lanes->cards = m_boxes;
    Sound::PlayOnce(p_audio_boxes_inout);
}

Task ThreeCardsView::SendOff(std::vector<Ref<boxClass>> cards, std::vector<Ref<Character>> elves) {
    for (auto& card : cards) {
        card->ShowNotificationCounter(false);
        Tween(MoveXTo(card->object(), leavesTo), {.time = 1, .ease = Ease::CubicIn});
    }
    // The slide takes one second; the cards must be out of view before they are returned. The
    // elves are children of the cards and go first.
    co_await Seconds(2);
    for (auto& elf : elves) Destroy(&elf->object());
    Cards::ReturnAll(cards);
}

void ThreeCardsView::Clear() {
    for (auto& elf : std::exchange(m_tarnuks, {})) Destroy(&elf->object());
    Cards::ReturnAll(m_boxes);
}

// ---- the elves

void ThreeCardsView::AddTarnukToBox(boxClass& card, int index) {
    float cardScale = card.object().Scale().x;
    // The card's scale is divided out of the offset and the figure's size: at 1.3 the 42 becomes
    // 32.3, which the card enlarges to 42 again.
    const Vec3 behindTheCard{42 / cardScale, -66 / cardScale, 1};  // and beside its badge
    Object& figure = CopyTemplate(tarnukPrefab, &card.object());
    figure.Place(behindTheCard);
    figure.Scale(figure.Scale().x / cardScale);
    Log("TARNUKPOS: ({}, {}, {})", behindTheCard.x, behindTheCard.y, behindTheCard.z);
    figure.Need<boxClick>().p_script_boxclass = &card;

    Character& elf = *m_tarnuks.emplace_back(&figure.Need<Character>());
    elf.ShowPicture("hat", "txr/three_cards/hat");
    for (const char* part : {"flag", "hat"}) elf.ColourPart(part, Zahlenstrahl::StrongColourOfCard(index));
    elf.Play(Random().Index(2) ? "still" : "still_g");
}

Task ThreeCardsView::Tarnuks_Set(std::vector<bool> corrects) {
    for (size_t i = 0; i < corrects.size(); i++) {
        // The pauses add up, so three elves react one after another within 0.3 to 0.9 seconds.
        // Without elves the task lasts as long but changes nothing.
        co_await Seconds(Random().Float(0.1f, 0.3f));
        if (i >= m_tarnuks.size()) continue;
        std::string mood = corrects[i] ? "happy" : "sad";
        // The mood has to match the variant AddTarnukToBox drew: "still" leads to "happy",
        // "still_g" to "happy_g".
        m_tarnuks[i]->Fade(m_tarnuks[i]->IsPlaying("still") ? mood : mood + "_g");
    }
}
