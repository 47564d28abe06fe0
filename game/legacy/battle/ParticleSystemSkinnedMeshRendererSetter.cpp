/*
 * Waits a second, then for as long as it takes until a vessel is found among the parents, and only
 * then takes the hull's mesh. Without a particle system it ends at once.
 */
#include "game/legacy/battle/ParticleSystemSkinnedMeshRendererSetter.h"

#include "engine/render/ParticleSystem.h"
#include "game/battle/vessels/ShipBase.h"

COMPONENT(ParticleSystemSkinnedMeshRendererSetter)

engine::Routine ParticleSystemSkinnedMeshRendererSetter::TakeShape() {
    Ref<engine::ParticleSystem> particles = Find<engine::ParticleSystem>();
    if (!particles) co_return;
    co_await engine::Seconds(1);
    co_await engine::Until([this] { return !!Find<ShipBase>(engine::Up); });
    particles->shapeMesh = Find<ShipBase>(engine::Up)->ShipHull->Mesh();
}
