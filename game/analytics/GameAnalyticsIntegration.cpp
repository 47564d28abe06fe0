/*
 * Turns a few of the game's events into purchases and resource flows for EconomySink. Initialize
 * starts the sink and subscribes OnReceiveEvent; from then on Forward chooses the handling by
 * event name and says whether the event was one of its own. Those that were are also logged to
 * EventSink with the prefix "FROM GA ", beside whatever FlurryIntegration sends there. The two
 * static setters put the player into dimensions and use no state of this object.
 */
#include "game/analytics/GameAnalyticsIntegration.h"

#include "base/Container.h"
#include "engine/platform/Analytics.h"
#include "engine/platform/Device.h"
#include "game/analytics/AbTesting.h"
#include "game/analytics/GameStatistics.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

#include <nlohmann/json.hpp>

using engine::EconomySink, engine::ResourceFlow;

namespace Keldrath {

COMPONENT(GameAnalyticsIntegration)

void GameAnalyticsIntegration::Initialize() {
    EconomySink::Instance().Start();
    GameStatistics::OnEvent.Subscribe(this, &GameAnalyticsIntegration::OnReceiveEvent);
}

void GameAnalyticsIntegration::OnReceiveEvent(const String& eventName, const Map<String, String>& args) {
    if (Forward(eventName, args)) engine::EventSink::Instance().Log("FROM GA " + eventName, args);
}

// A missing key, or text that does not begin with a number, gives 0 rather than an error; "12
// coins" would give 12.
static double NumberOf(const String& text) { return std::strtod(text.CStr(), nullptr); }

bool GameAnalyticsIntegration::Forward(const String& eventName, const Map<String, String>& args) {
    EconomySink& service = EconomySink::Instance();
    auto value = [&args](const char* key) { return args.GetOr(key, ""); };
    auto amount = [&value](const char* key) { return static_cast<float>(NumberOf(value(key))); };

    if (eventName == "VALIDATED_IN_APP_PURCHASE") {
        // Debug devices send no purchase to the economy service, yet the answer is true, so the
        // event still gets its "FROM GA " copy.
        if (engine::Device::IsDebug) return true;
        auto receipt = GetReceiptData(value("RECEIPT"));
        if (!receipt) {
            Log::Warning("The purchase of {} has no receipt that the economy analytics could use", value("ID"));
            return true;
        }
        constexpr std::string_view Row = "===================================";
        Log::Info("{}\n{}\n{}", Row, value("ID"), Row);
        service.Business(value("CURRENCY"), static_cast<int>(NumberOf(value("PRICE")) * 100), value("CONTENT_TYPE"),
                         value("ID"), value("SOURCE_ID"), receipt->json, receipt->signature);
    } else if (eventName == "ON_CURRENCY_GAIN") {
        service.Resource(ResourceFlow::Source, value("CONTENT_TYPE"), amount("AMOUNT"), value("SOURCE_ID"),
                         value("ID"));
    } else if (eventName == "ON_RECEIVE_REWARD_FOR_BATTLE") {
        auto fleet = ContainerHolder::Get().Resolve<RuzivevedoModule>();
        Ref<SubmarineItem> boat = fleet ? fleet->GetActiveSubmarine() : nullptr;
        String boatId = boat ? boat->ItemId : String("");
        // One battle reward becomes two flows, both filed under the active boat.
        service.Resource(ResourceFlow::Source, "EXPIRIENCE", amount("EXP_GAINED"), "Battle", boatId);
        service.Resource(ResourceFlow::Source, "LEAGUEPOINTS", amount("PTS_GAINED"), "Battle", boatId);
    } else if (eventName == "ON_CURRENCY_SPENT") {
        service.Resource(ResourceFlow::Sink, value("CONTENT_TYPE"), amount("AMOUNT"), value("TARGET_ID"), value("ID"));
    } else if (eventName == "ON_MODULE_USED_IN_BATTLE") {
        auto tables = ContainerHolder::Get().Resolve<Definitions>();
        // Using a module counts as spending one unit of a resource named after the module's type.
        // An id without a definition leaves that name empty, but the use is still counted.
        auto module = tables ? tables->ConsumableModuleDefDict.GetOr(value("MODULE_ID"), nullptr) : nullptr;
        service.Resource(ResourceFlow::Sink, module ? String(EnumText(module->Type)) : String(""), 1, "Modules",
                         value("MODULE_ID"));
    } else {
        return false;
    }
    return true;
}

std::optional<GameAnalyticsIntegration::Receipt> GameAnalyticsIntegration::GetReceiptData(const String& receipt) {
    // The last argument turns exceptions off: malformed text gives a discarded value, which is not
    // an object, and so ends in nullopt like any other wrong shape.
    auto outer = nlohmann::json::parse(receipt.View(), nullptr, false);
    if (!outer.is_object() || !outer.contains("Payload") || !outer["Payload"].is_string()) return std::nullopt;
    // Payload is a string that holds JSON text of its own, hence the second parse; json and
    // signature are keys of that inner object.
    auto inner = nlohmann::json::parse(outer["Payload"].get<std::string>(), nullptr, false);
    if (!inner.is_object() || !inner.contains("json") || !inner.contains("signature")) return std::nullopt;
    auto text = [](const nlohmann::json& value) {
        // A string is taken by its content, since dump would add quotes and escapes; other values
        // are written back as JSON text.
        return String(value.is_string() ? value.get<std::string>() : value.dump());
    };
    return Receipt{text(inner["json"]), text(inner["signature"])};
}

void GameAnalyticsIntegration::SetExperimentGroupId(bool isInExperimentGroup) {
    String group = AbTesting::GroupName(isInExperimentGroup);
    Log::Info("I am in {}", group);
    EconomySink::Instance().SetDimension(1, group);
}

void GameAnalyticsIntegration::SetConvertedUserState(bool convertedUser) {
    Log::Info("I am {} user", convertedUser ? "converted" : "NOT converted");
    EconomySink::Instance().SetDimension(2, convertedUser ? "converted" : "not_converted");
}

} // namespace Keldrath
