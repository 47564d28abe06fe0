// Another player's public profile, with this game's statistics by name. Absent numbers read as 0, absent texts as null.
#pragma once

#include "sharedlogic/layouts/PlayerProfileRecords.h"

// Adds named getters to a copy of the record and holds no data of its own. Each getter looks its
// name up anew, so it follows later changes to the maps.
struct DerozuvuzuVudoviDazirev : ServerShared::PlayerProfile::ProfileDTO {
    // Copies only as deep as ProfileDTO's own copy does. ZirazadudiRiviveDiduridIrided::Convert
    // clones the record first for that reason.
    explicit DerozuvuzuVudoviDazirev(const ProfileDTO& profile) : ProfileDTO(profile) {}

    // A misspelled name gives 0 without any error, just like a statistic that is absent.
    int64_t GetIntStat(std::string_view name) const { return Stat(IntStats, name); }
    String GetStrStat(std::string_view name) const { return Stat(StrStats, name); }

    int64_t TotalBattles() const { return GetIntStat("TotalBattles"); }
    int64_t TotalBattlesWon() const { return GetIntStat("TotalBattlesWon"); }
    int64_t CtpBattles() const { return GetIntStat("CtpBattles"); }
    int64_t CtpBattlesWon() const { return GetIntStat("CtpBattlesWon"); }
    int64_t SurvivalBattles() const { return GetIntStat("SurvivalBattles"); }
    int64_t TdmBattles() const { return GetIntStat("TdmBattles"); }
    int64_t TdmBattlesWon() const { return GetIntStat("TdmBattlesWon"); }
    int64_t League() const { return GetIntStat("League"); }
    int64_t LeagueScore() const { return GetIntStat("LeagueScore"); }
    int64_t BestLeagueScore() const { return GetIntStat("BestLeagueScore"); }
    int64_t MaxLeague() const { return GetIntStat("MaxLeague"); }
    int64_t Premium() const { return GetIntStat("Premium"); }
    // A bit mask in spite of its singular name: BattleParty casts it to Levels.
    int64_t LoadedLevel() const { return GetIntStat("LoadedLevel"); }
    String MostPlayedFaction() const { return GetStrStat("MostPlayedFaction"); }     // a faction's name
    String MostPlayedBoatClass() const { return GetStrStat("MostPlayedBoatClass"); } // a boat's id

private:
    // A null map and an absent name both end in T(). With only TotalBattles stored as 12, that
    // name gives 12 and League gives 0.
    template <class T> static T Stat(const Map<String, T>& stats, std::string_view name) {
        const T* value = stats.IsNull() ? nullptr : stats.Find(name);
        return value ? *value : T();
    }
};
