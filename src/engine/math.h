#pragma once
#include <array>
#include <cmath>
#include <span>

// The plain values of the scene: places, sizes, colours. y goes up, smaller z is nearer, angles are degrees.

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2 operator+(Vec2 b) const { return {x + b.x, y + b.y}; }
    constexpr Vec2 operator-(Vec2 b) const { return {x - b.x, y - b.y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr bool operator==(const Vec2&) const = default;
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr explicit Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    constexpr Vec2 XY() const { return {x, y}; }

    constexpr Vec3 operator+(Vec3 b) const { return {x + b.x, y + b.y, z + b.z}; }
    constexpr Vec3 operator-(Vec3 b) const { return {x - b.x, y - b.y, z - b.z}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vec3 operator*(Vec3 b) const { return {x * b.x, y * b.y, z * b.z}; }
    constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
    constexpr bool operator==(const Vec3&) const = default;
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

/// Four single-precision parts, 0 to 1.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Colour() = default;
    constexpr Colour(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
    static constexpr Colour Bytes(int r, int g, int b, int a = 255) {
        return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
    }
    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Colour operator*(Colour c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
    constexpr bool operator==(const Colour&) const = default;

    static const Colour white, black, clear;
};
inline constexpr Colour Colour::white{1, 1, 1, 1}, Colour::black{0, 0, 0, 1}, Colour::clear{0, 0, 0, 0};

/// A box that stands upright in the picture plane.
struct Rect {
    float left = 0, bottom = 0, width = 0, height = 0;

    constexpr float Right() const { return left + width; }
    constexpr float Top() const { return bottom + height; }
    constexpr Vec2 Centre() const { return {left + width / 2, bottom + height / 2}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr std::array<Vec2, 4> Corners() const {  // in a ring, from the upper left
        return {{{left, Top()}, {Right(), Top()}, {Right(), bottom}, {left, bottom}}};
    }
    constexpr bool Contains(Vec2 p) const { return p.x >= left && p.x < Right() && p.y >= bottom && p.y < Top(); }
    static Rect Around(std::span<const Vec2> points);
    constexpr bool operator==(const Rect&) const = default;
};

/// Where something stands: a turn with scale (the columns) and a shift. Points are multiplied from the right.
struct Matrix {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, shift;

    constexpr Vec3 operator*(Vec3 p) const { return Turned(p) + shift; }
    constexpr Vec3 Turned(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
    constexpr Matrix operator*(const Matrix& b) const {
        return {Turned(b.x), Turned(b.y), Turned(b.z), *this * b.shift};
    }
    /// Where something is flat (scale 0), everything goes to 0.
    Matrix Inverse() const;
    /// The upright box around a rectangle that was multiplied with it.
    Rect BoxAround(const Rect& rect) const;
    /// Scales, then turns about z, x and y in this order, then shifts.
    static Matrix Of(Vec3 place, Vec3 angles, Vec3 scale);
};
