/*
 * Looks up the object named "LevelCollider" on creation and shares its mesh with both the visible
 * holder and the collider. That object must already be in the scene.
 */
#include "game/legacy/battle/CopyMeshCollider.h"

#include "engine/core/Scenes.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"

COMPONENT(CopyMeshCollider, FIELD(_filter), FIELD(_collider))

void CopyMeshCollider::OnCreated() {
    _filter->SharedMesh = engine::Scenes::FindNamed("LevelCollider")->Find<engine::MeshCollider>()->Mesh();
    _collider->SetMesh(_filter->SharedMesh);
}
