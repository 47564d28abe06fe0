/*
 * Shows service messages in generic message boxes, and short texts in one status line that is
 * reused. Callers hold a box only as a Referable and give it back to Close.
 */
#include "game/kit/framework/ServiceMessageBoxes.h"

#include "game/kit/framework/GenericMessageBoxScreen.h"
#include "game/kit/framework/GenericStatusMessage.h"

namespace Keldrath {

Ref<Referable> ServiceMessageBoxes::Show(const ServiceMessage& message) {
    return GenericMessageBoxScreen::Show({.Caption = message.Caption,
                                          .Description = message.Description,
                                          .ButtonALabel = message.ButtonALabel,
                                          .ButtonAAction = message.ButtonAAction,
                                          .AutoHide = message.AutoHide});
}

void ServiceMessageBoxes::Close(const Ref<Referable>& box) {
    if (box) _gui->Close(static_cast<GenericMessageBoxScreen&>(*box)); // it came from `Show`
}

void ServiceMessageBoxes::ShowStatus(const String& text) {
    Ref<GenericStatusMessage> line = _gui->Get<GenericStatusMessage>();
    // Get also finds a hidden line, as HideStatus keeps the instance, so that one has to be shown
    // again before it takes the text; one already on screen just gets the new text.
    if (!line || !line->Owner().IsActive())
        line = _gui->Show<GenericStatusMessage>(GuiScreenType::ConnectionStatusOverlay);
    if (line) line->SetMessage(text);
}

void ServiceMessageBoxes::HideStatus() {
    if (_gui->IsScreenActive<GenericStatusMessage>()) _gui->Hide<GenericStatusMessage>();
}

} // namespace Keldrath
