#include "GltfFile.h"

#include <algorithm>
#include <cstring>
#include <sstream>
#include <stdexcept>

#include <tiny_gltf.h>

#include "tools/art/Save.h"

namespace shipwright {
namespace {

class Writer {
public:
    Writer() {
        _file.asset.version = "2.0";
        _file.asset.generator = "shipwright";
        _file.buffers.emplace_back();
        _file.scenes.emplace_back();
        _file.defaultScene = 0;
        tinygltf::Material surface;
        surface.name = "surface";
        surface.pbrMetallicRoughness.metallicFactor = 0.2;
        surface.pbrMetallicRoughness.roughnessFactor = 0.6;
        _file.materials.push_back(surface);
    }

    int AddNode(const std::string& name, const Vec3& at, int mesh = -1, int parent = -1) {
        tinygltf::Node node;
        node.name = name;
        node.mesh = mesh;
        if (Length(at) > 0) node.translation = {at.x, at.y, -at.z};
        _file.nodes.push_back(node);
        const int index = int(_file.nodes.size()) - 1;
        (parent < 0 ? _file.scenes[0].nodes : _file.nodes[parent].children).push_back(index);
        return index;
    }

    int AddMesh(const std::string& name, const Mesh& mesh) {
        std::vector<float> places, normals, uvs, surfaces;
        std::vector<uint8_t> colours;
        for (const Vertex& v : mesh.vertices) {
            places.insert(places.end(), {float(v.at.x), float(v.at.y), float(-v.at.z)});
            normals.insert(normals.end(), {float(v.normal.x), float(v.normal.y), float(-v.normal.z)});
            uvs.insert(uvs.end(), {v.uv[0], v.uv[1]});
            surfaces.insert(surfaces.end(), {v.paint.takesPaint, v.paint.glow});
            const float shade = v.paint.glow > 0 ? 1 : v.shade;
            for (const float c : v.paint.colour)
                colours.push_back(uint8_t(std::clamp(c * shade, 0.f, 1.f) * 255 + 0.5f));
            colours.push_back(255);
        }
        std::vector<uint16_t> indices;
        for (size_t i = 0; i < mesh.indices.size(); i += 3) // mirroring turns the triangles round
            for (const int corner : {0, 2, 1}) indices.push_back(uint16_t(mesh.indices[i + corner]));
        if (mesh.vertices.size() > 0xffff) throw std::runtime_error(name + " has too many vertices");

        tinygltf::Primitive part;
        part.mode = TINYGLTF_MODE_TRIANGLES;
        part.material = 0;
        part.indices = Add(indices, TINYGLTF_TYPE_SCALAR, TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT, indices.size());
        const size_t count = mesh.vertices.size();
        const int position = Add(places, TINYGLTF_TYPE_VEC3, TINYGLTF_COMPONENT_TYPE_FLOAT, count);
        for (int axis = 0; axis < 3; ++axis) {
            double low = 1e9, high = -1e9;
            for (size_t i = axis; i < places.size(); i += 3) {
                low = std::min<double>(low, places[i]);
                high = std::max<double>(high, places[i]);
            }
            _file.accessors[position].minValues.push_back(low);
            _file.accessors[position].maxValues.push_back(high);
        }
        part.attributes["POSITION"] = position;
        part.attributes["NORMAL"] = Add(normals, TINYGLTF_TYPE_VEC3, TINYGLTF_COMPONENT_TYPE_FLOAT, count);
        part.attributes["TEXCOORD_0"] = Add(uvs, TINYGLTF_TYPE_VEC2, TINYGLTF_COMPONENT_TYPE_FLOAT, count);
        part.attributes["TEXCOORD_1"] = Add(surfaces, TINYGLTF_TYPE_VEC2, TINYGLTF_COMPONENT_TYPE_FLOAT, count);
        part.attributes["COLOR_0"] = Add(colours, TINYGLTF_TYPE_VEC4, TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE, count);
        _file.accessors.back().normalized = true;
        tinygltf::Mesh out;
        out.name = name;
        out.primitives.push_back(part);
        _file.meshes.push_back(out);
        return int(_file.meshes.size()) - 1;
    }

    void Save(const std::filesystem::path& path) {
        tinygltf::TinyGLTF gltf;
        std::ostringstream content;
        if (!gltf.WriteGltfSceneToStream(&_file, content, false, true))
            throw std::runtime_error(path.string() + ": cannot be encoded");
        art::Save(path, content.str());
    }

private:
    template <class T> int Add(const std::vector<T>& values, int type, int component, size_t count) {
        std::vector<unsigned char>& data = _file.buffers[0].data;
        data.resize((data.size() + 3) / 4 * 4);
        tinygltf::BufferView view;
        view.buffer = 0;
        view.byteOffset = data.size();
        view.byteLength = values.size() * sizeof(T);
        view.target =
            type == TINYGLTF_TYPE_SCALAR ? TINYGLTF_TARGET_ELEMENT_ARRAY_BUFFER : TINYGLTF_TARGET_ARRAY_BUFFER;
        data.resize(data.size() + view.byteLength);
        std::memcpy(data.data() + view.byteOffset, values.data(), view.byteLength);
        _file.bufferViews.push_back(view);
        tinygltf::Accessor accessor;
        accessor.bufferView = int(_file.bufferViews.size()) - 1;
        accessor.componentType = component;
        accessor.type = type;
        accessor.count = count;
        _file.accessors.push_back(accessor);
        return int(_file.accessors.size()) - 1;
    }

    tinygltf::Model _file;
};

} // namespace

void WriteGltf(const std::filesystem::path& path, const std::vector<Mesh>& levels, const std::vector<Mesh>& screws,
               const std::vector<Point>& points) {
    Writer writer;
    for (size_t i = 0; i < levels.size(); ++i) {
        const std::string name = "LOD" + std::to_string(i);
        writer.AddNode(name, {}, writer.AddMesh(name, levels[i]));
    }
    size_t screw = 0;
    for (const Point& point : points) {
        const int node = writer.AddNode(point.name, point.at);
        if (!point.name.starts_with("Propeller") || screw == screws.size()) continue;
        const std::string name = screw > 0 ? "Screw_" + std::to_string(screw) : "Screw";
        writer.AddNode(name, {}, writer.AddMesh(name, screws[screw]), node);
        ++screw;
    }
    writer.Save(path);
}

} // namespace shipwright
