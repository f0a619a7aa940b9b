/*
 * Builds a menu of games and starts the chosen one at the chosen level. Started fills gameList and
 * pickList in step, so one index means a card, its quick pick and its page in the swipe
 * controller. Swiping and picking both end in CurrentPageChanged, which sets the description,
 * levels and arrow for that page. The play button then reads shownPage and the toggles of the
 * level list. That list is shared by the games: it is as long as the longest needs, and the
 * surplus is hidden.
 */
#include "parents/therapist_menu.h"
#include "app/resources/resource.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/assets/assets.h"
#include "engine/interface/layout.h"
#include "engine/scene/scene_file.h"
#include "flow/game_catalogue.h"
#include "flow/game_manager.h"
#include "parents/app_menu.h"
#include <filesystem>

COMPONENT(TxTherapistMenuGame)
COMPONENT(TxTherapistMenu)
COMPONENT(TxContentSizer)
COMPONENT(TxScrollRectMover)

namespace {

/// None for a game that `tools/screenshots` hasn't seen yet.
std::shared_ptr<const Picture> ScreenshotOf(const TxGamesDefinition& game) {
    const std::string& path = game.screenshotPathForStreamingAssets;
    if (path.empty() || !std::filesystem::exists(Assets::Folder() + "/files/" + path)) return nullptr;
    return TxResource::GetSpriteFromImageInStreamingAssets(path);
}

TxTherapistMenuGame& CopyFor(const TxGamesDefinition& game, Object& model, Object& parent) {
    auto& copy = Copy(model, &parent).Need<TxTherapistMenuGame>();
    copy.object().Show();
    // Only the address is kept, so the definitions must outlive the menu.
    copy.gameDefinition = &game;
    return copy;
}

/// 1 is the upper end.
void Scroll(ScrollView& list, float place, float time, Ease ease) {
    // Otherwise an earlier scroll and the new one would both move the list.
    Tweens::Stop(list);
    Tween(ValueTo(
              list, [&list] { return list.Place().y; },
              [&list](float now) {
                  list.Place({0, now});
              },
              place),
          {.time = time, .ease = ease});
}

}  // namespace

void TxTherapistMenu::Started() {
    for (auto& game : TxGames::GamesOfEdition()) {
        // A game without a scene gets no page, so page numbers count the added games and not the
        // edition's.
        if (!SceneFile::HasScene(game.sceneName)) continue;
        AddGame(game);
        MakeLevels(game.maxLevel);
    }
    FitPicks();
    swipeController->AdjustContentSize();
    swipeController->currentPageChanged.Add(this, &TxTherapistMenu::CurrentPageChanged);
    // The first page is set up by hand. This needs the filled lists, and passes the check for a
    // changed page because shownPage starts at -1.
    CurrentPageChanged();
}

void TxTherapistMenu::MakeLevels(int count) {
    // Adds just what is missing. Starting from the model alone, games with 10, 7 and 15 levels add
    // 9, 0 and 5 entries.
    for (int level = int(contentLevel->Children().size()) + 1; level <= count; level++) {
        Object& entry = Copy(*contentLevel->Child(0), &*contentLevel);
        entry.name = fmt::format("level {}", level);
        entry.GetBelow<Text>()->Words(std::to_string(level));
    }
}

void TxTherapistMenu::AddGame(const TxGamesDefinition& game) {
    auto& card = CopyFor(game, *gameImagePrefab, *scrollviewContentContainer);
    card.textGameName->Words(game.fullNameTranslationText());
    // A card without a screenshot is coloured red instead.
    if (auto screenshot = ScreenshotOf(game)) card.image->Show(screenshot);
    else card.image->ColourOf({1, 0, 0});

    auto& pick = CopyFor(game, *pickImagePrefab, *quickPickContainer);
    pick.object().name = game.sceneName;
    pick.image->Show(card.image->Shown());
    // The size before push_back is the index that this card is about to get.
    pick.Need<Button>().clicked.Add(this, [this, page = int(gameList.size())] { OnClickPickint(page); });
    gameList.push_back(&card);
    pickList.push_back(&pick);
}

/// There are two shelves. When more stand on them than fit, all become smaller.
void TxTherapistMenu::FitPicks() {
    // With 8 columns and 20 picks, 10 columns are needed and the size is 0.8, so the width stays
    // the same. A cell 100 high becomes 80; the missing 20 go above each row, which keeps the rows
    // on their shelves. If the picks fit, size is 1 and nothing changes.
    auto& grid = quickPickContainer->Need<Layout>();
    int columns = std::max(grid.columns, (int(pickList.size()) + 1) / 2);
    float size = float(grid.columns) / float(columns), above = grid.cell.y * (1 - size);
    grid.columns = columns;
    grid.cell = grid.cell * size;
    grid.spacing = {grid.spacing.x * size, grid.spacing.y + above};
    grid.padTop = above;
}

void TxTherapistMenu::CurrentPageChanged() {
    int page = swipeController->currentPage();
    if (std::exchange(shownPage, page) == page) return;  // a chosen level stays
    const TxGamesDefinition& game = *gameList.at(page)->gameDefinition;
    textGameDescription->Words(game.descriptionText());
    ShowLevels(game);
    for (auto& pick : pickList) pick->image->Alpha(pick == pickList[page] ? 1 : 0.5f);
    // The arrow hangs below the chosen pick's picture, so it follows that pick's place in the
    // grid.
    theArrow->Parent(&pickList[page]->image->object(), Keep::Local);
    theArrow->Place({});
}

void TxTherapistMenu::ShowLevels(const TxGamesDefinition& game) {
    // Has to come before the sizer, which counts the active entries.
    for (Object* entry : contentLevel->Children()) entry->Show(entry->Index() < game.maxLevel);
    float height = contentLevel->Child(0)->Need<Rectangle>().Size().y;
    contentLevel->Need<TxContentSizer>().SetVerticalContentSize(height, levelContentBottomOffset, 0);

    int level = std::abs(game.GetLevelForUser());  // below 0 for a reading game that is retired
    // A stored level that this game doesn't have falls back to the first.
    if (level < 1 || level > game.maxLevel) level = 1;
    contentLevel->Child(level - 1)->Need<Toggle>().Set(true);
    // Level 1 of 10 scrolls to 0.95 and level 10 to 0.05. In long lists the first levels would
    // pass the upper end, hence the limit: 1 of 50 gives 1.03.
    Scroll(*scrollViewLevel, std::min(1.f, 1.05f - float(level) / float(game.maxLevel)), 1, Ease::QuadOut);
}

// Hidden entries are passed over, since their toggles may still be set from a game with more
// levels.
int TxTherapistMenu::GetChosenLevel() const {
    for (Object* entry : contentLevel->Children())
        if (entry->IsShown() && entry->Need<Toggle>().IsSet()) return entry->Index() + 1;
    return -1;
}

void TxTherapistMenu::OnButtonPlayGame() {
    const TxGamesDefinition& game = *gameList.at(shownPage)->gameDefinition;
    // With no level chosen the stored one is left as it is.
    if (int level = GetChosenLevel(); level >= 1) game.SetLevelForUser(level);
    TxGameManager::StartGame({game.sceneName, TarnukAPI::IsMathEdition() ? "Treasure" : "lega_treasure"});
}

void TxTherapistMenu::OnBack() { AppMenu::instance().OnMainMenu(); }

// Twelve shown entries of height 30 without spacing and with 20 at the bottom make 380. The width
// is kept.
void TxContentSizer::SetVerticalContentSize(float childrenHeight, float offsetFromBottom, float spacing) {
    auto shown = float(std::ranges::count_if(object().Children(), &Object::IsActive));
    auto& rectangle = Need<Rectangle>();
    rectangle.Size({rectangle.Size().x, (childrenHeight + spacing) * shown + offsetFromBottom});
}

// BackOut runs slightly past the end and settles back.
void TxScrollRectMover::MoveTo(float place) { Scroll(*scrollRect, place, 0.4f, Ease::BackOut); }
