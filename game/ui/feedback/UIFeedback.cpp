/*
 * Sends the message and tells the outcome in a message box, whose acceptance closes all message
 * boxes. Dismissing, sending and accepting all store the same setting, so repeating it changes
 * nothing. The send button works while the message is not empty.
 */
#include "game/ui/feedback/UIFeedback.h"

#include "base/Container.h"
#include "engine/core/Scenes.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "game/battle/hud/menu/MainMenuUiMessageBox.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/feedback/Feedback.h"

COMPONENT(UIFeedback, FIELD(_emailField), FIELD(_messageField), FIELD(_dismisButton), FIELD(_sendButton),
          FIELD(_messageBox))

void UIFeedback::OnCreated() {
    _dismisButton->OnClick.Subscribe(this, &UIFeedback::Dismis);
    _sendButton->OnClick.Subscribe(this, &UIFeedback::Send);
    _messageField->OnChange.Subscribe(this, &UIFeedback::OnValueChanged);
}

// The field may already hold text when the form is enabled, and no change event comes for that.
void UIFeedback::OnEnabled() { OnValueChanged(_messageField->Text()); }
void UIFeedback::OnValueChanged(const String& text) { _sendButton->SetInteractable(!text.IsNullOrEmpty()); }
void UIFeedback::Dismis() { PlayerPrefsExtended::SetBool("RATING_NEVER_SHOW_OFFER", true); }

// Searches the scene once at most if it finds a box, and keeps it. One has to exist, from the
// template or in the scene, because the result is used without a test.
MainMenuUiMessageBox& UIFeedback::MessageBox() {
    if (!_messageBox) _messageBox = engine::Scenes::Find<MainMenuUiMessageBox>();
    return *_messageBox;
}

void UIFeedback::Send() {
    // Stored before sending, so the offer ends even when the message cannot be sent.
    Dismis();
    bool isSent = Feedback::Send(_messageField->Text(), _emailField->Text());
    Service<ILocalization> texts;
    MessageBox().ShowMessageBox(texts->Get(isSent ? "ThankYou" : "Error"),
                                texts->Get(isSent ? "ThanksForFeedback" : "feedback_not_sent"),
                                MainMenuUiMessageBoxType::Message, Bound(this, [this] { OnExitAccept(); }), {}, false);
}

void UIFeedback::OnExitAccept() {
    MessageBox().CloseAllMessageBoxes();
    Dismis();
}
