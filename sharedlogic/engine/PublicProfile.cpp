/*
 * Gathers the public view of a player by asking the modules of one host and copying their answers
 * into a new record. Named fields come first, then the numbers and texts that are stored by key.
 * The modules are used without a null check, so the host must have them all; the avatar, the title
 * and the most played boat may be missing and are then left out.
 */
#include "sharedlogic/engine/PublicProfile.h"

#include "sharedlogic/engine/SharedLogicCore.h"
#include "sharedlogic/modules/AchievementsModule.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/PlayerTitlesModule.h"
#include "sharedlogic/modules/PremiumModule.h"

Ref<ServerShared::PlayerProfile::ProfileDTO> PublicProfileOf(const SharedLogicCore& state, DateTime now) {
    namespace Public = ServerShared::PlayerProfile;
    auto identity = state.GetModule<PlayerIdentity>();
    auto battles = state.GetModule<BattleResultsModule>();
    auto leagues = state.GetModule<LeaguesModule>();
    auto profile = New<Public::ProfileDTO>();
    profile->Nick = identity->PlayerName();
    if (Ref<S::PlayerAvatarDef> avatar = identity->Avatar()) profile->Avatar = avatar->Id;
    profile->Level = state.GetModule<ExperienceModule>()->Level();
    profile->Version = static_cast<int32_t>(state.SharedLogicVersion());
    if (auto title = state.GetModule<PlayerTitlesModule>()->Title())
        profile->Title =
            New<Public::PlayerTitle>({.Time = DateTime(title->Time, DateTime::Zone::Utc), .DefId = title->Id});
    // Counts empty slots too: with slots 0 and 2 filled, the two entries get SlotId 0 and 2.
    int slot = 0;
    for (const auto& achievement : state.GetModule<AchievementsModule>()->Equipped()) {
        if (achievement)
            profile->Achievements.Add(
                New<Public::Achievement>({.Time = DateTime(achievement->UnlockTime, DateTime::Zone::Utc),
                                          .DefId = achievement->Id,
                                          .SlotId = slot}));
        // Stands outside the condition, or the entries after a gap would move up.
        slot++;
    }

    auto count = [&](const char* key, int64_t value) { profile->IntStats.Set(key, value); };
    count("TotalBattles", battles->BattlesCount());
    count("TotalBattlesWon", battles->BattleWinCount());
    // Each key is the start of two stat names: "Tdm" gives "TdmBattles" and "TdmBattlesWon".
    for (auto [key, round] : {std::pair("Tdm", RoundType::TQ_TEAMDEATHMATCH),
                              {"Ctp", RoundType::CAPTURE_THE_POINT},
                              {"Survival", RoundType::TQ_SURVIVAL}}) {
        count(fmt::format("{}Battles", key).c_str(), battles->BattlesCountByRoundType(round));
        count(fmt::format("{}BattlesWon", key).c_str(), battles->BattlesWinCountByRoundType(round));
    }
    count("League", leagues->CurrentLeagueLevel());
    count("MaxLeague", leagues->MaxLeagueLevel());
    // Judged by the caller's time, not by that of the last command, and stored as 1 or 0.
    count("Premium", state.GetModule<PremiumModule>()->IsPremiumActive(now));
    count("LoadedLevel", identity->LoadedLevels());
    if (Ref<TaggedBattleStat> boat = battles->MostPlayedSubmarine()) {
        profile->StrStats.Set("MostPlayedBoatClass", boat->TagId);
        // A boat that the design tables don't list is still sent by its id, but without a faction.
        if (const Ref<S::SubmarineDef>* def = state.Defs->SubmarineDefDict.Find(boat->TagId))
            profile->StrStats.Set("MostPlayedFaction", String(EnumText((*def)->Faction)));
    }
    return profile;
}
