/*
 * Carries a vessel's boat, weapons and modules between clients as room properties, and fits them
 * to the hardpoints. The client in charge of a player or bot writes them under keys that end in a
 * slot number, and the copies read the same keys back. InstantiateEquipment ties this together: it
 * refreshes the published counts, reads the table, sets the ship, then fills hardpoints with
 * weapons, modules and the ultimate in that order. Ammunition left over is published again, so it
 * carries into the next life. A non-empty DefaultPlayerEquipment is installed at creation instead,
 * and InstantiateEquipment then leaves it alone.
 */
#include "game/battle/player/PlayerEquipment.h"

#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerServices.h"
#include "game/battle/subsystems/ShipSubsystemBase.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "sharedlogic/layouts/SubmarineItemExtensions.h"

COMPONENT(PlayerEquipment, FIELD(DefaultPlayerShipId), FIELD(DefaultPlayerEquipment))

namespace {

// Readers look at slots 0 to 9 only, so a weapon or module published under a higher number is not
// read back.
constexpr int PublishedSlots = 10;

// Writers and readers must both build their keys through these three helpers, or a published item
// will not be found again.
String WeaponKey(int slot) { return Format("{}{}", EnumText(CustomProperties::EQUIPMENT), slot); }
String ModuleKey(int slot) { return Format("{}{}", CustomPropertiesStrings::ModuleIdPrefix, slot); }
String CountKey(int slot) { return Format("{}{}", CustomPropertiesStrings::ModuleCountPrefix, slot); }

// Empty when it is missing or no text.
String TextIn(const rooms::PropertyTable& table, std::string_view key) {
    return table.GetOr(key, nullptr).Or(String()) + "";
}

void AddModulesOf(const Ref<S::SubmarineItem>& boat, const rooms::PropertyTable& before,
                  const rooms::PropertyTable& table) {
    if (!SubmarineItemExtensions::HasModules(boat)) return;
    for (int slot = 0; slot < boat->ModulesContexts.Count(); slot++) {
        // A filled slot writes its id and amount. An empty one writes only a count of 0, and only
        // if an id was published before: a module that had 3 left and is now gone keeps its id
        // with 0, so it still holds its place among the slots.
        if (const Ref<S::ModuleSlotContext>& module = boat->ModulesContexts[slot]) {
            table.Set(ModuleKey(slot), module->ModuleId);
            table.Set(CountKey(slot), module->Amount);
        } else if (!TextIn(before, ModuleKey(slot)).IsNullOrEmpty()) { // used up in this battle
            table.Set(CountKey(slot), 0);
        }
    }
}

} // namespace

void PlayerEquipment::OnCreated() {
    _player = Find<PlayerController>();
    // The ship comes before the equipment because LoadEquipment works on the player's hardpoints.
    if (!DefaultPlayerShipId.IsNullOrEmpty()) _player->SetPlayerShip(DefaultPlayerShipId, 0, {});
    equipmentWasOverrided = !DefaultPlayerEquipment.IsEmpty();
    if (equipmentWasOverrided) LoadEquipment(DefaultPlayerEquipment);
}

// ---- Publishing

void PlayerEquipment::LoadEquipmentsMP() {
    if (equipmentWasOverrided || _player->DisconnectedPlayer()) return;
    // Each client publishes for its own player and for the bots it runs; for other vessels nothing
    // is written.
    if (_player->IsGlobalPlayer()) return PublishPlayer();
    if (!_player->IsMyBot()) return;
    String presetId = MultiplayerUtilities::GetBotPreset(_player->ViewId());
    // The preset has to be set before PublishBot, which takes the module ids from it.
    if (auto preset = _defsMain->BotPresetDefsDict.GetOr(presetId, nullptr)) _player->SetBotPreset(preset);
    PublishBot();
}

void PlayerEquipment::UpdateModulesCount() {
    if (_player->DisconnectedPlayer()) return;
    // A bot's table is rebuilt whole, while a player's update holds module keys only and leaves
    // out ship, colours and weapons.
    if (_player->IsMyBot()) return PublishBot();
    if (!_player->IsGlobalPlayer()) return;
    rooms::PropertyTable table;
    AddModulesOf(ruzivevedoModule->GetActiveSubmarine(), Published(), table);
    MultiplayerUtilities::SetPlayerProperties(*_player->Captain(), table);
}

void PlayerEquipment::PublishPlayer() {
    using enum CustomProperties;
    Ref<S::SubmarineItem> boat = ruzivevedoModule->GetActiveSubmarine();
    rooms::PropertyTable table{{EnumText(SHIP), boat->ItemId},
                               {EnumText(SHIPUNIEUQECODE), boat->SerialId},
                               {EnumText(COLOR_ID), _customizationModule->GetEquipedColor()},
                               {EnumText(DECAL_ID), _customizationModule->GetEquipedDecal()}};
    // With no earlier table to compare, an empty module slot writes nothing at all here.
    AddModulesOf(boat, {}, table);
    int slot = 0;
    for (const String& weapon : _defs->GetShipDef(boat->ItemId)->TurretWeaponIds())
        table.Set(WeaponKey(slot++), weapon);
    MultiplayerUtilities::SetPlayerProperties(*_player->Captain(), table);
}

// A bot starts with full slots, and keeps from life to life what it has not used.
void PlayerEquipment::PublishBot() {
    String shipId = MultiplayerUtilities::GetBotShip(_player->ViewId());
    Map<String, int> modules = ModulesOfPreset(shipId);
    if (_player->HardpointSystem())
        for (const Ref<ShipHardpoint>& hardpoint : _player->HardpointSystem()->Hardpoints())
            if (int* count = modules.Find(hardpoint->ItemId()); count && hardpoint->GetCurrentSubsystem())
                *count = hardpoint->GetCurrentSubsystem()->CurrentAmmo();

    rooms::PropertyTable table{{EnumText(CustomProperties::SHIP), shipId}};
    int slot = 0;
    for (const auto& [id, count] : modules) {
        table.Set(ModuleKey(slot), id);
        // The slot advances only here, so the id and the count of one module share a number.
        table.Set(CountKey(slot++), count);
    }
    // An unchanged table is not sent again.
    if (table != Published()) MultiplayerUtilities::SetBotEquipment(_player->ViewId(), table);
}

Map<String, int> PlayerEquipment::ModulesOfPreset(const String& shipId) const {
    const Ref<S::BotPresetDef>& preset = _player->BotPreset();
    Ref<S::SubmarineDef> boat = _defsMain->SubmarineDefDict.GetOr(shipId, nullptr);
    Map<String, int> modules;
    // Without a preset or a known boat the map is empty, and PublishBot then publishes the ship id
    // alone.
    if (!preset || !boat) return modules;
    for (const auto& [id, count] :
         {std::pair(preset->emblem_id, _settingsModule->EmblemSlotLimit()),
          std::pair(preset->module_id, boat->ModuleSlotLimit), std::pair(preset->torpedo_id, boat->TorpedoSlotLimit)})
        if (!id.IsNullOrEmpty()) modules.Add(id, count);
    return modules;
}

void PlayerEquipment::SyncEquipment(const List<String>& equipmentList) {
    rooms::PropertyTable table;
    // An empty entry writes no key but keeps its number: with items at 0 and 2 and a gap at 1,
    // only slots 0 and 2 are written.
    for (int slot = 0; slot < equipmentList.Count(); slot++)
        if (!equipmentList[slot].IsNullOrEmpty()) table.Set(WeaponKey(slot), equipmentList[slot]);
    if (const rooms::Player* me = MultiplayerUtilities::LocalPlayer())
        MultiplayerUtilities::SetPlayerProperties(*me, table);
}

// ---- Reading it back

rooms::PropertyTable PlayerEquipment::Published() const {
    rooms::PropertyTable table = nullptr;
    if (_player->IsBot())
        table = MultiplayerUtilities::GetBotEquipment(_player->ViewId());
    else if (const rooms::Player* captain = _player->Captain())
        table = captain->Properties();
    // Callers get an empty table rather than null, so they can look up keys without a test.
    return table ? table : rooms::PropertyTable();
}

Map<String, int> PlayerEquipment::LoadModuleItemIds() const {
    rooms::PropertyTable published = Published();
    Map<String, int> modules;
    for (int slot = 0; slot < PublishedSlots; slot++)
        if (String id = TextIn(published, ModuleKey(slot)); !id.IsNullOrEmpty())
            modules.Add(id, std::max(0, published.GetOr(CountKey(slot), 0).Or(0)));
    return modules;
}

bool PlayerEquipment::InstantiateEquipment() {
    if (equipmentWasOverrided) return true;
    // Comes before the read so that the counts left from the last life are written first. On
    // copies that this client does not run, it does nothing.
    UpdateModulesCount();
    using enum CustomProperties;
    rooms::PropertyTable published = Published();
    String shipId = TextIn(published, EnumText(SHIP));
    // An unknown boat stops here with false, before the ship or any slot has been touched.
    if (!_defs->GetShipDef(shipId)) {
        Log::Error("{} has no known boat: \"{}\"", Owner().Name(), shipId);
        return false;
    }

    Map<String, int> modules = LoadModuleItemIds();
    bool isBot = _player->IsBot();
    _player->SetPlayerShip(shipId, isBot ? -1 : published.GetOr(EnumText(SHIPUNIEUQECODE), 0).Or(0), modules);
    _player->SetCustomization(isBot ? "default" : TextIn(published, EnumText(COLOR_ID)),
                              isBot ? "default" : TextIn(published, EnumText(DECAL_ID)));
    int slot = InstallWeapons(published);
    // Modules follow the weapons and the ultimate comes last: 2 weapons and 3 modules take slots 0
    // to 1 and 2 to 4, and the ultimate goes to 5. A module with a count of 0 still takes its
    // slot, so the ones after it do not move.
    for (const auto& [id, count] : modules) SetItemToSlot(id, count, slot++);
    SetItemToSlot(_player->Ship()->ShipDef->UltId(), -1, slot);
    return true;
}

// Returns the next free slot. Bots use the defaults of their hardpoints; for players, reading ends
// at the first missing key. Empty names are skipped without using up a slot, so weapons sit
// together from 0.
int PlayerEquipment::InstallWeapons(const rooms::PropertyTable& published) {
    std::vector<String> weapons;
    if (_player->IsBot())
        weapons = _player->HardpointSystem()->GetDefaultEquipment();
    else
        for (int i = 0; i < PublishedSlots && published.Has(WeaponKey(i)); i++)
            weapons.push_back(TextIn(published, WeaponKey(i)));
    int slot = 0;
    for (const String& weapon : weapons)
        if (!weapon.IsNullOrEmpty()) SetItemToSlot(weapon, -1, slot++);
    return slot;
}

// An itemCount of -1 leaves the ammunition as the installed subsystem has it; weapons and the
// ultimate are fitted that way.
void PlayerEquipment::SetItemToSlot(const String& itemId, int itemCount, int slotIndex) {
    if (itemId.IsNullOrEmpty() || !_player->HardpointSystem()) return;
    Ref<ShipHardpoint> hardpoint = _player->HardpointSystem()->GetHardpointById(slotIndex);
    if (!hardpoint) return Log::Warning("{} has no hardpoint {} for {}", Owner().Name(), slotIndex, itemId);
    hardpoint->InstallSubsystem(itemId);
    Ref<ShipSubsystemBase> installed = hardpoint->GetCurrentSubsystem();
    // With several long range weapons, the one installed last becomes the main weapon.
    if (installed && installed->SubsystemType == SubSystemType::LONGRANGEWEAPON && !_player->IsBot())
        _player->Ship()->SetMainWeapon(installed); // a bot turns to the one that it fires
    // Returning here also skips the emblem, so only an item with a count can set one on the ship.
    if (itemCount == -1 || !installed) return;
    installed->SetAmmoCount(itemCount);
    Ref<S::ConsumableModuleDef> def = _consumableModule->GetDef(itemId);
    if (def && def->Type == S::ConsumableModuleType::Emblem) _player->Ship()->SetShipEmblem(itemId);
}

// ---- A fixed list

void PlayerEquipment::LoadEquipment(const List<String>& equipmentList) {
    RemoveAllEquipment();
    ShipHardpointSystem& mounts = *_player->HardpointSystem();
    mounts.InstantiateTestSubsystems = false;
    // The position in the list is the hardpoint id. Entries without a hardpoint are passed over
    // here, which avoids the warning in SetItemToSlot, but SyncEquipment still publishes them.
    for (int slot = 0; slot < equipmentList.Count(); slot++)
        if (mounts.GetHardpointById(slot)) SetItemToSlot(equipmentList[slot], -1, slot);
    SyncEquipment(equipmentList);
}

void PlayerEquipment::RemoveAllEquipment() {
    // Clears the hardpoints that a new list does not mention, which would otherwise keep their old
    // items.
    for (const Ref<ShipHardpoint>& hardpoint : _player->HardpointSystem()->Hardpoints())
        hardpoint->InstallSubsystem(nullptr);
}
