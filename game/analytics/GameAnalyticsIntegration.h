// Tells the economy analytics service what players earn, spend and buy, out of the events of GameStatistics.
#pragma once

#include "engine/core/Behaviour.h"

#include <optional>

namespace Keldrath {

class GameAnalyticsIntegration : public engine::Behaviour {
public:
    void Initialize();
    void OnReceiveEvent(const String& eventName, const Map<String, String>& args);

    struct Receipt {
        String json, signature;
    };
    static std::optional<Receipt> GetReceiptData(const String& receipt); // what the store signed

    static void SetExperimentGroupId(bool isInExperimentGroup);
    static void SetConvertedUserState(bool convertedUser);

private:
    bool Forward(const String& eventName, const Map<String, String>& args); // whether the event is one for this service
};

} // namespace Keldrath
