#include "game/tutorial/hooks/AutopilotHint.h"

#include "engine/ui/canvas/CanvasGroup.h"
#include "game/battle/controls/PlayerInput.h"
#include "game/battle/hud/controls/UIPlayerControls.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(AutopilotHint)

void AutopilotHint::OnFrame() {
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    Ref<UIPlayerControls> controls = player ? player->Find<PlayerInput>()->PlayerUi : nullptr;
    Find<engine::CanvasGroup>()->SetAlpha(controls && controls->IsAutopilotActive() ? 0 : 1);
}
