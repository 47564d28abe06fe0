/*
 * At the start, gathers the meshes below the object, bakes them into one and shows it through a
 * new skinned renderer. Every vertex follows a single bone, the transform of the part it came
 * from, so the part objects must live on after their own renderers are switched off. The parts are
 * walked in one fixed order throughout, which keeps vertices, bone numbers and bind poses in step.
 */
#include "game/battle/effects/TavrinMeshCombiner.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedRenderer.h"

COMPONENT(TavrinMeshCombiner, FIELD(UseOnlyMeshesWithSameMaterial, "useOnlyMeshesWithSameMaterial"),
          FIELD(IncludeThisTransformToCombine, "includeThisTransformToCombine"), FIELD(_excludedTransforms))

bool TavrinMeshCombiner::IsMeshToInclude(const engine::MeshHolder& holder) const {
    return (IncludeThisTransformToCombine || &holder.Owner() != &Owner()) && !Excluded(holder.Place());
}

// An entry that is empty or has no parent excludes nothing.
bool TavrinMeshCombiner::Excluded(const engine::Transform& place) const {
    return std::ranges::any_of(_excludedTransforms, [&](const Ref<engine::Transform>& excluded) {
        return excluded && excluded->Parent() && place.IsBelow(*excluded);
    });
}

std::vector<Ref<engine::MeshHolder>> TavrinMeshCombiner::FindParts() const {
    std::vector<Ref<engine::MeshHolder>> parts;
    Ref<engine::Material> first;
    for (const Ref<engine::MeshHolder>& holder : All<engine::MeshHolder>(engine::Down)) {
        Ref<engine::MeshRenderer> renderer = holder->Find<engine::MeshRenderer>();
        if (!renderer || !holder->SharedMesh || !IsMeshToInclude(*holder)) continue;
        // The first part accepted sets the material to compare with. It equals itself and is
        // therefore always added, so this runs for one part only.
        if (parts.empty()) first = renderer->SharedMaterial;
        if (!UseOnlyMeshesWithSameMaterial || renderer->SharedMaterial == first) parts.push_back(holder);
    }
    return parts;
}

void TavrinMeshCombiner::OnStarted() {
    std::vector<Ref<engine::MeshHolder>> parts = FindParts();
    if (parts.empty()) return;
    std::vector<engine::Mesh::Part> placed;
    // The part's matrix is baked into its vertices here, and its inverse becomes the bind pose
    // below; the two cancel out until the part moves.
    for (const auto& part : parts) placed.push_back({part->SharedMesh, part->Place().Matrix()});
    Ref<engine::Mesh> mesh = engine::Mesh::Combine(placed);

    Ref<engine::SkinnedRenderer> combined = Owner().Add<engine::SkinnedRenderer>();
    mesh->bones.clear();
    for (const Ref<engine::MeshHolder>& part : parts) {
        // The bone's number is the count of bones before this part is added. Parts of 4 and 3
        // vertices thus give 0, 0, 0, 0, 1, 1, 1.
        engine::BoneWeights whole{.bones = {static_cast<uint16_t>(combined->Bones.size())}};
        mesh->bones.insert(mesh->bones.end(), part->SharedMesh->vertices.size(), whole);
        mesh->bindPoses.push_back(part->Place().InverseMatrix());
        combined->Bones.emplace_back(&part->Place());
        part->Find<engine::MeshRenderer>()->SetEnabled(false);
    }
    mesh->Changed();
    combined->SharedMesh = mesh;
    combined->SharedMaterial = parts.front()->Find<engine::MeshRenderer>()->Material();
    combined->castsShadow = combined->receivesShadow = false;
    combined->UpdatesUnseen = true;
    combined->BonesPerVertex = 1;
    // This must follow the loop: if the object is itself a part, the loop still needs the vertex
    // count of its former mesh.
    if (Ref<engine::MeshHolder> own = Find<engine::MeshHolder>()) own->SharedMesh = mesh;
}
