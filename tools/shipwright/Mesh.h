#pragma once

#include <array>
#include <cmath>
#include <cstdint>
#include <vector>

// The triangles of a model while it is being built, and the finished mesh with shared vertices, normals and baked
// shade. Coordinates are the engine's: x right, y up, z forward.
namespace shipwright {

struct Vec3 {
    double x = 0, y = 0, z = 0;

    Vec3 operator+(const Vec3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vec3 operator-(const Vec3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vec3 operator*(double f) const { return {x * f, y * f, z * f}; }
};

inline double Dot(const Vec3& a, const Vec3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vec3 Cross(const Vec3& a, const Vec3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline double Length(const Vec3& a) { return std::sqrt(Dot(a, a)); }
inline Vec3 Normal(const Vec3& a) {
    const double length = Length(a);
    return length > 1e-12 ? a * (1 / length) : Vec3{0, 1, 0};
}

// Rows of a 3×4 matrix: turn, scale and mirror, then move.
struct Placement {
    Vec3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1}, at;

    Vec3 Turn(const Vec3& v) const { return right * v.x + up * v.y + forward * v.z; }
    Vec3 operator()(const Vec3& v) const { return Turn(v) + at; }
    Placement operator*(const Placement& inner) const {
        return {Turn(inner.right), Turn(inner.up), Turn(inner.forward), (*this)(inner.at)};
    }
    bool Mirrors() const { return Dot(Cross(right, up), forward) < 0; }
};

Placement Turned(double pitch, double yaw, double roll); // degrees, the engine's order: roll, pitch, yaw

struct Paint {
    std::array<float, 3> colour{0.5f, 0.5f, 0.5f};
    float takesPaint = 0; // 1: a player's paint covers it
    float glow = 0;
};

struct Face {
    std::array<Vec3, 3> corners;
    std::array<double, 3> girth{-1, -1, -1}; // place around a hull, 0 at the keel to 1 at the top; -1: from the height
    Paint paint;
    int smooth = 0; // corners of one smoothing group at one place share a normal
};

struct Vertex {
    Vec3 at, normal;
    std::array<float, 2> uv{};
    Paint paint;
    float shade = 1;
};

struct Mesh {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
};

Mesh Weld(const std::vector<Face>& faces);

// Darkens what lies in corners and under overhangs, judged by rays against `blockers`.
void BakeShade(Mesh& mesh, const std::vector<Face>& blockers);

} // namespace shipwright
