#include "game/ui/settings/ExamplePromoModuleScreen.h"

#include "base/MessagePack.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/gameserver/RequestQueue.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

COMPONENT(ExamplePromoModuleScreen, FIELD(_promoCode), FIELD(_statusLine), FIELD(_button), HANDLER(OnClick))

void ExamplePromoModuleScreen::OnCreated() {
    _localization->OnChangeLocale.Subscribe(this, [this] { _statusLine->SetText(""); });
}

void ExamplePromoModuleScreen::OnClick() {
    if (!_asking.Done() || (_request && !_request->Finished)) return;
    _asking = StartRoutine(Ask(_promoCode->Text()));
}

// The server gives a code again until it has heard that it was used.
engine::Routine ExamplePromoModuleScreen::Ask(String code) {
    int32_t last = _commands->LastSerialNumber();
    while (!_commands->IsSettled(last)) co_await engine::NextFrame();
    auto request = New<S::Request>({.UsePromo = New<S::UsePromo>({.Promo = code})});
    _request = _requestQueue->SendRequest(
        "Promo", request,
        Bound(this, [this](const auto&, const Ref<DataCollection>& data) { OnRequestCompleted(data->Data); }));
}

void ExamplePromoModuleScreen::OnRequestCompleted(const Bytes& data) {
    OnPromoReceived(MessagePack::Read<S::UsePromoResponse>(data));
}

void ExamplePromoModuleScreen::OnPromoReceived(const S::UsePromoResponse& answer) {
    constexpr Colour Red{1, 0, 0}, Green{0, 1, 0};
    switch (answer.PromoResponseCode) {
        using enum S::PromoCodeResponseCode;
    case ACTIVATED:
        SharedLogicCommand::PromoModule::UsePromo(answer.PromoCode, answer.Function, answer.Parameter);
        return StatusChange(_localization->Get("PromocodeActivated"), Green);
    case LIMIT_MAX: return StatusChange(_localization->Get("PromocodeLimitReached"), Red);
    case ALREADY: return StatusChange(_localization->Get("PromoAlreadyActivated"), Red);
    case NO_PROMO: return StatusChange(_localization->Get("BadPromoCode"), Red);
    }
    Log::Info("Nothing");
}

void ExamplePromoModuleScreen::StatusChange(const String& message, Colour colour) {
    _statusLine->SetText(message);
    _statusLine->SetColour(colour);
}
