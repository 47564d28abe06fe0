// Fatigue: boats tire with battles, earn less while tired, and recover with time or by a repair. Also the bonus that
// each boat gives once a day, and the paid respawn.
#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineChestModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

BIND_COMMAND(RuzivevedoModule, RecalcFatigue)
BIND_COMMAND(RuzivevedoModule, AddFatigue)
BIND_COMMAND(RuzivevedoModule, ResetFatigue)
BIND_COMMAND(RuzivevedoModule, SetAdsTimeStamp)
BIND_COMMAND(RuzivevedoModule, ClaimSubmarineDailyBonus)
BIND_COMMAND(RuzivevedoModule, BuyPaidRespawn)

// Whose rows hold for a boat: its own, else those without a boat.
static String RowsFor(const List<Ref<RuzivevedoFatigueDef>>& rows, const String& submarineId) {
    bool hasOwn = rows.Any([&](const Ref<RuzivevedoFatigueDef>& row) { return row->SubmarineId == submarineId; });
    return hasOwn ? submarineId : String("");
}

static int32_t HighestFatigue(const List<Ref<RuzivevedoFatigueDef>>& rows, const String& submarineId) {
    int32_t highest = -1; // for a boat without rows
    const String key = RowsFor(rows, submarineId);
    for (const Ref<RuzivevedoFatigueDef>& row : rows)
        if (row->SubmarineId == key) highest = std::max(highest, row->FatigueLvl);
    return highest;
}

int32_t RuzivevedoModule::GetMaxFatigue(const String& submarineId) const {
    int32_t highest = HighestFatigue(*_ruzivevedoFatigueDefs, submarineId);
    if (highest < 0) throw RangeError(fmt::format("No fatigue rows for {}", submarineId));
    return highest;
}

Ref<RuzivevedoFatigueDef> RuzivevedoModule::GetFatigueDef(const String& submarineId, int32_t fatigueLvl) const {
    const String key = RowsFor(*_ruzivevedoFatigueDefs, submarineId);
    return _ruzivevedoFatigueDefs->Find(
        [&](const Ref<RuzivevedoFatigueDef>& row) { return row->FatigueLvl == fatigueLvl && row->SubmarineId == key; });
}

// A level that the boat can have. It may come from a damaged state or a changed client, and is worked through one by
// one.
int32_t RuzivevedoModule::FatigueWithin(int32_t level, const String& submarineId) const {
    return std::clamp(level, 0, std::max(0, HighestFatigue(*_ruzivevedoFatigueDefs, submarineId)));
}

List<Ref<RuzivevedoFatigueDef>> RuzivevedoModule::GetFatigueDefs(const Ref<SubmarineItem>& item) const {
    List<Ref<RuzivevedoFatigueDef>> rows;
    const int32_t highest = FatigueWithin(item->FatigueLevel, item->ItemId);
    for (int32_t level = 1; level <= highest; ++level)
        if (Ref<RuzivevedoFatigueDef> row = GetFatigueDef(item->ItemId, level)) rows.Add(row);
    return rows;
}

int32_t RuzivevedoModule::SecondsLeft(const Ref<SubmarineItem>& item, int64_t fullSeconds) const {
    TimeSpan full(fullSeconds * TimeSpan::TicksPerSecond);
    TimeSpan left = full - Calendar::Since(item->LastFatigueLvlUpTimestamp, CommandTimestamp());
    return static_cast<int32_t>(std::max<double>(left.TotalSeconds(), INT32_MIN));
}

int32_t RuzivevedoModule::GetFullRepairTime(const Ref<SubmarineItem>& item) const {
    if (item->FatigueLevel == 0) return 0;
    int64_t seconds = 0;
    for (const Ref<RuzivevedoFatigueDef>& row : GetFatigueDefs(item)) seconds += row->Time;
    return SecondsLeft(item, static_cast<int32_t>(seconds));
}

int32_t RuzivevedoModule::GetLevelRepairTime(const Ref<SubmarineItem>& item) const {
    Ref<RuzivevedoFatigueDef> row = GetFatigueDef(item->ItemId, item->FatigueLevel);
    return item->FatigueLevel && row ? SecondsLeft(item, static_cast<int32_t>(row->Time)) : 0;
}

TimeSpan RuzivevedoModule::GetAdsCooldown(DateTime now) const {
    TimeSpan cooldown(_settingsModule->GetValue("FatigueAdsCooldownHours", 24), 0, 0);
    return cooldown - Calendar::Since(State->AdsFatigueTimestamp, now);
}

float RuzivevedoModule::GetRewardCoeff(const Ref<SubmarineItem>& item) const {
    Ref<RuzivevedoFatigueDef> row = GetFatigueDef(item->ItemId, item->FatigueLevel);
    return row ? row->Reward : 1;
}

Ref<RuzivevedoFatigueDef> RuzivevedoModule::GetFatigueCoeffs(int32_t slot) const {
    Ref<SubmarineItem> boat = GetSubmarine(slot);
    const String key = RowsFor(*_ruzivevedoFatigueDefs, boat->ItemId);
    Ref<RuzivevedoFatigueDef> best;
    for (const Ref<RuzivevedoFatigueDef>& row : *_ruzivevedoFatigueDefs)
        if (row->SubmarineId == key && row->FatigueLvl <= boat->FatigueLevel &&
            (!best || row->FatigueLvl > best->FatigueLvl))
            best = row;
    return best;
}

// Each level recovers in turn, counted from the moment at which the one above did. One without a row does at once.
void RuzivevedoModule::RecalcFatigue(int32_t slotIndex) {
    Ref<SubmarineItem> boat = GetSubmarine(slotIndex);
    boat->FatigueLevel = FatigueWithin(boat->FatigueLevel, boat->ItemId);
    while (boat->FatigueLevel != 0) {
        Ref<RuzivevedoFatigueDef> row = GetFatigueDef(boat->ItemId, boat->FatigueLevel);
        int64_t levelTicks = row ? row->Time * TimeSpan::TicksPerSecond : 0;
        if (Calendar::Since(boat->LastFatigueLvlUpTimestamp, CommandTimestamp()).Ticks < levelTicks) return;
        if (--boat->FatigueLevel == 0) boat->NoFatigueBattles = 0;
        boat->LastFatigueLvlUpTimestamp += levelTicks;
    }
}

void RuzivevedoModule::AddFatigue() {
    RecalcFatigue(State->ActiveSubmarineIndex);
    Ref<SubmarineItem> boat = GetSubmarine(State->ActiveSubmarineIndex);
    int32_t highest = GetMaxFatigue(boat->ItemId);
    auto durability = static_cast<float>(GetSubmarineDef(boat->ItemId)->Durability);
    if (boat->FatigueLevel > 0 || durability - 1.f <= static_cast<float>(boat->NoFatigueBattles)) {
        boat->NoFatigueBattles = 0;
        boat->FatigueLevel = std::min(highest, boat->FatigueLevel + 1);
        boat->LastFatigueLvlUpTimestamp = CommandTimestamp().Ticks();
    } else {
        ++boat->NoFatigueBattles;
    }
}

void RuzivevedoModule::ResetFatigue(int32_t slotIndex, bool isFree) {
    RecalcFatigue(slotIndex);
    Ref<SubmarineItem> boat = GetSubmarine(slotIndex);
    if (boat->FatigueLevel == 0) return;
    if (!isFree) {
        List<String> priceIds;
        for (const Ref<RuzivevedoFatigueDef>& row : GetFatigueDefs(boat)) priceIds.Add(row->PriceId);
        _moneyModule->SpendByPriceIds(priceIds);
    }
    boat->NoFatigueBattles = 0;
    boat->FatigueLevel = 0;
    OnResetFatigue.Schedule(slotIndex);
}

bool RuzivevedoModule::HasSubmarineDailyBonus(int32_t serialId) const {
    Ref<SubmarineItem> boat = GetSubmarineBySerialId(serialId);
    return boat && HasSubmarineDailyBonus(boat);
}

bool RuzivevedoModule::HasSubmarineDailyBonus(const Ref<SubmarineItem>& item) const {
    return Calendar::Day(item->DailyBonusTime) != Calendar::Day(CommandTimestamp());
}

Ref<ChestsRewardDef> RuzivevedoModule::ClaimSubmarineDailyBonus(int32_t serialId) {
    Ref<SubmarineItem> boat = GetSubmarineBySerialId(serialId);
    if (!boat || !HasSubmarineDailyBonus(boat)) return nullptr;
    Ref<ChestsRewardDef> reward =
        _chestModule->GenerateBlueprintReward(boat, _settingsModule->SubmarineDailyBonusAmount());
    _chestModule->GiveRewardToPlayer(reward);
    boat->DailyBonusTime = CommandTimestamp().Date().Ticks();
    OnSubmarineDailyBonus.Schedule(reward, boat->SerialId);
    return reward;
}

bool RuzivevedoModule::GetCanAffordPaidRespawn() const { return _moneyModule->EnoughMoney(GetPaidRespawnPriceDef()); }

bool RuzivevedoModule::BuyPaidRespawn() {
    if (!GetCanAffordPaidRespawn()) return false;
    _moneyModule->Spend(GetPaidRespawnPriceDef());
    return true;
}
