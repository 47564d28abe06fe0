/*
 * Passes authored calls on to the active preset of the player's control panel, and a few to the
 * camera, the HUD or the local player. The show and hide calls build on each other: a reset may
 * hide everything, after which single groups are shown again.
 */
#include "game/legacy/battle/MovementControll.h"

#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/hud/controls/UIPlayerControls.h"
#include "game/battle/hud/controls/UIPlayerControlsPreset.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/player/PlayerController.h"

// Looked up anew for each call, so a change of the active preset is followed. The "Player" panel
// must exist, with its controls and a preset, before any step calls in.
UIPlayerControlsPreset& MovementControll::Preset() const {
    return *UIPanelsBehaviour::Instance->GetPanel("Player")->panelGameObject->Find<UIPlayerControls>()->ActivePreset;
}

void MovementControll::ShowThrottle() { Preset().ShowEngineControls(); }
void MovementControll::ShowMovement() { Preset().ShowMovementControls(); }
void MovementControll::ShowAim() { Preset().ShowAimControls(); }
void MovementControll::ShowAuto() { Preset().ShowAutoPilotToggle(); }
void MovementControll::SetAbilityVision(bool shown) { Preset().SetAbilityVision(shown); }
void MovementControll::SetAutopilotState(bool on) { Preset().SetAutopilotState(on); }
void MovementControll::SetAutopilotInteractible(bool usable) { Preset().SetAutopilotActive(usable); }
void MovementControll::SetAuxEnabled(bool enabled) { PlayerController::GlobalPlayer->SetAuxWeaponState(enabled); }

void MovementControll::ResetControls(bool hide) {
    // The buttons are reset in either case; hiding is up to the caller.
    Preset().ResetButtons();
    if (hide) Preset().HideAll();
}

void MovementControll::AllowAxes(bool turning, bool diving) {
    // Hiding comes first, since it would otherwise take away the movement controls shown at the
    // end.
    ResetControls(true);
    // The preset takes locks, not permissions, hence the negations: turning only, (true, false),
    // becomes unlocked and locked.
    Preset().SetJoystickAxisLocked(!turning, !diving);
    ShowMovement();
}

void MovementControll::SetCameraLocked(bool locked) {
    // Scenes without this camera control ignore the call.
    if (CameraTargetingControl::Instance) CameraTargetingControl::Instance->CameraLocked = locked;
}

void MovementControll::TriggerAiming() {
    UIPlayerShipHud& hud = *PlayerController::GlobalPlayer->GetHud();
    // The check keeps a call outside the aim mode from passing the trigger on.
    if (hud.IsAiming()) hud.TriggerAiming();
}

COMPONENT(MovementControll, HANDLER(ShowThrottle), HANDLER(ShowMovement), HANDLER(ShowAim), HANDLER(ShowAuto),
          HANDLER(SetAbilityVision), HANDLER(ResetControls), HANDLER(SetDefaultControls),
          HANDLER(ResetControlsAllowRotationOnly), HANDLER(ResetControlsAllowAscentAndDiveOnly),
          HANDLER(SetAutopilotState), HANDLER(SetAutopilotInteractible), HANDLER(SetCameraLocked),
          HANDLER(SetAuxEnabled), HANDLER(TriggerAiming))
