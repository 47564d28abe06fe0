/*
 * Turns contact with a trigger into one pickup event. The trigger looks for a vessel with a player
 * and checks its side, then raises the event; listeners subscribe when they are created and react
 * to it while enabled.
 */
#include "game/battle/pickups/StealthPickupObject.h"

#include "engine/physics/Collider.h"
#include "game/battle/modes/missions/StealthGameModeHelper.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"

void StealthPickupObject::OnTriggerEnter(engine::Collider& other) {
    Ref<ShipBase> ship = other.Find<ShipBase>();
    if (_pickedUp || !ship || !ship->playerController) return;
    int side = ship->playerController->GetTeam();
    // A refused side leaves the flag false, so a later vessel can still collect the object. A team
    // of -1, not known yet, matches neither case.
    _pickedUp = (side == 0 && _masterTeamCanPick) || (side == 1 && _oppositeTeamCanPick);
    if (_pickedUp) ObjectPickedUpByPlayer(ship->playerController);
}

// One listener may switch the object off; the others still have to hear of the pickup.
void PickupListener::OnCreated() {
    Find<StealthPickupObject>()->ObjectPickedUpByPlayer.Subscribe(this, [this](const Ref<PlayerController>& collector) {
        if (Enabled()) OnPickedUp(collector);
    });
}

void TeamScoreAdder::OnPickedUp(const Ref<PlayerController>&) { StealthGameModeHelper::ObjectPickedUp(&Owner()); }

void OnPickUpObjectDisabler::OnPickedUp(const Ref<PlayerController>&) {
    for (const Ref<engine::Object>& part : _disablingObjects) part->SetActive(false);
}

COMPONENT(StealthPickupObject, FIELD(_masterTeamCanPick), FIELD(_oppositeTeamCanPick))
COMPONENT(TeamScoreAdder)
COMPONENT(OnPickUpObjectDisabler, FIELD(_disablingObjects))
