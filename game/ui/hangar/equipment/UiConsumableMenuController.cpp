#include "game/ui/hangar/equipment/UiConsumableMenuController.h"

#include "engine/core/Time.h"
#include "engine/maths/Random.h"
#include "engine/sound/Sound.h"
#include "engine/ui/canvas/PressGuard.h"
#include "game/core/TutorialManager.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/ui/hangar/equipment/UiConsumableBasePanel.h"
#include "game/ui/hangar/equipment/UiConsumableStoragePanel.h"
#include "game/ui/hangar/fleet/BoatLook.h"
#include "game/ui/hangar/panels/UiFullBoatInfo.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(UiConsumableMenuController, FIELD(_fullBoatInfo), FIELD(_selectConsumablePanel),
          FIELD(_consumableStoragePanel), FIELD(_iconBg), FIELD(_icon), FIELD(_typeBtn), HANDLER(OnTryToInstall),
          HANDLER(AddRandomModules))

void UiConsumableMenuController::OnCreated() {
    _ruzivevedoModule->OnChangeSelectedSubmarineIndex.Subscribe(this, [this](int32_t) {
        if (Owner().IsActiveInHierarchy()) Init();
    });
    _selectConsumablePanel->OnSelectItem.Subscribe(this, &UiConsumableMenuController::OnSelectConsumable);
    _typeBtn->OnClick.Subscribe(this, &UiConsumableMenuController::OnClickType);
}

// The row of slots draws itself, and the store after it.
void UiConsumableMenuController::Init() {
    _submarineItem = _ruzivevedoModule->GetActiveSubmarine();
    _def = _ruzivevedoModule->GetSubmarineDef(_submarineItem->ItemId);
    _fullBoatInfo->ShowBoatStats(_submarineItem);
    SetSubType();
}

void UiConsumableMenuController::SetSubType() {
    _icon->SetSprite(_spritesDatabase->GetSprite(BoatLook::ClassSprite(*_def)));
    _iconBg->SetSprite(_spritesDatabase->GetSprite(EnumText(_def->BoatType)));
}

void UiConsumableMenuController::OnClickType() { BoatLook::ExplainClass(*_def, *_localization); }

void UiConsumableMenuController::SelectConsumableController(int slotIndex) {
    _selectConsumablePanel->SelectConsumable(slotIndex);
}

void UiConsumableMenuController::OnSelectConsumable(UiConsumableItem& slot, int slotIndex) {
    _selectedSlotIndex = slotIndex;
    _selectedConsumableItem = &slot;
    _consumableStoragePanel->ShowConsumablesByType(slot);
}

void UiConsumableMenuController::OnTryToInstall() {
    // A double click counts once: its second half would undo the first, or fit what the list begins with.
    if (engine::Time::Real - _pressedAt < engine::PressGuard::Seconds) return;
    namespace Modules = SharedLogicCommand::ConsumableModule;
    String id = _consumableStoragePanel->SelectedConsumableId(), inSlot = _selectedConsumableItem->Data().ItemId;
    int32_t boat = _submarineItem->SerialId;
    switch (_consumableStoragePanel->ButtonState()) {
    case InstallButtonState::TakeOff:
        _pressedAt = engine::Time::Real;
        if (TutorialManager::IsCoaching()) break; // the glowing button is for fitting: what is fitted stays
        engine::Sound::Play("ui_back");
        if (Modules::UnequipModule(boat, id, _selectedSlotIndex) == 0)
            _selectConsumablePanel->SetInfo(); // taking off what is used up raises no event
        break;
    case InstallButtonState::Install:
        _pressedAt = engine::Time::Real;
        engine::Sound::Play("ui_toggle");
        if (_selectConsumablePanel->HasSlotLoaded(_selectedSlotIndex))
            Modules::ChangeModule(boat, inSlot, id, _selectedSlotIndex);
        else
            Modules::EquipModule(boat, id, _selectedSlotIndex);
        break;
    case InstallButtonState::Using:
        MessageBoxScreen::Show({.Caption = _localization->Get("ModuleError"),
                                .Description = _localization->Get("ModuleErrorFull"),
                                .ButtonALabel = _localization->Get("OK")});
        break;
    default: engine::Sound::Play("ui_error"); // the button's label says why not
    }
}

void UiConsumableMenuController::AddRandomModules() {
    using enum ConsumableModuleType;
    std::vector<String> ids;
    for (const Ref<ConsumableModuleDef>& def : _definitions->ConsumableModuleDefs)
        if (def->Type == Active || def->Type == Torpedo || def->Type == Emblem) ids.push_back(def->Id);
    engine::Random& random = engine::Random::Shared();
    for (int i = 0; i < 10; i++) {
        const String& id = ids[static_cast<size_t>(random.Range(1, static_cast<int>(ids.size())))];
        SharedLogicCommand::ConsumableModule::AddModule(id, random.Range(1, 10));
    }
    _selectConsumablePanel->SetInfo();
}

} // namespace Keldrath
