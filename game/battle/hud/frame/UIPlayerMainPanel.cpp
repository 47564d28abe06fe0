/*
 * Fades in the abilities at the start and hands the exit button on to the scene's exit component,
 * which asks the player first.
 */
#include "game/battle/hud/frame/UIPlayerMainPanel.h"

#include "base/Log.h"
#include "engine/core/Scenes.h"
#include "game/battle/hud/frame/UIAlphaInterpolator.h"
#include "game/battle/hud/frame/UIExitFromMissionWithMessageBox.h"

COMPONENT(UIPlayerMainPanel, FIELD(ShipAbilityCanvasGroup), HANDLER(ExitButtonClick))

void UIPlayerMainPanel::OnStarted() { ShipAbilityCanvasGroup->SetValue(1); }

void UIPlayerMainPanel::ExitButtonClick() {
    // Without that component the player leaves at once and unasked, rather than being stuck in the
    // battle.
    if (auto exit = engine::Scenes::Find<UIExitFromMissionWithMessageBox>()) return exit->ExitClick();
    Log::Error("cant leve this shit, no exit!");
    UIExitFromMissionWithMessageBox::LeaveBattle();
}
