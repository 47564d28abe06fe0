// A file of assets/art/models/: meshes in several levels of detail and named empty nodes, such as fire points. The file
// is right-handed; here a boat's bow points to +z.
#pragma once

#include "engine/render/Mesh.h"

#include <filesystem>

namespace engine {

class Object;

class Model : public Referable {
public:
    static Ref<Model> Named(std::string_view name, bool logMissing = true);
    static Ref<Model> Read(const std::filesystem::path& file); // throws FormatError that names the file

    struct Node {
        String name;
        int parent = -1; // index
        Mat4 place;      // to the model
        Vec3 position;   // these three to the parent
        Quat rotation;
        Vec3 scale{1, 1, 1};
        Ref<Mesh> mesh;
    };
    const std::vector<Node>& Nodes() const { return _nodes; } // parents first
    const Node* Find(std::string_view name) const;
    Ref<Mesh> Body() const { return _body; } // the node "LOD0" with its coarser ones, else the first mesh

private:
    friend class ModelReader;
    std::vector<Node> _nodes;
    Ref<Mesh> _body;
};

} // namespace engine
