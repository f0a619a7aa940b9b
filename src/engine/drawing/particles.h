#pragma once
#include "engine/drawing/drawable.h"

/// Many small pictures that are born, fly and fade.
class Particles : public Drawable {
public:
    void Play();                    // goes on; `Restart` begins anew from 0
    void Restart();
    void Stop();                    // no new ones; living ones finish
    void Clear();
    bool IsAlive(bool withChildren = true) const;

    bool emits = true;
    float rate = 10;                // born a second
    float Duration() const;
    float Lifetime() const;
    Rect Bounds() const override;
};
