// What the player state keeps of battles: one result for each match until its rewards are claimed, and counts.
#pragma once

#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/layouts/Types.h"

// One participant of a match.
RECORD(S, PlayerScores, (1, name, String), (2, kills, int32_t), (3, deaths, int32_t), (4, assists, int32_t),
       (5, team, int32_t), (6, rank, int32_t), (7, isLocalPlayer, bool), (8, id, int32_t), (9, submarineId, String),
       (10, leftGame, bool), (11, submarineLevel, int32_t), (12, damageDealt, int32_t), (13, damageTaken, int32_t),
       (14, timeOnPoint, int64_t), (15, accuracy, int32_t), (16, modulesUsed, int32_t),
       (17, consumableMissilesUsed, int32_t), (18, cpCapturedCount, int32_t), (19, scores, int32_t),
       (20, playerId, Guid))

// enumId: a MiniAchivements.
RECORD(S, MiniAchievement, (2, Count, int32_t), (3, enumId, int32_t))

// One match from the local player's view. Percentages are factors; FatigueMultiplier keeps its scale.
RECORD(S, BattleResult, (1, MatchId, String), (2, Kills, int32_t), (3, Assists, int32_t), (4, FinalBlow, int32_t),
       (5, FirstBlood, bool), (6, MVP, bool), (7, Win, bool), (8, Money, int32_t), (9, Finished, bool),
       (10, HonorPoints, int32_t), (11, EndTimestamp, int64_t), (12, Claimed, bool), (13, Experience, int32_t),
       (14, Level, int32_t), (15, RoomClosed, bool), (16, Damage, int32_t), (17, CapturePoints, int64_t),
       (18, UsedModules, int32_t), (19, UsedTorpedoes, int32_t), (20, LeaguePoints, int32_t),
       (21, PlayerStats, List<Ref<PlayerScores>>), (22, submarineId, String), (23, DailyReward, Ref<ChestsRewardDef>),
       (24, XpMultiplier, float), (25, MoneyMultiplier, float), (26, TrophyMultiplier, float),
       (27, CpCapturedCount, float), (28, MapNameString, String), (29, FatigueMultiplier, Decimal),
       (30, MyTeamScore, int32_t), (31, EnemyTeamScore, int32_t),
       (32, MiniAchievementsGained, List<Ref<MiniAchievement>>), (33, GameMode, int32_t), (34, GameModeDefId, String),
       (35, CampaignDefId, String), (36, EventScore, int32_t), (37, FriendsInMatchCount, int32_t))

// The game server's word on how a match ended, with every participant's figures as text in Extra.
RECORD(S, MatchEnd, (0, MatchId, String), (2, Result, MatchResult), (3, Extra, Map<String, String>))

// Battles counted by boat or game mode.
RECORD(S, TaggedBattleStat, (0, TagId, String), (1, BattleCount, int32_t), (2, BattleWinCount, int32_t))

RECORD(TavrinLib::SharedLogic::Modules, BattleResultsModuleState, (0, BattleResults, List<Ref<BattleResult>>),
       (1, GameModeStats, List<Ref<TaggedBattleStat>>), (2, SubmarineBattleStats, List<Ref<TaggedBattleStat>>))
