/*
 * Moves a strip of sea segments up behind the submarine, so that the scrolling looks like a dive.
 * Feedback takes each answer: it counts it, then either waits for DescendIntoWater or shakes the
 * hull. A dive shifts the strip, darkens the submarine by waterDepth and returns after
 * descendDuration. DescendToGround swaps the strip for one reward segment, and Ascend leads back
 * to the surface or into a new strip and sets both counters to zero.
 */
#include "games/reading/ocean/ocean.h"
#include "app/utility.h"
#include "engine/interface/rectangle.h"
#include "framework/reading/draws.h"
#include "games/reading/ocean/sea_life.h"

COMPONENT(Submarine)
COMPONENT(Ocean)

namespace {

constexpr int blackDepth = 28;             // dives
constexpr float submarineAtSurface = 120;  // heights
constexpr float surfaceNear = 65, surfaceGone = 800;

void Burst(Particles& particles) {
    particles.object().Show();
    particles.Restart();
}

}  // namespace

// ---- the submarine

void Submarine::Idle() {
    SetIdle();
    // The old loop and its tween both end before a new loop starts, or two of them would pull at
    // the same transform.
    bobbing.Stop();
    Tweens::Stop(*submarineTransform);
    bobbing = Start(Bob());
}

Task Submarine::Bob() {
    for (;;) {
        // One round goes above the middle, below it and back to 0, for example 22, -31, 0. The
        // loop has no end of its own; Idle stops it through the handle.
        for (float side : {1, -1}) {
            float height = side * Random().Float(idleMinOffset, idleMaxOffset);
            co_await Tween(AnchoredMoveYTo(*submarineTransform, height).Whole(), {.time = Random().Float(3, 7)});
        }
        co_await Tween(AnchoredMoveYTo(*submarineTransform, 0).Whole(), {.time = 2});
    }
}

void Submarine::Tint(float grey) {
    for (auto& part : subElements) {
        Tweens::Stop(*part);
        Tween(ColourTo(*part, {grey, grey, grey}), {.time = 0.5f});
    }
    Sound::PlayOnce(descend);
}

void Submarine::Descend(int waterLevel) {
    // Depth 1 gives 1 - 1/28 = 0.964, times 255 is 245.9, so the grey is 245/255. From depth 28
    // on, max holds it at 0, which is black.
    Tint(std::floor(std::max(0.f, 1 - float(waterLevel) / blackDepth) * 255) / 255);
    Burst(*descendParticles);
}

void Submarine::Ascend() { Tint(1); }

void Submarine::Shake() {
    submarineAnimator->Fade("error");
    Sound::PlayOnce(shake);
    Burst(*shakeParticles);
}

void Submarine::MoveToY(float height, float duration) {
    Tweens::Stop(object());
    Tween(AnchoredMoveYTo(object(), height).Whole(), {.time = duration});
}

// ---- the strip

void Ocean::Started() {
    segmentsStartY = segments->Place().y;
    Build();
}

void Ocean::Clear() {
    while (!segments->Children().empty()) DestroyNow(segments->Children().back());
}

void Ocean::Build() {
    // The rows add up to 17 segments. The first six make numbers 0 to 9, hence the leading zero in
    // their names; the last makes 10 to 16.
    const struct {
        const Templates& templates;
        int count;
        const char* name;
    } strip[] = {
        // templates, segments, their name with their number
        {waterlevel_0_prefabs, 1, "[#0{}] Level 0"},
        {waterlevel_0_transition_prefabs, 1, "[#0{}] Transition Level 0 -> Level 1"},
        {waterlevel_1_prefabs, 2, "[#0{}] Level 1"},
        {waterlevel_1_transition_prefabs, 1, "[#0{}] Transition Level 1 -> Level 2"},
        {waterlevel_2_prefabs, 4, "[#0{}] Level 2"},
        {waterlevel_2_transition_prefabs, 1, "[#0{}] Transition Level 2 -> Level 3"},
        {waterlevel_3_prefabs, 7, "[#{}] Level 3"},
    };
    Clear();
    for (auto& depth : strip)
        for (int i = 0; i < depth.count; i++) AddSegment(depth.templates, depth.name);
}

void Ocean::AddSegment(const Templates& templates, const std::string& name) {
    int number = int(segments->Children().size());
    // A segment hangs at the lower edge of the one before: if that is at -1000 and 800 high, this
    // one goes to -1800.
    float top = number == 0 ? 0 : segments->Child(number - 1)->Place().y - SegmentHeight(number - 1);
    std::string chosen = reading::AnyOf(templates);
    Object& segment = CopyTemplate(chosen, segments.Get());
    // Without a slash, rfind gives npos, and npos + 1 wraps to 0, so the whole name is kept.
    segment.name = fmt::format(fmt::runtime(name), number) + " - " + chosen.substr(chosen.rfind('/') + 1);
    segment.Need<Rectangle>().Anchored({0, top});
}

/// Beyond the strip, that of its last one.
float Ocean::SegmentHeight(int number) const {
    // Needs at least one segment, as an empty strip would give index -1. With 17 of them, number
    // 20 is read as 16.
    return segments->Child(std::min(number, int(segments->Children().size()) - 1))->Need<Rectangle>().Size().y;
}

void Ocean::MoveSegments(float height, TweenOptions options) {
    Tweens::Stop(*segments);
    if (options.time == 0) segments->Need<Rectangle>().Anchored({0, height});
    else Tween(AnchoredMoveYTo(*segments, height).Whole(), options);
}

// ---- diving

void Ocean::EnterOcean() {
    submarine->MoveToY(submarineYPos, 1);
    // Ascend may still be lowering this sprite or fading it in, which takes up to 3 seconds.
    Tweens::StopBelow(foregroundOcean->object());
    Tween(AnchoredMoveYTo(foregroundOcean->object(), surfaceGone), {.time = 2});
    Tween(FadeTo(*foregroundOcean, 0), {.time = 1});
}

Task Ocean::DescendIntoWater() {
    submarine->SetDive();
    if (waterDepth++ == 0) EnterOcean();
    else submarine->MoveToY(submarineYPos, 1);
    MoveSegments(segments->Place().y + SegmentHeight(count + 1), {.time = descendDuration, .ease = Ease::Linear});
    submarine->Descend(waterDepth);
    // As long as the strip's tween, so that the next dive adds its height to a strip that has come
    // to rest.
    co_await Seconds(descendDuration);
    submarine->SetIdle();
}

void Ocean::ShakeSubmarine(float seconds, float degrees, int swings) {
    Object& hull = *submarine->object().Child(0);
    Tween(ShakePlace(hull, {3, 3, 0}, 10), {.time = seconds});
    Tween(ShakeTurn(hull, {0, 0, degrees}, swings), {.time = seconds});
}

Task Ocean::Feedback(bool positive) {
    // Wrong answers count here too, while waterDepth rises with dives alone: one wrong and one
    // right answer raise count by 2 and waterDepth by 1.
    count++;
    if (positive) {
        ShakeSubmarine(descendDuration, 20, 1);
        co_await DescendIntoWater();
        co_return;
    }
    ShakeSubmarine(shakeDuration, 30, 3);
    submarine->Shake();
    co_await Seconds(shakeDuration);
    submarine->Idle();
}

Task Ocean::DescendToGround() {
    Clear();
    foregroundOcean->object().Hide();
    AddSegment(waterlevel_reward_prefabs, "[#REWARD{}] Level 0");
    MoveSegments(segmentsStartY, {.time = 0});
    Ref<Clam> clam = segments->GetBelow<Clam>();
    submarine->Descend(waterDepth);
    submarine->MoveToY(submarineYPos, 1);
    co_await Seconds(3);
    clam->Open(reading::AnyOf(clamInhabitants));
    TxUtility::PlayClipSafe(rewardSfx);
    co_await Seconds(4);
    clam->Close();
}

Task Ocean::Ascend(bool toTop) {
    if (toTop) {
        MoveSegments(segmentsStartY, {.time = 1});
        submarine->MoveToY(submarineAtSurface, 1);
        submarine->SetIdle();  // a skipped tutorial may have been diving
        Tweens::StopBelow(foregroundOcean->object());
        foregroundOcean->object().Show();
        Tween(AnchoredMoveYTo(foregroundOcean->object(), surfaceNear), {.time = 1});
        Tween(FadeTo(*foregroundOcean, 0.8f), {.time = 3});
    } else {
        Build();
        // The sky is pushed out above without a tween: if it is 1000 high, the new strip starts at
        // 1000.
        MoveSegments(SegmentHeight(0), {.time = 0});
        submarine->MoveToY(submarineYPos, 1);
    }
    // Has to come before the reset, since it asks for the old depth. A submarine that returns to
    // the top without a dive has no tint to undo, and Tint would play its sound.
    if (!toTop || waterDepth > 0) submarine->Ascend();
    count = waterDepth = 0;
    co_await Seconds(1);
}
