/*
 * Settles on a close button at creation, then lets a caller ask whether it can be pressed and
 * press it.
 */
#include "game/legacy/battle/UiBotAutoClickButton.h"

#include "engine/ui/widgets/Button.h"

COMPONENT(UiBotAutoClickButton, FIELD(_closeButton))

void UiBotAutoClickButton::OnCreated() {
    if (!_closeButton) _closeButton = Find<engine::Button>(engine::Down, engine::AlsoInactive);
}

bool UiBotAutoClickButton::CanBeClicked() const {
    return Owner().IsActiveInHierarchy() && _closeButton->Interactable();
}

// Does not repeat the test of CanBeClicked, so the caller asks first.
void UiBotAutoClickButton::Click() const { _closeButton->OnClick(); }
