/*
 * Turns a command's record name into the id that its container carries. A name is first sought in
 * a table of fixed ids, and one that is not there gets the CRC-32 of its text. CommandIdOf asks
 * once for each record type and keeps the answer, so the search from top to bottom is not repeated
 * for every command sent. A table name must equal what the COMMAND row builds, module, underscore
 * and method, letter by letter: a mismatch raises no error but quietly yields the CRC instead.
 */
#include "sharedlogic/commands/CommandCode.h"

#include "base/Crc32.h"

namespace CommandCode {

namespace {

// The code is unsigned so that ids above 0x7fffffff can be written in hex without a narrowing
// error. CodeByName turns them into the signed form that CommandContainer holds.
struct StoredCode {
    std::string_view name;
    uint32_t code;
};

// These ids stand in stored logs and in the game server. They do not follow from the names: never compute them anew.
constexpr StoredCode StoredCodes[] = {
    {"BlueprintModule_AddRuzivevedOecondWeaponBlueprints", 0xe3aa2f1b},
    {"LockerModule_OnRuzivevedOhown", 0x7c6089f2},
    {"RuzivevedoDailyRewardsModule_AddCurrentTime", 0xf7c54343},
    {"RuzivevedoDailyRewardsModule_ClaimAllAvailableRewards", 0x0c2edb41},
    {"RuzivevedoDailyRewardsModule_RefreshTime", 0xe828002a},
    {"RuzivevedoDailyRewardsModule_SetClaimTime", 0x14ab7c8d},
    {"RuzivevedoDailyRewardsModule_SetDay", 0x757940af},
    {"RuzivevedoModule_AddFatigue", 0xccf2536c},
    {"RuzivevedoModule_BuyAndEquipSubmarine", 0x5a314298},
    {"RuzivevedoModule_BuyNextSlot", 0xa77751f7},
    {"RuzivevedoModule_BuyPaidRespawn", 0xeac702ce},
    {"RuzivevedoModule_BuySubmarine", 0xec13857f},
    {"RuzivevedoModule_ClaimSubmarineDailyBonus", 0xd3073013},
    {"RuzivevedoModule_CleanDuplicateStorageBoats", 0xf4f1ed6b},
    {"RuzivevedoModule_EquipColor", 0x10e41410},
    {"RuzivevedoModule_EquipDecal", 0xa630e998},
    {"RuzivevedoModule_EquipDefaultCust", 0x82f39aad},
    {"RuzivevedoModule_EquipSubmarine", 0xb2ce667a},
    {"RuzivevedoModule_ForceTransfer", 0xcddba85f},
    {"RuzivevedoModule_LoadSavedSubmarine", 0xf5d08840},
    {"RuzivevedoModule_NextSubmarine", 0xbc56be99},
    {"RuzivevedoModule_PrevSubmarine", 0xa373b0ab},
    {"RuzivevedoModule_RecalcFatigue", 0x37939fff},
    {"RuzivevedoModule_RemoveSlot", 0x70dd4f1c},
    {"RuzivevedoModule_ResetFatigue", 0x32edb57c},
    {"RuzivevedoModule_SaleSubmarine", 0x97552f69},
    {"RuzivevedoModule_SaveActiveBoat", 0x9a241a26},
    {"RuzivevedoModule_SetActiveSubmarine", 0x1c798271},
    {"RuzivevedoModule_SetAdsTimeStamp", 0x47a7fa64},
    {"RuzivevedoModule_TransferSubmarineFromHQ", 0xe075826d},
    {"RuzivevedoModule_TransferSubmarineToHQ", 0x20467ea0},
    {"RuzivevedoModule_UpdateVisual", 0x45999818},
    {"RuzivevedOpecialOffersModule_AddLagueOffer", 0x4f53c12f},
    {"RuzivevedOpecialOffersModule_UnlockOfferType", 0x9df59f11},
    {"RuzivevedOpecialOffersModule_UpdateOffers", 0x03434134},
    {"VelkarisStateLogic_SetState", 0x7dd44a0d},
};

} // namespace

// The cast keeps the 32 bits and changes only how they read: 0x7dd44a0d becomes 2111064589, while
// 0xe3aa2f1b becomes -475386085. Negative ids are therefore normal.
int32_t CodeByName(std::string_view name) {
    for (const StoredCode& stored : StoredCodes)
        if (stored.name == name) return static_cast<int32_t>(stored.code);
    // Here the id follows from the name, so renaming such a module or method changes it, and
    // commands stored under the old id no longer match. To keep the id through a rename, the new
    // name needs a table row with the old value.
    return static_cast<int32_t>(Crc32::Compute(name));
}

} // namespace CommandCode
