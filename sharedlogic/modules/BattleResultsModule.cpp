/*
 * Follows a battle from its first report to the granted reward. RegisterResult stores the result
 * under its match id and counts the battle, MatchEnd corrects and closes it, GiveRewards works out
 * what it is worth, and ClaimReward pays that out and drops the result. Without a registered
 * result the later steps change nothing. The counts by boat and by mode outlive the results, and a
 * win enters them either at registration or at the end of the match.
 */
#include "sharedlogic/modules/BattleResultsModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/layouts/SubmarineItemExtensions.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineQuests.h"

#include <charconv>

MODULE(BattleResultsModule)
BIND_COMMAND(BattleResultsModule, RegisterResult)
BIND_COMMAND(BattleResultsModule, MatchEnd)
BIND_COMMAND(BattleResultsModule, GiveRewards)
BIND_COMMAND(BattleResultsModule, ClaimReward)

namespace {

// This text is the key in GameModeStats, so storing and searching must both build it here.
String RoundTag(int32_t gameMode) { return Format("{}", gameMode); }

Ref<TaggedBattleStat> FindStat(const List<Ref<TaggedBattleStat>>& stats, const String& tag) {
    if (!stats) return nullptr;
    return stats.Find([&](const Ref<TaggedBattleStat>& stat) { return stat->TagId == tag; });
}

// The list is passed by reference because a null one is created on the way. The caller gets the
// stored entry itself, so raising its counters changes the state.
Ref<TaggedBattleStat> GetOrAddStat(List<Ref<TaggedBattleStat>>& stats, const String& tag) {
    if (Ref<TaggedBattleStat> stat = FindStat(stats, tag)) return stat;
    if (!stats) stats = {};
    stats.Add(New<TaggedBattleStat>({.TagId = tag}));
    return stats.Last();
}

// Survival battles do not count among the player's battles.
int32_t SumOfBattles(const List<Ref<TaggedBattleStat>>& stats, int32_t TaggedBattleStat::*count) {
    // The member pointer selects the counter, so battles and wins are summed by the same rule: 10
    // and 4 in two modes plus 3 in survival give 14.
    int32_t sum = 0;
    if (stats)
        for (const Ref<TaggedBattleStat>& stat : stats)
            if (stat->TagId != RoundTag(static_cast<int32_t>(RoundType::TQ_SURVIVAL))) sum += (*stat).*count;
    return sum;
}

// None when it is missing or no number.
std::optional<int32_t> ReadFigure(const Map<String, String>& extra, std::string_view key) {
    const String* text = extra.Find(key);
    int32_t value = 0;
    if (!text) return {};
    std::string_view digits = text->View();
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    // The whole text must be used up: "12.5" stops at the dot and is refused, as is a number
    // beyond int32_t.
    if (error != std::errc() || end != digits.data() + digits.size()) return {};
    return value;
}

} // namespace

// --- Queries

Ref<BattleResult> BattleResultsModule::FindResult(const String& matchId) const {
    if (!State->BattleResults) return nullptr;
    return State->BattleResults.Find([&](const Ref<BattleResult>& result) { return result->MatchId == matchId; });
}

Ref<BattleResult> BattleResultsModule::Result() const {
    // The loop runs to the end, so of several the one registered last is returned. Results whose
    // room is still open are skipped.
    Ref<BattleResult> latest;
    if (State->BattleResults)
        for (const Ref<BattleResult>& result : State->BattleResults)
            if (!result->Claimed && result->RoomClosed) latest = result;
    return latest;
}

bool BattleResultsModule::HasWaiting(bool finished) const {
    return State->BattleResults && State->BattleResults.Any([finished](const Ref<BattleResult>& result) {
        return !result->Claimed && result->RoomClosed && result->Finished == finished;
    });
}

// Reads the level of this moment, so a battle fought before a level-up is valued by the new
// level's row if GiveRewards runs after it.
Ref<BattleRewardDef> BattleResultsModule::PresentRow() const {
    return _battleRewardDefDict->At(std::to_string(_experienceModule->Level()));
}

// Worked out on first use and kept until GiveRewards replaces it. With nothing to claim it stays
// null, and the next call tries again.
const Map<String, float>& BattleResultsModule::FullBattleReward() {
    if (!_fullBattleReward)
        if (Ref<BattleResult> result = Result()) _fullBattleReward = GetFullRewards(*PresentRow(), *result);
    return _fullBattleReward;
}

Map<String, float> BattleResultsModule::FullBattleReward(const BattleResult& result) const {
    return GetFullRewards(*PresentRow(), result);
}

int32_t BattleResultsModule::BattlesCount() const {
    return SumOfBattles(State->GameModeStats, &TaggedBattleStat::BattleCount);
}
int32_t BattleResultsModule::BattleWinCount() const {
    return SumOfBattles(State->GameModeStats, &TaggedBattleStat::BattleWinCount);
}

int32_t BattleResultsModule::BattlesCountByRoundType(RoundType roundType) const {
    // Survival can be asked for here, though the totals above leave it out. A mode without an
    // entry gives 0.
    Ref<TaggedBattleStat> stat = FindStat(State->GameModeStats, RoundTag(static_cast<int32_t>(roundType)));
    return stat ? stat->BattleCount : 0;
}

int32_t BattleResultsModule::BattlesWinCountByRoundType(RoundType roundType) const {
    Ref<TaggedBattleStat> stat = FindStat(State->GameModeStats, RoundTag(static_cast<int32_t>(roundType)));
    return stat ? stat->BattleWinCount : 0;
}

Ref<TaggedBattleStat> BattleResultsModule::MostPlayedSubmarine() const {
    Ref<TaggedBattleStat> most;
    if (State->SubmarineBattleStats)
        for (const Ref<TaggedBattleStat>& stat : State->SubmarineBattleStats)
            if (!most || stat->BattleCount > most->BattleCount) most = stat;
    return most;
}

float BattleResultsModule::GetBuffCoeff(const String& mechanicTag) const {
    for (const Ref<ModuleSlotContext>& slot :
         SubmarineItemExtensions::GetModules(_ruzivevedoModule->GetActiveSubmarine())) {
        if (_consumableModuleDefDict->At(slot->ModuleId)->MechanicTag != mechanicTag) continue;
        Ref<ConsumableModuleBuffDef> buff = _consumableModuleBuffDefs->Find(
            [&](const Ref<ConsumableModuleBuffDef>& row) { return row->ModuleId == slot->ModuleId; });
        // A module with the right tag but no buff row does not end the search, as a later one may
        // have it. If none has, the result is 1.
        if (buff) return buff->Value;
    }
    return 1;
}

Ref<ConsumableModuleDef> BattleResultsModule::TryGetEmblem(const String& mechanicTag) const {
    for (const Ref<ModuleSlotContext>& slot :
         SubmarineItemExtensions::GetModules(_ruzivevedoModule->GetActiveSubmarine())) {
        Ref<ConsumableModuleDef> def = _consumableModuleDefDict->At(slot->ModuleId);
        if (def->MechanicTag == mechanicTag) return def;
    }
    return nullptr;
}

// --- Commands

void BattleResultsModule::RegisterResult(Ref<BattleResult> battleResult) {
    if (!State->BattleResults) State->BattleResults = {};
    int64_t now = CommandTimestamp().Ticks();
    // An open result is dropped when its end lies more than an hour back: 61 minutes removes it,
    // 59 do not. Closed ones are left for ClaimReward.
    State->BattleResults.RemoveAll([now](const Ref<BattleResult>& old) { // those of which no word ever came
        return !old->RoomClosed && now - old->EndTimestamp > TimeSpan::TicksPerHour;
    });
    // A repeated report has to stop before the counters, or one battle would count twice.
    if (FindResult(battleResult->MatchId)) return;
    State->BattleResults.Add(battleResult);

    Ref<SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine();
    for (const Ref<TaggedBattleStat>& stat : {GetOrAddStat(State->SubmarineBattleStats, boat->ItemId),
                                              GetOrAddStat(State->GameModeStats, RoundTag(battleResult->GameMode))})
        ++stat->BattleCount;
    if (battleResult->Win) CountWin(*battleResult, boat);
    OnBattleResultInternal(battleResult);
}

// Must run once per won battle, as it raises counters and quests and claims the daily bonus.
// RegisterResult calls it for a win reported at once, SettleOutcome for one that was registered as
// something else.
void BattleResultsModule::CountWin(BattleResult& result, const Ref<SubmarineItem>& boat) {
    ++GetOrAddStat(State->SubmarineBattleStats, boat->ItemId)->BattleWinCount;
    ++GetOrAddStat(State->GameModeStats, RoundTag(result.GameMode))->BattleWinCount;
    ReportWin(*_submarineDefDict->At(boat->ItemId));
    if (_ruzivevedoModule->HasSubmarineDailyBonus(boat->SerialId))
        result.DailyReward = _ruzivevedoModule->ClaimSubmarineDailyBonus(boat->SerialId);
}

// Whoever went home before the end has registered a loss, with the scores of that moment.
void BattleResultsModule::SettleOutcome(BattleResult& result, const S::MatchEnd& end,
                                        const Map<String, String>& extra) {
    // The outcome from the match end replaces the registered one. The old value is kept so that a
    // win counted at registration is not counted again.
    bool wasWin = std::exchange(result.Win, end.Result == MatchResult::Win);
    if (result.Win && !wasWin) {
        // The active boat may have changed since the battle, so the boat is first looked up by the
        // result's own id.
        List<Ref<SubmarineItem>> boats = _ruzivevedoModule->GetRuzivevedoById(result.submarineId);
        CountWin(result, boats.IsEmpty() ? _ruzivevedoModule->GetActiveSubmarine() : boats.First());
    }
    Ref<PlayerScores> own =
        result.PlayerStats ? result.PlayerStats.Find([](const auto& line) { return line->isLocalPlayer; }) : nullptr;
    std::optional<int32_t> scores[] = {ReadFigure(extra, "Team0Score"), ReadFigure(extra, "Team1Score")};
    // Scores come by team number, and the local player's line decides which is which: on team 1,
    // with Team0Score 3 and Team1Score 5, the own score is 5 and the enemy's 3. If a figure or
    // that line is missing, both scores stay as registered.
    if (!own || !scores[0] || !scores[1]) return;
    result.MyTeamScore = *scores[own->team == 0 ? 0 : 1];
    result.EnemyTeamScore = *scores[own->team == 0 ? 1 : 0];
}

// The quests for type and faction advance beside the general one, so a win with a heavy boat of
// the West moves three.
void BattleResultsModule::ReportWin(const SubmarineDef& boat) {
    _questModule->IncrementQuestByTypeSL(QuestType::WIN_BATTLE, 1);
    if (boat.BoatType == SubmarineType::Heavy)
        _questModule->IncrementQuestByTypeSL(SubmarineQuestType::WIN_BATTLE_HEAVY, 1);
    if (boat.BoatType == SubmarineType::Light)
        _questModule->IncrementQuestByTypeSL(SubmarineQuestType::WIN_BATTLE_LIGHT, 1);
    if (boat.Faction == SubmarineFaction::West)
        _questModule->IncrementQuestByTypeSL(SubmarineQuestType::WIN_BATTLE_WEST, 1);
    if (boat.Faction == SubmarineFaction::East)
        _questModule->IncrementQuestByTypeSL(SubmarineQuestType::WIN_BATTLE_EAST, 1);
}

// Figures stand under the vessel's id followed by their name. What is missing or no number leaves the line as it was.
void BattleResultsModule::ApplyFigures(PlayerScores& line, const Map<String, String>& extra) const {
    // The kills of a line with id 12 stand under 12FRAG_SCORE.
    auto read = [&](const char* name) { return ReadFigure(extra, fmt::format("{}{}", line.id, name)); };
    line.kills = read("FRAG_SCORE").value_or(line.kills);
    line.deaths = read("DEATH_SCORE").value_or(line.deaths);
    line.assists = read("ASSIST_SCORE").value_or(line.assists);
    line.damageDealt = read("TOTAL_DAMAGE_DEALT").value_or(line.damageDealt);
    line.damageTaken = read("TOTAL_DAMAGE_TAKEN").value_or(line.damageTaken);
    line.modulesUsed = read("TOTAL_MODULES_COUNT").value_or(line.modulesUsed);
    line.consumableMissilesUsed = read("CONSUMABLE_MISSILES_COUNT").value_or(line.consumableMissilesUsed);
    line.cpCapturedCount = read("CP_CAPTURED_COUNT").value_or(line.cpCapturedCount);
    line.submarineLevel = read("SUBMARINE_LEVEL").value_or(line.submarineLevel);
    if (std::optional<int32_t> time = read("TIME_CAPTUREPOINT")) line.timeOnPoint = *time;
    // At least one shot is needed, or the division would be by zero. The cast cuts the fraction
    // off: 3 hits from 8 shots are 37.5 and become 37.
    std::optional<int32_t> shots = read("TOTAL_MISSLES_COUNT"), hits = read("MISSLES_DAMAGE_COUNT");
    if (shots && *shots >= 1 && hits)
        line.accuracy = static_cast<int32_t>(Decimal(*hits) / Decimal(*shots) * Decimal(100));
}

void BattleResultsModule::MatchEnd(Ref<S::MatchEnd> matchEnd) {
    if (!State->BattleResults) return;
    String playerId = SharedLogic().PlayerId().ToString();
    // Comes before the first change, so a refused end leaves the result as registered. Without a
    // _matchInfo the test is skipped.
    if (_matchInfo && !_matchInfo->Validate(matchEnd->MatchId, matchEnd->Result, playerId))
        throw Error(fmt::format("Invalid match end info. {}, {}", matchEnd->MatchId, EnumText(matchEnd->Result)));
    Ref<BattleResult> result = FindResult(matchEnd->MatchId);
    if (!result) return;
    Map<String, String> extra = matchEnd->Extra ? matchEnd->Extra : Map<String, String>();
    // Has to precede the loop, which copies MyTeamScore into the lines.
    SettleOutcome(*result, *matchEnd, extra);
    // The flag can be lost here but not gained: it needs both the registered value and this
    // player's id under the key. Without the key it stays.
    if (const String* mvp = extra.Find("mvp")) result->MVP = result->MVP && *mvp == playerId;
    if (result->PlayerStats)
        for (const Ref<PlayerScores>& line : result->PlayerStats) {
            ApplyFigures(*line, extra);
            line->scores = result->MyTeamScore;
            if (!line->isLocalPlayer) continue;
            // The local player's figures go into the result before GiveRewards is called, since
            // that finds the result by its id and calculates from it.
            result->UsedModules = line->modulesUsed;
            result->UsedTorpedoes = line->consumableMissilesUsed;
            result->CapturePoints = line->timeOnPoint;
            result->CpCapturedCount = static_cast<float>(line->cpCapturedCount);
            result->Kills = line->kills;
            result->Assists = line->assists;
            result->Damage = line->damageDealt;
            GiveRewards(matchEnd->MatchId);
        }
    // Set even when no line belonged to the local player. Until it is claimed, Result and
    // HasWaiting now take the battle into account.
    result->Finished = true;
    result->RoomClosed = true;
}

void BattleResultsModule::GiveRewards(String matchId) {
    Ref<BattleResult> result = FindResult(matchId);
    if (!result) return;
    Ref<BattleRewardDef> row = PresentRow();
    // The figures are written into the result and nothing is paid, so a repeated call overwrites
    // rather than adds.
    result->Experience = CalculateExperience(*row, *result);
    result->Money = CalculateMoney(*row, *result);
    result->LeaguePoints = CalculateTrophies(*result);
    result->EventScore = CalculateEventScore(*result);
    _fullBattleReward = GetFullRewards(*row, *result);
}

void BattleResultsModule::ClaimReward(String matchId) {
    Ref<BattleResult> result = FindResult(matchId);
    // A claimed result is gone from the list, so a second claim ends here and pays nothing.
    if (!result) return;
    _moneyModule->Add(MoneyType::MoneyTypeIngame, result->Money, "Battle", matchId);
    _experienceModule->AddExperience(result->Experience);
    _leaguesModule->Score(result->LeaguePoints);
    if (result->EventScore > 0) {
        // A result without an event id of its own is credited to the first active event in the
        // table. When there is none, no event score is added.
        String eventId = result->GameModeDefId;
        if (eventId.IsNullOrEmpty())
            for (const auto& [id, event] : *_gameModeEventDefDict)
                if (event->IsActive) {
                    eventId = id;
                    break;
                }
        if (!eventId.IsNullOrEmpty()) _gameModeEventModule->AddScore(eventId, result->EventScore, "Battle", matchId);
    }
    _questModule->IncrementQuestByTypeSL(QuestType::EARN_TROPHIES, result->LeaguePoints);
    // Marked before it is removed, because listeners to the last event still get the object when
    // the list no longer holds it.
    result->Claimed = true;
    OnBattleResultClaimed.Schedule();
    State->BattleResults.Remove(result);
    OnBattleResultCliamedInternal(result);
}
