// The settings module: every game constant of the page "Settings" under its own name, with the value that holds while
// the row is missing. Battle, screens and other modules read their constants here, on the device and on the game
// server.
#pragma once

#include "sharedlogic/modules/SettingsModuleBase.h"

// Each getter asks GetValue for a constant by the text of its key, and the fallback beside it also
// fixes the type: 0 reads a whole number, 0.f a float, TimeSpan() a time span. The key, not the
// C++ name, ties a getter to its row, so a method may be renamed freely while its key must stay as
// the table spells it.
class VeridirozOzovodedAvizuz : public SettingsModuleBase {
public:
    // Falls back to 0, as the next four getters do to their own zero, so these five give no usable
    // amount until the table supplies one.
    int32_t MaxHangarSlots() const { return GetValue("MaxHangarSlots", 0, true); }
    int32_t MaxFatigueLevel() const { return GetValue("MaxFatigueLevel", 0, true); }
    TimeSpan FatigueLvlDownTime() const { return GetValue("FatigueLvlDownTime", TimeSpan(), true); }
    float HardToSoftMoney() const { return GetValue("HardToSoftMoney", 0.f, true); }
    float KeysToSoftMoney() const { return GetValue("KeysToSoftMoney", 0.f, true); }
    int32_t TorpedoSlotsCount() const { return GetValue("TorpedoSlotsCount", 2); }
    int32_t EmblemSlotsCount() const { return GetValue("EmblemSlotsCount", 1); }
    int32_t EmblemSlotLimit() const { return GetValue("EmblemSlotLimit", 1); }
    int32_t ConsumableMaxSlots() const { return GetValue("ConsumableMaxSlots", 1); }
    // A bare count of days, and the next getter one of hours, unlike FatigueLvlDownTime, which is
    // already a TimeSpan. The caller has to convert with the right unit.
    int32_t PirateBoxSeasonPeriodDays() const { return GetValue("PirateBoxSeasonPeriodDays", 7); }
    int32_t BoxAdsCooldownHours() const { return GetValue("BoxAdsCooldownHours", 4); }
    // The fallback is the integer 2, so the value is read as a whole number and only then cast: 2
    // becomes 2.0f. The next two getters work the same way.
    float PremiumExpKoef() const { return static_cast<float>(GetValue("PremiumExpKoef", 2)); }
    float PremiumMoneyKoef() const { return static_cast<float>(GetValue("PremiumMoneyKoef", 2)); }
    float PremiumLeagueKoef() const { return static_cast<float>(GetValue("PremiumLeagueKoef", 2)); }
    int32_t PremiumDailyKoef() const { return GetValue("PremiumDailyKoef", 2); }
    float InvulnerabilityTime() const { return GetValue("InvulnerabilityTime", 10.f); }
    // The method starts with a small letter but the key with a capital one; the lookup goes by the
    // key.
    float botAimingMinDistanceScatter() const { return GetValue("BotAimingMinDistanceScatter", 0.f); }
    float botAimingMaxDistanceScatter() const { return GetValue("BotAimingMaxDistanceScatter", 1000.f); }
    int32_t SubmarineDailyBonusAmount() const { return GetValue("SubmarineDailyBonusAmount", 1); }
    float AfkWarningTime() const { return GetValue("AfkWarningTime", 45.f); }
    // With the fallbacks the kick comes 60 - 45 = 15 after the warning. Nothing here enforces that
    // order once the table sets both values.
    float AfkKickTime() const { return GetValue("AfkKickTime", 60.f); }
    float BattleResultAssistsKoeff() const { return GetValue("BattleResultAssistsKoeff", 0.35f); }
    int32_t ChatMessageCount() const { return GetValue("ChatMessageCount", 20); }
    // The fallback is the largest int32_t, which amounts to no cap. Compare against it rather than
    // adding to it, since even adding 1 would overflow.
    int32_t StorageCapByType() const { return GetValue("StorageCapByType", 2147483647); }
    int32_t AchievementsEquipLimit() const { return GetValue("AchievementsEquipLimit", 3); }
    int32_t InitialSoftMoney() const { return GetValue("InitialSoftMoney", 2000); }
    int32_t MoneyCampaignLimitInDay() const { return GetValue("MoneyCampaignLimitInDay", 5000); }
    int32_t ExpCampaignLimitInDay() const { return GetValue("ExpCampaignLimitInDay", 5000); }
    float LowerKoeffCompanyReward() const { return GetValue("LowerKoeffCompanyReward", 0.1f); }
    float BoostKoeffCompanyReward() const { return GetValue("BoostKoeffCompanyReward", 0.1f); }
    // The literal is wrapped in String so that the fallback has the type the getter returns.
    String FriendGiftChestId() const { return GetValue("FriendGiftChestId", String("friend_chest_1")); }
    // The key is spelled exactly like this; correcting it here alone would miss the row and return
    // 30.
    int32_t MaxLimitFrendsList() const { return GetValue("MaxLimitFrendsList", 30); }
    int32_t MoneyFriendsLimitInDay() const { return GetValue("MoneyFriendsLimitInDay", 5000); }
    int32_t ExpFriendsLimitInDay() const { return GetValue("ExpFriendsLimitInDay", 5000); }
    int32_t TrophiesFriendsLimitInDay() const { return GetValue("TrophiesFriendsLimitInDay", 5000); }
    float PerFriendRewardBonus() const { return GetValue("PerFriendRewardBonus", 0.1f); }
    int32_t MoneyFriendsIncreasePerGift() const { return GetValue("MoneyFriendsIncreasePerGift", 200); }
    int32_t ExpFriendsIncreasePerGift() const { return GetValue("ExpFriendsIncreasePerGift", 200); }
    int32_t TrophiesFriendsIncreasePerGift() const { return GetValue("TrophiesFriendsIncreasePerGift", 200); }
    int32_t InvitableFromBattleListSize() const { return GetValue("InvitableFromBattleListSize", 10); }
    int32_t MainEventPointForWin() const { return GetValue("MainEventPointForWin", 25); }
    int32_t OtherEventPointForWin() const { return GetValue("OtherEventPointForWin", 20); }
    int32_t TransferFirstPriceInGame() const { return GetValue("TransferFirstPriceInGame", 10); }
};
