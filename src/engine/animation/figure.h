#pragma once
#include "engine/drawing/texture.h"
#include "engine/math.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// How one part of a character stands at a moment, beside its place at rest.
struct PartPose {
    Vec2 shift, scale{1, 1};
    float turn = 0, alpha = 1;
    int look = 0;  // which of its pictures
};

/// A character asset: parts with their pictures, and clips that move them. Units count from the middle between the
/// feet, y up.
struct Figure {
    struct Look {
        std::string name;
        std::shared_ptr<Texture> texture;
        Rect place;
    };
    struct Part {
        std::string name;
        int parent = -1;
        Vec2 pivot;
        std::vector<Look> looks;
        int LookNamed(std::string_view name) const;  // -1 = none
    };
    /// Values at times; what lies between two keys goes softly from one to the other.
    struct Track {
        struct Key {
            float time;
            Vec2 value;
        };
        std::vector<Key> keys;
        Vec2 At(float time, Vec2 atRest) const;
    };
    struct Moves {
        int part;                            // -1 = the whole character
        Track at, turn, scale, alpha, show;  // `show` holds looks and changes at once
    };
    struct Clip {
        std::string name, then;
        std::string from;  // played by itself on the way from that clip to `then`
        float length = 0;
        bool loop = false;
        std::vector<Moves> moves;
    };

    std::string name;
    Vec2 size;
    std::vector<Part> parts;  // in drawing order, the hindmost first
    std::vector<int> parentsFirst;
    std::vector<Clip> clips;

    int PartNamed(std::string_view name) const;  // -1 = none
    const Clip* ClipNamed(std::string_view name) const;
    const Clip* ClipBetween(std::string_view from, std::string_view then) const;  // none: it goes over at once
    /// One pose a part, and that of the whole character at the end.
    std::vector<PartPose> PoseAt(const Clip* clip, float time) const;
};
