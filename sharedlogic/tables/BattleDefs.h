// Rows of the tables about battles, bots, campaign, events and leagues. Fields bear the names of the columns.
#pragma once

#include "sharedlogic/tables/TableEnums.h"

// Each entry pairs a column with the C++ type of its cell. The field name is the column name, so
// keep odd spellings: CampaignMissionDef has AddictiveScene where GameModeEventDef has
// AdditiveScene. Rename a field only together with its column. Links between tables are plain id
// strings, such as MissionId or ChestId, and must be looked up by the reader. Definitions refuses
// a second row with the same Id. Tables keyed by another column, such as MinScore, Wave or the
// small-letter id of BotPresetDef, keep the first row in the look-up and all rows in the list.
RECORD(S, BattleRewardDef, (NoKey, Id, String), (NoKey, BaseExpWin, float), (NoKey, BaseExpLose, float),
       (NoKey, BaseMoneyWin, float), (NoKey, BaseMoneyLose, float), (NoKey, PerfKoef, float),
       (NoKey, ModuleKoef, float))

RECORD(S, SurviveModeRewardsDef, (NoKey, MinScore, int32_t), (NoKey, Silver, int32_t), (NoKey, LeaguePoints, int32_t),
       (NoKey, Experience, int32_t))

RECORD(S, SurviveModeWavesDef, (NoKey, Wave, int32_t), (NoKey, BotsCount, int32_t), (NoKey, MinMmTier, int32_t),
       (NoKey, MaxMmTier, int32_t))

RECORD(S, CampaignMissionDef, (NoKey, Id, String), (NoKey, Chapter, String), (NoKey, Title, String),
       (NoKey, Description, String), (NoKey, RequirementFaction, SubmarineFaction), (NoKey, GameMode, RoundType),
       (NoKey, MainScene, String), (NoKey, AddictiveScene, String))

RECORD(S, CampaignMissionsDifficultyDef, (NoKey, Id, String), (NoKey, MissionId, String),
       (NoKey, Difficulty, MissionDifficulty), (NoKey, BonusMultiplierMin, float), (NoKey, BonusMultiplierMax, float),
       (NoKey, RoundTime, int32_t), (NoKey, MissionTime, int32_t), (NoKey, ChestRewardId, String),
       (NoKey, PlayerLvlOverride, int32_t), (NoKey, RequirementTier, int32_t), (NoKey, RequirementMinLevel, int32_t))

RECORD(S, CampaignBotsDef, (NoKey, MissionDifficultyId, String), (NoKey, Team, int32_t), (NoKey, Wave, int32_t),
       (NoKey, BoatLevelMin, int32_t), (NoKey, BoatLevelMax, int32_t), (NoKey, SubmarineId, String),
       (NoKey, Name, String), (NoKey, WaveSpawnProgress, float), (NoKey, IsSpecialShip, bool))

RECORD(S, BotPresetDef, (NoKey, id, String), (NoKey, boat_mm_tier, int32_t), (NoKey, boat_tier, int32_t),
       (NoKey, boat_lvl, int32_t), (NoKey, prem_chance, float), (NoKey, hull_upg, int32_t), (NoKey, spd_upg, int32_t),
       (NoKey, main_upg, int32_t), (NoKey, aux_upg, int32_t), (NoKey, move_behavior, BotMovementType),
       (NoKey, emblem_id, String), (NoKey, module_id, String), (NoKey, torpedo_id, String),
       (NoKey, color_chance, float), (NoKey, decal_chance, float), (NoKey, color_rarity, int32_t),
       (NoKey, decal_rarity, float), (NoKey, minPerWeaponAttackDelay, float), (NoKey, maxPerWeaponAttackDelay, float),
       (NoKey, title_chance, float), (NoKey, title_rarity, float), (NoKey, medal_slot_01_chance, float),
       (NoKey, medal_slot_01_rarity, float), (NoKey, medal_slot_02_chance, float), (NoKey, medal_slot_02_rarity, float),
       (NoKey, medal_slot_03_chance, float), (NoKey, medal_slot_03_rarity, float))

RECORD(S, GameModeEventDef, (NoKey, Id, String), (NoKey, GameMode, RoundType), (NoKey, Difficulty, EventDifficulty),
       (NoKey, RequirementTier, int32_t), (NoKey, MainScene, String), (NoKey, AdditiveScene, String),
       (NoKey, MissionDifficultyId, String), (NoKey, IsActive, bool))

RECORD(S, GameModeEventRewardsDef, (NoKey, Order, int32_t), (NoKey, Id, String), (NoKey, EventId, String),
       (NoKey, ScoreNeeded, int32_t), (NoKey, ChestId, String))

RECORD(S, PeriodicEventScheduleDef, (NoKey, Id, String), (NoKey, EventId, String), (NoKey, DateStartDay, int32_t),
       (NoKey, DateStartMonth, int32_t), (NoKey, DayLength, int32_t))

RECORD(S, LeagueDef, (NoKey, Id, String), (NoKey, Level, int32_t), (NoKey, Name, String), (NoKey, UpCoeff, float),
       (NoKey, DownCoeff, float), (NoKey, BotPointsMin, int64_t), (NoKey, BotPointsMax, int64_t))

RECORD(S, LeagueRewardDef, (NoKey, Id, String), (NoKey, LeagueId, String), (NoKey, Top, int32_t),
       (NoKey, ChestId, String))

RECORD(S, LeagueBotDef, (NoKey, LeagueLvl, int32_t), (NoKey, MedalSlot01Rarity, float),
       (NoKey, MedalSlot02Rarity, float), (NoKey, MedalSlot03Rarity, float), (NoKey, MedalSlot01Chance, float),
       (NoKey, MedalSlot02Chance, float), (NoKey, MedalSlot03Chance, float), (NoKey, TitleRarity, float),
       (NoKey, TitleChance, float))
