#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"

#include "game/battle/vessels/ZYV_ShipConstructor.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/core/Utilities.h"
#include "game/ui/hangar/stage/SubmarineCameraSwitcher.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

COMPONENT(SubmarineCustomizationBehaviour)

void SubmarineCustomizationBehaviour::OnStarted() {
    if (_ruzivevedoModule)
        _ruzivevedoModule->OnChangeSelectedSubmarineIndex.Subscribe(
            this, &SubmarineCustomizationBehaviour::OnChangeSelectedSubmarineIndex);
    if (Utilities::IsMainMenu && !_initialized) ShowActive();
    engine::Scenes::OnLoaded.Subscribe(this, [this](const String&, engine::LoadMode) { OnSceneLoaded(); });
}

void SubmarineCustomizationBehaviour::LoadSubmarine(const Ref<S::SubmarineItem>& item) { DoLoadShip(item->ItemId); }
void SubmarineCustomizationBehaviour::LoadSubmarine(const String& submarineId) { DoLoadShip(submarineId); }

void SubmarineCustomizationBehaviour::ShowActive() {
    _initialized = true;
    if (!_ruzivevedoModule) return;
    if (Ref<S::SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine()) LoadSubmarine(boat);
}

void SubmarineCustomizationBehaviour::OnChangeSelectedSubmarineIndex(int32_t slotIndex) {
    if (Ref<S::SubmarineItem> boat = _ruzivevedoModule->GetSubmarine(slotIndex)) LoadSubmarine(boat);
}

void SubmarineCustomizationBehaviour::OnSceneLoaded() {
    if (Utilities::IsBattleScene) {
        DropShip();
        _initialized = false;
        return;
    }
    if (!_initialized) DropShip();
    if (Utilities::IsMainMenu && !_initialized) ShowActive();
}

void SubmarineCustomizationBehaviour::DropShip() {
    if (_shipInstance) _shipInstance->Owner().Destroy();
    _shipInstance = nullptr;
}

void SubmarineCustomizationBehaviour::DoLoadShip(const String& submarineId) {
    _cameraSwitcher->ChangeCameraTo(submarineId);
    InstantiateShip(submarineId);
    if (_shipInstance) _cameraSwitcher->MoveShipToSlot(_shipInstance);
}

void SubmarineCustomizationBehaviour::InstantiateShip(const String& submarineId) {
    if (_shipInstance) _shipConstructor->CacheShipInstance(_shipInstance);
    _shipInstance = _shipConstructor->GetCachedShipInstance(submarineId);
    if (!_shipInstance) return;
    if (Ref<HealthBar> bar = _shipInstance->Find<HealthBar>()) bar->DestroyNow();
    _shipInstance->Place().SetParent(&Place(), engine::KeepLocal);
    _shipInstance->Place().SetLocalPosition({});
    _shipInstance->Place().SetLocalRotation({});
    _shipInstance->Owner().SetActive(true);
}
