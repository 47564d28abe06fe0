/*
 * Finds the vessel under its root, borrows the hull's mesh and then follows the model in every
 * late frame. Enabling clears the vessel, so a reused shell takes the shape of its new one.
 */
#include "game/battle/effects/HullShell.h"

#include "engine/core/Time.h"
#include "game/battle/vessels/ShipBase.h"

COMPONENT(HullShell)

void HullShell::OnLateFrame() {
    static const engine::ShaderName age("_Age"), hullLength("_Length"), thinsOut("_ThinsOut");
    engine::MeshRenderer& shell = *Find<engine::MeshRenderer>();
    // The search repeats each frame until a vessel is there; mesh, length and start time are then
    // set once.
    if (!_ship && (_ship = Place().Root().Find<ShipBase>(engine::Down))) {
        Find<engine::MeshHolder>()->SharedMesh = _ship->ShipHull->Mesh();
        shell.Properties.Set(hullLength, _ship->ShipHull->Mesh()->bounds.Size().z);
        _since = engine::Time::SinceSceneLoad;
    }
    // Comes before the return, so a shell without a vessel is hidden.
    shell.SetEnabled(_ship && _ship->VisualMesh->Owner().IsActive());
    if (!_ship) return;
    shell.Properties.Set(age, engine::Time::SinceSceneLoad - _since);
    shell.Properties.Set(thinsOut, _ship->ShipHull->Properties.Get<float>(thinsOut));
    Place().SetPositionAndRotation(_ship->VisualMesh->Position(), _ship->VisualMesh->Rotation());
}
