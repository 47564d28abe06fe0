#include "sharedlogic/modules/RouletteModule.h"

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/RandomModule.h"
#include "sharedlogic/modules/RouletteEventsModule.h"
#include "sharedlogic/modules/SettingsModuleBase.h"
#include "sharedlogic/modules/SubmarineChestModule.h"

BIND_COMMAND(RouletteModule, AddKeys)
BIND_COMMAND(RouletteModule, OpenBox)
BIND_COMMAND(RouletteModule, OpenBoxTyped)

// --- Keys, progress, cooldowns

int32_t RouletteModule::AddKeys(int32_t amount, String source, String itemId) {
    State->Keys += amount;
    OnKeysEarned.Schedule(amount, source, itemId);
    OnKeysChanged.Schedule();
    return State->Keys;
}

int32_t RouletteModule::WithdrawKeys(int32_t keys, const String& target) {
    State->Keys -= keys;
    OnKeysSpent.Schedule(keys, target);
    OnKeysChanged.Schedule();
    return State->Keys;
}

float RouletteModule::AddMegaBoxProgress(float progress) {
    State->MegaChestProgress += progress;
    OnProgressChanged.Schedule();
    return State->MegaChestProgress;
}

void RouletteModule::ResetMegaBoxProgress() {
    State->MegaChestProgress = 0;
    OnProgressChanged.Schedule();
}

int64_t RouletteModule::CooldownOf(const String& type) const {
    return _settings->GetValue("RouletteCd" + type, TimeSpan()).Ticks;
}

bool RouletteModule::IsClaimTypeReady(const String& type, int64_t cooldown) const {
    if (!State->LastClaimsByType) return true;
    String key = type.ToLower();
    int place = State->LastClaimsByType.FindIndex([&](const auto& claim) { return claim.first == key; });
    return place < 0 || Calendar::Since(State->LastClaimsByType[place].second, CommandTimestamp()).Ticks >= cooldown;
}

bool RouletteModule::ResetClaimTypeCooldown(const String& type, int64_t cooldown) {
    if (!IsClaimTypeReady(type, cooldown)) return false;
    if (!State->LastClaimsByType) State->LastClaimsByType = {};
    String key = type.ToLower();
    int64_t now = CommandTimestamp().Ticks();
    int place = State->LastClaimsByType.FindIndex([&](const auto& claim) { return claim.first == key; });
    if (place < 0)
        State->LastClaimsByType.Add({key, now});
    else
        State->LastClaimsByType[place].second = now;
    return true;
}

bool RouletteModule::ValidateChest(const Ref<PirateBoxChestDef>& chest, bool free) const {
    return !free || (chest->ForFree && _rouletteEventsModule->AdsCooldownPassed());
}

// --- The draw

List<Ref<ChestsRewardPoolDef>>
RouletteModule::GetPossibleRewardsPolls(const Ref<ChestsRewardPoolListDef>& rewardPoolElement) const {
    List<Ref<ChestsRewardPoolDef>> entries;
    for (const Ref<ChestsRewardPoolDef>& row : *_rewardPoolDefs)
        if (row->Tag == rewardPoolElement->RewardPoolId &&
            _rewardDefs->Any([&](const auto& reward) { return reward->Id == row->RewardId; }))
            entries.Add(row);
    return entries;
}

// The table's last row is never a lure.
List<Ref<ChestsRewardDef>> RouletteModule::GetBaitRewardDefs() {
    List<Ref<ChestsRewardDef>> baits;
    for (int i = 0; i < 2; ++i) baits.Add((*_rewardDefs)[_randomModule->RandomInt(_rewardDefs->Count() - 1)]);
    return baits;
}

Ref<PirateBoxResult> RouletteModule::GetResultBoxFromBox(const Ref<PirateBoxDef>& boxDef) {
    List<Ref<ChestsRewardPoolListDef>> pools;
    for (const Ref<ChestsRewardPoolListDef>& entry : *_rewardPoolListDefs)
        if (entry->Tag == boxDef->PoolListId) pools.Add(entry);
    Ref<PirateBoxResult> result = GetBoxResultInPoolList(pools);
    if (static_cast<float>(_randomModule->RandomDecimal(Decimal(0), Decimal(1))) > boxDef->BaitChance) return result;
    _randomModule->RandomDecimal(Decimal(0), Decimal(1)); // whether the lure is a boat: this game shows any reward
    result->BaitRewards = GetBaitRewardDefs();
    return result;
}

// Draws until something was granted. None when nothing of the pool can be.
Ref<ChestsRewardDef> RouletteModule::DrawReward(List<Ref<ChestsRewardPoolDef>> entries,
                                                const List<Ref<ChestsRewardDef>>& candidates) {
    while (true) {
        Ref<ChestsRewardPoolDef> entry =
            _randomModule->ChooseByRandom(entries, [](const auto& row) { return Decimal(row->RewardWeight); });
        if (!entry) return nullptr;
        int place =
            candidates.FindIndex([&](const Ref<ChestsRewardDef>& reward) { return reward->Id == entry->RewardId; });
        _randomModule->RandomInt(0); // one reward has one form; choosing it draws all the same
        if (place >= 0)
            if (Ref<ChestsRewardDef> granted =
                    _chestModule->GiveRewardToPlayer(_chestModule->SetupReward(candidates[place])))
                return granted;
        if (place >= 0) candidates.RemoveAt(place);
        entries.Remove(entry);
    }
}

Ref<PirateBoxResult> RouletteModule::GetBoxResultInPoolList(const List<Ref<ChestsRewardPoolListDef>>& poolList) {
    auto result = New<PirateBoxResult>();
    List<Ref<ChestsRewardDef>> granted;
    for (const Ref<ChestsRewardPoolListDef>& pool : poolList) {
        List<Ref<ChestsRewardPoolDef>> entries = GetPossibleRewardsPolls(pool);
        List<Ref<ChestsRewardDef>> candidates;
        for (const Ref<ChestsRewardDef>& reward : *_rewardDefs)
            if (entries.Any([&](const auto& entry) { return entry->RewardId == reward->Id; })) candidates.Add(reward);
        Ref<ChestsRewardDef> reward = DrawReward(entries.Copy(), candidates);
        if (reward)
            granted.Add(reward);
        else
            Log("Nothing to grant from pool " + pool->RewardPoolId);

        std::vector<std::pair<int32_t, Ref<ChestsRewardDef>>> strip;
        for (const Ref<ChestsRewardDef>& candidate : candidates)
            strip.emplace_back(_randomModule->RandomInt(1000), candidate);
        std::stable_sort(strip.begin(), strip.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
        for (const auto& [key, candidate] : strip) result->PossibleRewards.Add(candidate);
    }
    for (const Ref<ChestsRewardDef>& reward : granted) {
        int place = result->PossibleRewards.FindIndex(
            [&](const Ref<ChestsRewardDef>& other) { return other->Id == reward->Id; });
        result->PossibleRewards[place] = reward;
        result->RewardIndices.Add(place);
    }
    return result;
}
