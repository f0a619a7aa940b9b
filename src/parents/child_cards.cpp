/*
 * Fills a fixed set of cards with the children of the account, page by page, and starts a child's
 * day from its card. SetupPage gives each card its index and then calls ShowChild and UnrollFlag,
 * in that order; it runs again whenever the client's data is refreshed or the page is turned. A
 * card reads its child through that index, so it may stand for another child a moment later. The
 * page's task `day` is shared by its cards: while it runs, MayOpen turns down every tap.
 */
#include "parents/child_cards.h"
#include "app/resources/resource.h"
#include "app/scenes/scene_loader.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "backend/transport/internet_check.h"
#include "engine/clock.h"
#include "engine/input/input.h"
#include "engine/interface/layout.h"
#include "engine/storage/preferences.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"
#include "framework/hud/beckons.h"
#include "parents/class_question.h"
#include "parents/icon_selector.h"
#include "rewards/badges/badge_book.h"

COMPONENT(TxChildData)
COMPONENT(TxChildPage)

// ---- a card

void TxChildData::Created() {
    // Taken before any child is shown, because ShowChild may paint the name red and ShowDay the
    // day grey. A card that is used again for another child needs the first colours back.
    nameColour = childName->ColourOf();
    dayColour = childDay->ColourOf();
    childPlay->clicked.Add(this, &TxChildData::Play);
    dashboardButton->clicked.Add(this, &TxChildData::OnShowKidDashboard);
    flagAndBadge->Need<Button>().clicked.Add(this, &TxChildData::StartBadgeBook);
    pencil->clicked.Add(this, [this] {
        if (MayOpen()) Scenes::First<TxIconSelector>(Hidden::Included)->Show(*this);
    });
}

bool TxChildData::MayOpen() const {
    // Needs a TxChildPage somewhere above the card, as the result isn't tested for null.
    return !object().GetAbove<TxChildPage>()->day.IsRunning() && !TxSceneLoader::instance().IsInTransition();
}

// The index must lie within the account's list. SetupPage also gives numbers past its end to cards
// it hides, so this isn't for hidden cards.
Subuser& TxChildData::Child() const { return TarnukAPI::Instance().Subusers->Item(index); }

void TxChildData::ShowChild() {
    Subuser& child = Child();
    // A finger that rests here means the child that it came to.
    if (std::exchange(childId, child.id) != child.id)
        for (Button* button : object().AllBelow<Button>()) Input::TakeFromHand(button->object());
    // BeginDay measures the age of the card's data from here.
    shown = Clock::RealSeconds();
    object().name = child.name;
    childName->Words(child.name);
    childName->ColourOf(child.developer ? Colour{1, 0, 0} : nameColour);
    childIcon->Show(TxResource::LoadUserIconSprite(child.icon));
    childCoins->Words(std::to_string(child.gold));
    bool isAtSchool = TxSchool::subuserIsSchoolManaged(&child);
    isSchoolKidBlocker->Show(isAtSchool);
    pencil->object().Show(!isAtSchool);
    dashboardButton->object().Show(!isAtSchool);
    ShowDay();
    progressBar->Fill(TxBadgeBook::GetBadgeProgress(child));
    badgeSprite->Show(
        TxResource::LoadBadgeIconFromSA("badge_" + std::to_string(TxBadgeBook::GetCategoryForDay(&child))));
    badgeTitle->optionalTextId = TxBadgeBook::NameId(TxBadgeBook::GetMaxBadge(&child));
    badgeTitle->Refresh();
    // Off until UnrollFlag has compared the badges, so ShowChild has to run before it and not
    // after.
    badgeParticles->Hide();
}

void TxChildData::UnrollFlag() {
    // A refresh can come while the flag is still unrolling; the old tween is stopped so that two
    // don't pull at the same scale.
    Tweens::Stop(*flagAndBadge);
    Tween(ScaleYTo(*flagAndBadge, 1).From(0), {.time = 1, .delay = 1, .ease = Ease::BackOut});
    badgeParticles->Show(Preferences().Int(SeenBadgeKey()) != TxBadgeBook::GetMaxBadge(&Child()));
}

std::string TxChildData::SeenBadgeKey() const {
    // The id keeps the children on one device apart: child 42 has
    // "SubuserID_42_magicalSkillLevel".
    return "SubuserID_" + std::to_string(Child().id) + "_magicalSkillLevel";
}

void TxChildData::StartBadgeBook() {
    if (!MayOpen()) return;
    TarnukAPI::Instance().Subusers->SelectActive(index);
    // From now on UnrollFlag finds both numbers equal and shows no particles, until the child's
    // highest badge changes.
    Preferences().Set(SeenBadgeKey(), TxBadgeBook::GetMaxBadge(&Child()));
    TxGameManager::StartGame({"BadgeBook"});
}

/// The child has played all its games of today.
static bool IsDayOver(Subuser& child) {
    // A school child with unlimited play is never done, however many games it has finished, so its
    // card keeps the sun and the beckoning button.
    bool isEndless = TxSchool::subuserIsSchoolManaged(&child) && child.schoolSettings.unlimitedPlay;
    return TarnukApiExtensions::FinishedAllGamesForToday(child) && !isEndless;
}

void TxChildData::ShowDay() {
    const AccountSettings& account = TarnukAPI::Instance().User->accountSettings;
    Subuser& child = Child();
    int played = TarnukApiExtensions::GamesAlreadyPlayedToday(child);
    bool isDone = IsDayOver(child);

    std::string day = std::to_string(child.TodaysTrainingDay());
    if (account.developer)
        day += " <size=36>[" + std::to_string(played) + "/" + std::to_string(TarnukAPI::MaxGamesPerDay) + "]</size>";
    childDayContainer->Show(!account.therapist);
    childDay->Words(day);
    childDay->ColourOf(isDone ? Colour{0.5f, 0.5f, 0.5f} : dayColour);
    dayPicture->Show(isDone ? "tx/gfx/treasure/night" : "tx/gfx/treasure/day");
    // Only the beckoning stops after the day's games. The button still works, as Play doesn't ask
    // whether the day is over.
    childPlay->Need<Beckons>().SwitchOn(!isDone);
    childPlay->object().Child("face")->Need<Sprite>().Show(isDone ? "tx/gfx/ui/button_garden"
                                                                  : "tx/gfx/ui/button_play");
}

/// The page's task: it goes on when the page is turned, which may hide this card.
void TxChildData::Play() {
    auto& page = *object().GetAbove<TxChildPage>();
    // Storing the handle is what locks the cards: MayOpen stays false on all of them until
    // BeginDay has ended.
    if (MayOpen()) page.day = page.Start(BeginDay());
}

void TxChildData::OnShowKidDashboard() {
    if (!MayOpen()) return;
    TarnukAPI::Instance().Subusers->SelectActive(index);
    VelmorMsgBox::Show(VelmorMsgBox::KidDashboard);
}

static void OpenMenu(const char* scene) {
    TxInternetCheck::StartManualCheck();
    TxAssetBundle::LoadScene(scene);
}

Task TxChildData::BeginDay() {
    constexpr double soon = 60;
    TarnukAPI& client = TarnukAPI::Instance();
    Ref<Subuser> child = &Child();  // this card may soon be another one's
    client.Subusers->SelectActive(*child);
    // The order matters: a developer child gets its own menu even on a therapist's account.
    if (child->developer) {
        OpenMenu("TxDevMenu");
    } else if (client.User->accountSettings.therapist) {
        OpenMenu("TherapistMenu");
    } else {
        // Data older than a minute is brought up to date first. A card filled at 100 s and tapped
        // at 170 s waits for CatchUp; tapped at 150 s it goes straight on.
        if (Clock::RealSeconds() - shown > soon) co_await child->CatchUp();
        co_await AskForClassAndStartDay(child);
    }
    co_await NextFrame();  // the menu goes with it
}

// ---- all cards

void TxChildPage::Started() {
    TarnukAPI::Refreshed.Add(this, [this] { SetupPage(currentPage); });
}

int TxChildPage::Pages() const {
    int slots = int(childItems.size());
    // Rounds up: seven children on three slots make (7 + 2) / 3 = 3 pages. An account without
    // children still has one page. There must be at least one slot, since it divides.
    return std::max(1, (TarnukAPI::Instance().Subusers->Count() + slots - 1) / slots);
}

void TxChildPage::SetupPage(int page) {
    int pages = Pages(), slots = int(childItems.size());
    // With three pages, -1 becomes 2 and 3 becomes 0. The added `pages` is needed because % keeps
    // the sign of a negative number.
    currentPage = (page + pages) % pages;

    for (auto& button : pageNavigation) button->Show(pages > 1);
    pageIndicatorGroup->Show(pages > 1);
    // Points are only ever added. If there are fewer pages later, the loop below hides the
    // surplus.
    while (int(pageIndicatorGroup->Children().size()) < pages)
        Copy(*pageIndicatorGroup->Child(0), &*pageIndicatorGroup);
    for (Object* point : pageIndicatorGroup->Children()) {
        point->Show(point->Index() < pages);
        point->Child("on")->Show(point->Index() == currentPage);
    }
    // More points than fit move along: the current one is always seen.
    auto& row = pageIndicatorGroup->Need<Rectangle>();
    float outside = std::max(0.f, row.Need<Layout>().Preferred().x - row.Size().x);
    // With 200 too much and five pages, the row stands at +100 for the first page, 0 for the third
    // and -100 for the last. The inner max keeps a single page from dividing by zero.
    row.Anchored({outside * (0.5f - float(currentPage) / float(std::max(1, pages - 1))), row.Anchored().y});

    for (int slot = 0; slot < slots; slot++) {
        int child = currentPage * slots + slot;
        TxChildData& card = *childItems[slot];
        card.object().Show(child < TarnukAPI::Instance().Subusers->Count());
        card.index = child;
        // A hidden card has no child behind its index, so ShowChild must not be reached.
        if (!card.object().IsShown()) continue;
        card.ShowChild();
        card.UnrollFlag();
    }

    if (!object().IsShown()) return;  // at school nobody speaks of cards
    auto& children = *TarnukAPI::Instance().Subusers;
    int done = 0;
    // Counts the whole account, not just this page. Exactly one of the three greetings follows;
    // with no children it is hello.
    for (int i = 0; i < children.Count(); i++) done += IsDayOver(children.Item(i));
    hello->Show(done == 0);
    whoIsNext->Show(done > 0 && done < children.Count());
    goodNight->Show(done > 0 && done == children.Count());
}

void TxChildPage::Turn(int by) {
    // Taps during a turn are dropped, or currentPage would be advanced by two overlapping tweens.
    if (Pages() == 1 || Tweens::IsTweened(*cards)) return;
    // For the next page the cards leave to -3000, are refilled out of sight and come back in from
    // +3000.
    float outside = by * -3000.f;
    Tween(LocalMoveXTo(*cards, outside), {.time = 0.5f, .ease = Ease::Linear, .onEnd = [this, by, outside] {
                                              SetupPage(currentPage + by);
                                              Tween(LocalMoveXTo(*cards, 0).From(-outside), {.time = 0.5f});
                                          }});
}

/// Only sideways: what goes up or down is no matter of the cards.
void TxChildPage::DragBegan(const Press& press) {
    Vec2 way = press.place - press.begin;
    // A move of 10 across and 30 down is given up, as 30 > 20; 10 across and 15 down remains a
    // swipe.
    if (std::abs(way.y) > 2 * std::abs(way.x)) Input::TakeFromHand(object());
}

void TxChildPage::DragEnded(const Press& press) {
    float way = press.place.x - press.begin.x;
    // A finger moving left brings the next page. Exactly 400 isn't enough yet.
    if (std::abs(way) > 400) Turn(way < 0 ? 1 : -1);
}
