/*
 * Builds, finds and joins triangle meshes and brings them to the device. `Changed`,
 * `RecomputeNormals` and `Clear` only mark a mesh stale; the next `Use` uploads it, with the
 * attributes interleaved in one vertex buffer beside an index buffer. `MeshAttributes` decides
 * that layout, and both the packing in `Upload` and the pointers in `Point` follow it, so they
 * agree. Each mesh has two vertex arrays over the same buffers, one for single draws and one for
 * many copies.
 */
#include "engine/render/Mesh.h"

#include "base/Log.h"
#include "engine/render/Gl.h"
#include "engine/render/Model.h"

#include <cstring>
#include <unordered_map>
#include <utility>

namespace engine {

namespace {

// One attribute as it lies in the vertex buffer, and the array that it comes from.
struct MeshAttribute {
    GLuint place;
    GLint count;
    GLenum type;
    size_t bytes;
    const void* from;
    // From one element to the next in the source array. It is more than `bytes` where an element
    // holds two attributes, as `BoneWeights` does.
    size_t step;
    void (*pack)(const void* from, char* to); // none: copied as it is
};

void PackUnits(const float* from, int count, char* to) {
    int16_t packed[4] = {};
    // Without the clamp a value beyond 1 would not fit 16 bits. 1 becomes 32767 and 0.5 becomes
    // 16383. All four numbers are written, so a normal takes 8 bytes too, with a last one of 0.
    for (int i = 0; i < count; i++) packed[i] = static_cast<int16_t>(std::clamp(from[i], -1.f, 1.f) * 32767);
    std::memcpy(to, packed, sizeof packed);
}
void PackNormal(const void* from, char* to) { PackUnits(static_cast<const float*>(from), 3, to); }
void PackTangent(const void* from, char* to) { PackUnits(static_cast<const float*>(from), 4, to); }

class MeshAttributes {
public:
    // Holds pointers into the mesh's arrays, so it must not outlive a change to them. The order of
    // the calls is the order within a vertex.
    explicit MeshAttributes(const Mesh& m) {
        Add(0, 3, GL_FLOAT, 12, m.vertices);
        Add(1, 4, GL_SHORT, 8, m.normals, &PackNormal);
        Add(2, 4, GL_SHORT, 8, m.tangents, &PackTangent);
        Add(3, 2, GL_FLOAT, 8, m.uv);
        Add(4, 2, GL_FLOAT, 8, m.uv2);
        Add(5, 4, GL_UNSIGNED_BYTE, 4, m.colours);
        // The lines below take the address of the first element, which an empty array does not
        // have.
        if (m.bones.empty()) return;
        Add(6, 4, GL_UNSIGNED_SHORT, sizeof(BoneWeights::bones), m.bones);
        Add(7, 4, GL_FLOAT, sizeof(BoneWeights::weights), m.bones);
        // Both bone attributes come from one array; this moves the second from the start of the
        // element to its weights.
        _list[_count - 1].from = &m.bones[0].weights;
    }
    const MeshAttribute* begin() const { return _list; }
    const MeshAttribute* end() const { return _list + _count; }
    // Arrays that are empty take no room: positions, normals and `uv` make 12 + 8 + 8 = 28 bytes.
    size_t Stride() const {
        size_t stride = 0;
        for (const MeshAttribute& attribute : *this) stride += attribute.bytes;
        return stride;
    }

    // Tells the vertex array in use where they lie in the buffer in use.
    void Point() const {
        // An attribute that the mesh had before may be gone now, and its old pointer must not be
        // read.
        for (GLuint place = 0; place < 8; place++) glDisableVertexAttribArray(place);
        auto stride = static_cast<GLsizei>(Stride());
        size_t offset = 0;
        for (const MeshAttribute& a : *this) {
            glEnableVertexAttribArray(a.place);
            auto* at = reinterpret_cast<const void*>(offset);
            // Bone numbers must reach the shader as whole numbers. The other types that are not
            // floats are scaled to units, so a colour byte of 255 arrives as 1.
            if (a.type == GL_UNSIGNED_SHORT)
                glVertexAttribIPointer(a.place, a.count, a.type, stride, at);
            else
                glVertexAttribPointer(a.place, a.count, a.type, a.type != GL_FLOAT, stride, at);
            offset += a.bytes;
        }
    }

private:
    template <class T> void Add(GLuint place, GLint count, GLenum type, size_t bytes, const std::vector<T>& from,
                                void (*pack)(const void*, char*) = nullptr) {
        if (!from.empty()) _list[_count++] = {place, count, type, bytes, from.data(), sizeof(T), pack};
    }
    MeshAttribute _list[8];
    size_t _count = 0;
};

Ref<Mesh> MakeQuadMesh() {
    Ref<Mesh> mesh = New<Mesh>();
    mesh->vertices = {{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}};
    mesh->uv = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    mesh->normals.assign(4, {0, 0, -1});
    mesh->triangles = {0, 1, 2, 0, 2, 3};
    return mesh;
}

// Each side is the quad, moved half a unit along its normal and then turned. Corners are not
// shared, which gives 24 vertices and flat sides.
Ref<Mesh> MakeCubeMesh() {
    std::vector<Mesh::Part> sides;
    Ref<Mesh> quad = MakeQuadMesh();
    quad->Changed();
    for (Quat turn : {Quat(), Quat::Euler(0, 90, 0), Quat::Euler(0, 180, 0), Quat::Euler(0, 270, 0),
                      Quat::Euler(90, 0, 0), Quat::Euler(-90, 0, 0)})
        sides.push_back({quad, Mat4::Rotate(turn) * Mat4::Translate({0, 0, -0.5f})});
    return Mesh::Combine(sides);
}

Ref<Mesh> MakeSphereMesh() {
    constexpr int rings = 12, sides = 20;
    Ref<Mesh> mesh = New<Mesh>();
    // Rings run from the bottom to the top. The last vertex of a ring lies on the first but has a
    // `uv` of 1 instead of 0, so the texture closes without running backwards. That makes 13 * 21
    // = 273 vertices.
    for (int ring = 0; ring <= rings; ring++)
        for (int side = 0; side <= sides; side++) {
            float up = Pi * static_cast<float>(ring) / rings, round = 2 * Pi * static_cast<float>(side) / sides;
            Vec3 normal(std::sin(up) * std::cos(round), -std::cos(up), std::sin(up) * std::sin(round));
            mesh->vertices.push_back(normal * 0.5f);
            mesh->normals.push_back(normal);
            mesh->uv.push_back({static_cast<float>(side) / sides, static_cast<float>(ring) / rings});
            if (ring == rings || side == sides) continue;
            uint32_t a = static_cast<uint32_t>(ring * (sides + 1) + side), b = a + sides + 1;
            // At either pole one edge of the square shrinks to a point, so only one of its two
            // triangles is made there: 440 in all, not 480.
            if (ring > 0) mesh->triangles.insert(mesh->triangles.end(), {a, b, a + 1});
            if (ring < rings - 1) mesh->triangles.insert(mesh->triangles.end(), {a + 1, b, b + 1});
        }
    return mesh;
}

} // namespace

Ref<Mesh> Mesh::Named(std::string_view name) {
    static std::unordered_map<String, Ref<Mesh>> builtIn;
    if (name == "quad" || name == "cube" || name == "sphere") {
        Ref<Mesh>& mesh = builtIn[String(name)];
        if (!mesh) {
            mesh = name == "quad" ? MakeQuadMesh() : name == "cube" ? MakeCubeMesh() : MakeSphereMesh();
            mesh->SetName(String(name));
            mesh->Changed();
        }
        return mesh;
    }
    size_t slash = name.rfind('/');
    // "a/b" is first tried as part "b" of model "a"; if that gives no mesh, the whole name is
    // taken as a model.
    if (slash != name.npos) // a part, unless the model itself lies in a folder
        if (Ref<Model> model = Model::Named(name.substr(0, slash), false)) {
            const Model::Node* node = model->Find(name.substr(slash + 1));
            if (node && node->mesh) return node->mesh;
        }
    Ref<Model> model = Model::Named(name);
    return model ? model->Body() : Ref<Mesh>();
}

Mesh::~Mesh() {
    // The buffers are made at the first `Use`, so a mesh that was never drawn has nothing to free.
    // OpenGL ignores the name 0 of a vertex array that was never needed.
    if (!_vertexBuffer || !Gl::Ready) return;
    Gl::UseVertexArray(0);
    glDeleteVertexArrays(1, &_alone.name);
    glDeleteVertexArrays(1, &_copies.name);
    glDeleteBuffers(1, &_vertexBuffer);
    glDeleteBuffers(1, &_indexBuffer);
}

// `Upload` reads as many elements from each filled array as there are vertices, so a shorter one
// would be read past its end. The checks come first: when one throws, the bounds and the stale
// mark are left as they were.
void Mesh::Changed() {
    auto check = [this](size_t size, const char* what) {
        if (size && size != vertices.size())
            throw RangeError(fmt::format("Mesh \"{}\" has {} vertices, but {} {}", _name, vertices.size(), size, what));
    };
    check(normals.size(), "normals");
    check(tangents.size(), "tangents");
    check(uv.size(), "texture coordinates");
    check(uv2.size(), "second texture coordinates");
    check(colours.size(), "colours");
    check(bones.size(), "bone weights");
    for (uint32_t index : triangles)
        if (index >= vertices.size()) ::detail::ThrowRange("Mesh", index, static_cast<int64_t>(vertices.size()));
    Vec3 low = vertices.empty() ? Vec3() : vertices[0], high = low;
    for (Vec3 v : vertices) {
        low = Min(low, v);
        high = Max(high, v);
    }
    bounds = Bounds::Between(low, high);
    _stale = true;
}

// Uses the indices unchecked, so they must lie within `vertices`.
void Mesh::RecomputeNormals() {
    normals.assign(vertices.size(), Vec3());
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
        Vec3 normal = Cross(vertices[b] - vertices[a], vertices[c] - vertices[a]); // larger triangles count more
        for (uint32_t corner : {a, b, c}) normals[corner] += normal;
    }
    for (Vec3& normal : normals) {
        float length = normal.Length();
        // A vertex in no triangle, or whose triangles cancel out, has no direction and gets up
        // instead of a division by zero.
        normal = length > 0 ? normal / length : Vec3::Up();
    }
    _stale = true;
}

// `bindPoses` and `coarser` are kept.
void Mesh::Clear() {
    vertices.clear();
    normals.clear();
    tangents.clear();
    uv.clear();
    uv2.clear();
    colours.clear();
    bones.clear();
    triangles.clear();
    bounds = {};
    _stale = true;
}

// Every part needs a mesh. The result has an array when at least one part has it, and parts
// without it are filled with a default, so that the lengths match. Bones are not carried over.
Ref<Mesh> Mesh::Combine(const std::vector<Part>& parts) {
    Ref<Mesh> whole = New<Mesh>();
    auto any = [&](auto member) {
        return std::any_of(parts.begin(), parts.end(),
                           [&](const Part& part) { return !((*part.mesh).*member).empty(); });
    };
    auto append = [&](auto member, const Mesh& from, auto otherwise) {
        auto& to = (*whole).*member;
        if (any(member)) to.insert(to.end(), (from.*member).begin(), (from.*member).end());
        // Pads up to the vertices so far, so the part's vertices must be in already. If 4 vertices
        // without `uv` come before 24 with it, the first 4 get zeros.
        if (any(member)) to.resize(whole->vertices.size(), otherwise);
    };
    for (const Part& part : parts) {
        const Mesh& from = *part.mesh;
        auto first = static_cast<uint32_t>(whole->vertices.size());
        // Normals need the inverse transposed to stay upright on the surface under uneven scale;
        // tangents lie in the surface and turn with the place itself.
        Mat4 turn = part.place.Inverse().Transposed();
        for (Vec3 vertex : from.vertices) whole->vertices.push_back(part.place.Point(vertex));
        append(&Mesh::normals, from, Vec3::Up());
        append(&Mesh::tangents, from, Vec4(1, 0, 0, 1));
        append(&Mesh::uv, from, Vec2());
        append(&Mesh::uv2, from, Vec2());
        append(&Mesh::colours, from, Colour32());
        // Starts at this part's first vertex, or earlier parts would be turned again.
        for (size_t i = first; i < whole->normals.size(); i++)
            whole->normals[i] = turn.Direction(whole->normals[i]).Normalized();
        for (size_t i = first; i < whole->tangents.size(); i++)
            whole->tangents[i] =
                Vec4(part.place.Direction(whole->tangents[i].XYZ()).Normalized(), whole->tangents[i].w);
        // A mirroring place, such as a scale of -1 along x, turns the winding round. Swapping two
        // corners makes the triangles face outwards again.
        bool mirrored = Dot(Cross(part.place[0].XYZ(), part.place[1].XYZ()), part.place[2].XYZ()) < 0;
        for (size_t i = 0; i + 2 < from.triangles.size(); i += 3)
            for (size_t corner : {size_t(0), size_t(mirrored ? 2 : 1), size_t(mirrored ? 1 : 2)})
                whole->triangles.push_back(first + from.triangles[i + corner]);
    }
    whole->Changed();
    return whole;
}

void Mesh::Use() const { Use(_alone); }

void Mesh::Use(const std::vector<Mat4>& copies) const {
    static GLuint matrixBuffer = 0; // all meshes share it
    if (!matrixBuffer) glGenBuffers(1, &matrixBuffer);
    bool isNew = Use(_copies);
    glBindBuffer(GL_ARRAY_BUFFER, matrixBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(copies.size() * sizeof(Mat4)), copies.data(), GL_STREAM_DRAW);
    // The vertex array remembers the buffer and the pointers, and the buffer keeps its name when
    // refilled, so this is needed once for each array. Places 8 to 11 follow the mesh's own 0 to
    // 7.
    for (GLuint column = 0; isNew && column < 4; column++) { // of `inModel`
        glEnableVertexAttribArray(8 + column);
        // Steps once for each copy, not for each vertex.
        glVertexAttribDivisor(8 + column, 1);
        glVertexAttribPointer(8 + column, 4, GL_FLOAT, GL_FALSE, sizeof(Mat4),
                              reinterpret_cast<const void*>(column * sizeof(Vec4)));
    }
}

bool Mesh::Use(VertexArray& array) const {
    if (!_vertexBuffer) {
        glGenBuffers(1, &_vertexBuffer);
        glGenBuffers(1, &_indexBuffer);
    }
    bool isNew = !array.name;
    if (isNew) glGenVertexArrays(1, &array.name);
    Gl::UseVertexArray(array.name);
    // The index buffer's binding belongs to the vertex array, so the array must be in use first.
    // `Upload` then fills the index buffer through that binding.
    if (isNew) glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    if (_stale) Upload();
    // Each place has a fixed size, so the same set of places means the same layout, and new data
    // alone needs no new pointers. Each array keeps its own record, as the other may have been
    // pointed earlier.
    if (std::exchange(array.places, _places) != _places) {
        glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
        MeshAttributes(*this).Point();
    }
    return isNew;
}

void Mesh::Upload() const {
    _stale = false;
    _places = 0;
    MeshAttributes attributes(*this);
    size_t stride = attributes.Stride(), offset = 0;
    static std::vector<char> bytes;
    // Scratch space for all meshes, used first for the vertices and then for short indices, hence
    // the larger of both. `glBufferData` copies, so it can be reused at once.
    bytes.resize(std::max(stride * vertices.size(), triangles.size() * 4));
    for (const MeshAttribute& a : attributes) {
        for (size_t i = 0; i < vertices.size(); i++) {
            const char* from = static_cast<const char*>(a.from) + i * a.step;
            // With positions and `uv` only, the stride is 20, and the `uv` of vertex 2 goes to
            // byte 2 * 20 + 12 = 52.
            char* to = bytes.data() + i * stride + offset;
            if (a.pack)
                a.pack(from, to);
            else
                std::memcpy(to, from, a.bytes);
        }
        _places |= 1u << a.place;
        offset += a.bytes;
    }
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(stride * vertices.size()), bytes.data(), GL_STATIC_DRAW);
    // Up to 65536 vertices the highest index is 65535, which fits 2 bytes. A draw must pick its
    // index type by the same `HasShortIndices`.
    size_t indexSize = HasShortIndices() ? 2 : 4;
    if (indexSize == 2)
        for (size_t i = 0; i < triangles.size(); i++) {
            auto index = static_cast<uint16_t>(triangles[i]);
            std::memcpy(bytes.data() + i * 2, &index, 2);
        }
    const void* indices = indexSize == 2 ? static_cast<const void*>(bytes.data()) : triangles.data();
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(triangles.size() * indexSize), indices,
                 GL_STATIC_DRAW);
    Gl::Uploads++;
}

} // namespace engine
