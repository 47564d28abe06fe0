// Lets the steps of a tutorial show, hide and lock the battle's controls through authored calls.
#pragma once

#include "engine/core/Behaviour.h"

class UIPlayerControlsPreset;

class MovementControll : public engine::Behaviour {
public:
    void ShowThrottle();
    void ShowMovement();
    void ShowAim();
    void ShowAuto();
    void SetAbilityVision(bool shown);
    void ResetControls(bool hide);
    void SetDefaultControls() { AllowAxes(true, true); }
    void ResetControlsAllowRotationOnly() { AllowAxes(true, false); }
    void ResetControlsAllowAscentAndDiveOnly() { AllowAxes(false, true); }
    void SetAutopilotState(bool on);
    void SetAutopilotInteractible(bool usable);
    void SetCameraLocked(bool locked);
    void SetAuxEnabled(bool enabled);
    void TriggerAiming(); // leaves the aim mode

private:
    UIPlayerControlsPreset& Preset() const;
    void AllowAxes(bool turning, bool diving);
};
