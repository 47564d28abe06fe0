/*
 * The quality level is read once at creation; a later change needs another call.
 */
#include "game/battle/effects/SfxOptimization.h"

#include "engine/core/Object.h"
#include "engine/render/Screen.h"

COMPONENT(SfxOptimization)

void SfxOptimization::UpdateOptimization() { Owner().SetActive(engine::Quality::Level > 1); }
