#include "Portrait.h"

#include <algorithm>
#include <cstdint>

#include "tools/art/Save.h"

namespace shipwright {
namespace {

constexpr int Samples = 4; // a side
constexpr double Margin = 0.03;

struct Pixel {
    float r = 0, g = 0, b = 0, a = 0;
};

// Thin plate seams and the grime below them, so that a large hull reads as built from parts.
double Plates(const Vertex& vertex, double along, double around) {
    if (vertex.paint.takesPaint == 0) return 1;
    const double u = along * 22, v = around * 9 + 0.5, row = std::floor(v);
    const double seamU = std::abs(u + (int(row) % 2) * 0.5 - std::round(u + (int(row) % 2) * 0.5)) * 10,
                 seamV = std::abs(v - std::round(v)) * 16;
    return 1 - 0.14 * std::max(0.0, 1 - seamU * 2.2) - 0.12 * std::max(0.0, 1 - seamV * 1.6);
}

Pixel Shade(const Vertex& vertex, const Vec3& normal, double shade, double along, double around) {
    static const Vec3 sun = Normal({-0.25, 0.9, -0.45}), view{0, 0, -1}, half = Normal(sun + view);
    const double light = std::max(0.0, Dot(normal, sun)), sky = 0.5 + 0.5 * normal.y,
                 rim = std::pow(1 - std::abs(normal.z), 3) * (0.35 + 0.65 * sky),
                 shine = std::pow(std::max(0.0, Dot(normal, half)), 28);
    const std::array<double, 3> fill{0.34, 0.48, 0.54}, day{0.78, 0.84, 0.80}, edge{0.30, 0.62, 0.66};
    const double plates = Plates(vertex, along, around);
    Pixel out;
    float* channels[] = {&out.r, &out.g, &out.b};
    for (int c = 0; c < 3; ++c) {
        const double base = vertex.paint.colour[c];
        const double lit = base * plates * shade * (fill[c] * (0.55 + 0.75 * sky) + day[c] * light) +
                           (edge[c] * rim * 0.4 + shine * 0.22) * shade;
        *channels[c] = float(std::clamp(vertex.paint.glow > 0 ? base : lit, 0.0, 1.0));
    }
    out.a = 1;
    return out;
}

} // namespace

void WritePortrait(const std::filesystem::path& png, const Mesh& mesh, int width, int height) {
    // Bow to the right, the eye a little ahead and above. The picture looks along +z after this turn.
    const Placement turn = Turned(0, 0, 4) * Turned(-17, 0, 0) * Turned(0, 90 + 25, 0);
    std::vector<Vec3> places, normals;
    Vec3 low{1e9, 1e9, 1e9}, high{-1e9, -1e9, -1e9};
    for (const Vertex& vertex : mesh.vertices) {
        const Vec3 p = turn(vertex.at);
        places.push_back(p);
        normals.push_back(turn.Turn(vertex.normal));
        low = {std::min(low.x, p.x), std::min(low.y, p.y), 0};
        high = {std::max(high.x, p.x), std::max(high.y, p.y), 0};
    }
    const int w = width * Samples, h = height * Samples;
    const double scale = std::min(w / (high.x - low.x), h / (high.y - low.y)) * (1 - 2 * Margin);
    const Vec3 middle = (low + high) * 0.5;
    for (Vec3& p : places) p = {(p.x - middle.x) * scale + w / 2.0, h / 2.0 - (p.y - middle.y) * scale, p.z};

    std::vector<Pixel> pixels(size_t(w) * h);
    std::vector<float> depth(size_t(w) * h, 1e9f);
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        const uint32_t ia = mesh.indices[i], ib = mesh.indices[i + 1], ic = mesh.indices[i + 2];
        const Vec3 &a = places[ia], &b = places[ib], &c = places[ic];
        const double area = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
        if (std::abs(area) < 1e-9) continue;
        const int x0 = std::max(0, int(std::min({a.x, b.x, c.x}))),
                  x1 = std::min(w - 1, int(std::max({a.x, b.x, c.x})) + 1),
                  y0 = std::max(0, int(std::min({a.y, b.y, c.y}))),
                  y1 = std::min(h - 1, int(std::max({a.y, b.y, c.y})) + 1);
        for (int y = y0; y <= y1; ++y)
            for (int x = x0; x <= x1; ++x) {
                const double px = x + 0.5, py = y + 0.5;
                const double v = ((px - a.x) * (c.y - a.y) - (py - a.y) * (c.x - a.x)) / area,
                             t = ((b.x - a.x) * (py - a.y) - (b.y - a.y) * (px - a.x)) / area, u = 1 - v - t;
                if (u < 0 || v < 0 || t < 0) continue;
                const float z = float(a.z * u + b.z * v + c.z * t);
                const size_t at = size_t(y) * w + x;
                if (z >= depth[at]) continue;
                const Vec3 normal = Normal(normals[ia] * u + normals[ib] * v + normals[ic] * t);
                if (normal.z > 0.35) continue; // the far side of something thin
                depth[at] = z;
                const Vertex &A = mesh.vertices[ia], &B = mesh.vertices[ib], &C = mesh.vertices[ic];
                pixels[at] = Shade(A, normal, A.shade * u + B.shade * v + C.shade * t,
                                   A.uv[0] * u + B.uv[0] * v + C.uv[0] * t, A.uv[1] * u + B.uv[1] * v + C.uv[1] * t);
            }
    }

    std::vector<uint8_t> out(size_t(width) * height * 4);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            Pixel sum;
            for (int s = 0; s < Samples * Samples; ++s) {
                const Pixel& p = pixels[size_t(y * Samples + s / Samples) * w + x * Samples + s % Samples];
                sum.r += p.r, sum.g += p.g, sum.b += p.b, sum.a += p.a;
            }
            const float share = sum.a > 0 ? 255 / sum.a : 0;
            uint8_t* to = &out[(size_t(y) * width + x) * 4];
            to[0] = uint8_t(sum.r * share), to[1] = uint8_t(sum.g * share), to[2] = uint8_t(sum.b * share);
            to[3] = uint8_t(255 * sum.a / (Samples * Samples));
        }
    art::SavePng(png, width, height, 4, out.data(), width * 4);
}

} // namespace shipwright
