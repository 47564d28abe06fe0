// For components that build a mesh themselves.
#pragma once

#include "engine/render/MeshRenderer.h"

// Puts the mesh on an object, adding its holder and its renderer where they are missing.
inline Ref<engine::MeshRenderer> ShowMesh(engine::Object& object, Ref<engine::Mesh> mesh) {
    Ref<engine::MeshHolder> holder = object.Find<engine::MeshHolder>();
    (holder ? holder : object.Add<engine::MeshHolder>())->SharedMesh = std::move(mesh);
    Ref<engine::MeshRenderer> renderer = object.Find<engine::MeshRenderer>();
    return renderer ? renderer : object.Add<engine::MeshRenderer>();
}
