/*
 * Fills a scrolling shelf with icons for plants, the house or colours. Show rebuilds it when the
 * kind changes, Click holds back locked icons and raises IconClicked for the rest, and EveryFrame
 * keeps spacing and arrows in step with the width.
 */
#include "rewards/garden/coin_game_menu.h"
#include "app/sound/voice.h"
#include "engine/interface/layout.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include <algorithm>
#include <cmath>

COMPONENT(CoinGameMenu)

Colour CoinGameMenu::AnyColour() const {
    constexpr int bright = 8;  // those behind them, greens and browns, would hide a flower in the grass
    return menuitemsColors[Random().Index(bright)];
}

std::vector<CoinGameItem*> CoinGameMenu::Offered(menus menu) const {
    auto offered = items->AllBelow<CoinGameItem>(Hidden::Included);
    std::erase_if(offered,
                  [menu](auto* item) { return menu != (item->itemType == CoinGameItem::Plant ? Plant : House); });
    return offered;
}

// Needs at least one item of that kind, as an empty range has no minimum; Color has none.
int CoinGameMenu::Cheapest(menus menu) const { return std::ranges::min(Offered(menu), {}, &CoinGameItem::cost)->cost; }

void CoinGameMenu::Show(menus menu, int gold) {
    // Locks are set only on a rebuild. That is enough after buying or trashing, since both change
    // between items and colours.
    if (menu == shown) return;
    // Each kind keeps its own scroll position, noted before its icons go.
    places[shown] = mScrollableArea->Place().x;
    shown = menu;

    while (!menuContent->Children().empty()) DestroyNow(menuContent->Child(0));
    mSpritePlant->Show(menu == Plant);
    mSpriteHammer->Show(menu == House);
    mSpriteBrush->Show(menu == Color);
    constexpr float roomForShop = 132;
    shelf->Width(Need<Rectangle>().Size().x - (menu == Color ? roomForShop : 0));
    if (menu == Color) {
        for (Colour colour : menuitemsColors) AddIcon("tx/garden/ColourIcon").Show(colour);
    }
    for (CoinGameItem* item : Offered(menu)) {
        CoinGameIcon& icon = AddIcon("tx/garden/ItemIcon");
        // An item gets its random colour on first showing and keeps it, so the offer looks the
        // same next time.
        icon.Show(*item, offers.try_emplace(item, AnyColour()).first->second);
        icon.Lock(item->cost > gold);
    }
    FitCards();
    // The new width must be known before the scroll position, a share of the overhang, can be
    // restored.
    menuContent->Need<Layout>().LayOutNow();
    mScrollableArea->Place({places[menu], 0});
}

CoinGameIcon& CoinGameMenu::AddIcon(const char* templateName) {
    auto& icon = CopyTemplate(templateName, menuContent.Get()).Need<CoinGameIcon>();
    icon.MouseDown.Add(this, &CoinGameMenu::Click);
    return icon;
}

void CoinGameMenu::Click(CoinGameIcon& icon) {
    if (!icon.IsLocked()) return IconClicked.Raise(icon);
    LocalizationManager::Play("tx/garden/too_dear");
    Tween(PunchPlace(*icon.object().Child("face"), {14, 0, 0}, 5), {.time = 0.6f});
    Tween(PunchScale(*purse, {0.4f, 0.4f, 0}, 3), {.time = 0.9f});
}

/// Whole cards fill the view; what is left over lies between them.
void CoinGameMenu::FitCards() {
    if (menuContent->Children().empty()) return;
    constexpr float least = 6;
    float card = menuContent->Child(0)->Need<Rectangle>().Size().x, view = mScrollableArea->Need<Rectangle>().Size().x;
    // With a view of 500 and cards of 90, 506 / 96 gives 5 cards and gaps of 50 / 4 = 12.5. At
    // least two keep the divisor below from being 0.
    float seen = std::max(2.0f, std::floor((view + least) / (card + least)));
    menuContent->Need<Layout>().spacing.x = (view - seen * card) / (seen - 1);
}

/// Stops at a whole card.
void CoinGameMenu::Scroll(int direction) {
    float view = mScrollableArea->Need<Rectangle>().Size().x, all = menuContent->Need<Rectangle>().Size().x;
    float card = menuContent->Child(0)->Need<Rectangle>().Size().x + menuContent->Need<Layout>().spacing.x;
    // Place runs from 0 to 1 over the overhang, which must not be 0. With a view of 500, content
    // of 1012.5 and steps of 102.5, going right from 0 makes a way of about 228, rounded to two
    // cards: 205 / 512.5 = 0.4.
    float way = (mScrollableArea->Place().x + direction * 0.9f * view / all) * (all - view);
    float to = std::clamp(std::round(way / card) * card / (all - view), 0.0f, 1.0f);
    Tween(ValueTo(
              *this, [this] { return mScrollableArea->Place().x; },
              [this](float x) {
                  mScrollableArea->Place({x, 0});
              },
              to),
          {.time = 0.4f});
}

void CoinGameMenu::EveryFrame() {
    FitCards();
    bool isLonger = menuContent->Need<Rectangle>().Size().x > mScrollableArea->Need<Rectangle>().Size().x;
    constexpr float almost = 0.001f;
    toBegin->Show(isLonger && mScrollableArea->Place().x > almost);
    toEnd->Show(isLonger && mScrollableArea->Place().x < 1 - almost);
}
