#pragma once
#include "engine/drawing/sprite.h"
#include "engine/interface/scroll_view.h"
#include "engine/tweens/tween.h"

/// A row of pages of which one is seen; it stands beside a `ScrollView`. A drag over a fifth of a page turns it.
///
///     { "name": "pages", "ScrollView": { "sideways": true, "upward": false }, "Clip": {}, "SwipePageSnap": {},
///       "SwipeHorizontalLayoutController": { "contentContainer": "content", "viewportContainer": "." },
///       "children": [ { "name": "content", "Rectangle": { "anchorLow": [0, 0], "anchorHigh": [0, 1], "pivot": [0, 0.5]
///       },
///                       "Layout": {}, "children": [ the pages ] } ] }
class SwipePageSnap : public Component {
public:
    int currentPage() const { return page; }
    void currentPage(int to);
    Event<> currentPageChanged;  // also when it stays the same one
    int pageCount() const { return int(Pages().size()); }

    void SnapToPage(int pageIndex);
    void SnapToPageAndSetScrollSpeed(int pageIndex, float timeToSnap);  // 0 = at once
    void AdjustContentSize();                                           // makes each page as large as the view

    static int CustomRound(float value, float roundingThreshold);  // up, from that fraction on

private:
    void Started() override;
    const std::vector<Object*>& Pages() const { return Need<ScrollView>().content->object().Children(); }
    void Dragged(Vec2 way);
    void DragEnded(Vec2 way);
    void TurnTo(int pageIndex, float time, Ease ease);

    int page = 0;
    float threshold = 0.2f;  // of a page's width
    float snappingTime = 0.3f;
    TweenHandle snap;

    SCENE_VALUES(SwipePageSnap, Component, threshold, snappingTime, SnapToPage)
};

/// Turns the pages by two arrows. Where there is no further page, the arrow can't be seen.
class SwipeArrowHandler : public Component {
public:
    void OnNextPage() { Turn(1); }
    void OnPreviousPage() { Turn(-1); }

private:
    void Started() override;
    Task BeginWithPages();
    void CurrentPageChanged();
    void Turn(int pages);

    Ref<Sprite> arrowLeft, arrowRight;
    Ref<SwipePageSnap> swipePageSnap;
    Colour originalColor;

    SCENE_VALUES(SwipeArrowHandler, Component, arrowLeft, arrowRight, swipePageSnap, OnNextPage, OnPreviousPage)
};

class SwipeDot : public Component {
public:
    void Activate() { Fade(true); }
    void DeActivate() { Fade(false); }

private:
    void Fade(bool active);

    Ref<Sprite> dotActive, dotInActive;

    SCENE_VALUES(SwipeDot, Component, dotActive, dotInActive)
};

/// Has a dot for each page, copied from the one in the scene, and shows by them which page is seen.
class SwipeDotHandler : public Component {
private:
    void Started() override { dotPrefab->object().Hide(); }
    void EveryFrame() override;
    void UpdateDotCount(int newValue);
    void UpdateActiveDot(int newValue);

    Ref<Object> dotsContainer;
    Ref<SwipeDot> dotPrefab;
    Ref<SwipePageSnap> swipeHandler;
    std::vector<Ref<SwipeDot>> dots;
    int numPages = -1, activePage = -1;

    SCENE_VALUES(SwipeDotHandler, Component, dotsContainer, dotPrefab, swipeHandler)
};

/// Keeps the content so wide that each page is as wide as the view.
class SwipeHorizontalLayoutController : public Component {
private:
    void Started() override { SetWidthOfContentSlideHorizontalLayout(); }
    void EveryFrame() override { SetWidthOfContentSlideHorizontalLayout(); }
    void SetWidthOfContentSlideHorizontalLayout();

    Ref<Rectangle> contentContainer, viewportContainer;

    SCENE_VALUES(SwipeHorizontalLayoutController, Component, contentContainer, viewportContainer)
};
