#pragma once
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"
#include "parents/page_view.h"

struct TxGamesDefinition;

/// A game's picture: on a card with its name, or small on the shelf.
class TxTherapistMenuGame : public Component {
public:
    const TxGamesDefinition* gameDefinition = nullptr;
    Ref<Sprite> image;
    Ref<Text> textGameName;  // a card's

    SCENE_VALUES(TxTherapistMenuGame, Component, image, textGameName)
};

/// Any game of the edition at any level, outside of the plan. The child's own training goes on from that level.
///
///     ┌──────────┐  what it    ▲
///     │   card   │  trains    [1]
///     └──────────┘            [2]   levels
///                    play      ▼
///      ▫ ▫ ▪ ▫ ▫ ▫ ▫ ▫ ▫ ▫ ▫ ▫      quick picks
class TxTherapistMenu : public Component {
public:
    void OnButtonPlayGame();
    void OnClickPickint(int id) { swipeController->SnapToPage(id); }
    void OnBack();
    int GetChosenLevel() const;  // -1: none

private:
    void Started() override;
    void MakeLevels(int count);
    void AddGame(const TxGamesDefinition& game);
    void FitPicks();
    void CurrentPageChanged();
    void ShowLevels(const TxGamesDefinition& game);

    Ref<SwipePageSnap> swipeController;
    Ref<Object> scrollviewContentContainer, quickPickContainer;
    Ref<Object> gameImagePrefab, pickImagePrefab, theArrow;
    Ref<Text> textGameDescription;
    Ref<ScrollView> scrollViewLevel;
    Ref<Object> contentLevel;  // an entry for each level; the first one is the model
    float levelContentBottomOffset = 20;
    std::vector<Ref<TxTherapistMenuGame>> gameList, pickList;
    int shownPage = -1;

    SCENE_VALUES(TxTherapistMenu, Component, swipeController, scrollviewContentContainer, quickPickContainer,
                 gameImagePrefab, pickImagePrefab, theArrow, textGameDescription, scrollViewLevel, contentLevel,
                 levelContentBottomOffset, OnButtonPlayGame, OnClickPickint, OnBack)
};

/// Makes its rectangle as high as the entries that it shows.
class TxContentSizer : public Component {
public:
    void SetVerticalContentSize(float childrenHeight, float offsetFromBottom, float spacing);

    SCENE_VALUES(TxContentSizer, Component)
};

/// For buttons that take a list to its ends.
class TxScrollRectMover : public Component {
public:
    void OnMoveContentTop() { MoveTo(1); }
    void OnMoveContentBot() { MoveTo(0); }

private:
    void MoveTo(float place);

    Ref<ScrollView> scrollRect;

    SCENE_VALUES(TxScrollRectMover, Component, scrollRect, OnMoveContentTop, OnMoveContentBot)
};
