/*
 * Turns the end of a season into rewards and a new league for the player. League level and place
 * lead to a reward tier, the tier to a chest, and the chest's PoolListId to pool entries; emblems
 * found there are granted directly, and the entries left over go to the roulette. The claimed
 * seasons in the state keep ClaimRewards from paying twice. A claim ends by storing the new league
 * and raising the level event, which the locker module listens to.
 */
#include "sharedlogic/modules/LeaguesModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/RouletteModule.h"
#include "sharedlogic/modules/SubmarineChestModule.h"

MODULE(LeaguesModule)
BIND_COMMAND(LeaguesModule, ClaimRewards)
BIND_COMMAND(LeaguesModule, ScoreSL)

Ref<LeagueDef> LeaguesModule::GetLeagueDef(int32_t level) const {
    // Gives none for an unknown level, which the callers below test for.
    return _leagueDefs->Find([level](const Ref<LeagueDef>& league) { return league->Level == level; });
}

String LeaguesModule::GetLeagueName(int32_t level) const {
    Ref<LeagueDef> league = GetLeagueDef(level);
    return league ? league->Name : String("");
}

float LeaguesModule::GetUpCoeff(int32_t level) const {
    Ref<LeagueDef> league = GetLeagueDef(level);
    return league ? league->UpCoeff : 0;
}

float LeaguesModule::GetDownCoeff(int32_t level) const {
    Ref<LeagueDef> league = GetLeagueDef(level);
    return league ? league->DownCoeff : 0;
}

// Picks the narrowest tier that still covers the place, whatever the row order. With Tops 1, 3 and
// 10, place 2 gets the tier of 3, and place 11 gets none. Of equal Tops the first row stays.
Ref<LeagueRewardDef> LeaguesModule::GetRewardDef(const Ref<LeagueDef>& leagueDef, int32_t place) const {
    Ref<LeagueRewardDef> best;
    if (leagueDef)
        for (const Ref<LeagueRewardDef>& tier : *_leagueRewardDefs)
            if (tier->LeagueId == leagueDef->Id && tier->Top >= place && (!best || tier->Top < best->Top)) best = tier;
    return best;
}

Ref<LeagueRewardDef> LeaguesModule::GetRewardDef(const Ref<SeasonEndInfo>& seasonEndInfo) const {
    return GetRewardDef(GetLeagueDef(seasonEndInfo->LeagueLevel), seasonEndInfo->DivisionPlace);
}

List<Ref<LeagueRewardDef>> LeaguesModule::GetRewardDefs(int32_t leagueLvl, int32_t lenghtDivision) const {
    Ref<LeagueDef> league = GetLeagueDef(leagueLvl);
    List<Ref<LeagueRewardDef>> tiers;
    if (league)
        for (const Ref<LeagueRewardDef>& tier : *_leagueRewardDefs) {
            if (tier->LeagueId != league->Id) continue;
            tiers.Add(tier);
            if (tier->Top > lenghtDivision) break;
        }
    // A league without tiers and an unknown level both give a null list, not an empty one.
    if (tiers.IsEmpty()) return nullptr;
    std::stable_sort(tiers.begin(), tiers.end(), [](const auto& a, const auto& b) { return a->Top < b->Top; });
    return tiers;
}

Ref<ChestDef> LeaguesModule::GetRewardChest(const Ref<SeasonEndInfo>& seasonEndInfo) const {
    Ref<LeagueRewardDef> tier = GetRewardDef(seasonEndInfo);
    if (!tier) return nullptr;
    return _chestDefs->Find([&](const Ref<ChestDef>& chest) { return chest->Id == tier->ChestId; });
}

// Reads the chest without testing it, so the caller must have one. The list is new, so a caller
// may remove entries without touching the table.
List<Ref<ChestsRewardPoolListDef>> LeaguesModule::PoolsOf(const Ref<ChestDef>& chest) const {
    List<Ref<ChestsRewardPoolListDef>> pools;
    for (const Ref<ChestsRewardPoolListDef>& entry : *_rewardPoolListDefs)
        if (entry->Tag == chest->PoolListId) pools.Add(entry);
    return pools;
}

List<Ref<ChestsRewardDef>> LeaguesModule::GetLeagueEmblemRewards(const Ref<SeasonEndInfo>& seasonEndInfo) const {
    List<Ref<ChestsRewardDef>> emblems;
    for (const Ref<ChestsRewardPoolListDef>& entry : PoolsOf(GetRewardChest(seasonEndInfo)))
        for (const Ref<ChestsRewardPoolDef>& pool : *_rewardPoolDefs) {
            // Joins three tables: the entry's RewardPoolId names the pool rows by Tag, and each
            // row's RewardId names a reward, which counts only as an emblem of Rarity 3.
            if (pool->Tag != entry->RewardPoolId) continue;
            Ref<ChestsRewardDef> reward = _rewardDefs->Find([&](const Ref<ChestsRewardDef>& def) {
                return def->Id == pool->RewardId && def->Rarity == 3 && def->ItemType == "emblem";
            });
            if (reward) emblems.Add(reward);
        }
    return emblems;
}

void LeaguesModule::MarkClaimed(int32_t season) {
    if (IsClaimed(season)) return;
    // The list can be null in the state, which IsClaimed reads as nothing claimed, so it is made
    // before the first season is added.
    if (!State->ClaimedSeasons) State->ClaimedSeasons = {};
    State->ClaimedSeasons.Add(season);
}

void LeaguesModule::Grant(const Ref<ChestsRewardDef>& reward) {
    _chestModule->GiveRewardToPlayer(_chestModule->SetupReward(reward));
}

// A season pays once. The game server replaces what the client says of it by what it knows itself.
Ref<PirateBoxResult> LeaguesModule::ClaimRewards(Ref<SeasonEndInfo> seasonEndInfo) {
    if (IsClaimed(seasonEndInfo->Season)) return nullptr;
    // Marked before the early returns below, so a season without info or without a chest also
    // counts as claimed, and a repeated call gives none.
    MarkClaimed(seasonEndInfo->Season);
    if (_leagueServer)
        seasonEndInfo = _leagueServer->PullSeasonEndInfo(SharedLogic().PlayerId(), seasonEndInfo->Season);
    if (!seasonEndInfo) return nullptr;
    Ref<ChestDef> chest = GetRewardChest(seasonEndInfo);
    if (!chest) {
        Log("No reward for season info: " + Json::Write(*seasonEndInfo));
        return nullptr;
    }
    List<Ref<ChestsRewardDef>> emblems = GetLeagueEmblemRewards(seasonEndInfo);
    for (const Ref<ChestsRewardDef>& emblem : emblems) Grant(emblem);
    // PoolListId serves twice: as the tag of the chest's pool entries and as the id of a single
    // bonus reward.
    Ref<ChestsRewardDef> bonus =
        _rewardDefs->Find([&](const Ref<ChestsRewardDef>& def) { return def->Id == chest->PoolListId; });
    if (bonus) Grant(bonus);

    // Emblems that were granted are not drawn again.
    List<Ref<ChestsRewardPoolListDef>> pools = PoolsOf(chest);
    // The whole entry goes, not just the emblem: if its pool holds the granted emblem and a second
    // reward, that second reward cannot be drawn through this entry either.
    pools.RemoveAll([&](const Ref<ChestsRewardPoolListDef>& entry) {
        return _rewardPoolDefs->Any([&](const Ref<ChestsRewardPoolDef>& pool) {
            return pool->Tag == entry->RewardPoolId &&
                   emblems.Any([&](const auto& emblem) { return emblem->Id == pool->RewardId; });
        });
    });
    Ref<PirateBoxResult> result = _rouletteModule->OpenRouletteBoxLeague(pools);
    if (result && bonus) result->BonusSoft = bonus->Amount;
    // Counted from the league in the season info, not from the stored one: level 3 with a change
    // of -1 gives 2, while a MaxLeague of 3 stays.
    State->CurrentLeague = seasonEndInfo->LeagueLevel + seasonEndInfo->LeagueChange;
    State->MaxLeague = std::max(State->MaxLeague, State->CurrentLeague);
    // Raised after both fields are set, because subscribers may ask for them: the locker module
    // judges league lockers by MaxLeagueLevel. It is also raised when the change is 0.
    OnLeagueLevelChangedInternal(State->CurrentLeague);
    return result;
}

Ref<ChestDef> LeaguesModule::ClaimChest(Ref<SeasonEndInfo> seasonEndInfo) {
    MarkClaimed(seasonEndInfo->Season);
    Ref<ChestDef> chest = GetRewardChest(seasonEndInfo);
    if (chest && _leagueServer && !_leagueServer->PullSeasonEndInfo(SharedLogic().PlayerId(), seasonEndInfo->Season))
        return nullptr;
    return chest;
}

void LeaguesModule::Score(int64_t score) {
    // Without a league service the score is dropped silently.
    if (_leagueServer) _leagueServer->Score(SharedLogic().PlayerId(), score);
}
