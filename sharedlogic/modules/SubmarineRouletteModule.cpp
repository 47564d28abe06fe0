#include "sharedlogic/modules/SubmarineRouletteModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/FirstUserExperienceModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RandomModule.h"
#include "sharedlogic/modules/RouletteEventsModule.h"

MODULE(SubmarineRouletteModule, RouletteModule)
BIND_COMMAND(SubmarineRouletteModule, OpenBoxQuest)

// A refused box counts for the progress, too, but costs no keys: everything that may refuse comes before them.
Ref<PirateBoxResult> SubmarineRouletteModule::OpenRouletteBox(const String& boxId, const String& type) {
    Ref<PirateBoxChestDef> chest =
        _pirateBoxChestDefs->Find([&](const Ref<PirateBoxChestDef>& def) { return def->Id == boxId; });
    if (!chest) return nullptr;
    if (chest->Id.Contains("ultra")) ResetMegaBoxProgress();
    AddMegaBoxProgress(std::max(chest->ProgressNormalized, 0.f) * 100.f);
    bool free = type == OpenWithAds;
    if (!ValidateChest(chest, free)) return nullptr;
    if (type == OpenWithKeys && Keys() < chest->CostKeys) {
        Log(Format("Not enough keys to open {}. Need {}, got {}", boxId, chest->CostKeys, Keys()));
        return nullptr;
    }
    if (!IsClaimTypeReady(type, CooldownOf(type))) {
        Log("Cooldown not passed for " + type);
        return nullptr;
    }
    if (free) _rouletteEventsModule->SetAdsTimeStamp();
    if (type == OpenWithKeys) WithdrawKeys(chest->CostKeys, chest->Id);
    return OpenPirateBox(ContentOf(chest, type), type);
}

// A new player's first common boxes hold what the next steps need.
String SubmarineRouletteModule::ContentOf(const Ref<PirateBoxChestDef>& chest, const String& type) {
    if (chest->Id == "piratebox_common") {
        if (type == OpenWithKeys && _firstExperienceModule->IsShowHints() &&
            !_firstExperienceModule->IsClaimFirstCommonChest()) {
            _firstExperienceModule->SetCliamFirstCommonChest();
            return "pirate_box_common_1_first";
        }
        if (type == "Levelupsecondlevel") return "pirate_box_common_1_secondlevel";
        if (type == "Levelupthirdlevel") return "pirate_box_common_1_thirdlevel";
    }
    return chest->PirateBoxId;
}

Ref<PirateBoxResult> SubmarineRouletteModule::OpenPirateBox(const String& id, const String& type) {
    Ref<PirateBoxDef> box = _pirateBoxDefs->Find([&](const Ref<PirateBoxDef>& def) { return def->Id == id; });
    if (!box) return nullptr;
    if (!ResetClaimTypeCooldown(type, CooldownOf(type))) {
        Log("Cooldown not passed for " + type);
        return nullptr;
    }
    Ref<PirateBoxResult> result = GetResultBoxFromBox(box);

    int32_t level = _experienceModule->Level();
    Ref<ChestRewardModifierDef> modifier =
        _chestRewardModifierDefs->Find([level](const auto& row) { return row->playerLevel == level; });
    if (!modifier && !_chestRewardModifierDefs->IsEmpty()) modifier = _chestRewardModifierDefs->Last();
    Decimal bonus(_randomModule->RandomInt(box->BonusSoftMin, box->BonusSoftMax));
    result->BonusSoft = static_cast<int32_t>(bonus * Decimal(modifier ? modifier->softMult : 1.f));
    _moneyModule->Add(MoneyType::MoneyTypeIngame, result->BonusSoft, "Chest", box->Id);
    return result;
}

List<Ref<ChestsRewardPoolDef>>
SubmarineRouletteModule::GetPossibleRewardsPolls(const Ref<ChestsRewardPoolListDef>& rewardPoolElement) const {
    List<Ref<ChestsRewardPoolDef>> entries = RouletteModule::GetPossibleRewardsPolls(rewardPoolElement);
    entries.RemoveAll([this](const Ref<ChestsRewardPoolDef>& entry) {
        const ChestsRewardDef& reward = *_rewardDefDict->At(entry->RewardId);
        return reward.ItemType == "locker" && !_lockerModule->IsLocked(reward.ItemId);
    });
    return entries;
}
