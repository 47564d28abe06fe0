#include "game/battle/subsystems/ShipSubsystemBase.h"

#include "engine/render/Sprite.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/subsystems/ShipSubsystemConsumableModule.h"
#include "game/battle/subsystems/SubsystemAmmoStorage.h"
#include "game/battle/subsystems/SubsystemDuration.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"
#include "game/net/rooms/RoomClient.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(ShipSubsystemBase, FIELD(SubsystemType, "subsystemType"), FIELD(SubsystemControlType, "subsystemControlType"),
          FIELD(SusbsystemName, "susbsystemName"), FIELD(SusbsystemIcon, "susbsystemIcon"),
          FIELD(SusbsystemVoiceUsing, "susbsystemVoiceUsing"))

void ShipSubsystemBase::SetMainShip(Ref<ShipBase> ship, Ref<::PlayerController> playerController) {
    Ship = std::move(ship);
    PlayerController = std::move(playerController);
    OnInitialize();
}

void ShipSubsystemBase::OnStarted() {
    if (Utilities::IsBattleScene && !(PlayerController && PlayerController->IsGlobalPlayer()))
        _shipWeaponInstanceLOD.emplace(Place(), 0.2f);
}

void ShipSubsystemBase::OnFrame() {
    if (_shipWeaponInstanceLOD) _shipWeaponInstanceLOD->Update();
}

const String& ShipSubsystemBase::SubsystemLocalizedName() {
    if (_subsystemLocalizedNameChache.IsNullOrEmpty())
        _subsystemLocalizedNameChache = Service<ILocalization>()->Get("Susbsystems/" + SusbsystemName);
    return _subsystemLocalizedNameChache;
}

// ---- using

bool ShipSubsystemBase::IsReadyToUse() {
    if (!IsReadyToUseByOtherSystems() || (UseAmmoCount() && CurrentAmmo() < 1) || Ship->IsDead()) return false;
    return Ship->playerController->IsSpawned() || Service<RoomClient>()->IsOffline();
}

void ShipSubsystemBase::UseSubsystemByHand() { SpendCharge(); }

// ---- charges

void ShipSubsystemBase::SpendCharge() {
    if (Ref<SubsystemAmmoStorage> store = AmmoStorageBehaviour())
        store->SpendAmmo(1, PlayerController->IsGlobalPlayer());
}

Ref<SubsystemAmmoStorage> ShipSubsystemBase::AmmoStorageBehaviour() const {
    if (!_ammoStorageBehaviour) _ammoStorageBehaviour = Find<SubsystemAmmoStorage>();
    Ref<SubsystemAmmoStorage> attached = AttachedModule ? AttachedModule->AmmoStorageBehaviour() : nullptr;
    return attached ? attached : *_ammoStorageBehaviour;
}

bool ShipSubsystemBase::UseAmmoCount() const {
    Ref<SubsystemAmmoStorage> store = AmmoStorageBehaviour();
    return store && store->AmmoCountMax > 0;
}

int ShipSubsystemBase::CurrentAmmo() const {
    Ref<SubsystemAmmoStorage> store = AmmoStorageBehaviour();
    return store ? store->AmmoCount : 0;
}

void ShipSubsystemBase::SetAmmoCount(int count) {
    Ref<SubsystemAmmoStorage> store = AmmoStorageBehaviour();
    if (!store) return;
    store->AmmoCountMax = std::max(count, 0);
    store->ReloadAmmo();
}

void ShipSubsystemBase::ReloadAmmoSubsytem() {
    if (Ref<SubsystemAmmoStorage> store = AmmoStorageBehaviour()) store->ReloadAmmo();
}

void ShipSubsystemBase::UpdateAttachedModule() {
    if (AttachedModule && AttachedModule->AmmoStorageBehaviour() && AttachedModule->CurrentAmmo() == 0)
        AttachedModule = nullptr;
}

// ---- active time

int ShipSubsystemBase::GetCurrentDurationTime() const {
    return DurationBehaviour ? DurationBehaviour->GetCurrentDurationTime() : 0;
}

int ShipSubsystemBase::GetCurrentDurationTimeMax() const {
    return DurationBehaviour ? static_cast<int>(DurationBehaviour->Duration) : 0;
}

float ShipSubsystemBase::GetCurrentDurationProcent() const {
    return DurationBehaviour ? DurationBehaviour->GetCurrentDurationProcent() : 0;
}
