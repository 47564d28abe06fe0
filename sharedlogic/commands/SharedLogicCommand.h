// Every command that changes the player state, one row each: SharedLogicCommand::BasesModule::SellBoat(baseId,
// serialId) runs BasesModule::SellBoat at once and sends it to the game server. A command that fails ends the game, so
// test first.
//
// Names, order and types of the parameters are those of the module's method. They are part of stored commands: add
// rows, never change one.
#pragma once

#include "sharedlogic/commands/CommandRow.h"
#include "sharedlogic/layouts/BasesRecords.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/layouts/ProfileRecords.h"

// A row's module and method also form the name from which CodeByName takes the id, so renaming
// either can change it. COMMAND_RETURNS names the exact type the processor must put, or
// CommandResult::Put throws. Since a refused command gives zero or null, a 0 from
// GetForceTransferPrice does not prove a price of 0. A result type with a bare comma, such as a
// map of two types, would split the macro's arguments. Rows with COMMAND_RECORD, such as
// RandomModule's Random, have no facade: fill the record and pass it to RunCommand or PackCommand.
COMMAND(AchievementsModule, EquipAchievement, (achievementId, String), (slot, int32_t))
COMMAND(AchievementsModule, UnequipAchievement, (slot, int32_t))

COMMAND_RETURNS(bool, BasesModule, AddMissionToAvailableFromPool, (baseId, String), (misMarksUiCount, int32_t))
COMMAND(BasesModule, AddTestMaterial, (matCount, int32_t))
COMMAND(BasesModule, AttachBoatToBase, (submarine, Ref<S::SubmarineItem>), (subBaseId, String))
COMMAND(BasesModule, BuyNewBase, (newBaseId, String), (priceDef1Id, String), (priceDef2Id, String))
COMMAND(BasesModule, CheckRewardsForNull)
COMMAND(BasesModule, ChooseSubBaseBoat, (baseId, String), (serialId, int32_t))
COMMAND(BasesModule, CleanBoughtBases)
COMMAND(BasesModule, ClearReadyClaimedBoats)
COMMAND_RETURNS(bool, BasesModule, FinishMission, (mInfo, S::MissionInProgressInfo), (currentBI, S::BaseInfo))
COMMAND(BasesModule, ForceTransfer2, (baseId, String), (hardAmount, int32_t))
COMMAND_RETURNS(List<Ref<S::SubmarineItem>>, BasesModule, GetCompletedMIPList, (baseId, String))
COMMAND_RETURNS(int64_t, BasesModule, GetCurrentTimestamp)
COMMAND_RETURNS(int32_t, BasesModule, GetForceTransferPrice, (baseId, String))
COMMAND_RETURNS(S::MissionInfo, BasesModule, GetMissionInfoById, (missionId, String))
COMMAND_RETURNS(Ref<ChestsRewardDef>, BasesModule, GiveBonusReward, (defId, String))
COMMAND(BasesModule, Init)
COMMAND_RETURNS(Ref<ChestsRewardDef>, BasesModule, LoadRewards, (power, int32_t))
COMMAND(BasesModule, RefreshHQState)
COMMAND(BasesModule, RefreshMissionPool, (baseId, String))
COMMAND(BasesModule, RefreshRerollTime)
COMMAND(BasesModule, RemoveNotClaimedBoat, (baseId, String), (serialId, int32_t))
COMMAND(BasesModule, RerollMission, (baseId, String), (mInfoId, String))
COMMAND(BasesModule, ResetState)
COMMAND(BasesModule, SellBoat, (baseId, String), (serialId, int32_t))
COMMAND(BasesModule, StartMission, (mInfo, S::MissionInProgressInfo), (currentBI, S::BaseInfo))
COMMAND(BasesModule, TransferBoat, (submarine, Ref<S::SubmarineItem>), (fromSubBaseId, String), (toSubBaseId, String),
        (buyingToSubbase, bool))
COMMAND(BasesModule, UpdateActiveBoatItem, (item, Ref<S::SubmarineItem>))
COMMAND(BasesModule, UpdateSavedSubmarine)
COMMAND(BasesModule, UpdateVisualSlots, (baseId, String))
COMMAND(BasesModule, UpgradeBase, (baseId, String), (priceDef1Id, String), (priceDef2Id, String))

COMMAND(BattleResultsModule, ClaimReward, (matchId, String))
COMMAND(BattleResultsModule, GiveRewards, (matchId, String))
COMMAND(BattleResultsModule, MatchEnd, (matchEnd, Ref<S::MatchEnd>))
COMMAND(BattleResultsModule, RegisterResult, (battleResult, Ref<S::BattleResult>))

COMMAND(BlueprintModule, AddSubmarineBlueprints, (blueprintType, S::SubmarineBlueprintType), (tier, int32_t),
        (amount, int32_t), (source, String), (itemId, String))
COMMAND(BlueprintModule, AddSubmarineEngineBlueprints, (tier, int32_t), (amount, int32_t), (source, String),
        (itemId, String))
COMMAND(BlueprintModule, AddSubmarineHullBlueprints, (tier, int32_t), (amount, int32_t), (source, String),
        (itemId, String))
COMMAND(BlueprintModule, AddSubmarineMainWeaponBlueprints, (tier, int32_t), (amount, int32_t), (source, String),
        (itemId, String))
COMMAND(BlueprintModule, AddRuzivevedOecondWeaponBlueprints, (tier, int32_t), (amount, int32_t), (source, String),
        (itemId, String))

COMMAND_RETURNS(Ref<S::PirateBoxResult>, CampaignGameModeModule, ClaimMissionReward, (missionId, String),
                (eventType, String))
COMMAND(CampaignGameModeModule, UpdateMissons)

COMMAND_RETURNS(Ref<ChestsRewardDef>, ChestModule, GiveByRewardId, (rewardId, String))
COMMAND_RETURNS(List<Ref<ChestsRewardDef>>, ChestModule, GiveChestById, (chestId, String))
COMMAND_RETURNS(List<Ref<ChestsRewardDef>>, ChestModule, GiveChestByRarity, (chestRarity, int32_t))

COMMAND(ConsumableModule, AddModule, (moduleId, String), (amount, int32_t))
COMMAND(ConsumableModule, ChangeModule, (ruzivevedOerialId, int32_t), (unequipModuleId, String),
        (equipModuleId, String), (slotIndex, int32_t))
COMMAND(ConsumableModule, ConsumeModule, (ruzivevedOerialId, int32_t), (moduleId, String))
COMMAND(ConsumableModule, EquipModule, (ruzivevedOerialId, int32_t), (moduleId, String), (slotIndex, int32_t))
COMMAND(ConsumableModule, Refill, (ruzivevedOerialId, int32_t))
COMMAND(ConsumableModule, SpendEmblems)
COMMAND_RETURNS(int32_t, ConsumableModule, UnequipModule, (ruzivevedOerialId, int32_t), (moduleId, String),
                (slotIndex, int32_t))

COMMAND(CustomizationModule, AddColor, (colorId, String), (amount, int32_t))
COMMAND(CustomizationModule, AddDecal, (decalId, String))
COMMAND(CustomizationModule, AddDecalLocker, (decalId, String))
COMMAND_RETURNS(EquippedCustomization, CustomizationModule, AddDefaultInfoItem, (boatId, String))
COMMAND(CustomizationModule, BuyColorForReal, (colorId, String), (colorAmount, int32_t), (hardPrice, int32_t))
COMMAND(CustomizationModule, EquipColor, (colorId, String), (requiredColor, int32_t), (requiredSoft, int32_t))
COMMAND(CustomizationModule, EquipDecals, (decalId, String), (requiredSoft, int32_t), (faction, String),
        (country, String), (boatType, String), (specialization, String), (restrId, String))
COMMAND(CustomizationModule, MigrateCustomization)
COMMAND(CustomizationModule, RemoveColor, (boatID, String))
COMMAND(CustomizationModule, RemoveDecal, (boatID, String))
COMMAND(CustomizationModule, RemoveDecalFromAvailableList, (decalId, String))

COMMAND_RETURNS(Ref<ChestsRewardDef>, DailyRewardModule, ClaimRewards, (withBonus, bool))
COMMAND_RETURNS(int32_t, DailyRewardModule, Refresh)
COMMAND(DailyRewardModule, ResetRewards)

COMMAND_RETURNS(List<Ref<ChestsRewardDef>>, DailyRewardsConcreteModule, ClaimAllRewards, (withBonus, bool))
COMMAND(DailyRewardsConcreteModule, SetClaimTime, (day, int32_t))
COMMAND(DailyRewardsConcreteModule, SetDay, (day, int32_t), (premDay, int32_t))

COMMAND(EnergyModule, AddEnergyState, (energyState, Ref<S::EnergyState>))
COMMAND(EnergyModule, BuyFullEnergy, (energyType, S::EnergyType), (time, int64_t))
COMMAND_RETURNS(Ref<S::EnergyState>, EnergyModule, GetEnergyState, (energyType, S::EnergyType))
COMMAND_RETURNS(Ref<S::PriceDef>, EnergyModule, GetRestorePrice, (energyType, S::EnergyType))
COMMAND(EnergyModule, SetFullEnergy, (energyType, S::EnergyType), (time, int64_t))
COMMAND(EnergyModule, Spend, (energyType, S::EnergyType), (amount, int32_t))

COMMAND(ExperienceModule, AddExperience, (delta, int32_t))
COMMAND(ExperienceModule, LevelClaimed, (level, int32_t))
COMMAND(ExperienceModule, SetLevel, (level, int32_t))

COMMAND(FirstUserExperienceModule, ShowHints)
COMMAND(FirstUserExperienceModule, UnshowHints)

COMMAND(FriendsModule, GiftClaimed)
COMMAND(FriendsModule, NoteGift, (id, int64_t))
COMMAND(FriendsModule, RemoveInvitable, (id, uint32_t))
COMMAND(FriendsModule, SetInvitableFromBattle, (ids, List<uint32_t>))
COMMAND(FriendsModule, Update)

COMMAND(GameModeEventModule, AddScore, (eventId, String), (ammount, int32_t), (source, String), (itemId, String))
COMMAND_RETURNS(Ref<S::PirateBoxResult>, GameModeEventModule, ClaimEventReward, (eventId, String), (eventType, String))
COMMAND(GameModeEventModule, UpdateCooldownTimestamp, (eventId, String), (cooldownTimeTicks, int64_t))
COMMAND(GameModeEventModule, UpdateThisDayShowTimes, (eventId, String), (times, int32_t))

COMMAND_RETURNS(Ref<S::PirateBoxResult>, LeaguesModule, ClaimRewards, (seasonEndInfo, Ref<S::SeasonEndInfo>))
COMMAND(LeaguesModule, ScoreSL, (score, int64_t))

COMMAND(LockerModule, OnLockerShown, (lockerId, String))
COMMAND(LockerModule, OnRuzivevedOhown, (submarineId, String))
COMMAND(LockerModule, UnlockByPremium, (premiumId, String))

COMMAND_RETURNS(bool, MessageInboxModule, ClaimChestReward, (serialId, int64_t), (chestRewardId, String))
COMMAND_RETURNS(bool, MessageInboxModule, ClaimCustomReward, (serialId, int64_t), (id, String), (amount, int32_t))
COMMAND(MessageInboxModule, DeleteAllMessages)
COMMAND_RETURNS(int64_t, MessageInboxModule, GetEarliestMessage)
COMMAND(MessageInboxModule, MarkAsRead, (serialIds, List<int64_t>))
COMMAND(MessageInboxModule, ReplaceMessages, (serialIds, List<int64_t>))
COMMAND(MessageInboxModule, SetWelcomeLetter, (serialId, int64_t))

COMMAND(MigrationModule, OnUserLogin)

COMMAND(MoneyModule, BuyMoneyPacket, (packetId, String))

COMMAND(MyTestModuleLogic, AddByDefinition, (id, String))
COMMAND(MyTestModuleLogic, AnotherTestCommand)
COMMAND(MyTestModuleLogic, IncrementMoney)

COMMAND(PeriodicEventsModule, BuyResetEventDailyCount, (currencyType, S::MoneyType), (amount, int32_t))
COMMAND(PeriodicEventsModule, SetEventDailyCounter, (count, int32_t))
COMMAND(PeriodicEventsModule, SetEventIdNotified, (eventId, String))
COMMAND(PeriodicEventsModule, SetLastEventPlayTimestamp, (ticks, int64_t))

COMMAND(PerksModule, ChoosePerk, (serialId, int32_t), (perk, String))
COMMAND(PerksModule, LevelUp, (item, Ref<S::SubmarineItem>), (level, int32_t))

COMMAND(PlayerIdentity, EquipAvatar, (avatarId, String))
COMMAND(PlayerIdentity, GenerateSecret)
COMMAND(PlayerIdentity, ResetUserSocialName, (name, String))
COMMAND(PlayerIdentity, SetFirstLoginTime)
COMMAND(PlayerIdentity, SetLoadedLevel, (loaded, int32_t))
COMMAND(PlayerIdentity, SetPlayerName, (name, String))
COMMAND(PlayerIdentity, SetSocialNetworkNameSL, (name, String))
COMMAND(PlayerIdentity, SetTimeZone, (timezone, int32_t))

COMMAND(PlayerTitlesModule, RemoveCurrentTitle)
COMMAND(PlayerTitlesModule, SetTitle, (id, String))

COMMAND_RECORD(void, PremiumModule, BuyPremiumPackage, (packageId, String))

COMMAND(PremiumShopModule, ClaimItem, (skuId, String), (receipt, Ref<S::EnginePurchaseReceipt>))
COMMAND(PremiumShopModule, SetDeveloperPayload, (developerPayload, String))

COMMAND(PromoModule, UsePromo, (promocode, String), (function, String), (parameter, String))

COMMAND(QuestEventsModule, UpdateEvent)

COMMAND(QuestModule, CleanAbsentQuests)
COMMAND(QuestModule, GiveQuestRevenue, (questId, String), (doubleRevenue, bool))
COMMAND(QuestModule, IncrementQuestById, (questId, String), (delta, int32_t))
COMMAND(QuestModule, IncrementQuestByTypeSL, (questType, String), (increment, int32_t))
COMMAND(QuestModule, QuestWatchAds, (id, String))
COMMAND(QuestModule, RemoveQuest, (questId, String))
COMMAND(QuestModule, RerollQuest, (questId, String))
COMMAND(QuestModule, SetAdsRevenueX2TimeStamp)

COMMAND_RECORD(Decimal, RandomModule, Random)

COMMAND_RECORD(void, RankModule, GiveRank, (id, String))

COMMAND(RateGameModule, NeverRateGame)
COMMAND(RateGameModule, RateGameLater, (totalMatches, int32_t))

COMMAND(RouletteEventsModule, SetAdsTimeStamp)
COMMAND(RouletteEventsModule, StartSeason)

COMMAND_RETURNS(int32_t, RouletteModule, AddKeys, (amount, int32_t), (source, String), (itemId, String))
COMMAND_RETURNS(Ref<S::PirateBoxResult>, RouletteModule, OpenBox, (boxId, String), (free, bool))
COMMAND_RETURNS(Ref<S::PirateBoxResult>, RouletteModule, OpenBoxTyped, (boxId, String), (type, String))

COMMAND(RuzivevedoDailyRewardsModule, AddCurrentTime, (hours, int32_t), (minutes, int32_t))
COMMAND_RETURNS(List<Ref<ChestsRewardDef>>, RuzivevedoDailyRewardsModule, ClaimAllAvailableRewards)
COMMAND(RuzivevedoDailyRewardsModule, RefreshTime)
COMMAND(RuzivevedoDailyRewardsModule, SetClaimTime, (day, int32_t))
COMMAND(RuzivevedoDailyRewardsModule, SetDay, (day, int32_t), (premDay, int32_t))

COMMAND(RuzivevedoModule, AddFatigue)
COMMAND(RuzivevedoModule, BuyAndEquipSubmarine, (submarineDefId, String), (slotIndex, int32_t))
COMMAND(RuzivevedoModule, BuyNextSlot)
COMMAND_RETURNS(bool, RuzivevedoModule, BuyPaidRespawn)
COMMAND_RETURNS(int32_t, RuzivevedoModule, BuySubmarine, (submarineDefId, String))
COMMAND_RETURNS(Ref<ChestsRewardDef>, RuzivevedoModule, ClaimSubmarineDailyBonus, (serialId, int32_t))
COMMAND(RuzivevedoModule, CleanDuplicateStorageBoats)
COMMAND(RuzivevedoModule, EquipColor, (slotId, int32_t), (colorId, String))
COMMAND(RuzivevedoModule, EquipDecal, (slotId, int32_t), (decalId, String))
COMMAND(RuzivevedoModule, EquipDefaultCust, (slotId, int32_t))
COMMAND(RuzivevedoModule, EquipSubmarine, (serialId, int32_t), (slotIndex, int32_t))
COMMAND(RuzivevedoModule, ForceTransfer, (serialId, int32_t))
COMMAND(RuzivevedoModule, LoadSavedSubmarine)
COMMAND(RuzivevedoModule, NextSubmarine)
COMMAND(RuzivevedoModule, PrevSubmarine)
COMMAND(RuzivevedoModule, RecalcFatigue, (slotIndex, int32_t))
COMMAND(RuzivevedoModule, RemoveSlot, (slot, int32_t))
COMMAND(RuzivevedoModule, ResetFatigue, (slotIndex, int32_t), (isFree, bool))
COMMAND(RuzivevedoModule, SaleSubmarine, (serialId, int32_t))
COMMAND(RuzivevedoModule, SaveActiveBoat)
COMMAND(RuzivevedoModule, SetActiveSubmarine, (serialId, int32_t))
COMMAND(RuzivevedoModule, SetAdsTimeStamp)
COMMAND(RuzivevedoModule, TransferSubmarineFromHQ, (serialId, int32_t))
COMMAND(RuzivevedoModule, TransferSubmarineToHQ, (subItem, Ref<S::SubmarineItem>))
COMMAND(RuzivevedoModule, UpdateVisual)

COMMAND(RuzivevedOpecialOffersModule, AddLagueOffer)
COMMAND(RuzivevedOpecialOffersModule, UnlockOfferType, (type, String))
COMMAND(RuzivevedOpecialOffersModule, UpdateOffers)

COMMAND_RETURNS(int32_t, StorageModule, RemoveItem, (serialId, int32_t))

COMMAND_RETURNS(List<Ref<ChestsRewardDef>>, SubmarinePremiumShopModule, BuyPremiumItemForHard, (premiumItemId, String))

COMMAND(SubmarineQuestEvents, EventRewardClaimed)

COMMAND_RETURNS(Ref<S::PirateBoxResult>, SubmarineRouletteModule, OpenBoxQuest, (boxId, String))

COMMAND(SubmarineUpgradesModule, TryRefundBlueprints, (costType, S::MoneyType), (costAmount, int32_t),
        (bpType, S::SubmarineBlueprintType), (submarineTier, int32_t), (blueprintsAmount, int32_t))
COMMAND(SubmarineUpgradesModule, TryUpgrade, (submarineUpgradeType, S::SubmarineBlueprintType), (slotIndex, int32_t),
        (blueprintsCount, int32_t))
COMMAND(SubmarineUpgradesModule, TryUpgradeEngine, (slotIndex, int32_t), (blueprintsCount, int32_t))
COMMAND(SubmarineUpgradesModule, TryUpgradeHull, (slotIndex, int32_t), (blueprintsCount, int32_t))
COMMAND(SubmarineUpgradesModule, TryUpgradeMainWeapon, (slotIndex, int32_t), (blueprintsCount, int32_t))
COMMAND(SubmarineUpgradesModule, TryUpgradeSecondWeapon, (slotIndex, int32_t), (blueprintsCount, int32_t))

COMMAND(TutorialModule, CompleteTutorialByIdSL, (tutorialType, String))
COMMAND(TutorialModule, GivePlayerTutorialMaterial)
COMMAND(TutorialModule, ResetTutorialByIdSL, (tutorialType, String))
COMMAND(TutorialModule, SetChapter, (chapterId, int32_t))
COMMAND(TutorialModule, SetFirstBattleFinished)
COMMAND(TutorialModule, SetFirstTransferBoat, (value, bool))
COMMAND(TutorialModule, SetIsFirstAfterBattleTutorial, (value, bool))
COMMAND(TutorialModule, SetNeedBasesTutorial, (value, bool))
COMMAND(TutorialModule, SetStep, (stepId, int32_t))

COMMAND(VelkarisStateLogic, SetState, (newState, Ref<S::LegacyUserProfile>))
