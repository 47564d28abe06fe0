/*
 * Takes a message and an address, sends them, and shows a box that says whether that worked. The
 * send button follows the length of the message. Sending and refusing both end the offer to rate,
 * while Close leaves it as it is.
 */
#include "game/ui/feedback/SendFeedbackScreen.h"

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/ui/feedback/Feedback.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

COMPONENT(SendFeedbackScreen, FIELD(_email), FIELD(_feedback), FIELD(_sendButton), HANDLER(Send), HANDLER(NeverRate),
          HANDLER(Close))

void SendFeedbackScreen::OnCreated() {
    // OnChange reports later edits, so the button's first state is set by a direct call.
    OnFeedbackChanged(_feedback->Text());
    _feedback->OnChange.Subscribe(this, &SendFeedbackScreen::OnFeedbackChanged);
}

// Four characters are the least: "bad" keeps the button off, "good" turns it on.
void SendFeedbackScreen::OnFeedbackChanged(const String& text) { _sendButton->SetInteractable(text.Length() > 3); }
void SendFeedbackScreen::Close() { Service<NotificationGui>()->Close(Ref<SendFeedbackScreen>(this)); }

void SendFeedbackScreen::NeverRate() {
    SharedLogicCommand::RateGameModule::NeverRateGame();
    Close();
}

void SendFeedbackScreen::Send() {
    // The ID goes into the text itself, because Feedback::Send takes nothing but text and address.
    String signedText =
        Format("{}     player ID: {}", _feedback->Text(), Service<RequestQueue>()->PlayerId().ToString());
    bool isSent = Feedback::Send(signedText, _email->Text());
    // Closes the form, so both fields are read before it. It runs after a failed sending too.
    NeverRate();
    Service<ILocalization> texts;
    Keldrath::MessageBoxScreen::Show({.Caption = texts->Get("Message"),
                                      .Description = texts->Get(isSent ? "ThanksForFeedback" : "feedback_not_sent"),
                                      .ButtonALabel = texts->Get("SystemOK")});
}
