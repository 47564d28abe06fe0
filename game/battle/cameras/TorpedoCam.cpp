/*
 * Keeps a shared count of the enabled torpedo cameras: enabling adds one and disabling takes it
 * back. Each enabling also restores the background colour found at creation.
 */
#include "game/battle/cameras/TorpedoCam.h"

#include "engine/render/Camera.h"
#include "game/battle/hud/ship/TorpedoCamRawImageHolder.h"

static void CountTorpedoCams(int change) {
    TorpedoCamRawImageHolder::SetActiveProjectileCams(TorpedoCamRawImageHolder::ActiveProjectileCams() + change);
}

void TorpedoCam::OnCreated() {
    _cam = Find<engine::Camera>();
    _baseColor = _cam->background;
}

void TorpedoCam::OnEnabled() {
    _cam->background = _baseColor;
    CountTorpedoCams(1);
}

void TorpedoCam::OnDisabled() { CountTorpedoCams(-1); }

COMPONENT(TorpedoCam)
