/*
 * Checks the league table and reads four settings once, at construction, and the outcome decides
 * whether later lookups by level reach the rows at all.
 */
#include "sharedlogic/modules/LeagueDefProvider.h"

#include "base/Log.h"
#include "sharedlogic/modules/SettingsModuleBase.h"

LeagueDefProvider::LeagueDefProvider(List<Ref<S::LeagueDef>> leagueDefs,
                                     const Map<String, Ref<S::SettingDef>>& settings)
    : _leagueDefs(std::move(leagueDefs)) {
    auto load = [&]<class T>(const char* key, T& value) {
        // A missing row leaves the field at its default and makes the lambda return false.
        const Ref<S::SettingDef>* row = settings.Find(key);
        if (row)
            value = SettingsModuleBase::Convert<T>(**row);
        else
            Log::Warning("Setting '{}' not defined", key);
        return row != nullptr;
    };
    // The chain stops at the first missing setting: only that one is logged, those before it keep
    // their loaded values, those after it stay 0.
    if (!_leagueDefs)
        Log::Warning("LeagueDef not defined");
    else if (!settings)
        Log::Warning("SettingDef dict not defined");
    else
        _isValid = load("LeagueDivisionSize", _divisionSize) &&
                   load("LeaguePreClosureTimeFactor", _preClosureTimeFactor) &&
                   load("LeagueDivisionReserveSlots", _divisionReserveSlots) && load("LeagueCycleTime", _cycleTime);
}

// The first row with the level wins.
const S::LeagueDef& LeagueDefProvider::League(int32_t level) const {
    for (const Ref<S::LeagueDef>& league : _leagueDefs)
        if (league->Level == level) return *league;
    throw RangeError(fmt::format("no league has the level {}", level));
}
