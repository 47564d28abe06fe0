/*
 * Opens the session with EventSink and passes on what GameStatistics raises. StartSession waits a
 * frame, starts the sink, subscribes to both events and then waits for the player to sign in.
 * Events raised before the subscription are not passed on here; those between it and the sign-in
 * go out under the device id.
 */
#include "game/analytics/FlurryIntegration.h"

#include "engine/platform/Analytics.h"
#include "engine/platform/Device.h"
#include "engine/platform/SignIn.h"
#include "game/analytics/AnalyticsKeys.h"
#include "game/analytics/GameStatistics.h"

using engine::EventSink;

namespace Keldrath {

COMPONENT(FlurryIntegration)

engine::Routine FlurryIntegration::StartSession() {
    co_await engine::NextFrame();
    EventSink& service = EventSink::Instance();
    const AnalyticsKeys& keys = AnalyticsKeys::Shipped();
    service.SetDebugLog(engine::Device::IsDebug);
    service.Start(List<String>({keys.EventsIos, keys.EventsAndroid}));
    service.SetUser(engine::Device::Id);
    Log::Info("Flurry LogUserId: {}", engine::Device::Id);
    GameStatistics::OnEvent.Subscribe(this, &FlurryIntegration::OnReceiveEvent);
    GameStatistics::OnPayment.Subscribe(this, &FlurryIntegration::OnReceivePayment);

    while (!engine::SignIn::Games().IsSignedIn()) co_await engine::NextFrame();
    // The account id takes the place of the device id. Initialized turns true only after this, so
    // it stays false for a player who never signs in, although events are flowing.
    EventSink::Instance().SetUser(engine::SignIn::Games().Account().Id);
    Initialized = true;
}

void FlurryIntegration::OnReceiveEvent(const String& eventName, const Map<String, String>& args) {
    constexpr int MostArguments = 10;
    if (args.IsNull()) return EventSink::Instance().Log(eventName);
    // Ten arguments pass, eleven do not: the whole event is then dropped, with an error in the
    // log.
    if (args.Count() > MostArguments)
        return Log::Error("Flurry supports only {} args. There is {} for {} event", MostArguments, args.Count(),
                          eventName);
    for (auto& [key, value] : args)
        if (value.IsNull()) value = "";
    if (engine::Device::IsDebug) {
        std::string lines;
        // The receipt is shortened in this log text only; the map sent below still carries it.
        for (const auto& [key, value] : args)
            lines += fmt::format("{}: {}\n", key, key == "RECEIPT" ? "…" : value.View());
        Log::Info("FlurryEvent: {}\n{}", eventName, lines);
    }
    EventSink::Instance().Log(eventName, args);
}

void FlurryIntegration::OnReceivePayment(const String& productName, const String& productId, int32_t quantity,
                                         double price, const String& currency, const String& transactionId) {
    EventSink::Instance().Payment(productName, productId, quantity, price, currency, transactionId);
}

} // namespace Keldrath
