/*
 * Keeps the units of colour and the owned decals, and puts either on the active boat. The look
 * itself is written through RuzivevedoModule and read back by GetActiveCustomInfo, while
 * MoneyModule takes the price. Commands that cost something run their checks before the first
 * change and return silently when one fails. Look-ups scan the tables row by row.
 */
#include "sharedlogic/modules/CustomizationModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

MODULE(CustomizationModule)
BIND_COMMAND(CustomizationModule, AddColor)
BIND_COMMAND(CustomizationModule, BuyColorForReal)
BIND_COMMAND(CustomizationModule, EquipColor)
BIND_COMMAND(CustomizationModule, RemoveColor)
BIND_COMMAND(CustomizationModule, AddDecal)
BIND_COMMAND(CustomizationModule, AddDecalLocker)
BIND_COMMAND(CustomizationModule, EquipDecals)
BIND_COMMAND(CustomizationModule, RemoveDecal)
BIND_COMMAND(CustomizationModule, RemoveDecalFromAvailableList)
BIND_COMMAND(CustomizationModule, AddDefaultInfoItem)
BIND_COMMAND(CustomizationModule, MigrateCustomization)

namespace {

// Gives an empty reference when no row has the id. The colour and decal look-ups replace that with
// a default row; those for boats and rewards pass it on, so their callers must test it.
template <class Row> Ref<Row> RowById(const List<Ref<Row>>& rows, const String& id) {
    return rows.Find([&](const Ref<Row>& row) { return row->Id == id; });
}

template <class Row> List<Ref<Row>> RowsOfRarity(const List<Ref<Row>>& rows, ConsumableModuleRarity rarity) {
    List<Ref<Row>> found;
    for (const Ref<Row>& row : rows)
        if (row->Rarity == rarity) found.Add(row);
    return found;
}

} // namespace

void CustomizationModule::SetInBoatShop(bool inShop) {
    _inBoatShop = inShop;
    // Called after the flag is set, so the handler reads the new value. The test is needed because
    // calling an empty std::function throws.
    if (OnBoatShopSet) OnBoatShopSet();
}

EquippedCustomization CustomizationModule::GetActiveCustomInfo() const {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarine(_ruzivevedoModule->ActiveSubmarineIndex());
    // A boat that was never customised has no BoatId in its stored look. It gets a default look
    // built on the spot, which is not saved.
    if (!boat->EqCustomization.BoatId.IsNullOrEmpty()) return boat->EqCustomization;
    return {.BoatId = boat->ItemId, .EquippedColorId = DEFAULT, .EquippedDecalId = DEFAULT};
}

String CustomizationModule::GetEquipedColor() const {
    String id = GetActiveCustomInfo().EquippedColorId;
    // A stored look may lack just the colour, a case GetActiveCustomInfo does not fill in.
    return id.IsNullOrEmpty() ? String(DEFAULT) : id;
}

String CustomizationModule::GetEquipedDecal() const {
    String id = GetActiveCustomInfo().EquippedDecalId;
    return id.IsNullOrEmpty() ? String(DEFAULT) : id;
}

Ref<SubmarineDef> CustomizationModule::GetActiveSubDef() const {
    return RowById(*_ruzivevedoDefs,
                   _ruzivevedoModule->GetSubmarine(_ruzivevedoModule->ActiveSubmarineIndex())->ItemId);
}

int32_t CustomizationModule::FindColorNumberById(const String& colorId) const {
    // A missing list and an unknown colour both give -1, so callers need a single test.
    return State->ColorAmounts
               ? State->ColorAmounts.FindIndex([&](const ColorAmount& entry) { return entry.ColorId == colorId; })
               : -1;
}

int32_t CustomizationModule::GetColorAmount(const String& colorId) const {
    int32_t index = FindColorNumberById(colorId);
    return index < 0 ? 0 : State->ColorAmounts[index].Amount;
}

int32_t CustomizationModule::FindDecalNumberById(const String& decalId) const {
    return State->AvailableDecals ? State->AvailableDecals.IndexOf(decalId) : -1;
}

Ref<SubmarineColorsDef> CustomizationModule::GetColorDefById(const String& id) const {
    Ref<SubmarineColorsDef> row = RowById(*_submarineColorsDef, id);
    return row ? row : _defaultColorDef;
}

Ref<SubmarineDecalsDef> CustomizationModule::GetDecalDefById(const String& id) const {
    Ref<SubmarineDecalsDef> row = RowById(*_submarineDecalsDef, id);
    return row ? row : _defaultDecalsDef;
}

// Returns all rows of the rarity in table order, or an empty list; any random pick is left to the
// caller.
List<Ref<SubmarineColorsDef>> CustomizationModule::GetRandomColorListByRarity(ConsumableModuleRarity rarity) const {
    return RowsOfRarity(*_submarineColorsDef, rarity);
}

List<Ref<SubmarineDecalsDef>> CustomizationModule::GetRandomDecalListByRarity(ConsumableModuleRarity rarity) const {
    return RowsOfRarity(*_submarineDecalsDef, rarity);
}

Ref<ChestsRewardDef> CustomizationModule::GetChestRewardDefById(const String& rewardId) const {
    return RowById(*_rewardDefs, rewardId);
}

bool CustomizationModule::CheckDecalsRestrition(std::string_view activeSubmParam, const String& restrParam,
                                                const String&) const {
    // An empty restriction admits every boat; otherwise the texts must match exactly. The third
    // parameter is ignored.
    return restrParam.IsNullOrEmpty() || restrParam == activeSubmParam;
}

void CustomizationModule::AddColor(String colorId, int32_t amount) {
    if (!State->ColorAmounts) State->ColorAmounts = {};
    int32_t index = FindColorNumberById(colorId);
    if (index < 0)
        State->ColorAmounts.Add(SetColorAmount(colorId, amount));
    else
        State->ColorAmounts[index].Amount += amount;
}

void CustomizationModule::BuyColorForReal(String colorId, int32_t colorAmount, int32_t hardPrice) {
    // The balance has to be tested up front, since the colour is added before Spend and the
    // outcome of Spend is not looked at.
    if (colorAmount < 0 || hardPrice < 0 || !_moneyModule->EnoughMoney(MoneyType::MoneyTypeReal, hardPrice)) return;
    AddColor(colorId, colorAmount);
    _moneyModule->Spend(MoneyType::MoneyTypeReal, hardPrice, colorId, colorId);
}

void CustomizationModule::EquipColor(String colorId, int32_t requiredColor, int32_t requiredSoft) {
    if (requiredColor < 0 || requiredSoft < 0) return;
    // Painting a boat in the colour it already wears costs nothing. The default look is not bought
    // here; RemoveColor brings it back.
    if (GetActiveCustomInfo().EquippedColorId == colorId || colorId == DEFAULT) return;
    if (!EnoughColor(colorId, requiredColor) || !_moneyModule->EnoughMoney(MoneyType::MoneyTypeIngame, requiredSoft))
        return;
    _moneyModule->Spend(MoneyType::MoneyTypeIngame, requiredSoft, "Color", colorId);
    _ruzivevedoModule->EquipColor(_ruzivevedoModule->ActiveSubmarineIndex(), colorId);
    int32_t index = FindColorNumberById(colorId);
    // The colour may have no entry when requiredColor is 0, because an unknown colour counts as 0
    // units and 0 >= 0 passes the check above. Otherwise 5 units with 3 required leave 2.
    if (index >= 0) State->ColorAmounts[index].Amount -= requiredColor;
}

// The boat id is ignored and the active boat is changed. Units spent on the old colour are not
// returned.
void CustomizationModule::RemoveColor(String) {
    _ruzivevedoModule->EquipColor(_ruzivevedoModule->ActiveSubmarineIndex(), DEFAULT);
}

void CustomizationModule::AddDecal(String decalId) {
    if (!State->AvailableDecals) State->AvailableDecals = {};
    // Keeps each decal in the list once, so adding an owned decal again changes nothing.
    if (!State->AvailableDecals.Contains(decalId)) State->AvailableDecals.Add(decalId);
}

void CustomizationModule::EquipDecals(String decalId, int32_t requiredSoft, String faction, String country,
                                      String boatType, String, String restrId) {
    Ref<SubmarineDef> boat = GetActiveSubDef();
    // All four restrictions must hold for the active boat before money is touched. The
    // specialization that comes with the command is not checked.
    if (!CheckDecalsRestrition(EnumText(boat->Faction), faction) ||
        !CheckDecalsRestrition(EnumText(boat->BoatType), boatType) || !CheckDecalsRestrition(boat->Country, country) ||
        !CheckDecalsRestrition(boat->Id, restrId))
        return;
    if (requiredSoft < 0 || !_moneyModule->EnoughMoney(MoneyType::MoneyTypeReal, requiredSoft)) return;
    _moneyModule->Spend(MoneyType::MoneyTypeReal, requiredSoft, "Decal", decalId);
    _ruzivevedoModule->EquipDecal(_ruzivevedoModule->ActiveSubmarineIndex(), decalId);
}

void CustomizationModule::RemoveDecal(String) {
    _ruzivevedoModule->EquipDecal(_ruzivevedoModule->ActiveSubmarineIndex(), DEFAULT);
}

void CustomizationModule::RemoveDecalFromAvailableList(String decalId) {
    // The locker is told even when the decal is not in the list.
    _lockerModule->RemoveLocker(decalId);
    if (State->AvailableDecals) State->AvailableDecals.Remove(decalId);
}

EquippedCustomization CustomizationModule::AddDefaultInfoItem(String boatId) {
    // Only builds the record; nothing is stored.
    return {.BoatId = boatId, .EquippedColorId = DEFAULT, .EquippedDecalId = DEFAULT};
}

// Older boat ids end with the number of the slot. At most 20 entries at a time, since the boat view asks again.
void CustomizationModule::MigrateCustomization() {
    for (int left = 20; left > 0 && GetMigratedEqInfoCount() > 0; --left) {
        // Copied and removed before it is used, so an entry that is skipped below cannot come up
        // again and hold up the rest. With 25 entries, one call handles 20 and the next 5.
        EquippedCustomization entry = State->EquippedInfoList.First();
        State->EquippedInfoList.RemoveAt(0);
        // Takes the last character as one digit: '3' - '0' is 3, while an empty id gives -1.
        // Results that match no slot are dropped by the next line.
        int32_t slot = entry.BoatId.IsNullOrEmpty() ? -1 : entry.BoatId.View().back() - '0';
        if (slot < 0 || slot >= _ruzivevedoModule->SlotsCount()) continue;
        _ruzivevedoModule->EquipColor(slot, entry.EquippedColorId);
        _ruzivevedoModule->EquipDecal(slot, entry.EquippedDecalId);
    }
}
