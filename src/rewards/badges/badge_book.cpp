/*
 * Runs the badge album: it fills the pages, opens at the category of the newest badge, and then
 * follows swipes and keeps the header in step. Page 0 is the cover, page 1 the title, and a
 * category stands on the page one above its number. The header uses the same numbers, with 1 for
 * whatever is no category page. Turning is left to the book; the header reads its position each
 * frame, so swipes and buttons need not update it.
 */
#include "rewards/badges/badge_book.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/data/rounding.h"
#include "engine/data/text.h"
#include "engine/input/input.h"
#include "flow/game_manager.h"
#include "rewards/badges/badge.h"
#include <algorithm>

COMPONENT(TxBadgeBook)

/// By category: seconds from the first move of the leaves to their sound.
static constexpr float badgeWaits[] = {0, 0.2f, 0.2f, 0.2f, 0.3f, 0.4f, 0.4f, 0.4f, 0.4f, 0.5f, 0.5f, 0.6f, 0.8f};

// ---- the pages

void TxBadgeBook::Created() {
    book->OpenAt(0);
    // Begins with None so that an icon's index equals its category. The icon is loaded before
    // FillPage, which shows it.
    for (int category = None; category <= CrystalballLore; category++) {
        badgeIcons.push_back(TxResource::LoadBadgeIconFromSA("badge_" + std::to_string(category)));
        if (category != None) FillPage(BadgeCategory(category));
    }
}

/// In rows of two about the middle of their side.
static void Arrange(const std::vector<Object*>& things) {
    constexpr Vec2 step{224, 300};
    // Five things make three rows, at heights 300, 0 and -300. Pairs stand at -112 and 112, and
    // the fifth, alone in its row, at 0.
    int count = int(things.size()), rows = (count + 1) / 2;
    for (int i = 0; i < count; i++) {
        bool isAlone = i % 2 == 0 && i == count - 1;
        things[i]->Place({isAlone ? 0 : (i % 2 - 0.5f) * step.x, ((rows - 1) / 2.f - i / 2) * step.y});
    }
}

/// The category's picture and the first half of its cards on the left, the others on the right.
void TxBadgeBook::FillPage(BadgeCategory category) {
    std::vector<int> badges;
    // Relies on numbers that run from 1 without a gap: the first badge without a category ends the
    // search.
    for (int badge = 1; GetCategoryForBadge(badge) != None; badge++)
        if (GetCategoryForBadge(badge) == category) badges.push_back(badge);

    Object &left = book->LeftOf(category + 1), &right = book->RightOf(category + 1);
    CopyTemplate("tx/badges/Emblem", &left).Need<Sprite>().Show(IconOf(category));
    // The left side also holds the emblem, so it gets the smaller half. Five badges are split into
    // 2 and 3, which makes three things on either side.
    for (size_t i = 0; i < badges.size(); i++) MakePlace(badges[i], i < badges.size() / 2 ? left : right);
    Arrange(left.Children());
    Arrange(right.Children());
}

void TxBadgeBook::MakePlace(int badge, Object& side) {
    Object& place = CopyTemplate("tx/badges/Place", &side);
    bool isEarned = IsBadgeActive(badge);
    place.Child("effect")->Show(isEarned);
    place.Child("star")->Show(isEarned);
    place.Child("empty star")->Show(!isEarned);

    auto& card = place.Child("card")->Need<TxBadge>();
    // The card later loads its picture by this name.
    card.object().name = std::to_string(badge);
    card.bgFade = bgFade;
    card.SetActive(isEarned);
}

Task TxBadgeBook::OpenAtNewestBadge() {
    TxGameManager::PlayMusic(TxResource::Load<SoundClip>("tx/sfx/jester_ambient"), true, 0.35f);
    int category = GetCategoryForDay();
    // Without a badge the book stays closed, with just the music playing.
    if (category == None) co_return;
    co_await Seconds(1);
    // A later category takes longer to reach: category 5 turns to page 6 in 1 s, and its sound
    // follows 0.4 s after the start.
    book->TurnTo(category + 1, category * 0.2f, Ease::ElasticInOut);
    co_await Seconds(badgeWaits[category]);
    Sound::PlayOnce(openSound);
}

void TxBadgeBook::EveryFrame() {
    // Flip lies between two pages while a leaf turns, so the header changes about halfway.
    int nearest = RoundToEven(book->Flip());
    ShowHeader(nearest >= 2 && nearest <= CrystalballLore + 1 ? nearest : 1);
    FollowSwipe();
}

// ---- the header

static std::string OwnersName() {
    if (TarnukAPI::Instance().isParentDemo) return "Tom";
    Subuser* child = Subusers::ActiveChild();
    return child ? child->name : TarnukApiExtensions::fakeSubuser().name;
}

void TxBadgeBook::ShowHeader(int number) {
    // Runs each frame but works only on a change. The initial 0 is no header number, so the first
    // call gets through.
    if (std::exchange(currentHeaderId, number) == number) return;
    categoryIconLeft->Show(number == 1 ? TxResource::LoadCurrentUserIconSprite() : badgeIcons[number - 1]);
    categoryIconLeft->object().Show();
    // The texts run from 2401 for the title to 2413 for the last category.
    header->Words(Replace(TextOf(std::to_string(2400 + number)), "{0}", OwnersName()));
}

void TxBadgeBook::ReadCategory() {
    // On the title a duck sounds instead. Category names are played only for language index 1, and
    // not while a card is enlarged.
    BadgeCategory category = GetCategoryForPage(currentHeaderId - 1);
    bool isGerman = LocManTextManager::instance().currentLanguageIndex == 1;
    if (category == None) Sound::PlayOnce(rubberDuckSound, volume);
    else if (isGerman && !bgFade->IsActive())
        LocalizationManager::Play("tx/sfx/badgebook/categories/" + std::string(EnumName(category)));
}

// ---- leafing

/// Others may rest on the book, or swipe along.
void TxBadgeBook::FollowSwipe() {
    // Fingers are noted before any is judged. Turning a leaf clears the set, so a finger still
    // resting then must be lifted and put down again before it can turn one.
    for (auto& finger : Input::Pointers())
        if (finger.wentDown) mayTurn.insert(finger.number);
    for (auto& finger : Input::Pointers()) {
        float way = finger.pixels.x - finger.begin.x;
        // Judged when the finger lifts, by its whole way since it went down; a negative way is a
        // swipe to the left.
        if (!finger.wentUp || std::abs(way) < shortestSwipe || !mayTurn.contains(finger.number)) continue;
        mayTurn.clear();
        Swiped(way < 0);
    }
}

void TxBadgeBook::Swiped(bool toTheLeft) {
    int page = book->Page() + (toTheLeft && book->Page() < book->Pages() ? 1 : -1);
    // Swiping right on the cover leads nowhere and makes no sound.
    if (page < 0) return;
    book->TurnTo(page);
    Sound::PlayOnce(pageTurn, volume);
}

void TxBadgeBook::ScrollToPage(int page) {
    // A button for the page that is already open stays silent.
    if (page == book->Page()) return;
    book->TurnTo(page);
    Sound::PlayOnce(openSound);
}

void TxBadgeBook::BackToMainMenu() { TxGameManager::LeaveScene(); }
void TxBadgeBook::GoToGarden() { TxAssetBundle::LoadScene("CoinGame"); }
