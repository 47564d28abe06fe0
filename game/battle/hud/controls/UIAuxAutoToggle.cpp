#include "game/battle/hud/controls/UIAuxAutoToggle.h"

#include "engine/ui/widgets/Toggle.h"
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"

COMPONENT(UIAuxAutoToggle, HANDLER(ToggleAuxAutoFire))

// The switch outlives the battle, so the toggle begins with what was chosen in the last one.
void UIAuxAutoToggle::OnCreated() { Find<engine::Toggle>()->SetOn(!GuidedWeaponAimingSystem::AuxAutoFireEnabled); }

void UIAuxAutoToggle::ToggleAuxAutoFire(bool hold) { GuidedWeaponAimingSystem::AuxAutoFireEnabled = !hold; }
