// Merges the meshes below its object into one that costs a single draw. Each part becomes a bone of it, so parts can
// still be moved.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class MeshHolder;
}

class TavrinMeshCombiner : public engine::Behaviour {
public:
    bool UseOnlyMeshesWithSameMaterial = false; // as the first part; the others go on drawing themselves
    bool IncludeThisTransformToCombine = false;

    bool IsMeshToInclude(const engine::MeshHolder& holder) const;
    bool Excluded(const engine::Transform& place) const;

protected:
    void OnStarted() override;

private:
    std::vector<Ref<engine::MeshHolder>> FindParts() const;

    std::vector<Ref<engine::Transform>> _excludedTransforms; // with all below them
};
