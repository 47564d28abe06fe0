// A picture on both sides of a boat, such as a decal or an emblem: cut out of the hull's mesh when first shown, so that
// it follows the shape, and lifted off it by a finger's breadth.
#pragma once

#include "engine/render/MeshRenderer.h"

class HullPatch : public engine::Component {
protected:
    void OnCreated() override;

private:
    Ref<engine::Mesh> Cut(const engine::Mesh& hull) const;

    Vec3 _area; // middle along the boat, middle in height, size; set in the template
};
