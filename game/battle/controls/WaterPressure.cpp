/*
 * Pushes a vessel inside the trigger vertically, harder the closer it is to the boundary. The sea
 * level is read once at the start.
 */
#include "game/battle/controls/WaterPressure.h"

#include "engine/maths/Maths.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/Shader.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"

void WaterPressure::OnStarted() { _seaLevel = engine::Shader::GetGlobal<float>("_SeaLevel"); }

void WaterPressure::OnTriggerStay(engine::Collider& other) {
    Ref<ShipBase> ship = other.Find<ShipBase>();
    if (!ship || !ship->playerController) return;
    const PlayerController& player = *ship->playerController;
    // Other vessels are simulated by their owners, so a push here would be wrong for them.
    if (!player.IsGlobalPlayer() && !player.IsMyBot()) return;

    float height = other.Place().Position().y;
    float room = _forDown ? height - Place().Position().y : _seaLevel - height;
    // Power 300, mass 100 and fade distance 100 give 400 at the boundary and 300 at 25 units from
    // it.
    float push = engine::Lerp(_pressurePower + player.Rigidbody()->Mass(), 0, room / _pressurunderSeaLevelDistance);
    _force = Vec3::Up() * (_forDown ? push : -push);
    player.Rigidbody()->AddForce(_force);
}

COMPONENT(WaterPressure, FIELD(_pressurePower), FIELD(_pressurunderSeaLevelDistance), FIELD(_forDown), FIELD(_force))
