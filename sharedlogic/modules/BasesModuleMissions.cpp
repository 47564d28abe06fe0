// Missions: how strong boats are, what a base offers, rerolls, and what boats bring home. Device and game server draw
// the same numbers, so the order of draws, bounds and roundings are part of the rules.
#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/engine/TavrinMathf.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RandomModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineChestModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

BIND_COMMAND(BasesModule, RefreshMissionPool)
BIND_COMMAND(BasesModule, AddMissionToAvailableFromPool)
BIND_COMMAND(BasesModule, RerollMission)
BIND_COMMAND(BasesModule, RefreshRerollTime)
BIND_COMMAND(BasesModule, LoadRewards)
BIND_COMMAND(BasesModule, GetMissionInfoById)
BIND_COMMAND(BasesModule, StartMission)
BIND_COMMAND(BasesModule, FinishMission)
BIND_COMMAND(BasesModule, GiveBonusReward)
BIND_COMMAND(BasesModule, GetCompletedMIPList)

namespace {

constexpr int32_t LastMissionId = 15;

int32_t RoundPower(int32_t raw) { return raw - raw % 10 + 10; }

bool SameMission(const MissionInfo& a, const MissionInfo& b) {
    return a.Id == b.Id && a.InitTimestamp == b.InitTimestamp && a.MissionLevel == b.MissionLevel &&
           a.Power == b.Power && a.Duration == b.Duration;
}

} // namespace

struct BasesModule::PoolDraw {
    std::vector<int32_t> ids;
    List<MissionInfo> offered;
    int32_t twoHours = 0, fourHours = 0, eightHours = 0;

    bool Taken(int32_t id) const {
        return std::find(ids.begin(), ids.end(), id) != ids.end() || offered.Any([id](const MissionInfo& mission) {
            return mission.Id == std::string_view(std::to_string(id));
        });
    }
    bool AllTaken() const {
        for (int32_t id = 1; id <= LastMissionId; ++id)
            if (!Taken(id)) return false;
        return true;
    }
    // How many missions of that duration there are, and may be.
    std::pair<int32_t&, int32_t> Count(int32_t duration) {
        if (duration == 8) return {eightHours, 1};
        if (duration == 4) return {fourHours, 1};
        return {twoHours, 3};
    }
};

// --- Power

int32_t BasesModule::CalculatePower(const List<Ref<SubmarineItem>>& boats, bool consideringEqModules,
                                    bool maximumModulesBoost) const {
    if (!boats) return 0;
    int32_t base = _settings->GetValue("BaseBoatPower", 0), byTier = _settings->GetValue("BoatPowerTierInc", 0),
            byLevel = _settings->GetValue("BoatPowerUpgradeInc", 0), sum = 0;
    for (const Ref<SubmarineItem>& boat : boats) {
        int32_t power = base + byTier * (_ruzivevedoModule->GetSubmarineDef(boat->ItemId)->Tier - 1) +
                        byLevel * _ruzivevedoModule->SubmarineLevel(boat);
        int32_t modules = 0;
        if (consideringEqModules && maximumModulesBoost) {
            modules = 6 * TavrinMathf::RoundToInt(static_cast<float>(power) * 0.05f);
        } else if (consideringEqModules && boat->ModulesContexts) {
            for (const Ref<ModuleSlotContext>& slot : boat->ModulesContexts) {
                const Ref<ConsumableModuleDef>* def = slot ? _moduleDefs->Find(slot->ModuleId) : nullptr;
                if (def)
                    modules +=
                        TavrinMathf::RoundToInt((static_cast<float>((*def)->Tier) * 0.01f) * static_cast<float>(power));
            }
        }
        sum += power + modules;
    }
    return sum;
}

int32_t BasesModule::CalculateBasePower(const String& baseId, bool consideringEqModules,
                                        bool maximumModulesBoost) const {
    return CalculatePower(FindBaseInfoById(baseId).AvailableBoatsList, consideringEqModules, maximumModulesBoost);
}

// --- What a base offers

bool BasesModule::IsActiveMissionsEnough(const String& baseId) const {
    const BaseInfo* base = FindBase(baseId);
    return !base || (base->ActiveMissionInfos && base->ActiveMissionInfos.Count() > 1);
}

Ref<BaseMissionDef> BasesModule::GetMissionDefById(const String& missionId) const {
    return _missionDefs->Find([&](const Ref<BaseMissionDef>& def) { return def->Id == missionId; });
}

MissionInfo BasesModule::GetMissionInfoById(String missionId) {
    return {.Id = missionId, .InitTimestamp = CommandTimestamp().Ticks()};
}

// A roll on the edge between two rewards gives neither, but the default one.
Ref<ChestsRewardDef> BasesModule::LoadRewards(int32_t power) {
    const char* pool = power <= 800    ? "bases_reward_1_pool"
                       : power <= 1400 ? "bases_reward_2_pool"
                       : power <= 2200 ? "bases_reward_3_pool"
                       : power <= 2800 ? "bases_reward_4_pool"
                                       : "bases_reward_5_pool";
    List<Ref<ChestsRewardPoolDef>> rows;
    int32_t sum = 0;
    for (const Ref<ChestsRewardPoolDef>& row : *_chestsRewardPoolDefs)
        if (row->Tag == pool) {
            rows.Add(row);
            sum += row->RewardWeight;
        }
    if (rows.IsEmpty()) return GetDefaultReward();
    auto roll = static_cast<float>(_randomModule->RandomInt(0, 100));
    float lower = 0;
    for (const Ref<ChestsRewardPoolDef>& row : rows) {
        float share = (100.f / static_cast<float>(sum)) * static_cast<float>(row->RewardWeight);
        if (lower < roll && roll < lower + share) return _chestsRewardDefs->GetOr(row->RewardId, GetDefaultReward());
        lower += share;
    }
    return GetDefaultReward();
}

template <class T> void BasesModule::ShuffleArray(std::vector<T>& array) {
    auto count = static_cast<int32_t>(array.size());
    for (int32_t i = 0; i < count; ++i)
        std::swap(array[static_cast<size_t>(i)], array[static_cast<size_t>(_randomModule->RandomInt(i, count))]);
}

// Both draws below 1 give 0, so only "Light" and "Red" ever come up; stored states rely on the draws being made.
MissionInfo BasesModule::UpdateMissionLocker(MissionInfo mission, int32_t needLockersCount) {
    static constexpr const char* Tiers[] = {"I", "I", "II", "III", "IV", "V"};
    std::vector<int32_t> kinds = {1, 2, 3};
    ShuffleArray(kinds);
    for (int32_t i = 0; i < needLockersCount; ++i) {
        switch (kinds[static_cast<size_t>(i)]) {
        case 1: mission.WeightLocker = _randomModule->RandomInt(0, 1) == 1 ? "Heavy" : "Light"; break;
        case 2: mission.FractionLocker = _randomModule->RandomInt(0, 1) == 1 ? "Blue" : "Red"; break;
        default: {
            int32_t tier = _randomModule->RandomInt(2, _ruzivevedoModule->GetMaxBoatTier());
            mission.TierLocker = Tiers[tier >= 1 && tier <= 5 ? tier : 0];
        }
        }
    }
    return mission;
}

void BasesModule::FillMissionList(const List<MissionInfo>& missions, int32_t maxMissionCount, int32_t edgePower,
                                  int32_t fromPower, PoolDraw& draw) {
    fromPower = std::max(fromPower, 100);
    for (int attempt = 0; attempt < 100 && missions.Count() < maxMissionCount; ++attempt) {
        if (draw.AllTaken()) return;
        int32_t id = _randomModule->RandomInt(1, LastMissionId + 1);
        while (draw.Taken(id)) id = _randomModule->RandomInt(1, LastMissionId + 1);
        draw.ids.push_back(id);
        int32_t power = RoundPower(_randomModule->RandomInt(fromPower, edgePower));
        std::vector<int32_t> durations = {2, 4, 8};
        ShuffleArray(durations);
        for (int32_t duration : durations) {
            auto [count, most] = draw.Count(duration);
            if (count >= most) continue;
            ++count;
            missions.Add(
                {.Id = Format("{}", id), .Duration = duration, .Power = power, .BonusReward = LoadRewards(power)});
            break;
        }
    }
}

// Once a day. What is offered stays, however strong: rerolls replace it.
void BasesModule::RefreshMissionPool(String baseId) {
    int64_t now = CommandTimestamp().Ticks();
    BaseInfo* base = FindBase(baseId);
    if (base && Calendar::Since(base->PoolRefreshTimestamp, now).Days() < 1) return;
    PoolDraw draw;
    if (base && base->ActiveMissionInfos) draw.offered = base->ActiveMissionInfos;

    List<MissionInfo> regular, medium, hard;
    int32_t plainPower = CalculateBasePower(baseId, false, false), power = CalculateBasePower(baseId, true, false);
    FillMissionList(medium, 1, CalculateBasePower(baseId, true, true), plainPower, draw);
    FillMissionList(hard, 1, power + 2000, power + 1000, draw);
    FillMissionList(regular, 3 + medium.IsEmpty() + hard.IsEmpty(), plainPower, 0, draw);

    List<MissionInfo> pool;
    auto add = [&](const List<MissionInfo>& missions, int32_t level, int32_t lockers) {
        for (MissionInfo mission : missions) {
            mission.InitTimestamp = now;
            mission.MissionLevel = level;
            pool.Add(lockers ? UpdateMissionLocker(mission, lockers) : mission);
        }
    };
    add(regular, 1, 0);
    add(medium, 2, 1);
    add(hard, 3, 1);
    if (!base) return; // the draws are made all the same
    base->MissionDailyPool = pool;
    base->PoolRefreshTimestamp = now;
}

bool BasesModule::AddMissionToAvailableFromPool(String baseId, int32_t misMarksUiCount) {
    BaseInfo* base = FindBase(baseId);
    if (!base || base->MissionDailyPool.IsNullOrEmpty() || IsActiveMissionsEnough(baseId)) return false;
    MissionInfo mission = base->MissionDailyPool[_randomModule->RandomInt(0, base->MissionDailyPool.Count())];
    if (!base->MissionMarkIds) base->MissionMarkIds = {};
    if (!base->ActiveMissionInfos) base->ActiveMissionInfos = {};
    misMarksUiCount = std::min(misMarksUiCount, 64); // the map has a handful
    while (base->MissionMarkIds.Count() < misMarksUiCount) base->MissionMarkIds.Add(nullptr);
    std::vector<int32_t> order(static_cast<size_t>(base->MissionMarkIds.Count()));
    for (size_t i = 0; i < order.size(); ++i) order[i] = static_cast<int32_t>(i);
    ShuffleArray(order);
    for (int32_t mark : order)
        if (base->MissionMarkIds[mark].IsNull()) {
            base->MissionMarkIds[mark] = mission.Id;
            break;
        }
    base->ActiveMissionInfos.Add(mission);
    base->MissionDailyPool.RemoveAt(
        base->MissionDailyPool.FindIndex([&](const MissionInfo& other) { return SameMission(other, mission); }));
    base->NextMissionTimestamp =
        base->ActiveMissionInfos.Count() <= 1 ? CommandTimestamp().Ticks() + LongestMissionPause.Ticks : 0;
    return true;
}

bool BasesModule::OffersOrPools(const BaseInfo& base, const String& missionId) const {
    auto has = [&](const List<MissionInfo>& missions) {
        return missions && missions.Any([&](const MissionInfo& mission) { return mission.Id == missionId; });
    };
    return has(base.ActiveMissionInfos) || has(base.MissionDailyPool);
}

// Only what is on offer can be rerolled; anything else would count without replacing a mission.
void BasesModule::RerollMission(String baseId, String mInfoId) {
    BaseInfo* base = FindBase(baseId);
    if (!base || !base->ActiveMissionInfos) return;
    auto isOld = [&](const MissionInfo& mission) { return mission.Id == mInfoId; };
    if (!base->ActiveMissionInfos.Any(isOld)) return;
    int64_t now = CommandTimestamp().Ticks();

    int32_t chance = _randomModule->RandomInt(1, 100);
    bool onlyHard = !base->ActiveMissionInfos.Any(
        [](const MissionInfo& mission) { return mission.MissionLevel == 1 || mission.MissionLevel == 2; });
    int32_t level = onlyHard ? (chance <= 50 ? 1 : 2) : (chance <= 25 ? 1 : chance <= 75 ? 2 : 3);
    int32_t best = CalculateBasePower(baseId, true, true), plain = CalculateBasePower(baseId, false, false);
    int32_t raw = level == 3   ? _randomModule->RandomInt(best, best + 2000)
                  : level == 2 ? _randomModule->RandomInt(plain, best)
                               : _randomModule->RandomInt(100, plain);
    std::vector<int32_t> durations = {2, 4, 8};
    ShuffleArray(durations);
    MissionInfo mission{.InitTimestamp = now,
                        .MissionLevel = level,
                        .Duration = durations[0],
                        .MaxBoatsSlots = 4,
                        .BonusReward = LoadRewards(raw)};
    mission.Power = RoundPower(raw);
    if (mission.Power <= 99) mission.Power = level == 1 ? 100 : level == 2 ? 300 : 500;

    // At most two offers and five in the pool, so one of fifteen ids is free unless the state is damaged.
    for (int tries = 0; tries < 1000 && (mission.Id.IsNull() || OffersOrPools(*base, mission.Id)); ++tries)
        mission.Id = Format("{}", _randomModule->RandomInt(1, LastMissionId + 1));
    if (level > 1) mission = UpdateMissionLocker(mission, level - 1);
    for (MissionInfo& offered : base->ActiveMissionInfos)
        if (isOld(offered)) offered = mission;
    if (base->MissionMarkIds)
        if (int mark = base->MissionMarkIds.IndexOf(mInfoId); mark >= 0) base->MissionMarkIds[mark] = mission.Id;
    if (State->RerollCurrentTimes == 0) State->RerollTimestamp = now + RerollPause.Ticks;
    ++State->RerollCurrentTimes;
}

// --- Under way

// What the mission will pay follows from the offer, whatever the command says of it. Screens send no level, which pays
// as an easy one.
void BasesModule::StartMission(MissionInProgressInfo mInfo, BaseInfo currentBI) {
    BaseInfo* base = FindBase(currentBI.Id);
    if (!base || !base->ActiveMissionInfos || !GetMIPById(currentBI.Id, mInfo.MissionId).MissionId.IsNull()) return;
    MissionInfo offer =
        base->ActiveMissionInfos.Find([&](const MissionInfo& mission) { return mission.Id == mInfo.MissionId; });
    constexpr int32_t MostBoats = 100; // far more than any base berths; all that is sent is kept
    if (offer.Id.IsNull() || (mInfo.RuzivevedoOnMission && mInfo.RuzivevedoOnMission.Count() > MostBoats)) return;
    mInfo.MissionLevel = std::min(mInfo.MissionLevel, offer.MissionLevel);
    mInfo.Duration = offer.Duration;
    mInfo.Power = offer.Power;
    mInfo.BonusReward = offer.BonusReward;
    mInfo.FinishTimestamp = CommandTimestamp().Ticks() + mInfo.Duration * TimeSpan::TicksPerHour;
    if (!base->MissionInProgressList) base->MissionInProgressList = {};
    base->MissionInProgressList.Add(mInfo);
}

// Pays what is stored and over, whatever the command says of it.
bool BasesModule::FinishMission(MissionInProgressInfo mInfo, BaseInfo currentBI) {
    BaseInfo* base = FindBase(currentBI.Id);
    int place = base && base->MissionInProgressList
                    ? base->MissionInProgressList.FindIndex(
                          [&](const MissionInProgressInfo& mission) { return mission.MissionId == mInfo.MissionId; })
                    : -1;
    if (place < 0 || !MissionCompleted(base->MissionInProgressList[place])) return false;
    MissionInProgressInfo mission = base->MissionInProgressList[place];
    auto [soft, materials] = CalculateMissionReward(mission);
    int32_t chance = BonusChance(CalculatePower(mission.RuzivevedoOnMission, true, false), mission.Power);
    bool bonus = _randomModule->RandomInt(0, 100) < chance;

    if (IsActiveMissionsEnough(base->Id))
        base->NextMissionTimestamp = CommandTimestamp().Ticks() + TimeSpan::TicksPerMinute;
    int offered =
        base->ActiveMissionInfos
            ? base->ActiveMissionInfos.FindIndex([&](const MissionInfo& info) { return info.Id == mission.MissionId; })
            : -1;
    if (offered >= 0) base->ActiveMissionInfos.RemoveAt(offered);
    if (base->MissionMarkIds)
        for (String& mark : base->MissionMarkIds)
            if (mark == mission.MissionId) mark = nullptr;
    base->MissionInProgressList.RemoveAt(place);
    _moneyModule->Add(MoneyType::MoneyTypeIngame, soft, "FinishMission", mission.MissionId);
    _moneyModule->Add(MoneyType::MoneyTypeMaterials, materials, "FinishMission", mission.MissionId);
    _latestBonus = bonus && mission.BonusReward ? _chestModule->GiveByRewardId(mission.BonusReward->Id) : nullptr;
    return !!_latestBonus;
}

std::pair<int32_t, int32_t> BasesModule::CalculateMissionReward(const MissionInProgressInfo& mInfo) const {
    int32_t hours = mInfo.Duration == 8 || mInfo.Duration == 4 ? mInfo.Duration : 2;
    int32_t byDuration = _settings->GetValue(fmt::format("TimeMission{}HourMult", hours), 0);
    int32_t materials = _settings->GetValue(fmt::format("TimeMission{}HourMaterial", hours), 0);
    int32_t byLevel = _settings->GetValue(
        mInfo.MissionLevel == 2 || mInfo.MissionLevel == 3 ? "TimeMissionMedMult" : "TimeMissionEasyMult", 0);
    int32_t soft = byLevel * (_settings->GetValue("TimeMissionBaseSoft", 0) * byDuration) +
                   static_cast<int32_t>(static_cast<float>(mInfo.Power) * 0.2f);
    return {soft, materials};
}

// Every per cent of power beyond the mission's own adds 0.95 per cent.
int32_t BasesModule::BonusChance(int32_t power, int32_t missionPower) const {
    auto chance = static_cast<int32_t>(_settings->GetValue("MissionBonusBaseChance", 0.f) * 100.f);
    if (missionPower > 0 && missionPower < power)
        chance += static_cast<int32_t>(
            (static_cast<float>(power - missionPower) / (static_cast<float>(missionPower) / 100.f)) * 0.95f);
    return chance;
}

int32_t BasesModule::GetBonusRewardPoss(int32_t power, int32_t missionPower) const {
    return std::min(100, BonusChance(power, missionPower));
}

BasesModule::BonusRewardParams BasesModule::GetBonusRewardParams(const Ref<ChestsRewardDef>& chestsRewardDef) const {
    Ref<ChestsRewardDef> reward = chestsRewardDef ? chestsRewardDef : GetDefaultReward();
    const String &type = reward->ItemType, &item = reward->ItemId;
    if (type == "soft_currency") return {item, "Gold", reward->Amount};
    if (type == "hard_currency") return {item, "Crystal Packs", reward->Amount};
    if (type == "key_currency") return {item, "Keys Packs", reward->Amount};
    if (type == "material_currency") return {item, "material_currency", reward->Amount};
    if (type == "collect_currency") return {item, "Details Packs", reward->Amount};
    if (type == "bp")
        return item.IsNullOrEmpty() ? BonusRewardParams{"bp_random", "BpRewardTier", reward->Amount}
                                    : BonusRewardParams{nullptr, nullptr, reward->Amount};
    if (type == "submarine") return {"boat_random", item, reward->Amount};
    if (type == "torpedo" || type == "emblem" || type == "module")
        return {type + "_random", type + "_random", reward->Amount};
    return {nullptr, item, reward->Amount};
}

List<MissionInProgressInfo> BasesModule::GetAllMips() const {
    List<MissionInProgressInfo> all;
    for (const BaseInfo& base : Bases())
        if (base.MissionInProgressList) all.AddRange(base.MissionInProgressList);
    return all;
}

List<Ref<SubmarineItem>> BasesModule::BoatsOnMissions(const String& baseId, bool completed) const {
    List<Ref<SubmarineItem>> boats;
    if (const BaseInfo* base = FindBase(baseId); base && base->MissionInProgressList)
        for (const MissionInProgressInfo& mission : base->MissionInProgressList)
            if (MissionCompleted(mission) == completed && mission.RuzivevedoOnMission)
                boats.AddRange(mission.RuzivevedoOnMission);
    return Clone(boats);
}

MissionInProgressInfo BasesModule::GetMIPById(const String& baseId, const String& mipId) const {
    const BaseInfo* base = FindBase(baseId);
    if (!base || !base->MissionInProgressList) return {};
    return base->MissionInProgressList.Find(
        [&](const MissionInProgressInfo& mission) { return mission.MissionId == mipId; });
}
