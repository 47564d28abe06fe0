// The end of the ultra-box season and the time of the last advert box, kept in this device's preferences. The game goes
// by RouletteEventsModule instead. A season that is over stays so until `StartSeason`.
#pragma once

#include "base/Container.h"
#include "base/DateTime.h"

class SharedTime;

namespace Velkaris {

class ChestTimers {
public:
    static constexpr int64_t SEASON_PERIOD_DAYS = 7;
    static constexpr const char* SEASON_END_TIME = "UltraBoxSeasonEndTime";
    static constexpr int BOX_ADS_COOLDOWN_HOURS = 4;
    static constexpr const char* BOX_ADS_LAST_TIME = "BoxAdsLastTime";

    static ChestTimers& Instance();
    static void Initialize(); // reads the stored season, or starts one

    void StartSeason();
    TimeSpan SeasonRemainTime() const;

    void SetLastAdsTime();
    DateTime GetLastAdsDate() const;
    TimeSpan GetCooldown() const; // zero or less: an advert box is there

private:
    void SaveSeasonEnd() const;

    Service<SharedTime> _sharedTime;
    DateTime _seasonEndTime;
};

} // namespace Velkaris
