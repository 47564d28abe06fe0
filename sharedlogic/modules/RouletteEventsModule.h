// Two dates of the box shop: the end of the mega-box season and the last box opened for an advert.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/RewardRecords.h"

class RouletteModule;
class SettingsModuleBase;

class RouletteEventsModule : public SharedLogicModule<RouletteEventsState> {
public:
    TimeSpan GetSeasonRemainTime(DateTime now) const { return DateTime(State->UltraBoxEndTimestamp) - now; }
    bool AdsCooldownPassed() const { return GetAdsCooldown() <= TimeSpan(); }
    TimeSpan GetAdsCooldown() const { return GetAdsCooldown(CommandTimestamp()); }
    TimeSpan GetAdsCooldown(DateTime now) const;

    void SetAdsTimeStamp() { State->AdsBoxTimestamp = CommandTimestamp().Ticks(); }
    void ResetAds() { State->AdsBoxTimestamp = 0; }
    void StartSeason();

private:
    Service<RouletteModule> _rouletteModule;
    Service<SettingsModuleBase> _settings;
};
