// Forwards every event and payment of GameStatistics to the event analytics service.
#pragma once

#include "engine/core/Behaviour.h"

namespace Keldrath {

class FlurryIntegration : public engine::Behaviour {
public:
    void Initialize() { StartRoutine(StartSession()); }
    bool Initialized = false; // the player is signed in to the platform's games service, and the service knows

    void OnReceiveEvent(const String& eventName, const Map<String, String>& args);
    void OnReceivePayment(const String& productName, const String& productId, int32_t quantity, double price,
                          const String& currency, const String& transactionId);

private:
    engine::Routine StartSession();
};

} // namespace Keldrath
