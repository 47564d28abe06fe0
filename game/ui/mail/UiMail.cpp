#include "game/ui/mail/UiMail.h"

#include "game/services/SendFeedbackUtility.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"

namespace Keldrath {

COMPONENT(UiMail, FIELD(_support), HANDLER(Close), HANDLER(SendSupport))

void UiMail::OnCreated() { _support->SetActive(!Service<Config>()->SupportEmail.IsNullOrEmpty()); }

void UiMail::SendSupport() { SendFeedbackUtility::SendFeedback(); }

void UiMail::OnScreenEvent(ScreenEvent event) {
    if (event == ScreenEvent::Show) _gui->Hide<UiMainScreenController>();
    if (event == ScreenEvent::Hide && _gui->Get<UiMainScreenController>())
        _gui->Show<UiMainScreenController>(GuiScreenType::Overlay);
}

} // namespace Keldrath
