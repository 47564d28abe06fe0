/*
 * Keeps the charge count of a subsystem: a repeating timer adds charges if regeneration is on, and
 * spending takes them away. Spending by the local player is also reported to the shared logic when
 * a module definition is set.
 */
#include "game/battle/subsystems/SubsystemAmmoStorage.h"

#include "game/battle/player/PlayerController.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

COMPONENT(SubsystemAmmoStorage, FIELD(AmmoCountMax, "ammoCountMax"), FIELD(AmmoRegen, "ammoRegen"),
          FIELD(AmmoRegenTimeMax, "ammoRegenTimeMax"), FIELD(AmmoRegenCount, "ammoRegenCount"))

void SubsystemAmmoStorage::OnStarted() {
    if (AmmoRegen)
        CallLater(
            AmmoRegenTimeMax, [this] { Refill(); }, AmmoRegenTimeMax);
}

void SubsystemAmmoStorage::Refill() {
    if (AmmoCount < AmmoCountMax) AmmoCount += AmmoRegenCount;
}

void SubsystemAmmoStorage::AddAmmo(int count) {
    AmmoCount += count;
    AmmoCountMax += count;
}

void SubsystemAmmoStorage::SpendAmmo(int spendCount, bool isGlobalPlayer) {
    // Must come before the subtraction, since it compares the spend with the charges still held.
    // The definition checked here is the one ReportConsumption() dereferences.
    if (AmmoCount >= spendCount && _consumableModuleDef && isGlobalPlayer) ReportConsumption();
    // Keeps the count from going negative: spending 2 with 1 left gives 0.
    AmmoCount = std::max(0, std::min(AmmoCount - spendCount, AmmoCountMax));
}

void SubsystemAmmoStorage::ReportConsumption() const {
    int boat = Service<RuzivevedoModule>()->GetActiveSubmarine()->SerialId;
    SharedLogicCommand::ConsumableModule::ConsumeModule(boat, _consumableModuleDef->Id);
    if (_consumableModuleDef->Type == ConsumableModuleType::Torpedo)
        PlayerController::GlobalPlayer->AddHashtableScore(CustomProperties::CONSUMABLE_MISSILES_COUNT, 1);
}
