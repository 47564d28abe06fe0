/*
 * Copies one reference effect to each mount point and hands the copy to its holder, which switches
 * it on and off. Holders start out marked active, so InstanceTrusters ends by putting them all to
 * rest.
 */
#include "game/battle/vessels/visuals/ShipTrusters.h"

#include "engine/core/Transform.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/Screen.h"

COMPONENT(ShipTruster)
DATA(ShipTrusterHolder, FIELD(trusterTransform), FIELD(trusterMovementType))
COMPONENT(ShipTrusters, FIELD(_trusterReference), FIELD(_trusterHolders), HANDLER(InstanceTrusters))

void ShipTruster::OnCreated() {
    if (Ref<engine::Light> light = Find<engine::Light>(); light && engine::Quality::Level <= 2)
        light->SetEnabled(false);
}

void ShipTrusterHolder::SetActive(bool active) {
    // The flag is kept even without an effect, so Active() reports the last request.
    _active = active;
    if (_instancedTruster) _instancedTruster->Owner().SetActive(active);
}

void ShipTrusters::InstanceTrusters() {
    for (ShipTrusterHolder& holder : _trusterHolders) {
        engine::Transform& mount = *holder.trusterTransform;
        // The copy becomes a child of the mount and so follows the hull.
        const engine::Spawn place{.parent = &mount.Owner(), .position = mount.Position(), .rotation = mount.Rotation()};
        holder.SetTruster(_trusterReference->Owner().Copy(place)->Find<ShipTruster>());
    }
    UpdateTrusters(0, 0);
}

void ShipTrusters::UpdateTrusters(float, float) {
    for (ShipTrusterHolder& holder : _trusterHolders) holder.SetActive(false);
}
