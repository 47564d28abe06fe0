// Stands rocks, wrecks and plants on the terrain of its object, and draws those in sight. The copies are no objects of
// their own, so a level can have thousands; only solid ones get an object, for their collider. A material that is set on
// the renderer itself covers all rocks and wrecks, and hides the plants.
#pragma once

#include "engine/render/Renderer.h"

namespace engine {
class Terrain;
}

// Copies of one mesh, each with a twin half a turn around the middle of the level.
struct Patch {
    Ref<engine::Mesh> mesh;
    Ref<engine::Material> material;
    std::vector<Vec2> at;     // none: all over the level
    float spread = 0;         // around each place
    int count = 1, clump = 1; // tries at each place; copies that stand together
    Vec2 size{1, 1}, turn{0, 360};
    Vec2 heights{-400, 0}, level{0, 1}; // of the ground that bears it; `level` is 1 where that is flat
    Vec3 shape{1, 1, 1};
    float lift = 0, lean = 0;
    float sight = 1400; // beyond this distance it is not drawn
    bool solid = false;
    bool hangs = false; // from the surface
    bool once = false;  // no twin: a landmark in the middle

    bool IsCard() const { return mesh->TriangleCount() <= 2; } // a drawing that turns to the camera
};

class Scenery : public engine::Renderer {
public:
    struct Copy {
        const Patch* patch;
        Vec3 centre;
        float radius;
        Mat4 place;
    };
    const std::vector<Copy>& Copies() const { return _copies; }

    Bounds WorldBounds() const override { return _bounds; }
    void AddTo(engine::DrawList& list) override;

protected:
    void OnCreated() override;

private:
    void Strew(const engine::Terrain& terrain, const Patch& patch);
    void Put(const engine::Terrain& terrain, const Patch& patch, Vec2 p, float size, float turn);

    std::vector<Patch> _patches;
    std::vector<Copy> _copies;
    std::vector<std::vector<Mat4>> _farCards; // of each patch, in the picture being drawn
    Bounds _bounds;
};
