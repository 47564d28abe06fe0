// Vectors, quaternions, matrices, colours and rectangles of the engine, which rooms send too. x points right, y up,
// z forward; angles are degrees. What goes beyond plain arithmetic lies in engine/maths.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

constexpr float Pi = 3.14159265f;
constexpr float Radians = Pi / 180.f; // degrees × this
constexpr float Degrees = 180.f / Pi;

struct Vec2 {
    float x = 0, y = 0;
    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}
    constexpr explicit Vec2(float both) : x(both), y(both) {}
    constexpr bool operator==(const Vec2&) const = default;
    constexpr Vec2 operator+(Vec2 b) const { return {x + b.x, y + b.y}; }
    constexpr Vec2 operator-(Vec2 b) const { return {x - b.x, y - b.y}; }
    constexpr Vec2 operator*(Vec2 b) const { return {x * b.x, y * b.y}; }
    constexpr Vec2 operator/(Vec2 b) const { return {x / b.x, y / b.y}; }
    constexpr Vec2 operator*(float s) const { return {x * s, y * s}; }
    constexpr Vec2 operator/(float s) const { return {x / s, y / s}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    constexpr Vec2& operator-=(Vec2 b) { return *this = *this - b; }
    constexpr Vec2& operator*=(float s) { return *this = *this * s; }
    float Length() const { return std::sqrt(LengthSquared()); }
    constexpr float LengthSquared() const { return x * x + y * y; }
    Vec2 Normalized() const {
        float length = Length();
        return length > 1e-5f ? *this / length : Vec2();
    }
    float operator[](int i) const { return i ? y : x; }
    float& operator[](int i) { return i ? y : x; }
};
constexpr Vec2 operator*(float s, Vec2 v) { return v * s; }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }

struct Vec3 {
    float x = 0, y = 0, z = 0;
    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 xy, float z = 0) : x(xy.x), y(xy.y), z(z) {}
    constexpr explicit Vec3(float all) : x(all), y(all), z(all) {}
    constexpr bool operator==(const Vec3&) const = default;
    constexpr Vec3 operator+(Vec3 b) const { return {x + b.x, y + b.y, z + b.z}; }
    constexpr Vec3 operator-(Vec3 b) const { return {x - b.x, y - b.y, z - b.z}; }
    constexpr Vec3 operator*(Vec3 b) const { return {x * b.x, y * b.y, z * b.z}; }
    constexpr Vec3 operator/(Vec3 b) const { return {x / b.x, y / b.y, z / b.z}; }
    constexpr Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
    constexpr Vec3 operator/(float s) const { return {x / s, y / s, z / s}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
    constexpr Vec3& operator-=(Vec3 b) { return *this = *this - b; }
    constexpr Vec3& operator*=(float s) { return *this = *this * s; }
    float Length() const { return std::sqrt(LengthSquared()); }
    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    Vec3 Normalized() const {
        float length = Length();
        return length > 1e-5f ? *this / length : Vec3();
    }
    constexpr Vec2 XY() const { return {x, y}; }
    float operator[](int i) const { return i == 0 ? x : i == 1 ? y : z; }
    float& operator[](int i) { return i == 0 ? x : i == 1 ? y : z; }
    bool IsFinite() const { return std::isfinite(x) && std::isfinite(y) && std::isfinite(z); }

    static constexpr Vec3 Right() { return {1, 0, 0}; }
    static constexpr Vec3 Up() { return {0, 1, 0}; }
    static constexpr Vec3 Forward() { return {0, 0, 1}; }
};
constexpr Vec3 operator*(float s, Vec3 v) { return v * s; }
constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline float Distance(Vec3 a, Vec3 b) { return (a - b).Length(); }
constexpr Vec3 Min(Vec3 a, Vec3 b) { return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)}; }
constexpr Vec3 Max(Vec3 a, Vec3 b) { return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)}; }

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr Vec4() = default;
    constexpr Vec4(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}
    constexpr Vec4(Vec3 xyz, float w) : x(xyz.x), y(xyz.y), z(xyz.z), w(w) {}
    constexpr bool operator==(const Vec4&) const = default;
    constexpr Vec4 operator+(Vec4 b) const { return {x + b.x, y + b.y, z + b.z, w + b.w}; }
    constexpr Vec4 operator-(Vec4 b) const { return {x - b.x, y - b.y, z - b.z, w - b.w}; }
    constexpr Vec4 operator*(float s) const { return {x * s, y * s, z * s, w * s}; }
    constexpr Vec3 XYZ() const { return {x, y, z}; }
    float operator[](int i) const { return (&x)[i]; }
    float& operator[](int i) { return (&x)[i]; }
};

// A rotation. In a * b, b turns first, about local axes. Euler angles turn about z, then x, then y.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    constexpr Quat() = default;
    constexpr Quat(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}
    constexpr bool operator==(const Quat&) const = default;
    constexpr Quat operator*(Quat b) const {
        return {w * b.x + x * b.w + y * b.z - z * b.y, w * b.y + y * b.w + z * b.x - x * b.z,
                w * b.z + z * b.w + x * b.y - y * b.x, w * b.w - x * b.x - y * b.y - z * b.z};
    }
    constexpr Vec3 operator*(Vec3 v) const {
        Vec3 axis(x, y, z), t = Cross(axis, v) * 2.f;
        return v + t * w + Cross(axis, t);
    }
    constexpr Quat Inverse() const { return {-x, -y, -z, w}; } // of a unit quaternion
    Quat Normalized() const {
        float length = std::sqrt(x * x + y * y + z * z + w * w);
        return length > 1e-8f ? Quat(x / length, y / length, z / length, w / length) : Quat();
    }
    bool IsFinite() const { return std::isfinite(x) && std::isfinite(y) && std::isfinite(z) && std::isfinite(w); }

    static Quat About(Vec3 axis, float degrees) {
        Vec3 a = axis.Normalized() * std::sin(degrees * Radians / 2);
        return {a.x, a.y, a.z, std::cos(degrees * Radians / 2)};
    }
    static Quat Euler(Vec3 degrees) {
        return About(Vec3::Up(), degrees.y) * About(Vec3::Right(), degrees.x) * About(Vec3::Forward(), degrees.z);
    }
    static Quat Euler(float x, float y, float z) { return Euler(Vec3(x, y, z)); }
    Vec3 ToEuler() const; // 0 to 360
};
constexpr float Dot(Quat a, Quat b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }

// Columns: m[column][row], so that m[3] holds the translation. Points are columns: M * p.
struct Mat4 {
    Vec4 m[4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};
    bool operator==(const Mat4&) const = default;
    Vec4& operator[](int column) { return m[column]; }
    const Vec4& operator[](int column) const { return m[column]; }
    const float* Data() const { return &m[0].x; }

    Vec4 operator*(Vec4 v) const { return m[0] * v.x + m[1] * v.y + m[2] * v.z + m[3] * v.w; }
    Mat4 operator*(const Mat4& b) const {
        Mat4 r;
        for (int c = 0; c < 4; c++) r.m[c] = *this * b.m[c];
        return r;
    }
    Vec3 Point(Vec3 p) const { return (*this * Vec4(p, 1)).XYZ(); } // without perspective
    Vec3 Direction(Vec3 d) const { return (*this * Vec4(d, 0)).XYZ(); }
    Vec3 Project(Vec3 p) const { // divides by w
        Vec4 r = *this * Vec4(p, 1);
        return r.XYZ() / r.w;
    }
    Mat4 Transposed() const;
    Mat4 Inverse() const; // a matrix without one gives the zero matrix

    static Mat4 Translate(Vec3 by);
    static Mat4 Scale(Vec3 by);
    static Mat4 Rotate(Quat by);
    static Mat4 Place(Vec3 position, Quat rotation, Vec3 scale); // scales, turns, moves
    // Clip space of OpenGL; the view looks along −z.
    static Mat4 Perspective(float verticalDegrees, float aspect, float near, float far);
    static Mat4 Orthographic(float left, float right, float bottom, float top, float near, float far);
};

struct Colour {
    float r = 1, g = 1, b = 1, a = 1;
    constexpr Colour() = default;
    constexpr Colour(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
    static constexpr Colour Hex(uint32_t rgb, float a = 1) {
        return {(rgb >> 16 & 255) / 255.f, (rgb >> 8 & 255) / 255.f, (rgb & 255) / 255.f, a};
    }
    constexpr bool operator==(const Colour&) const = default;
    constexpr Colour operator*(Colour c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
    constexpr Colour operator*(float s) const { return {r * s, g * s, b * s, a * s}; }
    constexpr Colour operator+(Colour c) const { return {r + c.r, g + c.g, b + c.b, a + c.a}; }
    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

// Lower edges belong to it, upper ones do not.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    constexpr bool operator==(const Rect&) const = default;
    constexpr Vec2 Min() const { return {x, y}; }
    constexpr Vec2 Max() const { return {x + width, y + height}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    constexpr bool Overlaps(const Rect& b) const {
        return b.x < x + width && x < b.x + b.width && b.y < y + height && y < b.y + b.height;
    }
    static constexpr Rect Between(Vec2 min, Vec2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
};

// An axis-aligned box.
struct Bounds {
    Vec3 centre, half;
    constexpr bool operator==(const Bounds&) const = default;
    constexpr Vec3 Min() const { return centre - half; }
    constexpr Vec3 Max() const { return centre + half; }
    constexpr Vec3 Size() const { return half * 2; }
    static constexpr Bounds Between(Vec3 min, Vec3 max) { return {(min + max) / 2, (max - min) / 2}; }
    constexpr bool Contains(Vec3 p) const {
        Vec3 a = Min(), b = Max();
        return p.x >= a.x && p.y >= a.y && p.z >= a.z && p.x <= b.x && p.y <= b.y && p.z <= b.z;
    }
    constexpr Bounds With(const Bounds& b) const { return Between(::Min(Min(), b.Min()), ::Max(Max(), b.Max())); }
    Bounds Under(const Mat4& m) const; // the box around this one when moved by m
};
