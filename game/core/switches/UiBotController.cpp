#include "game/core/switches/UiBotController.h"

#include "engine/core/Frame.h"
#include "engine/ui/widgets/Button.h"

static const engine::AppPart uiBotPart("interface bot", nullptr, [] {
    UiBotController::EnableAiControlForPlayer = UiBotController::EnableUiAutoPilot = false;
});

void UiBotAutoClickButton::OnCreated() {
    if (!_closeButton) _closeButton = Find<engine::Button>(engine::Down, engine::AlsoInactive);
}

bool UiBotAutoClickButton::CanBeClicked() const {
    return Owner().IsActiveInHierarchy() && _closeButton->Interactable();
}

void UiBotAutoClickButton::Click() const { _closeButton->OnClick(); }

COMPONENT(UiBotController, FIELD(_matchmakingWaitWindow))
COMPONENT(UiBotAutoClickButton, FIELD(_closeButton))
