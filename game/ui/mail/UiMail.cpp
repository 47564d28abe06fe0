#include "game/ui/mail/UiMail.h"

#include "engine/input/Input.h"
#include "game/services/SendFeedbackUtility.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"

namespace Keldrath {

COMPONENT(UiMail, HANDLER(Close), HANDLER(SendSupport))

void UiMail::SendSupport() { SendFeedbackUtility::SendFeedback(); }

void UiMail::OnScreenEvent(ScreenEvent event) {
    if (event == ScreenEvent::Show) _gui->Hide<UiMainScreenController>();
    if (event == ScreenEvent::Hide && _gui->Get<UiMainScreenController>())
        _gui->Show<UiMainScreenController>(GuiScreenType::Overlay);
}

void UiMail::OnFrame() {
    if (engine::Input::KeyDown(engine::Key::Escape) && !_gui->AnyVisibleDialog() && !_gui->IsLoading()) Close();
}

} // namespace Keldrath
