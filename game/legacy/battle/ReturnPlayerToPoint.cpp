/*
 * Teleports the local player's body to the mark's position and rotation. Without a mark the call
 * does nothing.
 */
#include "game/legacy/battle/ReturnPlayerToPoint.h"

#include "engine/physics/Body.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(ReturnPlayerToPoint, FIELD(_returnPoint), HANDLER(ReturnPlayer))

void ReturnPlayerToPoint::ReturnPlayer() {
    if (_returnPoint)
        PlayerController::GlobalPlayer->Rigidbody()->Teleport(_returnPoint->Position(), _returnPoint->Rotation());
}
