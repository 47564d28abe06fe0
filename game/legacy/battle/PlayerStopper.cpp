/*
 * Resets the local player's movement when called; the global player must exist by then.
 */
#include "game/legacy/battle/PlayerStopper.h"

#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(PlayerStopper, HANDLER(StopPlayer))

void PlayerStopper::StopPlayer() { PlayerController::GlobalPlayer->Movement()->ResetMovement(); }
