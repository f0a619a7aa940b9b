#include "engine/random.h"
#include <random>

// SplitMix64. The way from its numbers to ranges is written out here too, since libraries differ in it.
uint32_t RandomNumbers::Next() {
    uint64_t mixed = state += 0x9E3779B97F4A7C15u;
    mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9u;
    mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBu;
    return uint32_t((mixed ^ (mixed >> 31)) >> 32);
}

int RandomNumbers::Exclusive(int first, int end) { return end > first ? Inclusive(first, end - 1) : first; }

int RandomNumbers::Inclusive(int first, int last) {
    if (last <= first) return first;
    uint64_t count = uint64_t(int64_t(last) - first) + 1;
    return int(first + int64_t(Next() * count >> 32));
}

float RandomNumbers::Float(float first, float last) {
    double part = (Next() >> 8) / double(0xFFFFFF);  // 24 bits, as many as a float keeps
    return float(first + (double(last) - first) * part);
}

Vec3 RandomNumbers::InsideUnitSphere() {
    Vec3 point;
    do {
        point.x = Float(-1, 1);
        point.y = Float(-1, 1);
        point.z = Float(-1, 1);
    } while (point.Length() > 1);
    return point;
}

RandomNumbers& Random() {
    static RandomNumbers shared{int32_t(std::random_device()())};
    return shared;
}
