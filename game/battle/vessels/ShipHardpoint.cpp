/*
 * Fills a mount with a copy of a subsystem's template and empties it again. An item id leads to a
 * template name, the name to a template, and the copy is placed under the mount and told its
 * vessel, participant and id. Initialize must come before an installation that finds a template,
 * because the vessel is dereferenced there.
 */
#include "game/battle/vessels/ShipHardpoint.h"

#include "engine/core/Layers.h"
#include "game/battle/level/ZYV_Scene.h"
#include "game/battle/subsystems/ShipSubsystemBase.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/core/ResourceList.h"
#include "game/core/Utilities.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

COMPONENT(ShipHardpoint, FIELD(_testSubsystem), FIELD(_equipType))

void ShipHardpoint::Initialize(Ref<ShipHardpointSystem> system, Ref<ShipBase> ship, int sysbsystemId) {
    _hardpointSystem = std::move(system);
    _mainShip = std::move(ship);
    _subsystemId = sysbsystemId;
}

void ShipHardpoint::OnCreated() {
    bool inBase = ZYV_Scene::instance && ZYV_Scene::instance->Scene == ZYV_SceneType::BASE;
    bool wanted = !_hardpointSystem || _hardpointSystem->InstantiateTestSubsystems;
    if (_testSubsystem && wanted && !inBase && !Utilities::IsMainMenu) InstallSubsystem(nullptr);
}

String ShipHardpoint::TemplateNameOf(const String& itemId) {
    Ref<WeaponDef> weapon = Service<PseudoDefinitions>()->GetWeaponDef(itemId);
    // A weapon without a template name falls through to the modules. The result is null when
    // neither source helps.
    if (weapon && !weapon->PrefabId().IsNullOrEmpty()) return weapon->PrefabId();
    Ref<ConsumableModuleDef> module = Service<ConsumableModule>()->GetDef(itemId);
    return module ? module->PrefabId : nullptr;
}

void ShipHardpoint::InstallSubsystem(const String& itemId) {
    ClearSubsystem();
    // Noted before the lookups, so ItemId() returns the id even if no template is found and the
    // mount stays empty.
    _itemId = itemId;
    if (itemId.IsNullOrEmpty()) return;
    String name = TemplateNameOf(itemId);
    if (name.IsNullOrEmpty()) return;
    Ref<ShipSubsystemBase> prefab = ResourceList<ShipSubsystemBase>::Instance().GetAssetByName(name);
    if (!prefab) return;
    _subSystemInstance = prefab->Owner().Copy({.parent = &Owner()})->Find<ShipSubsystemBase>();
    _subSystemInstance->SetMainShip(_mainShip, _mainShip->playerController);
    _subSystemInstance->SetItemId(itemId);
}

void ShipHardpoint::ClearSubsystem() {
    if (_subSystemInstance) _subSystemInstance->Owner().Destroy();
    _subSystemInstance = nullptr;
    _itemId = nullptr;
}

void ShipHardpoint::AssignToLayer(const String& layer) {
    if (!_subSystemInstance) return;
    // Starts at the children: the subsystem's own object keeps its layer.
    for (engine::Transform* part : _subSystemInstance->Place().Children())
        Utilities::SetLayerRecursively(&part->Owner(), engine::Layers::Named(layer), true);
}
