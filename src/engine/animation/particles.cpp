/*
 * Simulates and draws a cloud of short-lived pictures. `Advance` ages and moves the living ones,
 * then adds newborns from the burst and the rate; `Draw` works out size and colour from how much
 * of its life each has spent. Free particles are turned into world units at birth while attached
 * ones stay in the object's units, and falling and drawing depend on that choice too.
 */
#include "engine/animation/particles.h"
#include "engine/assets/assets.h"
#include "engine/drawing/pen.h"
#include <algorithm>

COMPONENT(Particles)

void Read(const SceneValue& value, Span& to) {
    std::vector<float> numbers;
    Read(value, numbers);
    if (numbers.empty() || numbers.size() > 2) value.Fail("a span is a number or two");
    to = {numbers.front(), numbers.back()};
}

constexpr float degree = 3.14159265f / 180;

/// A generator of its own, so that what flies about changes no game's luck.
static float Random(float least, float most) {
    static uint32_t state = 1;
    state = state * 1664525 + 1013904223;
    // The upper 24 bits are used, because the low bits of such a generator repeat soon; over 2 to
    // the 24th they make a fraction from 0 to just below 1.
    return least + (most - least) * (state >> 8) / 16777216.0f;
}
static float Any(Span span) { return Random(span.least, span.most); }

void Particles::Restart() {
    Clear();
    time = due = 0;
    plays = true;
    if (!warm) return;
    // A warm start runs through the longest lifetime in small steps, so that the cloud is already
    // filled; a lifetime of 1 takes about 20.
    for (float passed = 0; passed < lifetime.most; passed += 0.05f) Advance(0.05f);
}

bool Particles::IsAlive(bool withChildren) const {
    if (!living.empty() || (plays && emits && IsActive() && (loops || time < duration))) return true;
    if (!withChildren) return false;
    for (Particles* each : object().AllBelow<Particles>())
        if (each != this && each->IsAlive(false)) return true;
    return false;
}

void Particles::Bear() {
    float angle = Random(direction - spread / 2, direction + spread / 2) * degree, fast = Any(speed);
    Vec3 at(Random(-area.x / 2, area.x / 2), Random(-area.y / 2, area.y / 2));
    Vec2 velocity{std::cos(angle) * fast, std::sin(angle) * fast};
    float wide = Any(size);
    if (!attached) {
        const Matrix& world = object().World();
        at = world * at;
        velocity = world.Turned(Vec3(velocity)).XY();
        wide *= world.x.Length();
    }
    living.push_back({at, velocity, 0, std::max(0.01f, Any(lifetime)), wide, Any(turn), Any(spin)});
}

void Particles::Advance(float seconds) {
    // The dead leave before anything is born, so a newborn starts out at age 0, and `Draw` meets
    // no age that has reached its life.
    std::erase_if(living, [&](Particle& each) { return (each.age += seconds) >= each.life; });
    float scale = attached ? 1 : object().World().y.Length();
    for (Particle& each : living) {
        // Held at 0, so that strong drag in a long step halts a particle instead of throwing it
        // back.
        each.velocity = each.velocity * std::max(0.0f, 1 - drag * seconds);
        each.velocity.y -= weight * scale * seconds;
        each.at += Vec3(each.velocity * seconds);
        each.angle += each.spin * seconds;
    }
    if (!plays) return;
    bool begins = time == 0;
    time += seconds;
    // The overshoot is kept: 4.99 + 0.02 in a round of 5 goes on at 0.01.
    if (time >= duration && loops) time -= duration, begins = true;
    if (!emits || (time >= duration && !loops)) return;
    if (begins)
        for (int i = 0; i < burst; i++) Bear();
    // Fractions carry over: at rate 10, steps of 0.016 add 0.16 each, so the seventh reaches 1.12,
    // bears one and leaves 0.12.
    due += std::max(0.0f, rate) * seconds;
    for (; due >= 1; due--) Bear();
}

Rect Particles::Local() const { return {-area.x / 2, -area.y / 2, area.x, area.y}; }

void Particles::Draw(Pen& pen) const {
    if (living.empty()) return;
    if (!attached) pen.HoldPart({});
    const Texture* texture = picture ? picture->texture.get() : nullptr;
    float ratio = picture && picture->size.x > 0 ? picture->size.y / picture->size.x : 1;
    const Vec2 inTexture[4]{{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    for (const Particle& each : living) {
        float part = each.age / each.life, wide = each.size * (growth.keys.empty() ? 1 : growth.At(part)) / 2,
              high = wide * ratio;
        Colour shown = colour;
        if (!colours.empty()) {
            // Three colours at 0.75 of a life give place 1.5, halfway between the second and the
            // third; a single colour is blended with itself.
            float place = part * float(colours.size() - 1);
            size_t first = std::min(size_t(place), colours.size() - 1), next = std::min(first + 1, colours.size() - 1);
            float rest = place - float(first);
            Colour a = colours[first], b = colours[next];
            shown = shown * Colour{a.r + (b.r - a.r) * rest, a.g + (b.g - a.g) * rest, a.b + (b.b - a.b) * rest,
                                   a.a + (b.a - a.a) * rest};
        }
        float c = std::cos(each.angle * degree), s = std::sin(each.angle * degree);
        Vec2 right{c * wide, s * wide}, up{-s * high, c * high}, at = each.at.XY();
        const Vec2 corners[4]{at - right + up, at + right + up, at + right - up, at - right - up};
        pen.Shape(corners, texture, inTexture, shown, glows);
    }
}
