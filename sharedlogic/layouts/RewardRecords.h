// Rewards, and the states of the modules that hand them out: boxes, daily rewards, offers, quests, titles, events.
#pragma once

#include "sharedlogic/layouts/Types.h"

// One reward: a row of the design tables, and what stored results and quests keep.
RECORD(TavrinLib::SharedLogic::Modules, ChestsRewardDef, (0, Id, String), (1, Description, String),
       (2, ItemType, String), (3, Amount, int32_t), (4, ItemId, String), (5, UseRarityAndTier, bool),
       (6, Rarity, int32_t), (7, Tier, int32_t), (8, UseMaxPlayerTier, bool), (9, Tag, String),
       (10, RewardSource, String))

RECORD(TavrinLib::SharedLogic::Modules, PremiumPackDef, (0, Id, String), (1, Name, String), (2, Icon, String),
       (3, Duration, int32_t))

RECORD(S, AchievementState, (0, Id, String), (1, UnlockTime, int64_t))

RECORD(TavrinLib::SharedLogic::Modules, AchievementsModuleState, (0, UnlockedAchievements, List<Ref<AchievementState>>),
       (1, EquippedAchievements, List<Ref<AchievementState>>))

RECORD(TavrinLib::SharedLogic::Modules, CampaignState, (1, MissionId, String), (2, AddTimestamp, int64_t),
       (3, IsClamed, bool), (4, PlayedCount, int32_t))

// The limits are what is left to earn today.
RECORD(TavrinLib::SharedLogic::Modules, CampaignGameModeState, (0, PlayedMissions, Made<List<Ref<CampaignState>>>),
       (1, AddTimestampLimitReward, int64_t), (2, MoneyLimitInDay, int32_t), (3, ExpLimitInDay, int32_t))

// How much more or less likely a reward has become, by pool and reward.
RECORD(TavrinLib::SharedLogic::Modules, ChestModuleState, (0, PoolWeightMods, Map<String, Map<String, int32_t>>))

// The last day claimed, without and with premium.
RECORD(TavrinLib::SharedLogic::Modules, DailyRewardState, (0, LastRewardTime, int64_t), (1, RewardStreak, int32_t),
       (2, RewardClaimPrem, int32_t), (3, WeekIndex, int32_t))

RECORD(TavrinLib::SharedLogic::Modules, PeriodicEventsModuleState, (0, LastNotifiedEventId, String),
       (1, LastPlayTimestamp, int64_t), (2, DailyCounter, int32_t))

RECORD(TavrinLib::SharedLogic::Modules, PlayerTitleState, (0, Id, String), (1, Time, int64_t))

RECORD(TavrinLib::SharedLogic::Modules, PlayerTitlesModuleState, (1, Title, Ref<PlayerTitleState>),
       (2, TitleBag, List<Ref<PlayerTitleState>>))

RECORD(TavrinLib::SharedLogic::Modules, PremiumShopModuleState, (0, DeveloperPayload, String),
       (1, PurchasesCount, int32_t))

RECORD(TavrinLib::SharedLogic::Modules, PremiumShopState)

RECORD(S, PromoModuleState)

RECORD(TavrinLib::SharedLogic::Modules, QuestEventsState, (0, WeekIndex, int32_t), (1, CliamReward, bool),
       (2, UnclamedEvent, List<int32_t>))

// One quest of the player.
RECORD(S, QuestState, (0, Id, String), (1, Timestamp, int64_t), (2, CompleteRegistred, bool), (3, RevenueUsed, bool),
       (4, Completed, int32_t), (6, Rewards, Made<List<Ref<ChestsRewardDef>>>), (7, AdditionalQuestParameter, String))

RECORD(S, QuestStats, (0, BuyItem, int32_t), (1, BuyNewShip, int32_t), (2, BuyEmblem, int32_t),
       (3, UpgradeShip, int32_t))

RECORD(S, QuestModuleState, (0, Quests, Made<List<Ref<QuestState>>>), (1, QuestStats, Made<Ref<::S::QuestStats>>),
       (2, QuestRerollCounter, int32_t), (3, LastQuestRerollTimestamp, int64_t),
       (4, LastQuestRevenueX2Timestamp, int64_t))

// LastClaimsByType: when each kind of box was opened last.
RECORD(TavrinLib::SharedLogic::Modules, RouletteModuleState, (0, Keys, int32_t), (1, MegaChestProgress, float),
       (2, LastClaimsByType, List<std::pair<String, int64_t>>))

RECORD(S, RouletteEventsState, (0, UltraBoxEndTimestamp, int64_t), (1, AdsBoxTimestamp, int64_t))

RECORD(TavrinLib::SharedLogic::Modules, SpecialOfferState, (1, OfferId, String), (2, AddTimestamp, int64_t),
       (3, Used, bool), (4, IsView, bool), (5, IsRegular, bool), (6, IsActive, bool), (7, UsedCount, int32_t),
       (8, ViewedCount, int32_t))

RECORD(TavrinLib::SharedLogic::Modules, SpecialOffersModuleState, (0, Offers, Made<List<SpecialOfferState>>),
       (1, UnlockOffersType, Made<List<OfferType>>))

// Points towards each reward, and adverts watched, by event.
RECORD(TavrinLib::SharedLogic::Sources::Modules::GameModes, GameModeEventState,
       (2, ClaimedEventRewards, Made<List<String>>), (3, ScoreTowardsReward, Made<Map<String, int32_t>>),
       (4, LastTimeAdsTimestamp, Made<Map<String, int64_t>>), (5, AdsWatchedInThisDayTimes, Made<Map<String, int32_t>>))
