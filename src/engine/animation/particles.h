#pragma once
#include "engine/animation/animated.h"
#include "engine/animation/curve.h"
#include "engine/drawing/sprite.h"

/// A number that is drawn anew each time: [2, 3], or just 2.
struct Span {
    float least = 0, most = 0;
};
void Read(const SceneValue& value, Span& to);

/// Many small pictures that are born, fly and fade.
///
///     "Particles": { "picture": "tx/gfx/ui/star", "rate": 12, "lifetime": [0.8, 1.2], "speed": [200, 300], "spread":
///     40,
///                    "weight": 400, "size": [20, 50], "growth": [[0, 0.3], [0.2, 1], [1, 0]], "colours": ["#FFCB47",
///                    "#FFCB4700"] }
///
/// They fly free in the world unless `attached`. Hiding the object removes them; showing it begins anew.
class Particles : public Drawable, public Animated {
public:
    void Play() { plays = true; }  // goes on; `Restart` begins anew from 0
    void Restart();
    void Stop() { plays = false; }  // no new ones; living ones finish
    void Clear() { living.clear(); }
    bool IsAlive(bool withChildren = true) const;

    bool emits = true;
    float rate = 10;     // born a second
    int burst = 0;       // born at once, at each start of the duration
    float duration = 5;  // of one round
    bool loops = true;
    float Duration() const { return duration; }
    float Lifetime() const { return lifetime.most; }
    Span lifetime{1, 1};

    Span speed{100, 100};                // units a second
    float direction = 90, spread = 360;  // degrees: upwards, and how wide the fan is
    Vec2 area;                           // born anywhere in it
    float weight = 0;                    // falls faster by so many units a second
    float drag = 0;                      // the part of its speed that it loses in a second
    Span size{20, 20}, turn, spin;       // units; degrees; degrees a second
    Curve growth;                        // of the size over a life, 0 to 1
    std::vector<Colour> colours;         // over a life, evenly spread
    bool glows = false;                  // adds light
    bool attached = false;               // moves with the object
    bool warm = false;                   // begins as if it had run for a while

    void Show(std::shared_ptr<const Picture> shown) { picture = std::move(shown); }

    Rect Local() const override;
    void Draw(Pen& pen) const override;

private:
    struct Particle {
        Vec3 at;
        Vec2 velocity;
        float age, life, size, angle, spin;
    };

    void Enabled() override { Restart(); }
    void Disabled() override { Clear(); }
    void Step() override { Advance(FrameTime()); }
    void Advance(float seconds);
    void Bear();

    std::shared_ptr<const Picture> picture;
    std::vector<Particle> living;
    bool plays = true;
    float time = 0, due = 0;  // in this round; particles that are due, with the fraction of the next

    SCENE_VALUES(Particles, Drawable, picture, emits, rate, burst, duration, loops, lifetime, speed, direction, spread,
                 area, weight, drag, size, turn, spin, growth, colours, glows, attached, warm, plays)
};
