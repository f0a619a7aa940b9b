/*
 * Draws a text letter by letter, with a shift, a turn and a colour for each. At the start one task
 * is chosen by the mode; it changes the letters step by step, while Draw only reads them. The
 * tasks call FollowWords before they touch the letters, so that the list fits the current layout.
 * Draw may come between a change of words and the next step, and then falls back to the plain
 * layout.
 */
#include "app/widgets/warped_text.h"
#include "engine/drawing/pen.h"
#include "engine/random.h"
#include <numbers>

COMPONENT(VertexWarpText)

/// Of a way in the picture plane; 0 for none.
static float AngleOf(Vec2 way) {
    return way.Length() > 0.00001f ? std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float> : 0;
}

void VertexWarpText::Started() {
    text = Get<Text>();
    if (!text) return;
    // Otherwise the text would appear twice. Modes without a task are still drawn by Draw, as laid
    // out.
    text->drawn = false;
    switch (MeshAnimationMode) {
    case VertexColor: Start(CycleColours()); break;
    case Wave: Start(Waves(false)); break;
    case WaveAndAlign: Start(Waves(!OnCanvas())); break;
    case Jitter: Start(Shake()); break;
    case Warp: Start(Bend()); break;
    case Dangling:
    case Reveal: break;
    }
}

/// Other words begin as they are laid out. Tells whether they have changed.
bool VertexWarpText::FollowWords() {
    if (words == text->Words()) return false;
    words = text->Words();
    // One entry for each laid-out letter; the old shifts, turns and colours are dropped with the
    // old words.
    letters.assign(text->Layout().letters.size(), {});
    return true;
}

/// The middle of a letter's base line, in own units.
Vec2 VertexWarpText::FootOf(int letter) const {
    const TextLayout& layout = text->Layout();
    // How far the text's own box stands from the bare layout, measured on this letter; the
    // layout's positions need it added.
    Vec2 held = text->CharacterBox(letter).Centre() - layout.Box(letter).Centre();
    return held + layout.letters[letter].at + Vec2{layout.letters[letter].advance / 2, 0};
}

// ---- the effects

Task VertexWarpText::CycleColours() {
    auto part = [] { return Random().Exclusive(0, 255); };
    for (size_t current = 0;; current++) {
        // Empty words are looked at again every quarter of a second. Leaving only with letters
        // also keeps the remainder below from dividing by zero.
        for (FollowWords(); letters.empty(); FollowWords()) co_await Seconds(0.25f);
        // Wraps at the end, and after a change to fewer letters: 5 becomes 2 among three.
        current %= letters.size();
        letters[current].colour = Colour::Bytes(part(), part(), part());
        co_await Seconds(0.05f);
    }
}

Task VertexWarpText::Waves(bool aligned) {
    constexpr int stepsOfARound = 50;
    // Letter and step together go beyond 1, so the curve has to go round.
    VertexCurve.outside = Curve::Outside::Repeat;
    for (int step = 0;; step++) {
        FollowWords();
        for (int i = 0; i < int(letters.size()); i++) {
            // Letter 2 of 8 at step 25 reads the curve at 0.25 + 0.5 = 0.75. The default curve has
            // 2 there, which a CurveScale of 8 makes a lift of 16.
            Vec2 lift{0, VertexCurve.At(float(i) / float(letters.size()) + float(step) / stepsOfARound) * CurveScale};
            letters[i].shift = Vec3(lift);
            if (!aligned) continue;
            Vec2 corner = FootOf(i) - Vec2{text->Layout().letters[i].advance / 2, 0};
            bool hasDirection = corner != Vec2{} && corner + lift != Vec2{};
            // Turns the letter as its corner turns about the origin: from (100, 0) a lift of 10
            // gives about 5.7 degrees. A corner at the origin has no direction, before or after
            // the lift.
            letters[i].angles.z = hasDirection ? AngleOf(corner + lift) - AngleOf(corner) : 0;
        }
        co_await Seconds(OnCanvas() ? 0.025f : 0.0025f);
    }
}

Task VertexWarpText::Shake() {
    constexpr int steps = 10000;
    auto aLittle = [this] { return Random().Float(-0.25f, 0.25f) * CurveScale; };
    // Ends after about 1000 seconds at a SpeedMultiplier of 1; larger values wait longer between
    // steps. The letters then keep their last offsets.
    for (int step = 0; step < steps; step++) {
        FollowWords();
        for (Letter& letter : letters) {
            letter.shift = {aLittle(), aLittle()};
            letter.angles.z = Random().Float(-5, 5) * AngleMultiplier;
        }
        co_await Seconds(0.1f * SpeedMultiplier);
    }
}

/// On a canvas up and down, in the scene into the depth.
Task VertexWarpText::Bend() {
    constexpr float nearby = 0.0001f;
    VertexCurve.outside = Curve::Outside::Stay;
    // Changes the field itself, once, before the loop; a CurveScale set later is taken as it is.
    if (OnCanvas()) CurveScale *= 10;
    for (Vec3 bentFor;;) {
        float width = text->Measure().x;
        Vec3 shape{CurveScale, VertexCurve.keys.size() > 1 ? VertexCurve.keys[1].value : 0, width};
        // Called on its own line, so that the words are followed even when the shape has changed
        // as well.
        bool hasNewWords = FollowWords();
        // The bend is worked out anew only for other words, width, scale or second key. A change
        // to other keys alone isn't noticed.
        if (std::exchange(bentFor, shape) == shape && !hasNewWords) {
            co_await NextFrame();
            continue;
        }
        const TextLayout& layout = text->Layout();
        for (int i = 0; i < int(letters.size()) && width > 0; i++) {
            // From 0 at the left edge to 1 at the right. The loop's test of the width guards this
            // division.
            float along = (layout.Box(i).Centre().x - layout.Bounds().left) / width;
            float height = VertexCurve.At(along) * CurveScale;
            // The slope, from a point a ten-thousandth of the width further on: at a width of 200,
            // a rise of 0.002 over 0.02 gives about 5.7 degrees.
            float angle = AngleOf({nearby * width, VertexCurve.At(along + nearby) * CurveScale - height});
            letters[i].shift = OnCanvas() ? Vec3{0, height} : Vec3{0, 0, height};
            letters[i].angles = OnCanvas() ? Vec3{0, 0, angle} : Vec3{0, -angle, 0};
        }
        co_await Seconds(0.025f);
    }
}

// ---- drawing

void VertexWarpText::Draw(Pen& pen) const {
    if (!text) return;
    const auto& laidOut = text->Layout().letters;
    TextLayout single;
    auto drawAll = [&](const Pen::Letters& look) {
        for (int i = 0; i < int(laidOut.size()); i++) {
            Letter letter = words == text->Words() && i < int(letters.size()) ? letters[i] : Letter{};
            single.letters = {laidOut[i]};
            TextLayout::Letter& drawn = single.letters[0];
            // Centres the letter on the origin of its matrix, so that it turns about its foot;
            // FootOf then carries it back to its place.
            drawn.at = {-drawn.advance / 2, 0};
            if (letter.colour) drawn.upper = drawn.lower = *letter.colour;
            pen.HoldPart(object().World() * Matrix::Of(Vec3(FootOf(i)) + letter.shift, letter.angles, {1, 1, 1}));
            pen.Words(single, {}, look);
        }
    };
    // No letter's outline or shadow may lie on its neighbour.
    if (text->outline > 0 || text->shadowColour.a > 0)
        drawAll({false, text->outline, text->outlineColour, text->shadow, text->shadowColour});
    drawAll({.still = false});
}
