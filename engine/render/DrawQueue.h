// What `Draw::Mesh` queued for this frame. Only for this folder.
#pragma once

#include "engine/render/Draw.h"

namespace engine {

struct DrawQueue {
    struct Entry {
        Ref<Mesh> mesh;
        Ref<Material> material;
        Ref<ShaderValues> block;
        std::vector<Mat4> matrices;
        int layer;
    };
    static std::vector<Entry> Entries;
    static std::vector<Draw::Figures> Figures; // of the last frame
};

} // namespace engine
