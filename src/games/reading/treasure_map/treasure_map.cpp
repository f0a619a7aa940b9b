/*
 * Builds a row of artefacts on a generated map, joins them with a dotted path, and slides and
 * zooms that map. GenerateMap comes first: it replaces the old map and fills the list that
 * uncovering and moving rely on. The first artefact's place goes on the path at once, a later one
 * only when the map moves to it. Zooms share one task handle, so a new one takes over from the one
 * still running.
 */
#include "games/reading/treasure_map/treasure_map.h"
#include "engine/drawing/pen.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "framework/reading/draws.h"
#include <numbers>

COMPONENT(Artefact)
COMPONENT(UILineRenderer)
COMPONENT(TreasureMap)

// ---- an artefact

void Artefact::Uncover() {
    Tween({FadeTo(*spot, 1), FadeTo(*artefact, 1)}, {.time = 1});
    spot->Play("Uncover");
    Start(Highlight());
}

// With the default times the growth begins after 0.5 s and lasts 2 s. The second wait is 2 - 0.5 +
// 2 = 3.5 s, so the artefact keeps its full size for 1.5 s before it shrinks to the scale read
// here.
Task Artefact::Highlight() {
    co_await Seconds(0.5f);
    Vec3 scale = artefact->object().Scale();
    Tween(ScaleTo(artefact->object(), scale * artefactScaleMultiplier), {.time = artefactScaleTime});
    co_await Seconds(artefactScaleTime - 0.5f + artefactHighlightedTime);
    Tween(ScaleTo(artefact->object(), scale), {.time = artefactScaleTime});
}

// ---- the path

void UILineRenderer::AddPoint(Vec2 point) {
    points.push_back(point);
    // A first point only marks the start. Dots need a pair of points, and each pair gets eight of
    // them.
    if (points.size() >= 2) Start(DrawPathRoutine(points[points.size() - 2], point, 8));
}

// The weights 9 and 16 stretch the direction to the screen's shape: from (0, 0) to (1, 1) gives
// about 29 degrees, not 45.
float UILineRenderer::GetAngle(Vec2 from, Vec2 to) {
    return std::atan2(9 * (to.y - from.y), 16 * (to.x - from.x)) * 180 / std::numbers::pi_v<float>;
}

Task UILineRenderer::DrawPathRoutine(Vec2 start, Vec2 target, int slices) {
    // A dot sits half a step before the end of its slice, moved by half a thickness on both axes.
    // From (0, 0) to (400, 80) with thickness 5, a step is (50, 10), `slice` is (45, 5), and the
    // first dot stands at (27.5, 7.5).
    Vec2 step = (target - start) * (1.f / float(slices)), slice = step - Vec2(thickness, thickness);
    for (int i = 1; i <= slices; i++) {
        dots.push_back(start + step * float(i) - slice * 0.5f);
        co_await Seconds(0.2f);
    }
}

Rect UILineRenderer::Local() const {
    // The dots reach half a thickness beyond their centres, so the frame grows by that much on
    // each side.
    Rect centres = dots.empty() ? Rect{} : Rect::Around(dots);
    return {centres.left - thickness / 2, centres.bottom - thickness / 2, centres.width + thickness,
            centres.height + thickness};
}

void UILineRenderer::Draw(Pen& pen) const {
    constexpr int step = 22;  // degrees from corner to corner of a dot
    for (Vec2 centre : dots) {
        auto rim = [&](int degrees) {
            float angle = float(std::min(degrees, 360)) * std::numbers::pi_v<float> / 180;
            return centre + Vec2(std::cos(angle), std::sin(angle)) * (thickness / 2);
        };
        // A fan of 17 triangles makes the disc. The last one starts at 352 degrees, and `rim` cuts
        // its end from 374 to 360, so that it doesn't overlap the first. The rim corner is given
        // twice to fill the fourth place of the shape.
        for (int degrees = 0; degrees < 360; degrees += step)
            pen.Shape({centre, rim(degrees), rim(degrees + step), rim(degrees + step)}, nullptr, {}, colour);
    }
}

// ---- the map

void TreasureMap::GenerateMap(int artefactCount) {
    DestroyNow(artefactParent.Get());
    // The artefacts belong to the map that has just gone, so the references to them must go with
    // it.
    artefacts.clear();
    if (artefactCount < 0) throw std::invalid_argument("ArtefactCount should not be less than 0");
    activeArtefactId = 0;
    artefactParent = &CopyTemplate(artefactMapPrefab, &object());
    uiLineRenderer = artefactParent->GetBelow<UILineRenderer>();
    GenerateArtefacts(artefactCount);
}

void TreasureMap::GenerateArtefacts(int count) {
    // Too few pictures are only logged, and the map is still built. With none at all, the
    // artefacts keep the look of their template.
    if (count > std::ssize(sprites)) LogError("Only {} pictures for {} artefacts", sprites.size(), count);
    reading::Bag<std::string> pictures;
    // The upper limit for an artefact's centre: a map 1080 high gives 540 - 100 = 440.
    float highest = Need<Rectangle>().Size().y / 2 - float(minDistanceToTop);
    Vec2 place(0, float(artefactYPosition));
    for (int i = 0; i < count; i++) {
        Object& artefact = CopyTemplate(artefactPrefab, artefactParent.Get());
        artefact.Need<Rectangle>().Anchored(place);
        artefacts.push_back(&artefact.Need<Artefact>());
        if (!sprites.empty()) artefacts.back()->SetImage(pictures.Take(sprites));
        if (i == 0) uiLineRenderer->AddPoint(place);
        // This is the place for the next round. The first artefact therefore stands at x = 0 and
        // the starting height, and the others follow to the right at random gaps and heights.
        place.x += float(Random().Exclusive(minDistanceBetweenArtefacts, maxDistanceBetweenArtefacts));
        place.y = std::trunc(Random().Float(float(artefactYPosition), highest));
    }
}

void TreasureMap::GoToNextArtefact(int index, float seconds) {
    // The first artefact is already on the path since the map was generated, so no point is added
    // for it.
    if (index == 0) return GoToFirstArtefact(seconds);
    Vec2 place = artefacts.at(index)->Need<Rectangle>().Anchored();
    activeArtefactId = index;
    uiLineRenderer->AddPoint(place);
    MoveTreasureMapToArtefact(place, seconds);
}

void TreasureMap::GoToFirstArtefact(float seconds) {
    if (!artefacts.empty()) MoveTreasureMapToArtefact(artefacts[0]->Need<Rectangle>().Anchored(), seconds);
}

void TreasureMap::MoveTreasureMapToArtefact(Vec2 place, float seconds) {
    // The map moves against the artefact's place: for one at (600, 400) and a starting height of
    // 330 it goes to (-600, -70), which brings the artefact to (0, 330).
    Tween(AnchoredMoveTo(*artefactParent, {-place.x, float(artefactYPosition) - place.y}).Whole(), {.time = seconds});
}

// ---- zooming

void TreasureMap::ZoomIntoMap() { Zoom(FadeInMap()); }
void TreasureMap::ZoomOutOfMap() { Zoom(FadeOutMap()); }
void TreasureMap::ResetMap() { Zoom(ResetMapRoutine()); }

void TreasureMap::Zoom(Task zooming) {
    if (!artefactParent) return;
    zoom.Stop();
    // Tweens run apart from the task that started them, so stopping the task isn't enough: the old
    // ones would still pull at the same scale and opacity as the new zoom.
    Tweens::StopBelow(largeMap->object());
    Tweens::Stop(*artefactParent);
    zoom = Start(std::move(zooming));
}

Task TreasureMap::FadeInMap() {
    Tween(ScaleTo(largeMap->object(), largeMap->object().Scale() * 3.f), {.time = fadeTime, .ease = Ease::SineIn});
    Tween(FadeTo(*largeMap, 0), {.time = fadeTime});
    Tween({ScaleTo(*artefactParent, 1), FadeTo(artefactParent->Need<CanvasGroup>(), 1)}, {.time = fadeTime});
    co_await Seconds(fadeTime);
    // Reached only if no other zoom takes over during the wait.
    isZoomedIn = true;
}

Task TreasureMap::FadeOutMap() {
    // The map slides back alone for this long before it shrinks. With a fadeTime of 3, the slide
    // of 4 s and the delayed fades end together.
    constexpr float movesAlone = 1;  // seconds
    isZoomedIn = false;
    Tween(AnchoredMoveTo(*artefactParent, {0, 0}), {.time = 4});
    Tween(ScaleTo(largeMap->object(), 1), {.time = fadeTime, .delay = movesAlone, .ease = Ease::SineIn});
    Tween(FadeTo(*largeMap, 1), {.time = fadeTime, .delay = movesAlone});
    Tween({ScaleTo(*artefactParent, 0.5f), FadeTo(artefactParent->Need<CanvasGroup>(), 0)},
          {.time = fadeTime, .delay = movesAlone});
    co_await Seconds(movesAlone + fadeTime);
}

Task TreasureMap::ResetMapRoutine() {
    // Remembers the map that zooms out, because artefactParent may already hold a newer one when
    // the wait is over.
    Ref<Object> zoomedOut = artefactParent;
    co_await FadeOutMap();
    Destroy(zoomedOut.Get());
}
