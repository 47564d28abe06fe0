// Rows of the reward, box, quest and shop tables. Fields bear the names of the columns.
#pragma once

#include "sharedlogic/tables/TableEnums.h"

// Declares the rows for chests, boxes, quests, offers, shop items, notifications and missions.
// Rewards are linked in steps by text: ChestDef and PirateBoxDef hold a PoolListId,
// ChestsRewardPoolListDef pairs a Tag with a RewardPoolId, and ChestsRewardPoolDef pairs a Tag
// with a RewardId and its weight. QuestRequiriementDef has no id and is tied to a QuestType text.
// Field names are column names, so spellings such as RequiriedGameMode must match the tables and
// cannot be changed here alone. OfferType and QuestEventType are written with their full scope
// because the fields have the same names as the types.
RECORD(S, ChestsRewardPoolDef, (NoKey, Tag, String), (NoKey, RewardId, String), (NoKey, RewardWeight, int32_t),
       (NoKey, RewardWeightIncrement, int32_t))

RECORD(S, ChestsRewardPoolListDef, (NoKey, Tag, String), (NoKey, RewardPoolId, String))

RECORD(S, ChestRewardModifierDef, (NoKey, playerLevel, int32_t), (NoKey, softMult, float), (NoKey, hardMult, float),
       (NoKey, keysMult, float), (NoKey, moduleTierMin, int32_t), (NoKey, moduleTierMax, int32_t),
       (NoKey, torpTierMin, int32_t), (NoKey, torpTierMax, int32_t), (NoKey, emblemTierMin, int32_t),
       (NoKey, emblemTierMax, int32_t), (NoKey, maxTierChance, float))

RECORD(S, ChestDef, (NoKey, Id, String), (NoKey, Tag, String), (NoKey, Name, String), (NoKey, PoolListId, String),
       (NoKey, ChestRandomWeight, int32_t), (NoKey, ChestRarity, int32_t), (NoKey, OpenTimeSeconds, int32_t),
       (NoKey, Level, int32_t), (NoKey, ImmediatelyOpenCost, int32_t))

RECORD(S, PirateBoxChestDef, (NoKey, Id, String), (NoKey, Name, String), (NoKey, Rarity, int32_t),
       (NoKey, ForFree, bool), (NoKey, ProgressNormalized, float), (NoKey, CostKeys, int32_t),
       (NoKey, BonusSoftMin, int32_t), (NoKey, BonusSoftMax, int32_t), (NoKey, DescriptionKey, String),
       (NoKey, PirateBoxId, String))

RECORD(S, PirateBoxDef, (NoKey, Id, String), (NoKey, Name, String), (NoKey, PoolListId, String),
       (NoKey, Rarity, int32_t), (NoKey, LockerId, String), (NoKey, BaitChance, float), (NoKey, BaitRarity, int32_t),
       (NoKey, BaitShipChance, float), (NoKey, IsSpecialBox, bool), (NoKey, BonusSoftMin, int32_t),
       (NoKey, BonusSoftMax, int32_t), (NoKey, Icon, String))

RECORD(S, QuestDef, (NoKey, Id, String), (NoKey, RevenueId, String), (NoKey, Amount, int32_t),
       (NoKey, QuestType, String), (NoKey, QuestClass, String), (NoKey, AddToDefaultState, bool),
       (NoKey, CooldownTime, int32_t), (NoKey, MinLevel, int32_t), (NoKey, MaxLevel, int32_t),
       (NoKey, NextLevelQuestId, String), (NoKey, KeepInState, bool), (NoKey, AlwaysVisible, bool),
       (NoKey, CanBeGivenByRandom, bool), (NoKey, Name, String), (NoKey, Description, String), (NoKey, Icon, String),
       (NoKey, AmountOffset, int32_t), (NoKey, AchievementLevel, int32_t), (NoKey, IsTutorial, bool),
       (NoKey, QuestGroupIndex, int32_t))

RECORD(S, QuestRequiriementDef, (NoKey, QuestType, String), (NoKey, RequiredFaction, SubmarineFaction),
       (NoKey, RequiredBoatType, SubmarineType), (NoKey, RequiriedGameMode, DefGameMode))

RECORD(S, QuestEventDef, (NoKey, Id, String), (NoKey, QuestEventType, ::S::QuestEventType),
       (NoKey, EventIndex, int32_t), (NoKey, ChestId, String), (NoKey, DurationSeconds, int32_t), (NoKey, Name, String),
       (NoKey, Icon, String), (NoKey, Description, String))

RECORD(S, DailyRewardsDef, (NoKey, Id, String), (NoKey, RewardId, String), (NoKey, Icon, String),
       (NoKey, Color, String), (NoKey, MonthIndex, int32_t), (NoKey, PremiumRewardId, String),
       (NoKey, WeekIndex, int32_t))

RECORD(S, AchievementDef, (NoKey, Id, String), (NoKey, Sprite, String), (NoKey, Rarity, float),
       (NoKey, LockedInvisible, bool), (NoKey, LockerTagId, String))

RECORD(S, PlayerTitleDef, (NoKey, Id, String), (NoKey, Sprite, String), (NoKey, Rarity, float),
       (NoKey, LockedInvisible, bool), (NoKey, IsDefault, bool), (NoKey, LockerTagId, String))

RECORD(S, OfferDef, (NoKey, Id, String), (NoKey, OfferType, ::TavrinLib::SharedLogic::Modules::OfferType),
       (NoKey, Name, String), (NoKey, Icon, String), (NoKey, DurationSeconds, int32_t), (NoKey, PremiumItemId, String),
       (NoKey, Discount, int32_t), (NoKey, UnlockTier, int32_t), (NoKey, UnlockLevel, int32_t),
       (NoKey, IsMultyUse, bool))

RECORD(S, PremiumShopItemDef, (NoKey, Id, String), (NoKey, TabId, String), (NoKey, Name, String),
       (NoKey, Description, String), (NoKey, SkuId, String), (NoKey, Icon, String), (NoKey, ClaimGroupId, String),
       (NoKey, Discount, int32_t))

RECORD(S, PremiumShopClaimDef, (NoKey, Tag, String), (NoKey, ChestRewardId, String))

RECORD(S, SubmarinePremiumPackDef, (NoKey, SkuId, String), (NoKey, ChestRewardId, String))

RECORD(S, PushNotificationDef, (NoKey, Id, String), (NoKey, Priority, int32_t), (NoKey, Caption, String),
       (NoKey, Description, String), (NoKey, IsExclusive, bool))

RECORD(S, BaseMissionDef, (NoKey, Id, String), (NoKey, Duration, int32_t), (NoKey, Power, int32_t))

RECORD(S, MyTestModuleDef, (NoKey, Id, String), (NoKey, Amount, int32_t))
