// The triangles of one interface element: a `Graphic` fills it in `Build`, in the units of its own rectangle. The
// canvas hands it on to `UiDrawing`. One mesh has one texture; without any, its colours show plain.
#pragma once

#include "engine/render/Texture.h"

#include <array>
#include <vector>

namespace engine {

class Material;

struct Colour32 {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    constexpr Colour32() = default;
    constexpr Colour32(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    constexpr Colour32(Colour c) : r(Byte(c.r)), g(Byte(c.g)), b(Byte(c.b)), a(Byte(c.a)) {}
    constexpr operator Colour() const { return {r / 255.f, g / 255.f, b / 255.f, a / 255.f}; }
    constexpr bool operator==(const Colour32&) const = default;
    constexpr Colour32 operator*(Colour32 c) const { return {Mix(r, c.r), Mix(g, c.g), Mix(b, c.b), Mix(a, c.a)}; }

private:
    static constexpr uint8_t Byte(float x) { return static_cast<uint8_t>(x <= 0 ? 0 : x >= 1 ? 255 : x * 255 + 0.5f); }
    static constexpr uint8_t Mix(int x, int y) { return static_cast<uint8_t>((x * y + 127) / 255); }
};

struct Vertex2D {
    Vec3 position;
    Vec2 uv;
    Colour32 colour;
};

class Mesh2D {
public:
    std::vector<Vertex2D> vertices;
    std::vector<uint16_t> indices; // three a triangle, wound either way: both sides show
    Ref<Texture> texture;          // a sprite's page, a font's glyph page (`TextureFormat::Coverage`), a target…
    Ref<Material> material;        // none: the interface's own, and many elements become one draw
    float grey = 0;                // 1 takes all colour out

    void Clear() {
        vertices.clear();
        indices.clear();
        texture = nullptr;
        material = nullptr;
        grey = 0;
    }
    bool IsEmpty() const { return indices.empty(); }

    void Triangle(uint16_t a, uint16_t b, uint16_t c) { indices.insert(indices.end(), {a, b, c}); }
    void Quad(Rect at, Rect uv, Colour32 colour) {
        Quad({at.x, at.y, 0}, {at.x + at.width, at.y + at.height, 0}, uv, {colour, colour, colour, colour});
    }
    // Colours: lower left, upper left, upper right, lower right.
    void Quad(Vec3 min, Vec3 max, Rect uv, std::array<Colour32, 4> colours) {
        auto first = static_cast<uint16_t>(vertices.size());
        Vec2 a = uv.Min(), b = uv.Max();
        vertices.push_back({min, a, colours[0]});
        vertices.push_back({{min.x, max.y, max.z}, {a.x, b.y}, colours[1]});
        vertices.push_back({max, b, colours[2]});
        vertices.push_back({{max.x, min.y, min.z}, {b.x, a.y}, colours[3]});
        Triangle(first, first + 1, first + 2);
        Triangle(first + 2, first + 3, first);
    }
};

} // namespace engine
