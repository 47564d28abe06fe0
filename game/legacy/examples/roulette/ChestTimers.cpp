/*
 * Keeps two moments as text in the preferences and works out the time left by the clock of
 * SharedTime. The season's end is read once into the single instance and then held in memory,
 * while the advert's moment is read from the preferences at each question. Both pass through the
 * same two helpers, so they share one format and one check.
 */
#include "game/legacy/examples/roulette/ChestTimers.h"

#include "engine/core/Frame.h"
#include "engine/platform/Preferences.h"
#include "game/services/gameserver/SharedTime.h"

#include <charconv>

namespace Velkaris {

static std::optional<ChestTimers> theChestTimers;
static const engine::AppPart chestTimersPart("chest timers", nullptr, [] { theChestTimers.reset(); });

// Moments are stored as unix seconds. An empty text counts as 0; one that is no moment counts as missing.
static std::optional<DateTime> StoredMoment(const char* key) {
    constexpr int64_t Latest = 253'402'300'799; // the end of the year 9999
    if (!engine::Preferences::Has(key)) return {};
    std::string text = engine::Preferences::Text(key, "?").Std();
    if (text.empty()) text = "0";
    int64_t seconds = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), seconds);
    // The whole text must be a number: "12x" stops at the x and is refused, as is the "?" above.
    if (error != std::errc() || *end || seconds < 0 || seconds > Latest) return {};
    return DateTime::FromUnixSeconds(seconds);
}

static void StoreMoment(const char* key, DateTime moment) {
    engine::Preferences::SetText(key, Format("{}", moment.UnixSeconds()));
}

ChestTimers& ChestTimers::Instance() {
    Initialize();
    return *theChestTimers;
}

void ChestTimers::Initialize() {
    if (theChestTimers) return;
    ChestTimers& timers = theChestTimers.emplace();
    // Only a missing end starts a season. That also stores the new end, so the next run finds it
    // here.
    if (std::optional<DateTime> end = StoredMoment(SEASON_END_TIME))
        timers._seasonEndTime = *end;
    else
        timers.StartSeason();
}

void ChestTimers::StartSeason() {
    _seasonEndTime = _sharedTime->Now().AddDays(SEASON_PERIOD_DAYS);
    SaveSeasonEnd();
}

void ChestTimers::SaveSeasonEnd() const { StoreMoment(SEASON_END_TIME, _seasonEndTime); }

TimeSpan ChestTimers::SeasonRemainTime() const { return _seasonEndTime - _sharedTime->Now(); }

void ChestTimers::SetLastAdsTime() { StoreMoment(BOX_ADS_LAST_TIME, _sharedTime->Now()); }

DateTime ChestTimers::GetLastAdsDate() const {
    return StoredMoment(BOX_ADS_LAST_TIME).value_or(DateTime::FromUnixSeconds(0));
}

TimeSpan ChestTimers::GetCooldown() const {
    // An advert one hour ago gives 4 h - 1 h = 3 h; one five hours ago gives -1 h. With none
    // stored the date is 1970, so the result is far below zero.
    return TimeSpan(BOX_ADS_COOLDOWN_HOURS, 0, 0) - (_sharedTime->Now() - GetLastAdsDate());
}

} // namespace Velkaris
