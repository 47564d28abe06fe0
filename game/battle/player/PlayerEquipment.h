// What a participant's vessel carries. The client that simulates it publishes boat, paint, weapons and modules in the
// room; every client reads that back, builds the vessel and fills its hardpoints: weapons, then modules, then the
// ultimate.
#pragma once

#include "game/net/rooms/RegistredPunBehaviour.h"

class ConsumableModule;
class CustomizationModule;
class Definitions;
class PlayerController;
class PseudoDefinitions;
class RuzivevedoModule;
class VeridirozOzovodedAvizuz;

class PlayerEquipment : public RegistredPunBehaviour {
public:
    Map<String, int> LoadModuleItemIds() const; // counts by module, in the order of their slots
    bool InstantiateEquipment();                // false when what was published names no known boat
    void LoadEquipmentsMP();                    // publishes
    void UpdateEquipments() { LoadEquipmentsMP(); }
    void UpdateModulesCount();
    void SetItemToSlot(const String& itemId, int itemCount, int slotIndex); // a count of -1 leaves the item its own

    // A fixed list in place of the player's own, as the tutorial has it.
    void LoadEquipment(const List<String>& equipmentList);
    void RemoveAllEquipment();
    static void SyncEquipment(const List<String>& equipmentList);

protected:
    void OnCreated() override;

private:
    rooms::PropertyTable Published() const; // empty when nothing is
    Map<String, int> ModulesOfPreset(const String& shipId) const;
    void PublishPlayer();
    void PublishBot();
    int InstallWeapons(const rooms::PropertyTable& published); // how many

    String DefaultPlayerShipId = "";     // set in the template: built at once
    List<String> DefaultPlayerEquipment; // set in the template: installed at once, and nothing is published
    bool equipmentWasOverrided = false;
    Ref<PlayerController> _player;
    Service<PseudoDefinitions> _defs;
    Service<Definitions> _defsMain;
    Service<VeridirozOzovodedAvizuz> _settingsModule;
    Service<RuzivevedoModule> ruzivevedoModule;
    Service<CustomizationModule> _customizationModule;
    Service<ConsumableModule> _consumableModule;
};
