/*
 * Hides the widget at its start if so set. Hiding one that is already hidden does nothing.
 */
#include "game/legacy/tutorial/UI_TutorialWidget.h"

COMPONENT(UI_TutorialWidget, FIELD(HideOnStart), HANDLER(SetState), HANDLER(HideTutorialWidget))

void UI_TutorialWidget::OnStarted() {
    if (HideOnStart) SetState(false);
}

void UI_TutorialWidget::HideTutorialWidget() {
    if (state) SetState(false);
}
