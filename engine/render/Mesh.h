// Triangles that renderers draw. Built at run time by filling the arrays, then calling `Changed`; or found by name:
// "gannet" is the body of assets/art/models/gannet.glb with its levels of detail, "gannet/Screw" one part of it;
// "quad", "cube" and "sphere" are always there, one unit large. cross(b - a, c - a) of a triangle points out of the
// surface.
#pragma once

#include "engine/render/Mesh2D.h"

namespace engine {

struct BoneWeights {
    std::array<uint16_t, 4> bones{};
    std::array<float, 4> weights{1, 0, 0, 0};
};

class Mesh : public Referable {
public:
    static Ref<Mesh> Named(std::string_view name); // none and a log line when missing

    // All arrays but the first are either empty or as long as `vertices`.
    std::vector<Vec3> vertices, normals;
    std::vector<Vec4> tangents; // w: -1 or 1, the side of the third axis
    std::vector<Vec2> uv, uv2;
    std::vector<Colour32> colours;
    std::vector<BoneWeights> bones;
    std::vector<Mat4> bindPoses;     // for each bone: from the mesh to the bone
    std::vector<uint32_t> triangles; // three indices each
    Bounds bounds;
    std::vector<Ref<Mesh>> coarser; // drawn in place of this one when it is small on the screen

    Mesh() = default;
    ~Mesh();
    Mesh(const Mesh&) = delete;

    const String& Name() const { return _name; }
    void SetName(String name) { _name = std::move(name); }
    int TriangleCount() const { return static_cast<int>(triangles.size() / 3); }

    // After the arrays were written: computes the bounds. Throws RangeError when they do not fit together.
    void Changed();
    void RecomputeNormals();
    void Clear();

    struct Part {
        Ref<Mesh> mesh;
        Mat4 place;
    };
    static Ref<Mesh> Combine(const std::vector<Part>& parts); // as one mesh, with each part's place worked in

    // For code in this folder: readies it for a draw, alone or as one copy for each matrix.
    void Use() const;
    void Use(const std::vector<Mat4>& copies) const;
    bool HasShortIndices() const { return vertices.size() <= 0x10000; }

private:
    // Where the device finds the attributes. It is written only when they change: Mesa compiles a shader anew for an
    // array that has been written several times.
    struct VertexArray {
        unsigned name = 0;
        unsigned places = 0; // a bit for each attribute
    };
    bool Use(VertexArray& array) const; // true: it is new
    void Upload() const;

    String _name = "";
    mutable VertexArray _alone, _copies;
    mutable unsigned _vertexBuffer = 0, _indexBuffer = 0, _places = 0;
    mutable bool _stale = true;
};

} // namespace engine
