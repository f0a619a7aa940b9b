/*
 * Runs the garden from the gate to the shop. Started connects the taps and starts greeting, start
 * screen and loading side by side. Each garden page is kept as a text: PopulateGarden turns the
 * current one into items on the locations, and PageText turns them back. Taps lead to Select or
 * Buy, and ShowMenu then derives menu, buttons and hint from the selected location, so one must be
 * selected before it runs. Purchases and refunds pass through Book before Savegame stores the
 * page.
 */
#include "rewards/garden/coin_game.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"
#include "framework/numbers/place_values.h"
#include "rewards/garden/coins_left.h"
#include "rewards/garden/garden_items.h"
#include "rewards/garden/garden_text.h"

COMPONENT(CoinGame)

void CoinGame::Started() {
    Subuser* child = Subusers::ActiveChild();
    const Subuser& owner = child ? *child : TarnukApiExtensions::fakeSubuser();
    _goldTotal = owner.gold + worthOfFirstGarden;
    // Chosen so that SpendableGold gives CoinsLeft until the garden text is there: with 500 in
    // total and 120 left, 380 count as spent. LoadSavegame then replaces this by the real worth of
    // the garden.
    _goldSpent = _goldTotal - CoinsLeft(owner);
    signpostText->Words(child ? child->name : "Tom");
    txtStartCoinsLeftover->Words(TextToInlineTobixGradient(std::to_string(std::max(0, owner.gold))));
    heap->Show(owner.gold > 0);
    GoldTextUpdate();

    for (auto* location : spots->AllBelow<CoinGamePosition>()) {
        locations.push_back(location);
        location->MouseDown.Add(this, &CoinGame::UserClickedLocation);
    }
    menu->IconClicked.Add(this, &CoinGame::UserClickedIcon);

    TxGameManager::PlayMusic(TxResource::Load<SoundClip>("tx/sfx/lift_music"), true, 0.35f);
    Start(Welcome());
    Start(StartScreen());
    Start(LoadGardenFromTarnukAPI());
}

Task CoinGame::Welcome() {
    co_await Seconds(1);
    LocalizationManager::Play("tx/sfx/enter_garden");
    // The sound of nature swells only after the greeting has been spoken.
    co_await Until([] { return !LocalizationManager::IsChannelPlaying(0); });
    auto& nature = Need<SoundSource>();
    Tween(ValueTo(
              nature, [&] { return nature.volume; }, [&](float volume) { nature.volume = volume; }, 1),
          {.time = 1});
}

Task CoinGame::StartScreen() {
    co_await Seconds(3);
    co_await _userClickedToSkip;
    LocalizationManager::Stop();
    // The start screen needs two seconds to slide away and is hidden after three, so it must stop
    // taking presses now. The bottom menu's delay lets it rise only when the screen has gone.
    goStartScreen->Need<CanvasGroup>().takesPresses = buttonClose->takesPresses = false;
    uiCanvasGroup->interactable = true;
    Tween(FadeTo(*uiCanvasGroup, 1), {.time = 1});
    Tween(FadeTo(*buttonClose, 0), {.time = 1});
    Tween(AnchoredMoveYTo(*goStartScreen, -2000), {.time = 2, .ease = Ease::CircIn});
    Tween(AnchoredMoveYTo(*goBottomMenu, 0), {.time = 2, .delay = 2, .ease = Ease::CircOut});
    hints->Show();
    co_await Seconds(3);
    goStartScreen->Hide();
    GuideComes();
}

/// From beyond the right edge, in two steps of a second.
void CoinGame::GuideComes() {
    guide->object().Show();
    guide->Play("walk");
    guide->Queue("walk");
    guide->Queue("idle");
    Tween(MoveBy(guide->object(), {650, 0, 0}).Reversed(), {.time = 2, .ease = Ease::Linear});
}

void CoinGame::ExitGarden() { TxGameManager::LeaveScene(); }
void CoinGame::buttonClose_MouseDown() { TxAssetBundle::LoadScene("TxMainMenu"); }
void CoinGame::GoToBadgebook() { TxAssetBundle::LoadScene("BadgeBook"); }

// ---- the garden as it is kept

static Task LoadGarden(Ref<Subuser> child) { co_await child->Data.Garden.Load(); }

Task CoinGame::LoadGardenFromTarnukAPI() {
    constexpr float patience = 2;  // then the garden opens as this device knows it
    if (Subuser* child = Subusers::ActiveChild()) {
        TaskHandle load = Start(LoadGarden(child));
        co_await Until([load] { return !load.IsRunning() || Scenes::Seconds() > patience; });
        // Reached when loading has ended or has taken too long; in the second case it must not go
        // on behind the garden that is shown next.
        load.Stop();
    }
    co_await EndOfFrame{};
    LoadSavegame();
}

void CoinGame::LoadSavegame() {
    Subuser* child = Subusers::ActiveChild();
    // Only a starting value: PopulateGarden replaces it if the page has a wall colour of its own,
    // otherwise the next save writes this one into the page.
    CoinGameItem::wallColor = menu->AnyColour();
    std::string garden = child ? child->Data.Garden.data : "";
    saveGamePagesString = GardenPages(garden);
    // Pages are parted by '#', so "a#b" counts as 2; a longer list means that GardenPages has
    // added some. An empty garden isn't worth a line in the log.
    if (!Trim(garden).empty() && std::ranges::count(garden, '#') + 1 < std::ssize(saveGamePagesString))
        Log("Added 2 more pages to savegame");
    // Must come before PopulateGarden, which ends in ShowMenu, where the coins decide which items
    // are locked.
    _goldSpent = WorthOf(garden);
    GoldTextUpdate();
    PopulateGarden();
}

const CoinGameItem* CoinGame::TemplateNamed(std::string_view name) const {
    auto items = menu->items->AllBelow<CoinGameItem>(Hidden::Included);
    auto found = std::ranges::find_if(items, [&](auto* item) { return GardenItems::AreSame(item->itemName, name); });
    return found == items.end() ? nullptr : *found;
}

void CoinGame::PopulateGarden() {
    for (int i = 0; i < int(pages.size()); i++) pages[i]->Show(i == std::min(currentPage, int(pages.size()) - 1));

    GardenPage page = GardenPage::Read(saveGamePagesString[currentPage]);
    // Set before anything is placed, since colouring an item reads it. A page without a wall
    // colour takes over the one in use.
    CoinGameItem::wallColor = page.walls.value_or(CoinGameItem::wallColor);
    for (auto* location : locations) {
        location->Clear();
        // The locations serve every page, so a reservation left from the page before would block a
        // place on this one.
        location->isReserved = false;
    }
    for (auto& spot : page.spots) {
        const CoinGameItem* item = TemplateNamed(spot.item);
        if (!item) LogError("The garden holds an unknown item: {}", spot.item);
        for (auto* location : locations) {
            if (location->object().name != spot.name) continue;
            // An item that this app doesn't know leaves its place empty to the eye but reserved,
            // and PageText then writes the former entry back.
            location->isReserved = !item;
            if (!item) continue;
            CoinGameItem& placed = location->Place(*item);
            placed.object().name = spot.item;  // that is how it is kept again
            placed.SetAnimation({"idle"}, true);
            placed.customColor = spot.colour;
            placed.ColorizeBones();
        }
    }
    SelectFreePlace(CoinGamePosition::plant);
}

static Task SaveGarden(Ref<Subuser> child) { co_await child->Data.Garden.Save(); }

void CoinGame::Savegame() {
    Subuser* child = Subusers::ActiveChild();
    if (!child) return;
    // Joined before the current page is rewritten, because the merge compares the text as it was,
    // as it is now and as it is stored.
    std::string before = Join(saveGamePagesString, "#");
    saveGamePagesString[currentPage] = PageText();
    std::string& garden = child->Data.Garden.data;  // another device may have changed it since it was shown
    garden = Garden::Join(before, Join(saveGamePagesString, "#"), garden);
    Start(SaveGarden(child));
}

/// What could not be shown stays in the text.
std::string CoinGame::PageText() const {
    GardenPage former = GardenPage::Read(saveGamePagesString[currentPage]), page{.walls = CoinGameItem::wallColor};
    for (auto* location : locations) {
        const std::string& name = location->object().name;
        const GardenPage::Spot* kept = former.SpotNamed(name);
        if (auto* item = location->Item()) page.spots.push_back({name, item->object().name, item->customColor});
        else page.spots.push_back(kept && location->isReserved ? *kept : GardenPage::Spot{name});
    }
    // Entries whose names belong to none of the locations are carried over too.
    for (auto& spot : former.spots)
        if (!page.SpotNamed(spot.name)) page.spots.push_back(spot);
    return page.Write();
}

// ---- what the child does

void CoinGame::UserClickedLocation(CoinGamePosition& location) {
    Sound::PlayOnce(audioChoseLocation);
    if (CoinGameItem* item = location.Item()) Tween(PunchScale(item->object(), {0.1f, -0.1f, 0}, 3), {.time = 0.6f});
    Select(location);
}

void CoinGame::Select(CoinGamePosition& location) {
    _selectedLocation = &location;
    for (auto* each : locations) each->highlight(each == &location);
    ShowMenu();
}

/// So that something can be bought at once: the place that the child chose, or the first free one.
void CoinGame::SelectFreePlace(CoinGamePosition::Type kind) {
    // The order of choice is: the selected place if free, a ready one of the wanted kind, any
    // ready one, the selected one if it holds an item, any that holds one, and at last the first.
    // There must be at least one location.
    if (_selectedLocation && _selectedLocation->IsFree()) return Select(*_selectedLocation);
    auto free =
        std::ranges::find_if(locations, [kind](auto* each) { return each->IsReady() && each->positionType == kind; });
    if (free == locations.end()) free = std::ranges::find_if(locations, &CoinGamePosition::IsReady);
    if (free != locations.end()) return Select(**free);
    if (_selectedLocation && _selectedLocation->Item()) return Select(*_selectedLocation);
    auto taken = std::ranges::find_if(locations, &CoinGamePosition::Item);  // by something that one can see
    Select(taken != locations.end() ? **taken : *locations[0]);
}

// The shop button shows only at a taken place while another is ready, so the search moves on, to
// the same kind if it can.
void CoinGame::BackToShop() { SelectFreePlace(_selectedLocation->positionType); }

void CoinGame::ShowMenu() {
    bool isPlant = _selectedLocation->positionType == CoinGamePosition::plant;
    bool isTaken = !_selectedLocation->IsFree();
    auto kind = isTaken ? CoinGameMenu::Color : isPlant ? CoinGameMenu::Plant : CoinGameMenu::House;
    menu->Show(kind, SpendableGold());
    bool isFull = std::ranges::none_of(locations, &CoinGamePosition::IsReady);
    shop->Show(isTaken && !isFull);
    uiTrash->interactable = isTaken;
    // Places of the house are invited only while one of them is selected, places for plants in
    // either case.
    for (auto* each : locations)
        each->Invite(each->positionType == CoinGamePosition::plant || !isPlant);  // earth is always there

    std::string_view hint = isPlant ? "plant" : "house";
    if (isTaken) hint = !isFull ? "colour" : HasRoomElsewhere() ? "full" : "all full";
    // Comes last so that it wins: without coins for even the cheapest item, the hint is "finished"
    // on a taken place as well.
    if (IsPoor()) hint = "finished";
    for (Object* each : hints->Children()) each->Show(each->name == hint);
}

/// Whether something could be planted in another one of the child's gardens.
bool CoinGame::HasRoomElsewhere() const {
    for (int i = 0; i < int(saveGamePagesString.size()); i++) {
        GardenPage page = GardenPage::Read(saveGamePagesString[i]);
        // Works with the locations on screen, as the pages share them: a page has room if its text
        // lacks the name of some place for a plant. Places of the house don't count.
        auto isFree = [&](auto* each) {
            return each->positionType == CoinGamePosition::plant && !page.SpotNamed(each->object().name);
        };
        if (i != currentPage && std::ranges::any_of(locations, isFree)) return true;
    }
    return false;
}

void CoinGame::UserClickedIcon(CoinGameIcon& icon) {
    CoinGameItem* there = _selectedLocation->Item();
    // Items go only where there is none, colours only where there is one; other pairs change
    // nothing. The price isn't checked here, because the menu doesn't pass on taps on locked
    // icons.
    if (icon.itemToSpawnFromHere && !there) {
        Buy(*icon.itemToSpawnFromHere, icon.colorizer);
    } else if (!icon.itemToSpawnFromHere && there) {
        Sound::PlayOnce(audioClickIcon, 0.66f);
        there->SetColor(icon.colorizer);
    }
    Savegame();
}

void CoinGame::Buy(const CoinGameItem& item, Colour colour) {
    bool isPlant = item.itemType == CoinGameItem::Plant;
    CoinGameItem& bought = _selectedLocation->Place(item);
    Sound::PlayOnce(isPlant ? audioBuildPlant : audioBuildBuilding);
    bought.customColor = colour;
    bought.ColorizeBones();
    bought.SetAnimation({"grow", "idle"});
    DestroyAfter(&CopyTemplate("tx/garden/Sparks", &_selectedLocation->object()), 2);
    guide->Play("happy");
    Book(bought, item.cost);
    // Changing to the colours destroys the tapped icon, so nothing after this may use it. The
    // colour was passed by value, and the item is the menu's template, not part of the icon.
    ShowMenu();
}

void CoinGame::uiTrash_OnClick() {
    CoinGameItem* item = _selectedLocation->Item();
    if (!item) return;
    Sound::PlayOnce(item->itemType == CoinGameItem::Plant ? audioDeletePlant : audioDeleteBuilding);
    // Booked before Clear, which takes away the item that the receipt and the cost are read from.
    Book(*item, -item->cost);
    _selectedLocation->Clear();
    ShowMenu();
    Savegame();
}

void CoinGame::ChangeGardenPage(int offset) {
    int count = int(saveGamePagesString.size());
    if (count == 0) return;  // it is still being loaded
    // Adding the count keeps a step back from going below 0: with 3 pages, page 0 and offset -1
    // give 2. Nothing is saved here, since buying, colouring and trashing have each done so.
    currentPage = (currentPage + offset + count) % count;
    PopulateGarden();
}

// ---- coins

void CoinGame::Book(const CoinGameItem& item, int cost) {
    if (cost > 0) Log("{}, {}", TextOf(item.itemName), cost);
    // Read before _goldSpent changes, as the receipt shows the coins before and after.
    int before = SpendableGold();
    receipt->Show(item, before, before - cost, _selectedLocation->object().Position().x > 0);
    // A refund can't bring this below 0, so the child never has more than _goldTotal to spend.
    _goldSpent = std::max(0, _goldSpent + cost);
    GoldTextUpdate();
}

void CoinGame::GoldTextUpdate() {
    txtGold->Words(TextToInlineTobixGradient(std::to_string(std::max(0, SpendableGold()))));
    homeGlow->Show(IsPoor());
}

bool CoinGame::IsPoor() const {
    // Having exactly the cheapest price is still enough, which agrees with the menu, where an item
    // locks only if it costs more than the coins.
    return SpendableGold() < std::min(menu->Cheapest(CoinGameMenu::Plant), menu->Cheapest(CoinGameMenu::House));
}
