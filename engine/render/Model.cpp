/*
 * Loads glTF models by name, once each, and turns them into the engine's meshes and a flat list of
 * nodes. `Named` looks into the shared list first and calls `Read` for a new name; `Read` hands an
 * empty model to `ModelReader`, whose constructor does the whole conversion. Meshes are read
 * before nodes, since nodes refer to them by index, and the body is chosen last, from the finished
 * nodes. A broken file ends in a `FormatError`, which `Read` passes on and `Named` logs.
 */
#include "engine/render/Model.h"

#include "base/Log.h"
#include "engine/render/NamedAssets.h"

#include <cstring>
#include <tiny_gltf.h>

namespace engine {

namespace {
const AppPart modelsPart("models", &NamedAssets<Model>::Start, &NamedAssets<Model>::Stop, -5);
} // namespace

// Turns a glTF file into meshes and nodes, z mirrored. Nothing in the file is trusted: offsets and counts are checked.
class ModelReader {
public:
    ModelReader(Model& model, const std::filesystem::path& file) : _model(model), _file(file) {
        tinygltf::TinyGLTF reader;
        std::string errors, warnings;
        // Only shapes are wanted here, so this loader accepts every image without decoding it.
        // Materials are assigned elsewhere, by name, and a picture that cannot be decoded does not
        // make the model fail.
        reader.SetImageLoader([](tinygltf::Image*, int, std::string*, std::string*, int, int, const unsigned char*, int,
                                 void*) { return true; },
                              nullptr);
        bool fine = false;
        try {
            fine = file.extension() == ".gltf" ? reader.LoadASCIIFromFile(&_gltf, &errors, &warnings, file.string())
                                               : reader.LoadBinaryFromFile(&_gltf, &errors, &warnings, file.string());
        } catch (const std::exception& error) {
            errors = error.what();
        }
        // The parser may report many lines; the first is enough for the message. If there is no
        // line break, `find` gives `npos` and the whole text is kept.
        if (!fine) Fail(errors.substr(0, errors.find('\n')));
        for (const tinygltf::Mesh& mesh : _gltf.meshes) _meshes.push_back(ReadMesh(mesh));
        if (_gltf.scenes.empty()) Fail("has no scene");
        // A file without a default scene has -1 here, which becomes 0. An index past the end wraps
        // round: 3 with two scenes picks scene 1. The division needs the check for an empty list
        // above.
        for (int node : _gltf.scenes[static_cast<size_t>(std::max(0, _gltf.defaultScene)) % _gltf.scenes.size()].nodes)
            AddNode(node, -1, 0);
        ChooseBody();
    }

private:
    [[noreturn]] void Fail(std::string_view what) const {
        throw FormatError(fmt::format("{}: {}", _file.string(), what));
    }

    // Goes depth first and appends a node before its children. So a parent has a lower index than
    // its children, and its `place` is complete when theirs is worked out.
    void AddNode(int index, int parent, int depth) {
        // Nodes that contain each other would recurse without end. The depth limit stops such a
        // chain, and the limit on the total stops graphs that reach the same nodes again and again
        // by many paths.
        if (index < 0 || static_cast<size_t>(index) >= _gltf.nodes.size() || depth > 64 || _model._nodes.size() > 10000)
            Fail("has nodes in a circle");
        const tinygltf::Node& from = _gltf.nodes[static_cast<size_t>(index)];
        Model::Node node;
        node.name = String(from.name);
        node.parent = parent;
        auto number = [](const std::vector<double>& v, size_t i) { return static_cast<float>(v[i]); };
        if (from.translation.size() == 3)
            node.position = {number(from.translation, 0), number(from.translation, 1), -number(from.translation, 2)};
        // Mirroring z reverses turns about x and y but not those about z, so x and y of the
        // quaternion change sign. A quarter turn about y, (0, 0.71, 0, 0.71), becomes (0, -0.71,
        // 0, 0.71).
        if (from.rotation.size() == 4)
            node.rotation = {-number(from.rotation, 0), -number(from.rotation, 1), number(from.rotation, 2),
                             number(from.rotation, 3)};
        if (from.scale.size() == 3) node.scale = {number(from.scale, 0), number(from.scale, 1), number(from.scale, 2)};
        node.place = Mat4::Place(node.position, node.rotation, node.scale);
        if (parent >= 0) node.place = _model._nodes[static_cast<size_t>(parent)].place * node.place;
        if (from.mesh >= 0 && static_cast<size_t>(from.mesh) < _meshes.size())
            node.mesh = _meshes[static_cast<size_t>(from.mesh)];
        _model._nodes.push_back(node);
        // An index, not a reference, goes to the children, because each of them may make the list
        // grow and move in memory.
        int self = static_cast<int>(_model._nodes.size()) - 1;
        for (int child : from.children) AddNode(child, self, depth + 1);
    }

    // The first node with a mesh becomes the body, whatever its name. Later root nodes whose names
    // start with "LOD" are appended as coarser levels in the order of the file, so the file must
    // list them from fine to coarse.
    void ChooseBody() {
        for (const Model::Node& node : _model._nodes) {
            if (!node.mesh) continue;
            if (!_model._body)
                _model._body = node.mesh;
            else if (node.name.StartsWith("LOD") && node.parent < 0)
                _model._body->coarser.push_back(node.mesh);
        }
    }

    template <class T> T Number(const unsigned char* at) const {
        T value;
        // The offset in the file need not suit the alignment of `T`, so the bytes are copied
        // instead of read through a cast pointer.
        std::memcpy(&value, at, sizeof value);
        return value;
    }
    // Calls `take(element, component, value)` for all numbers of an accessor.
    template <class Take> void EachNumber(int index, size_t count, int components, Take take) const {
        if (index < 0 || static_cast<size_t>(index) >= _gltf.accessors.size()) Fail("lacks an accessor");
        const tinygltf::Accessor& accessor = _gltf.accessors[static_cast<size_t>(index)];
        // A `count` of 0 means that any length will do, as for the indices of triangles.
        if (accessor.count != count && count) Fail("has attributes of different lengths");
        if (accessor.bufferView < 0 || static_cast<size_t>(accessor.bufferView) >= _gltf.bufferViews.size())
            Fail("lacks a buffer view");
        const tinygltf::BufferView& view = _gltf.bufferViews[static_cast<size_t>(accessor.bufferView)];
        if (view.buffer < 0 || static_cast<size_t>(view.buffer) >= _gltf.buffers.size()) Fail("lacks a buffer");
        const std::vector<unsigned char>& data = _gltf.buffers[static_cast<size_t>(view.buffer)].data;
        int there = tinygltf::GetNumComponentsInType(static_cast<uint32_t>(accessor.type));
        int size = tinygltf::GetComponentSizeInBytes(static_cast<uint32_t>(accessor.componentType));
        int stride = accessor.ByteStride(view);
        if (there < 1 || size < 1 || stride < there * size) Fail("has a broken accessor");
        size_t start = view.byteOffset + accessor.byteOffset;
        // The stride is compared by division first, so that a huge count cannot overflow the
        // product after it. With 100 bytes, start 4, stride 12 and elements of 12 bytes, 8
        // elements end at 4 + 84 + 12 = 100 and fit; 9 would end at 112 and fail.
        if (accessor.count &&
            (start > data.size() || (accessor.count - 1) > (data.size() - start) / static_cast<size_t>(stride) ||
             start + (accessor.count - 1) * static_cast<size_t>(stride) + static_cast<size_t>(there * size) >
                 data.size()))
            Fail("has an accessor that leads out of its buffer");
        for (size_t i = 0; i < accessor.count; i++)
            for (int c = 0; c < std::min(there, components); c++) {
                const unsigned char* at =
                    data.data() + start + i * static_cast<size_t>(stride) + static_cast<size_t>(c * size);
                double most = 1, value = 0;
                switch (accessor.componentType) {
                case TINYGLTF_COMPONENT_TYPE_FLOAT: value = Number<float>(at); break;
                case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: value = *at, most = 255; break;
                case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: value = Number<uint16_t>(at), most = 65535; break;
                case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT: value = Number<uint32_t>(at); break;
                default: Fail("has numbers of an unknown kind");
                }
                // Normalized integers are scaled to 0..1: a byte of 128 gives 128 / 255, about
                // 0.5.
                take(i, c, accessor.normalized ? value / most : value);
            }
    }
    // An attribute with one entry a vertex, appended to an array whose items are made of floats.
    template <class T> void Attribute(const tinygltf::Primitive& part, const char* name, size_t first, size_t count,
                                      std::vector<T>& to, bool mirror) const {
        auto found = part.attributes.find(name);
        if (found == part.attributes.end()) return;
        // This also fills the gap left by earlier parts that lacked the attribute, so that entry
        // `first + i` belongs to the same vertex in each list.
        to.resize(first + count);
        constexpr int components = sizeof(T) / sizeof(float);
        EachNumber(found->second, count, components, [&](size_t i, int c, double value) {
            to[first + i][c] = static_cast<float>(mirror && c == 2 ? -value : value);
        });
    }

    // Joins all parts of a glTF mesh into one. `first` is the number of vertices before the part,
    // and both its attributes and its triangle corners are shifted by it.
    Ref<Mesh> ReadMesh(const tinygltf::Mesh& from) {
        Ref<Mesh> mesh = New<Mesh>();
        mesh->SetName(String(_file.stem().string() + "/" + from.name));
        for (const tinygltf::Primitive& part : from.primitives) {
            auto position = part.attributes.find("POSITION");
            // A mode of -1 is one that was not set, and glTF's default is triangles.
            if (position == part.attributes.end() || (part.mode != TINYGLTF_MODE_TRIANGLES && part.mode != -1))
                Fail("has a mesh that is not made of triangles");
            // A negative index turns into a huge number in the cast, so one comparison covers both
            // ends.
            if (static_cast<size_t>(position->second) >= _gltf.accessors.size()) Fail("lacks an accessor");
            size_t count = _gltf.accessors[static_cast<size_t>(position->second)].count, first = mesh->vertices.size();
            // Has to come before the lists are resized, since the count is only a claim of the
            // file until `EachNumber` compares it with the buffer.
            if (count > 5'000'000) Fail("has too many vertices");
            Attribute(part, "POSITION", first, count, mesh->vertices, true);
            Attribute(part, "NORMAL", first, count, mesh->normals, true);
            Attribute(part, "TEXCOORD_0", first, count, mesh->uv, false);
            Attribute(part, "TEXCOORD_1", first, count, mesh->uv2, false);
            if (auto colour = part.attributes.find("COLOR_0"); colour != part.attributes.end()) {
                mesh->colours.resize(first + count);
                // Colours may have three components; alpha then stays as `resize` made it. Adding
                // 0.5 rounds to the nearest step: 0.5 becomes 128.
                EachNumber(colour->second, count, 4, [&](size_t i, int c, double value) {
                    (&mesh->colours[first + i].r)[c] = static_cast<uint8_t>(std::clamp(value, 0.0, 1.0) * 255 + 0.5);
                });
            }
            ReadTriangles(part, first, count, *mesh);
        }
        // Parts without an attribute that others have get its neutral value.
        auto fill = [&](auto& list) {
            // A list that no part filled stays empty, which tells users of the mesh that it has no
            // such attribute.
            if (!list.empty()) list.resize(mesh->vertices.size());
        };
        fill(mesh->uv), fill(mesh->uv2), fill(mesh->colours);
        if (mesh->normals.size() != mesh->vertices.size()) mesh->RecomputeNormals();
        mesh->Changed();
        return mesh;
    }

    // Mirroring turns triangles round, so two corners change places.
    void ReadTriangles(const tinygltf::Primitive& part, size_t first, size_t count, Mesh& mesh) {
        size_t start = mesh.triangles.size();
        // Without indices, each three vertices in a row form a triangle.
        if (part.indices < 0)
            for (size_t i = 0; i < count; i++) mesh.triangles.push_back(static_cast<uint32_t>(first + i));
        else
            EachNumber(part.indices, 0, 1, [&](size_t, int, double value) {
                // Indices count from the start of the part, so they are compared with its own
                // vertices before `first` is added.
                if (value >= static_cast<double>(count)) Fail("has triangles without vertices");
                mesh.triangles.push_back(static_cast<uint32_t>(first) + static_cast<uint32_t>(value));
            });
        // Drops corners that do not make up a whole triangle, 8 becoming 6; otherwise the swap
        // below would reach past the end. Only triangles from `start` on are swapped, as those of
        // earlier parts already were.
        mesh.triangles.resize(start + (mesh.triangles.size() - start) / 3 * 3);
        for (size_t i = start; i < mesh.triangles.size(); i += 3)
            std::swap(mesh.triangles[i + 1], mesh.triangles[i + 2]);
    }

    Model& _model;
    std::filesystem::path _file;
    tinygltf::Model _gltf;
    std::vector<Ref<Mesh>> _meshes;
};

Ref<Model> Model::Read(const std::filesystem::path& file) {
    Ref<Model> model = New<Model>();
    ModelReader(*model, file);
    return model;
}

// A name already in the list is answered from there, even if its entry is none. With `logMissing`
// off, a missing file is not entered, so a later call that wants the warning still gets it.
Ref<Model> Model::Named(std::string_view name, bool logMissing) {
    auto found = NamedAssets<Model>::All().find(String(name));
    if (found != NamedAssets<Model>::All().end()) return found->second;
    std::filesystem::path file = App::AssetFolder() / "art/models" / (std::string(name) + ".glb");
    Ref<Model> model;
    if (name.empty() || name.find("..") != name.npos || !std::filesystem::exists(file)) {
        if (!logMissing) return {};
        Log::Warning("No model \"{}\"", name);
    } else {
        // After a failed read `model` is still none and is entered like that, so the broken file
        // is not parsed again at each request.
        try {
            model = Read(file);
        } catch (const Error& error) {
            Log::Error("{}", error.what());
        }
    }
    return NamedAssets<Model>::All()[String(name)] = model;
}

// Gives the first match in file order, or null. The pointer leads into the model's own list, so
// the caller must keep the model alive while using it.
const Model::Node* Model::Find(std::string_view name) const {
    for (const Node& node : _nodes)
        if (node.name == name) return &node;
    return nullptr;
}

} // namespace engine
