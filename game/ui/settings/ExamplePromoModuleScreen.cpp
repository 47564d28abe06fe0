/*
 * Sends the typed code to the game server and shows the outcome in one coloured line. A click
 * starts the Ask routine, which first waits for the commands already issued to settle, then sends
 * the request and waits for its answer. The answer takes another way: the request's callback reads
 * it and picks the message, and for an accepted code also issues the command. Both waits share one
 * time limit, and _request outlives the routine so that a later Ask can cancel what an earlier one
 * left open.
 */
#include "game/ui/settings/ExamplePromoModuleScreen.h"

#include "base/MessagePack.h"
#include "engine/core/Time.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/gameserver/RequestQueue.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

COMPONENT(ExamplePromoModuleScreen, FIELD(_promoCode), FIELD(_statusLine), FIELD(_button), HANDLER(OnClick))

void ExamplePromoModuleScreen::OnCreated() {
    // The line holds finished text in the old language, so it is emptied instead of translated.
    _localization->OnChangeLocale.Subscribe(this, [this] { _statusLine->SetText(""); });
}

void ExamplePromoModuleScreen::OnClick() {
    // One question at a time: clicks are ignored while the routine is still running.
    if (!_asking.Done()) return;
    _asking = StartRoutine(Ask(_promoCode->Text()));
}

// The server gives a code again until it has heard that it was used, so an answer that nobody waits for is not lost.
engine::Routine ExamplePromoModuleScreen::Ask(String code) {
    constexpr float Patience = 5;
    // The clock starts before the first wait, so both waits share the five seconds: if the
    // commands take 2 to settle, 3 are left for the answer.
    const float asked = engine::Time::Real;
    auto isLate = [asked] { return engine::Time::Real - asked > Patience; };
    // Whoever left the page has ended the wait, but not the call: two answers would be two gifts.
    if (_request && !_request->Finished) _requestQueue->CancelRequest(_request);
    // Taken once, before the loop, so commands issued later do not lengthen the wait.
    int32_t last = _commands->LastSerialNumber();
    while (!_commands->IsSettled(last) && !isLate()) co_await engine::NextFrame();
    // Nothing has been sent at this point, so there is no request to cancel.
    if (isLate()) co_return TellNoAnswer();
    auto request = New<S::Request>({.UsePromo = New<S::UsePromo>({.Promo = code})});
    _request = _requestQueue->SendRequest(
        "Promo", request,
        Bound(this, [this](const auto&, const Ref<DataCollection>& data) { OnRequestCompleted(data->Data); }));
    while (_request && !_request->Finished && !isLate()) co_await engine::NextFrame();
    // A finished request is left alone here; the message for its answer comes from the callback.
    if (_request && _request->Finished) co_return;
    // Cancelled and dropped before the player is told, so the next Ask finds no open request of
    // this one.
    _requestQueue->CancelRequest(_request);
    _request = nullptr;
    TellNoAnswer();
}

void ExamplePromoModuleScreen::TellNoAnswer() { StatusChange(_localization->Get("DialyErrorServer"), {1, 0, 0}); }

void ExamplePromoModuleScreen::OnRequestCompleted(const Bytes& data) {
    OnPromoReceived(MessagePack::Read<S::UsePromoResponse>(data));
}

void ExamplePromoModuleScreen::OnPromoReceived(const S::UsePromoResponse& answer) {
    constexpr Colour Red{1, 0, 0}, Green{0, 1, 0};
    switch (answer.PromoResponseCode) {
        using enum S::PromoCodeResponseCode;
    case ACTIVATED:
        // The command gets the code, function and parameter from the server's answer, not the text
        // typed in the field.
        SharedLogicCommand::PromoModule::UsePromo(answer.PromoCode, answer.Function, answer.Parameter);
        return StatusChange(_localization->Get("PromocodeActivated"), Green);
    case LIMIT_MAX: return StatusChange(_localization->Get("PromocodeLimitReached"), Red);
    case ALREADY: return StatusChange(_localization->Get("PromoAlreadyActivated"), Red);
    case NO_PROMO: return StatusChange(_localization->Get("BadPromoCode"), Red);
    }
    // A code outside the cases above is only logged, and the status line keeps what it showed.
    Log::Info("Nothing");
}

void ExamplePromoModuleScreen::StatusChange(const String& message, Colour colour) {
    _statusLine->SetText(message);
    // Set with each text, because the same line serves good and bad news and would keep its last
    // colour.
    _statusLine->SetColour(colour);
}
