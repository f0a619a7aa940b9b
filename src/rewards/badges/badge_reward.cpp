/*
 * Lets a child pick a card and turn it over to find a badge. Show puts up the box, SelectCard may
 * run again and again until RotateCard settles the choice, and RotateCard starts Turn, which calls
 * Reveal halfway. Reveal alone reads the badge number, so the new badge must be in the child's
 * list by then.
 */
#include "rewards/badges/badge_reward.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/interface/widgets.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/scene/scenes.h"
#include "flow/game_manager.h"
#include "rewards/badges/badge_book.h"

COMPONENT(TxBadgeReward)

constexpr float outOfView = 900;  // above the middle
constexpr Vec2 cardSize{546, 750};

void TxBadgeReward::Show() {
    if (!Scenes::First<TxBadgeReward>()) CopyTemplate("tx/badges/badgereward").Show();
}

void TxBadgeReward::Created() {
    rotateButton->Hide();
    background->Need<Rectangle>().Anchored({0, outOfView});
    Tween(LocalMoveYTo(*background, 0), {.time = 1, .ease = Ease::Linear});
    bgFader->object().Show();
    Tween(FadeTo(*bgFader, 0.78f), {.time = 1});
    Sound::PlayOnce(openChest);
}

static void Lift(Sprite& card, bool isPicked) {
    card.drawn = isPicked;
    Tween({LocalMoveYTo(card.object(), isPicked ? 40 : 0), ScaleTo(card.object(), isPicked ? 1 : 0.9f)},
          {.time = 0.5f});
}

void TxBadgeReward::SelectCard(int index) {
    if (rotated || index == selected) return;
    rotateButton->Show();
    if (selected >= 0) Lift(*cards[selected], false);
    Lift(*cards.at(index), true);
    selected = index;
}

void TxBadgeReward::RotateCard() {
    // The exchange runs only once a card is selected, so a press without one doesn't use up the
    // single turn.
    if (selected < 0 || std::exchange(rotated, true)) return;
    for (auto& card : cards) card->Need<Button>().interactable = false;
    cards[selected]->drawn = false;
    Start(Turn(&cards[selected]->object()));
}

Task TxBadgeReward::Turn(Ref<Object> card) {
    Ref<Object> face = card->Child(0);
    // Taken out of the box first, because the box is about to move away and be hidden while the
    // card stays.
    card->Parent(&object(), Keep::World);
    closeButton->ToFront();
    Tween({LocalMoveBy(*background, {0, outOfView}), LocalMoveTo(*card, {0, 0}), SizeTo(*face, cardSize)},
          {.time = 1.5f, .ease = Ease::Linear, .onEnd = [this] { background->Hide(); }});
    // 810 is two full turns and a quarter. After 1.8 seconds, the 0.4 and 1.4 waited below, the
    // card is edge-on and Reveal can change its picture unseen; turning back by 90 leaves 720,
    // face to the front.
    Tween(TurnBy(*card, {0, 810, 0}), {.time = 1.8f, .ease = Ease::Linear});  // ends on its edge
    Sound::PlayOnce(turnCard1);
    co_await Seconds(0.4f);
    Sound::PlayOnce(turnCard2);
    co_await Seconds(1.4f);

    Reveal(*face);
    Tween(TurnBy(*card, {0, -90, 0}), {.time = 0.2f, .ease = Ease::Linear});
    co_await Seconds(0.2f);
    Sound::PlayOnce(turnCard3);
    face->Child("sparkles")->Show();
    co_await Seconds(2);

    closeButton->Show();
    if (LocManTextManager::instance().currentLanguageIndex == 1)
        LocalizationManager::Play("tx/sfx/badgebook/praises/magicskill0" + std::to_string(Random().Index(3)));
}

void TxBadgeReward::Reveal(Object& face) {
    int badge = TxBadgeBook::GetMaxBadge();
    if (auto picture = TxResource::LoadBadgeCardFromSA(std::to_string(badge))) face.Need<Sprite>().Show(picture);
    else LogError("BADGE COULD NOT BE LOADED!");
    face.GetBelow<Text>()->Words(TxBadgeBook::CardText(badge));
}

void TxBadgeReward::Close() { TxGameManager::LeaveScene(); }
