// Base of the three pickers of the own profile. They only issue commands; the profile redraws when one closes.
#pragma once

#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "game/kit/framework/UiSubmarineDialogBase.h"
#include "game/ui/profile/UISelectableElementsGrid.h"

class UIProfilePopupScreen : public Keldrath::UiSubmarineDialogBase {
protected:
    void OnCreated() override;

    Ref<engine::CanvasGroup> _canvasGroup;
    UISelectableElementsGrid _uiSelectableElementsGrid;

private:
    void OnCloseClicked();

    Ref<engine::Button> _closeButton;
};
