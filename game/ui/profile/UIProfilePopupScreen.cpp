/*
 * Lets a picker be closed by its button: the canvas group stops taking input first, so nothing can
 * be chosen during the hiding animation.
 */
#include "game/ui/profile/UIProfilePopupScreen.h"

COMPONENT(UIProfilePopupScreen, BASE(Keldrath::UiSubmarineDialogBase), FIELD(_canvasGroup), FIELD(_closeButton),
          FIELD(_uiSelectableElementsGrid))

void UIProfilePopupScreen::OnCreated() {
    UiSubmarineDialogBase::OnCreated();
    _closeButton->OnClick.Subscribe(this, &UIProfilePopupScreen::OnCloseClicked);
}

void UIProfilePopupScreen::OnCloseClicked() {
    _canvasGroup->SetInteractable(false);
    HideAnim();
}
