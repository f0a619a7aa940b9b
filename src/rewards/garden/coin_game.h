#pragma once
#include "rewards/garden/coin_game_menu.h"
#include "rewards/garden/coin_game_position.h"
#include "rewards/garden/coin_game_receipt.h"

/// The child's garden. It taps a place, buys a plant, a wall or a roof for it, gives that a colour, or gives it back.
///
///     start screen ─ tap ─ menu of plants or of the house ─ buy ─ colours ─┬─ another place: its menu
///                                                                          └─ trash: the menu again, and the coins
///
/// The coins stay the child's: it may spend what it has ever earned less the worth of its garden.
class CoinGame : public Component {
public:
    // ---- for buttons
    void OnEnter() { _userClickedToSkip.Set(); }  // the start screen was tapped
    void BackToShop();                            // from the colours: for another place
    void uiTrash_OnClick();
    void ChangeGardenPage(int offset);  // the first one comes behind the last
    void ExitGarden();                  // on with the child's day
    void buttonClose_MouseDown();       // at the gate: straight to the menu
    void GoToBadgebook();

private:
    void Started() override;
    Task Welcome();
    Task StartScreen();
    void GuideComes();

    // ---- the garden as it is kept
    Task LoadGardenFromTarnukAPI();
    void LoadSavegame();
    void PopulateGarden();
    void Savegame();
    std::string PageText() const;
    const CoinGameItem* TemplateNamed(std::string_view name) const;  // none: this app doesn't know it

    // ---- what the child does
    void UserClickedLocation(CoinGamePosition& location);
    void UserClickedIcon(CoinGameIcon& icon);
    void Select(CoinGamePosition& location);
    void SelectFreePlace(CoinGamePosition::Type kind);
    void ShowMenu();  // the one for the selected place
    bool HasRoomElsewhere() const;
    void Buy(const CoinGameItem& item, Colour colour);

    int SpendableGold() const { return _goldTotal - _goldSpent; }
    void Book(const CoinGameItem& item, int cost);  // below 0: a refund
    void GoldTextUpdate();
    bool IsPoor() const;  // nothing can be bought any more

    std::vector<CoinGamePosition*> locations;  // in the order in which they are saved
    Ref<CoinGamePosition> _selectedLocation;
    int _goldTotal = 0, _goldSpent = 0;
    std::vector<std::string> saveGamePagesString;
    int currentPage = 0;
    Signal _userClickedToSkip;

    Ref<Object> spots;  // above the locations
    Ref<CoinGameMenu> menu;
    Ref<CoinGameReceipt> receipt;
    Ref<Object> goStartScreen, goBottomMenu;
    Ref<CanvasGroup> buttonClose;
    Ref<Object> heap;                // of coins at the gate, where all that the child has earned is shown
    Ref<Object> homeGlow;            // around the way home, from then on
    Ref<CanvasGroup> uiCanvasGroup;  // the buttons around the garden
    Ref<Object> shop;                // the way back from the colours
    Ref<Button> uiTrash;
    Ref<Text> txtGold, txtStartCoinsLeftover, signpostText;
    std::vector<Ref<Object>> pages;  // how each looks; later ones are like the last
    Ref<Character> guide;            // he is glad about all that grows
    Ref<Object> hints;               // what the child hears when it hesitates, as ShowMenu chooses
    std::shared_ptr<const SoundClip> audioChoseLocation, audioBuildPlant, audioBuildBuilding, audioClickIcon,
        audioDeletePlant, audioDeleteBuilding;

    SCENE_VALUES(CoinGame, Component, OnEnter, BackToShop, uiTrash_OnClick, ChangeGardenPage, ExitGarden,
                 buttonClose_MouseDown, GoToBadgebook, spots, menu, receipt, goStartScreen, goBottomMenu, heap,
                 homeGlow, uiCanvasGroup, buttonClose, shop, uiTrash, txtGold, txtStartCoinsLeftover, signpostText,
                 pages, guide, hints, audioChoseLocation, audioBuildPlant, audioBuildBuilding, audioClickIcon,
                 audioDeletePlant, audioDeleteBuilding)
};
