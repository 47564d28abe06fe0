/*
 * Carries a match mode from start to result: it announces itself in the container, takes the rules
 * from the server's message, and at the end gathers a record from the score HUD, the reward
 * tracker and the player's vessel. ExitMatch leads to RegisterMatchResult, which builds the record
 * with MakeResult, hands it to the player's state by command and then proposes the players as
 * friends. OnStarted has to run first, since it finds the HUD parts and makes the proposals object
 * that these steps use.
 */
#include "game/battle/match/GameModeBase.h"

#include "game/battle/hud/scores/ScoreUiBehaviour.h"
#include "game/battle/hud/scores/UIMiniAchievementsPanel.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/FriendProposals.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/FatigueBuff.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/rewards/RewardTracker.h"
#include "game/core/Tag.h"
#include "game/core/Utilities.h"
#include "game/net/rooms/PhotonServerUtils.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

COMPONENT(GameModeBase)

namespace {

const char* TrueOrFalse(bool flag) { return flag ? "True" : "False"; }

// Kills, assists and final blows are stored as numbers, while first blood and MVP become flags:
// one tracked reward or more sets them.
void AddTrackedRewards(S::BattleResult& result, const RewardTracker& tracker) {
    auto count = [&](RewardSource source) { return tracker.GetTrackedRewardsOfType(source).Count(); };
    result.Kills = count(RewardSource::Kill);
    result.Assists = count(RewardSource::Assist);
    result.FinalBlow = count(RewardSource::FinalBlow);
    result.FirstBlood = count(RewardSource::FirstBlood) > 0;
    result.MVP = count(RewardSource::MVP) > 0;
}

// The buffs are there only once the vessel has spawned.
void AddVesselFigures(S::BattleResult& result, const PlayerController& player) {
    // The fraction of the damage is cut off, so 1200.9 is stored as 1200.
    result.Damage = static_cast<int32_t>(player.GetTotalDamageDealt());
    result.submarineId = player.SubmarineId();
    if (const Ref<ConsumableModuleBuff>& buff = player.ModuleBuff()) {
        result.XpMultiplier = buff->XpMultiplier;
        result.MoneyMultiplier = buff->MoneyMultiplier;
        result.TrophyMultiplier = buff->TrophyMultiplier;
    }
    if (player.fatigueReward()) result.FatigueMultiplier = player.fatigueReward()->FatigueMultiplier();
}

} // namespace

void GameModeBase::OnStarted() {
    RegistredPunBehaviour::OnStarted();
    _scoreUIBehaviour = TagRegistry::GetObjectByTag<ScoreUiBehaviour>("HudScores");
    _MiniAchievementsPanel = TagRegistry::GetObjectByTag<UIMiniAchievementsPanel>("HudScores");
    _proposals = New<FriendProposals>();
    // From here until OnDestroyed others can resolve the running mode by its base type, as the
    // battle statistics do for score and time.
    ContainerHolder::Get().RegisterInstance<GameModeBase>(this);
    ShowTDMScore(ScoreIsVisible());
    _photonServerMessageHandler->OnServerMessage.Subscribe(this, &GameModeBase::TakeMatchRules);
    gameStarted = true;
}

void GameModeBase::OnDestroyed() { ContainerHolder::Get().Unregister<GameModeBase>(); }

void GameModeBase::ShowTDMScore(bool visible) {
    for (const Ref<engine::Object>& widget : engine::Tags::All("HudTDMScore")) widget->SetActive(visible);
}

void GameModeBase::TakeMatchRules(const ServerMessage& message) {
    // The handler passes on other server messages too; those without match rules must not touch
    // the values.
    if (!message.BeginMatch) return;
    _pointsPerKill = message.BeginMatch->PointsPerKill;
    RoundTimeMax = static_cast<float>(message.BeginMatch->RoundDuration);
}

int GameModeBase::GetTeam(int photonViewId, int) const { return MultiplayerUtilities::GetRandomBestTeam(photonViewId); }

int GameModeBase::GetPointsPerKill() const {
    // The last minute is tested first and wins over the half: with 59 seconds left the phase is 2
    // even if more than half the round remains. Before that, a remaining share of 0.4 gives phase
    // 1 and 0.7 gives phase 0.
    int phase = MatchTimeLeft < 60 ? 2 : RoundTimeLeftNormalized() < 0.5f ? 1 : 0;
    // Before the rules arrive, or when the list is too short, a kill brings 0: a list of two
    // entries has nothing for phase 2.
    return !_pointsPerKill.IsNull() && phase < _pointsPerKill.Count() ? _pointsPerKill[phase] : 0;
}

std::optional<int> GameModeBase::PlayerTeamId() {
    const rooms::Player* me = MultiplayerUtilities::LocalPlayer();
    const rooms::Value* team = me ? me->Properties().Find(EnumText(CustomProperties::TEAM)) : nullptr;
    if (team) return team->Or(-1);
    // The properties go with the connection, but the vessel remembers.
    int known = PlayerController::GlobalPlayer ? PlayerController::GlobalPlayer->GetTeam() : -1;
    // The vessel's -1 becomes an empty answer, so that callers can tell having no team from team
    // 0.
    return known == -1 ? std::nullopt : std::optional(known);
}

void GameModeBase::StartMissionFromCLient() {
    PhotonServerUtils::SendMessageToServer({.StartMatch = New<VelkarisPlugin::DataTypes::StartMatch>()});
}

void GameModeBase::AddFatigueAndSpendEmblem() {
    SharedLogicCommand::RuzivevedoModule::AddFatigue();
    SharedLogicCommand::ConsumableModule::SpendEmblems();
}

// It may run twice for one match; the player's state keeps the first result.
void GameModeBase::ExitMatch(bool registerResult, bool victory) {
    Log::Info("GameModeBase : ExitMatch() registerResult? {} victory? {}", TrueOrFalse(registerResult),
              TrueOrFalse(victory));
    // The scores and achievements are read from the HUD before MatchFinished runs. Without
    // registerResult nothing is stored and no friends are proposed, but the match is finished all
    // the same.
    if (registerResult)
        RegisterMatchResult(victory, _sharedTime->Now().Ticks(), _scoreUIBehaviour->GetAllPlayersScoreForResult(),
                            _MiniAchievementsPanel->GetAchievements());
    MatchFinished();
}

void GameModeBase::RegisterMatchResult(bool matchResult, int64_t endTimeStamp,
                                       const List<Ref<S::PlayerScores>>& playerScores,
                                       const List<Ref<S::MiniAchievement>>& miniAchievements) {
    Log::Info("GameModeBase : RegisterMatchResult. Win? {}", TrueOrFalse(matchResult));
    SharedLogicCommand::BattleResultsModule::RegisterResult(
        MakeResult(matchResult, endTimeStamp, playerScores, miniAchievements));
    _proposals->ProposeFriends(playerScores);
}

// Money, honour and experience are placeholders until the server's word on the match has come.
Ref<S::BattleResult> GameModeBase::MakeResult(bool matchResult, int64_t endTimeStamp,
                                              const List<Ref<S::PlayerScores>>& playerScores,
                                              const List<Ref<S::MiniAchievement>>& miniAchievements) const {
    // The first team's score on the HUD is stored as the player's own and the second's as the
    // enemy's. Match id, map and campaign come from what was noted when joining.
    auto result = New<S::BattleResult>({.MatchId = ConnectAndJoinRandom::RoomId,
                                        .Win = matchResult,
                                        .Money = 1,
                                        .HonorPoints = 1,
                                        .EndTimestamp = endTimeStamp,
                                        .Experience = 1,
                                        .Level = Utilities::GetPlayerLevel(),
                                        .PlayerStats = playerScores,
                                        .MapNameString = ConnectAndJoinRandom::LevelName(),
                                        .MyTeamScore = _scoreUIBehaviour->Team1ScoreCount(),
                                        .EnemyTeamScore = _scoreUIBehaviour->Team2ScoreCount(),
                                        .MiniAchievementsGained = miniAchievements,
                                        .GameMode = static_cast<int32_t>(Utilities::GetRoundType()),
                                        .GameModeDefId = ConnectAndJoinRandom::GameModeDefId,
                                        .CampaignDefId = ConnectAndJoinRandom::CampaignMissionId,
                                        .FriendsInMatchCount = ConnectAndJoinRandom::LastBattleFriendsCount});
    // Tracker and vessel may each be missing; the record is then still returned, with their fields
    // left at their defaults.
    if (RewardTracker::instance) AddTrackedRewards(*result, *RewardTracker::instance);
    if (PlayerController::GlobalPlayer) AddVesselFigures(*result, *PlayerController::GlobalPlayer);
    return result;
}
