// Paint and decals. Colours are used up by painting, decals are owned once; what a boat wears is stored on the boat.
// Also the look-up of colour and decal rows for screens and for the looks of bots.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/FleetDefs.h"

class LockerModule;
class MoneyModule;
class RuzivevedoModule;

// State holds the colour amounts, the owned decals and EquippedInfoList, whose entries
// MigrateCustomization moves onto the boats. Looks are therefore read from the active boat, not
// from this state.
class CustomizationModule : public SharedLogicModule<CustomizationModuleState> {
public:
    // The id of the plain look. Removing a colour or decal equips it, and an empty stored id is
    // read as this one.
    static constexpr const char* DEFAULT = "default";

    Event<String> OnDecalAddingInternal;

    // --- Kept in memory only
    std::function<void()> OnBoatShopSet;
    // Grows with each AddBotsInfo, repeated pairs included, until ClearBotsList empties it.
    std::vector<std::pair<String, String>> BotsCustomizationPresetsIds; // colour, decal
    bool InBoatShop() const { return _inBoatShop; }                     // the shop shows boats in plain paint
    void SetInBoatShop(bool inShop);
    void ClearBotsList() { BotsCustomizationPresetsIds.clear(); }
    void AddBotsInfo(const String& colorId, const String& decalId) {
        BotsCustomizationPresetsIds.emplace_back(colorId, decalId);
    }

    EquippedCustomization GetActiveCustomInfo() const;
    // The id is ignored, so asking for another boat still gives the look of the active one.
    EquippedCustomization GetCustomInfoById(const String&) const { return GetActiveCustomInfo(); }
    String GetEquipedColor() const;
    String GetEquipedDecal() const;
    String GetEquipedColor(const String&) const { return GetEquipedColor(); } // always the active boat's
    String GetEquipedDecal(const String&) const { return GetEquipedDecal(); }
    Ref<SubmarineDef> GetActiveSubDef() const;
    int32_t FindColorNumberById(const String& colorId) const;
    int32_t GetColorAmount(const String& colorId) const;
    // An unknown colour counts as 0 units, so an amount of 0 is enough for any colour.
    bool EnoughColor(const String& colorId, int32_t amount) const { return GetColorAmount(colorId) >= amount; }
    int32_t FindDecalNumberById(const String& decalId) const;
    // A missing list comes back as an empty one, so callers can loop over it without a test.
    List<ColorAmount> GetAvailableColorsList() const {
        return State->ColorAmounts ? State->ColorAmounts : List<ColorAmount>();
    }
    List<String> GetAvailableDecalsList() const {
        return State->AvailableDecals ? State->AvailableDecals : List<String>();
    }
    // Falls back to the default row for an unknown id, so the result needs no null test;
    // GetDecalDefById does the same.
    Ref<SubmarineColorsDef> GetColorDefById(const String& id) const;
    Ref<SubmarineDecalsDef> GetDecalDefById(const String& id) const;
    Ref<SubmarineColorsDef> DefaultColorDef() const { return _defaultColorDef; }
    Ref<SubmarineDecalsDef> DefaultDecalsDef() const { return _defaultDecalsDef; }
    List<Ref<SubmarineColorsDef>> GetRandomColorListByRarity(ConsumableModuleRarity rarity) const;
    List<Ref<SubmarineDecalsDef>> GetRandomDecalListByRarity(ConsumableModuleRarity rarity) const;
    // Hands out a copy of the list, so a caller can reorder or shorten it without changing the
    // shared table.
    List<Ref<SubmarineDecalsDef>> GetRandomDecalList() const { return _submarineDecalsDef->Copy(); }
    Ref<ChestsRewardDef> GetChestRewardDefById(const String& rewardId) const;
    // The number of older entries still waiting; MigrateCustomization stops when it reaches 0.
    int32_t GetMigratedEqInfoCount() const { return State->EquippedInfoList ? State->EquippedInfoList.Count() : 0; }
    bool CheckDecalsRestrition(std::string_view activeSubmParam, const String& restrParam,
                               const String& paramName = {}) const;
    // Builds an entry without storing it, despite the name; AddColor puts it into the list.
    ColorAmount SetColorAmount(const String& colorId, int32_t amount) const {
        return {.ColorId = colorId, .Amount = amount};
    }

    // Prices come with the command; negative ones are refused, they would pay the player.
    void AddColor(String colorId, int32_t amount);
    void BuyColorForReal(String colorId, int32_t colorAmount, int32_t hardPrice);
    void EquipColor(String colorId, int32_t requiredColor, int32_t requiredSoft);
    void RemoveColor(String boatID);
    void AddDecal(String decalId);
    // Only raises the event. The decal becomes owned when AddDecal is called.
    void AddDecalLocker(String decalId) { OnDecalAddingInternal(decalId); }
    // requiredSoft is the price in hard currency.
    void EquipDecals(String decalId, int32_t requiredSoft, String faction, String country, String boatType,
                     String specialization, String restrId);
    void RemoveDecal(String boatID);
    void RemoveDecalFromAvailableList(String decalId);
    EquippedCustomization AddDefaultInfoItem(String boatId);
    void MigrateCustomization();

private:
    bool _inBoatShop = false;
    // Made once with the module and handed out for every unknown id. All callers share the same
    // row, so changing it would show up everywhere.
    const Ref<SubmarineColorsDef> _defaultColorDef = New<SubmarineColorsDef>();
    const Ref<SubmarineDecalsDef> _defaultDecalsDef = New<SubmarineDecalsDef>();

    Service<List<Ref<SubmarineDef>>> _ruzivevedoDefs;
    Service<List<Ref<SubmarineColorsDef>>> _submarineColorsDef;
    Service<List<Ref<SubmarineDecalsDef>>> _submarineDecalsDef;
    Service<List<Ref<ChestsRewardDef>>> _rewardDefs;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<MoneyModule> _moneyModule;
    Service<LockerModule> _lockerModule;
};
