// The strategic map: a headquarters that stands for the hangar, and further bases, each with boats and timed missions.
// Boats travel between them; a transfer takes time, which hard currency can skip.
//
// Bases and missions are value records whose lists are shared: a boat added to the list of a copy is added to the
// stored base, but a changed number reaches the state only when the record is written back. The source is in three
// files: bases themselves, missions, and transfers.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/BasesRecords.h"
#include "sharedlogic/tables/BattleDefs.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/FleetDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

class MoneyModule;
class RandomModule;
class RuzivevedoModule;
class SubmarineChestModule;
class VeridirozOzovodedAvizuz;

class BasesModule : public SharedLogicModule<BasesState> {
public:
    static constexpr const char* Headquarters = "HQ";

    // How an icon, a text key and an amount show a mission's bonus. Icon and key may be null.
    struct BonusRewardParams {
        String icon;
        String nameKey;
        int32_t amount = 0;
    };

    // --- Kept for the screens; neither stored nor touched by commands
    String CurrentBaseId = "";
    std::function<void()> HardBasesFlowBreakAct = [] {};
    std::function<void(bool)> InSubbaseScreen = [](bool) {};
    std::function<void()> ToMissionBtnPress = [] {};
    std::function<void()> BonusBoatAct = [] {};
    std::function<void(bool)> InBasesFlow = [](bool) {};
    std::function<void()> RefreshMissionList = [] {};

    // --- Bases. A base that does not exist reads as an empty record.
    BaseInfo FindBaseInfoById(const String& baseId) const;
    BaseInfo GetBaseInfoById(const String& baseId) const { return FindBaseInfoById(baseId); }
    bool UpdateBaseInfo(const BaseInfo& baseInfo);
    List<BaseInfo> GetAvailableBasesList() const { return Clone(Bases()); }
    List<Ref<SubmarineItem>> GetAvailableBoatsIds(const String& baseId) const {
        return Clone(FindBaseInfoById(baseId).AvailableBoatsList);
    }
    List<MissionInfo> GetActiveMissionList(const String& baseId) const;
    List<MissionInfo> GetMissionPoolById(const String& baseId) const {
        return Clone(FindBaseInfoById(baseId).MissionDailyPool);
    }
    List<String> GetMissionMarks(const String& baseId) const { return Clone(FindBaseInfoById(baseId).MissionMarkIds); }
    int32_t GetMaterialsAmount() const;
    bool IsMaterialsEnough(int32_t price) const { return GetMaterialsAmount() >= price; }
    int32_t GetRerollCount() const { return State->RerollCurrentTimes; }
    int64_t GetRerollTime() const { return State->RerollTimestamp; }
    int32_t GetBaseMissionCapacity(const String&) const { return 2; }
    Ref<PriceDef> GetPriceDefById(const String& id) const { return _pricesDefsDict->At(id); }
    struct Price {
        Ref<PriceDef> soft, materials; // none where there is nothing more to buy
    };
    Price PriceOfNextBase() const;
    Price PriceOfUpgrade(int32_t toLevel) const; // of any base; it rises with their number
    Ref<ChestsRewardDef> GetDefaultReward() const;
    bool IsThereAnyEmptySlot(const String& baseId) const;
    bool CheckFreeSlots(const String& baseId) const;

    void Init();
    void SettleTimes(); // at every login: ends missions and journeys that a wrong clock has sent far ahead
    void CheckRewardsForNull();
    void RefreshHQState();
    void BuyNewBase(String newBaseId, String priceDef1Id, String priceDef2Id);
    void UpgradeBase(String baseId, String priceDef1Id, String priceDef2Id);
    void ResetState() { State->AvailableBasesInfoList = nullptr; }
    void CleanBoughtBases() { ResetState(); }
    void AddTestMaterial(int32_t matCount);
    int64_t GetCurrentTimestamp() { return CommandTimestamp().Ticks(); }

    // --- Missions
    // Power of boats, with the modules that they carry, or as if every slot held the best.
    int32_t CalculatePower(const List<Ref<SubmarineItem>>& boats, bool consideringEqModules,
                           bool maximumModulesBoost) const;
    int32_t CalculatePower(const Ref<SubmarineItem>& submarine, bool consideringEqModules,
                           bool maximumModulesBoost) const {
        return CalculatePower(List<Ref<SubmarineItem>>{submarine}, consideringEqModules, maximumModulesBoost);
    }
    int32_t CalculateBasePower(const String& baseId, bool consideringEqModules, bool maximumModulesBoost) const;
    bool IsActiveMissionsEnough(const String& baseId) const; // offers two
    Ref<BaseMissionDef> GetMissionDefById(const String& missionId) const;
    std::pair<int32_t, int32_t>
    CalculateMissionReward(const MissionInProgressInfo& mInfo) const;      // soft currency, materials
    int32_t GetBonusRewardPoss(int32_t power, int32_t missionPower) const; // per cent
    BonusRewardParams GetBonusRewardParams(const Ref<ChestsRewardDef>& chestsRewardDef) const;
    List<MissionInProgressInfo> GetAllMips() const;
    List<Ref<SubmarineItem>> GetBoatsOnMIPList(const String& baseId) const { return BoatsOnMissions(baseId, false); }
    MissionInProgressInfo GetMIPById(const String& baseId, const String& mipId) const;
    bool MissionCompleted(const MissionInProgressInfo& mipInfo) const {
        return mipInfo.FinishTimestamp < CommandTimestamp().Ticks();
    }

    void RefreshMissionPool(String baseId);
    bool AddMissionToAvailableFromPool(String baseId, int32_t misMarksUiCount);
    void RerollMission(String baseId, String mInfoId);
    void RefreshRerollTime() { State->RerollCurrentTimes = 0; }
    Ref<ChestsRewardDef> LoadRewards(int32_t power);
    MissionInfo GetMissionInfoById(String missionId);
    void StartMission(MissionInProgressInfo mInfo, BaseInfo currentBI);
    bool FinishMission(MissionInProgressInfo mInfo, BaseInfo currentBI);     // whether the bonus was won, and granted
    const Ref<ChestsRewardDef>& LatestBonus() const { return _latestBonus; } // of the mission that was finished last
    // Once a command of its own granted the bonus. It may still wait in a stored log, behind its mission.
    Ref<ChestsRewardDef> GiveBonusReward(String) { return nullptr; }
    List<Ref<SubmarineItem>> GetCompletedMIPList(String baseId) { return BoatsOnMissions(baseId, true); }

    // --- Transfers
    int32_t TransferMinutes(const String& fromBaseId, const String& toBaseId) const;
    int32_t GetClosestTransferSerial(const String& baseId, int64_t currentTime) const;
    List<Ref<SubmarineItem>> GetNotClaimedBoats_All() const;
    List<std::pair<String, Ref<SubmarineItem>>> GetNotClaimedBoats_Ready() const;

    void TransferBoat(Ref<SubmarineItem> submarine, String fromSubBaseId, String toSubBaseId, bool buyingToSubbase);
    int32_t GetForceTransferPrice(String baseId);
    void ForceTransfer2(String baseId, int32_t hardAmount);
    void ChooseSubBaseBoat(String baseId, int32_t serialId);
    void SellBoat(String baseId, int32_t serialId);
    void UpdateVisualSlots(String baseId);
    void ClearReadyClaimedBoats();
    void RenumberArrival(int32_t before, int32_t after); // a boat for the headquarters gets a new serial id
    void RemoveNotClaimedBoat(String baseId, int32_t serialId);
    void AttachBoatToBase(Ref<SubmarineItem> submarine, String subBaseId);
    void UpdateSavedSubmarine();
    void UpdateActiveBoatItem(Ref<SubmarineItem> item);

private:
    struct PoolDraw; // what one refresh of a pool has drawn so far
    static constexpr TimeSpan RerollPause{22, 0, 0}, LongestMissionPause{0, 2, 0};

    const List<BaseInfo>& Bases() const; // an empty list before Init
    BaseInfo* FindBase(const String& baseId) const;
    static BaseInfo NewBase(const String& id);
    bool CanPay(const Ref<PriceDef>& first, const Ref<PriceDef>& second) const;
    Price PriceNamed(const String& soft, const String& materials) const;
    int32_t SlotsAtLevel(int32_t level) const;
    void FillSlots(const BaseInfo& base) const;
    static void PutIntoFreeSlot(const BaseInfo& base, const Ref<SubmarineItem>& boat);

    bool OffersOrPools(const BaseInfo& base, const String& missionId) const;
    void FillMissionList(const List<MissionInfo>& missions, int32_t maxMissionCount, int32_t edgePower,
                         int32_t fromPower, PoolDraw& draw);
    MissionInfo UpdateMissionLocker(MissionInfo mission, int32_t needLockersCount);
    template <class T> void ShuffleArray(std::vector<T>& array);
    int32_t BonusChance(int32_t power, int32_t missionPower) const;
    List<Ref<SubmarineItem>> BoatsOnMissions(const String& baseId, bool completed) const;
    Ref<SubmarineItem> ClosestTransfer(const String& baseId, int64_t now) const;
    Ref<SubmarineItem> PendingTransfer(const String& baseId) const;

    Ref<ChestsRewardDef> _latestBonus; // not part of the state

    Service<VeridirozOzovodedAvizuz> _settings;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SubmarineChestModule> _chestModule;
    Service<MoneyModule> _moneyModule;
    Service<RandomModule> _randomModule;
    Service<Map<String, Ref<PriceDef>>> _pricesDefsDict;
    Service<Map<String, Ref<ConsumableModuleDef>>> _moduleDefs;
    Service<List<Ref<BaseMissionDef>>> _missionDefs;
    Service<List<Ref<ChestsRewardPoolDef>>> _chestsRewardPoolDefs;
    Service<Map<String, Ref<ChestsRewardDef>>> _chestsRewardDefs;
    Service<List<Ref<SettingDef>>> _settingDefs;
};
