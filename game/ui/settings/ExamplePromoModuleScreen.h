// The row of the settings in which a promo code is typed. The game server says what the code is worth, and a command
// then grants that.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/layouts/ServerRecords.h"

class CommandProcessor;
class RequestQueue;
class RequestQueueItem;

class ExamplePromoModuleScreen : public engine::Behaviour {
public:
    void OnClick();

protected:
    void OnCreated() override;
    void OnStarted() override { _button->OnClick.Subscribe(this, &ExamplePromoModuleScreen::OnClick); }
    virtual void StatusChange(const String& message, Colour colour);

private:
    engine::Routine Ask(String code);
    void TellNoAnswer();
    void OnRequestCompleted(const Bytes& data);
    void OnPromoReceived(const S::UsePromoResponse& answer);

    Ref<engine::InputField> _promoCode;
    Ref<engine::Text> _statusLine;
    Ref<engine::Button> _button;
    engine::Running _asking;
    Ref<RequestQueueItem> _request;
    Service<RequestQueue> _requestQueue;
    Service<CommandProcessor> _commands;
    Service<ILocalization> _localization;
};
