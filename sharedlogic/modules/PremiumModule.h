// Bought time with better rewards and no adverts: when it began, when it ends, and the factors that hold meanwhile.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/layouts/RewardRecords.h"

class VeridirozOzovodedAvizuz;

class PremiumModule : public SharedLogicModule<PremiumModuleState> {
public:
    ScheduledAction<> OnBuyPremium;

    bool IsPremiumActive(DateTime time) const { return time.Ticks() < State->PremiumExpireTimestamp; }
    TimeSpan TimeToFinish(DateTime time) const {
        return DateTime(State->PremiumExpireTimestamp) - time;
    } // negative afterwards
    float NormalizedProgress(DateTime time) const;

    // 1 without premium. They judge by the time of the latest command.
    float ExpKoef() const;
    float MoneyKoef() const;
    float LeagueKoef() const;
    int32_t DailyKoef() const;

    void BuyPremiumPackage(String packageId);

private:
    bool IsActiveNow() const { return IsPremiumActive(CommandTimestamp()); }

    Service<Map<String, Ref<PremiumPackDef>>> _premiumPackDefsDict;
    Service<VeridirozOzovodedAvizuz> _settings;
};
