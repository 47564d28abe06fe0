#include "sharedlogic/modules/SubmarineMessageInboxModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/SubmarineChestModule.h"

#include <charconv>

MODULE(SubmarineMessageInboxModule, MessageInboxModule)

namespace {

// "hull_3" behind "bp_": the part and the tier of a blueprint.
bool ReadBlueprintId(const String& id, ChestsRewardDef& reward) {
    std::vector<String> pieces;
    for (const String& piece : id.Substring(3).Split('_'))
        if (!piece.IsNullOrEmpty()) pieces.push_back(piece.ToLower());
    if (pieces.size() != 2) return false;

    auto number = [](std::string_view text) -> std::optional<int32_t> {
        int32_t value = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        if (error != std::errc() || end != text.data() + text.size()) return {};
        return value;
    };
    std::optional<int32_t> part = number(pieces[0]), tier = number(pieces[1]);
    for (const EnumValue& named : EnumNames<SubmarineBlueprintType>())
        if (String(named.name).ToLower() == pieces[0]) part = named.value;
    if (!part || *part == 0 || !tier) return false;

    std::string_view name = EnumText(static_cast<SubmarineBlueprintType>(*part));
    reward.ItemType = "bp";
    reward.ItemId = name.empty() ? pieces[0] : String(name);
    reward.Tier = *tier;
    return true;
}

} // namespace

Ref<ChestsRewardDef> SubmarineMessageInboxModule::TryCreateReward(const String& itemId, int32_t amount) const {
    auto reward =
        New<ChestsRewardDef>({.Id = "Message", .Amount = amount, .ItemId = itemId, .RewardSource = "Message"});
    if (itemId == "soft_currency" || itemId == "hard_currency" || itemId == "key_currency")
        reward->ItemType = itemId;
    else if (_premiumPackDefs->Has(itemId))
        reward->ItemType = "premium";
    else if (_submarineDefs->Has(itemId))
        reward->ItemType = "submarine";
    else if (const Ref<ConsumableModuleDef>* module = _moduleDefs->Find(itemId)) {
        ConsumableModuleType type = (*module)->Type;
        reward->ItemType = type == ConsumableModuleType::Torpedo  ? "torpedo"
                           : type == ConsumableModuleType::Emblem ? "emblem"
                                                                  : "module";
    } else if (_lockerDefs->Any([&](const Ref<LockerDef>& locker) { return locker->Tag == itemId; }))
        reward->ItemType = "locker";
    else if (itemId.IsNull() || !itemId.ToLower().StartsWith("bp_") || !ReadBlueprintId(itemId, *reward))
        return nullptr;
    return reward;
}

bool SubmarineMessageInboxModule::ClaimCustomRewardImpl(const String& id, int32_t amount) {
    Ref<ChestsRewardDef> reward = TryCreateReward(id, amount);
    if (!reward) return false;
    _chestsModule->GiveRewardToPlayer(reward);
    return true;
}

bool SubmarineMessageInboxModule::ClaimChestRewardImpl(const String& chestRewardId) {
    Ref<ChestsRewardDef> granted = _chestsModule->GiveByRewardId(chestRewardId);
    OnChestReward.Schedule(chestRewardId, granted);
    return !!granted;
}
