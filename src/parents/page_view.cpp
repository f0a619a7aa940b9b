/*
 * Snaps a sideways scroll view to whole pages and keeps arrows, dots and widths in step with it.
 * During a drag, the view's place from 0 to 1 is turned into a page number; the end of the drag,
 * like an arrow, goes through TurnTo, which sets the page at once and lets the view glide after
 * it. Arrows listen to currentPageChanged, whereas dots compare count and page in every frame.
 */
#include "parents/page_view.h"
#include "app/message_boxes/message_box.h"
#include <algorithm>
#include <cmath>

COMPONENT(SwipePageSnap)
COMPONENT(SwipeArrowHandler)
COMPONENT(SwipeDot)
COMPONENT(SwipeDotHandler)
COMPONENT(SwipeHorizontalLayoutController)

// ---- the pages

void SwipePageSnap::Started() {
    AdjustContentSize();
    Need<ScrollView>().dragged.Add(this, &SwipePageSnap::Dragged);
    Need<ScrollView>().dragEnded.Add(this, &SwipePageSnap::DragEnded);
}

void SwipePageSnap::AdjustContentSize() {
    for (Object* each : Pages()) each->Need<Rectangle>().Size(Need<Rectangle>().Size());
}

void SwipePageSnap::currentPage(int to) {
    page = to;
    currentPageChanged.Raise();
}

int SwipePageSnap::CustomRound(float value, float roundingThreshold) {
    return int(std::fmod(value, 1.0f) >= roundingThreshold ? std::ceil(value) : std::floor(value));
}

void SwipePageSnap::Dragged(Vec2 way) {
    // A glide still running would pull against the finger.
    snap.Stop();
    if (way.x == 0) return;  // a finger that rests, or slides up and down, changes nothing
    float position = Need<ScrollView>().Place().x * float(pageCount() - 1);
    // A finger going left leads onwards, so the threshold is measured from the page one comes
    // from. At 0.2, a position of 1.25 going on gives 2; 1.75 going back gives 1, as 0.75 is below
    // 0.8. Pulled past an end, the clamp keeps the number in range.
    currentPage(std::clamp(CustomRound(position, way.x < 0 ? threshold : 1 - threshold), 0, pageCount() - 1));
}

void SwipePageSnap::DragEnded(Vec2) {
    // Left-over speed would carry the view on against the snap.
    Need<ScrollView>().velocity = {};
    SnapToPage(page);
}

void SwipePageSnap::SnapToPage(int pageIndex) { TurnTo(pageIndex, snappingTime, Ease::QuadOut); }
void SwipePageSnap::SnapToPageAndSetScrollSpeed(int pageIndex, float timeToSnap) {
    TurnTo(pageIndex, timeToSnap, Ease::QuintOut);
}

void SwipePageSnap::TurnTo(int pageIndex, float time, Ease ease) {
    VelmorMessageboxCanvas::OnSwitchPanel.Raise(fmt::format("Slide Nr {} of {}", pageIndex + 1, pageCount()));
    currentPage(pageIndex);
    auto& view = Need<ScrollView>();
    // Three pages lie at 0, 0.5 and 1. The divisor is at least 1, so a single page gets 0.
    float place = float(pageIndex) / float(std::max(1, pageCount() - 1));
    snap.Stop();
    snap = Tween(ValueTo(
                     *this, [&view] { return view.Place().x; },
                     [&view](float now) {
                         view.Place({now, 1});
                     },
                     place),
                 {.time = time, .ease = ease});
}

// ---- arrows

void SwipeArrowHandler::Started() {
    originalColor = arrowLeft->ColourOf();
    for (auto& arrow : {arrowLeft, arrowRight}) arrow->ColourOf(Colour::clear);
    Start(BeginWithPages());
}

/// Some views get their pages only when the scene starts.
Task SwipeArrowHandler::BeginWithPages() {
    co_await NextFrame();
    co_await NextFrame();
    swipePageSnap->currentPageChanged.Add(this, &SwipeArrowHandler::CurrentPageChanged);
    // Called once by hand, as no change may come before the first drag.
    CurrentPageChanged();
}

void SwipeArrowHandler::CurrentPageChanged() {
    auto show = [this](Sprite& arrow, bool leads) { arrow.ColourOf(leads ? originalColor : Colour::clear); };
    show(*arrowLeft, swipePageSnap->currentPage() > 0);
    show(*arrowRight, swipePageSnap->currentPage() + 1 < swipePageSnap->pageCount());
}

void SwipeArrowHandler::Turn(int pages) {
    swipePageSnap->SnapToPage(std::clamp(swipePageSnap->currentPage() + pages, 0, swipePageSnap->pageCount() - 1));
}

// ---- dots

void SwipeDot::Fade(bool active) {
    Tween(FadeTo(*dotActive, active ? 1 : 0), {.time = 0.25f});
    Tween(FadeTo(*dotInActive, active ? 0 : 1), {.time = 0.25f});
}

void SwipeDotHandler::EveryFrame() {
    // Both numbers begin at -1, so the first frame makes the dots. UpdateDotCount marks the page
    // too, so the next line does not fade it a second time.
    if (int pages = swipeHandler->pageCount(); pages != numPages) UpdateDotCount(pages);
    if (int page = swipeHandler->currentPage(); page != activePage) UpdateActiveDot(page);
}

void SwipeDotHandler::UpdateDotCount(int newValue) {
    numPages = newValue;
    for (auto& dot : dots) Destroy(&dot->object());
    dots.clear();
    for (int i = 0; i < newValue; i++) {
        Object& dot = Copy(dotPrefab->object(), dotsContainer.Get());
        dot.Show();
        dots.push_back(&dot.Need<SwipeDot>());
    }
    UpdateActiveDot(swipeHandler->currentPage());
}

void SwipeDotHandler::UpdateActiveDot(int newValue) {
    activePage = newValue;
    for (int i = 0; i < int(dots.size()); i++) i == newValue ? dots[i]->Activate() : dots[i]->DeActivate();
}

// ---- widths

void SwipeHorizontalLayoutController::SetWidthOfContentSlideHorizontalLayout() {
    float width = viewportContainer->Size().x * float(contentContainer->object().Children().size());
    // Set only when different, as this runs in every frame. Three pages in a view 400 wide need
    // 1200.
    if (width != contentContainer->Size().x) contentContainer->Width(width);
}
