// The tables that battles read. Damage and kill messages carry a weapon or projectile as its place in the list, so all
// players need the same lists in the same order.
#pragma once

#include "sharedlogic/tables/BattleTables.h"

class PseudoDefinitions : public Referable {
public:
    // From the texts of the pages "Ships", "Projectiles" and "Weapons".
    void ReadPages(const Map<String, String>& pages);
    void OnAfterDeserialize(); // rebuilds the look-ups

    const List<Ref<ShipDef>>& GetAllShipDefs() const { return _shipDefsList; }
    const List<Ref<ProjectileDef>>& GetAllProjectileDefs() const { return _projectileDefsList; }
    const List<Ref<WeaponDef>>& GetAllWeaponDefs() const { return _weaponDefsList; }
    // None for an unknown id or an index outside of the list; the index of an unknown id is -1.
    Ref<ShipDef> GetShipDef(std::string_view id) const { return _shipDefsDict.GetOr(id, nullptr); }
    Ref<ProjectileDef> GetProjectileDef(std::string_view id) const { return GetProjectileAt(GetProjectileIndex(id)); }
    int16_t GetProjectileIndex(std::string_view id) const { return _projectileIdToIndex.GetOr(id, -1); }
    Ref<ProjectileDef> GetProjectileAt(int index) const { return At(_projectileDefsList, index); }
    Ref<WeaponDef> GetWeaponDef(std::string_view id) const { return GetWeaponAt(GetWeaponIndex(id)); }
    int16_t GetWeaponIndex(std::string_view id) const { return _weaponIdToIndex.GetOr(id, -1); }
    Ref<WeaponDef> GetWeaponAt(int index) const { return At(_weaponDefsList, index); }

private:
    template <class Row> static Ref<Row> At(const List<Ref<Row>>& rows, int index) {
        return index >= 0 && index < rows.Count() ? rows[index] : nullptr;
    }

    List<Ref<ShipDef>> _shipDefsList;
    List<Ref<ProjectileDef>> _projectileDefsList;
    List<Ref<WeaponDef>> _weaponDefsList;
    Map<String, Ref<ShipDef>> _shipDefsDict;
    Map<String, int16_t> _projectileIdToIndex;
    Map<String, int16_t> _weaponIdToIndex;
};
