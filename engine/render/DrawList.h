// Everything that one camera draws. Renderers add their meshes; then the list is sorted, equal neighbours become one
// draw, and it goes out: solid things grouped by material, see-through ones from the back to the front.
#pragma once

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/View.h"

namespace engine {

class DrawList {
public:
    const View* view = nullptr;
    float pixelsPerUnit = 0; // height in pixels of one unit at distance 1
    bool isOrthographic = false;
    bool auxiliary = false; // no picture for the player: the coarsest detail will do

    void Clear() { _items.clear(); }
    // The mesh, material and block must live until the list was drawn. `nearer` moves see-through things to the front.
    void Add(const Mesh& mesh, const Ref<Material>& material, const Mat4& matrix, const ShaderValues* block = nullptr,
             unsigned bones = 0, int orderShift = 0);
    void Add(const Mesh& mesh, const Ref<Material>& material, std::span<const Mat4> matrices);
    // The level of detail that fits a mesh at this place.
    const Mesh& Fitting(const Mesh& mesh, const Mat4& matrix) const;

    void DrawAll(const Ref<Shader>& replacement = {});

private:
    struct Item {
        int order;
        float distance;
        const Mesh* mesh;
        Material* material;
        const ShaderValues* block;
        unsigned bones;
        Mat4 matrix;
        std::span<const Mat4> more; // in place of `matrix`
    };
    void DrawRun(std::span<const uint32_t> run, const Ref<Shader>& replacement);

    std::vector<Item> _items;
    std::vector<uint32_t> _sorted;
    std::vector<std::span<const uint32_t>> _runs; // of equal neighbours
    std::vector<Mat4> _matrices;
};

} // namespace engine
