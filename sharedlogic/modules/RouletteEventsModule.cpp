#include "sharedlogic/modules/RouletteEventsModule.h"

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/RouletteModule.h"
#include "sharedlogic/modules/SettingsModuleBase.h"

MODULE(RouletteEventsModule)
BIND_COMMAND(RouletteEventsModule, SetAdsTimeStamp)
BIND_COMMAND(RouletteEventsModule, StartSeason)

TimeSpan RouletteEventsModule::GetAdsCooldown(DateTime now) const {
    return Calendar::Left(State->AdsBoxTimestamp, TimeSpan(_settings->GetValue("BoxAdsCooldownHours", 4), 0, 0), now);
}

void RouletteEventsModule::StartSeason() {
    State->UltraBoxEndTimestamp =
        CommandTimestamp().Ticks() + _settings->GetValue("PirateBoxSeasonPeriodDays", 7) * TimeSpan::TicksPerDay;
    _rouletteModule->ResetMegaBoxProgress();
}
