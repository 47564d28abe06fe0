// Gives its object the shape of the level's collision mesh, to touch and to see.
#pragma once

#include "engine/core/Component.h"

namespace engine {
class MeshCollider;
class MeshHolder;
} // namespace engine

class CopyMeshCollider : public engine::Component {
protected:
    void OnCreated() override;

private:
    Ref<engine::MeshHolder> _filter; // both set in the template
    Ref<engine::MeshCollider> _collider;
};
