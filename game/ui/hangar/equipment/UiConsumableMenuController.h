// The module screen: moves emblems, torpedoes and modules between the player's store and the active boat's slots.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/kit/framework/UiMenuBaseController.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/hangar/equipment/UiConsumableItem.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

class UiConsumableStoragePanel;
class UiFullBoatInfo;
class UiSelectConsumablePanel;

class UiConsumableMenuController : public UiMenuBaseController {
public:
    void SelectConsumableController(int slotIndex);
    void OnTryToInstall();
    void AddRandomModules(); // for developers

protected:
    void OnCreated() override;
    void OnEnabled() override { Init(); }

private:
    void Init();
    void SetSubType();
    void OnClickType();
    void OnSelectConsumable(UiConsumableItem& slot, int slotIndex);

    Ref<UiFullBoatInfo> _fullBoatInfo;
    Ref<UiSelectConsumablePanel> _selectConsumablePanel;
    Ref<UiConsumableStoragePanel> _consumableStoragePanel;
    Ref<engine::Image> _iconBg, _icon; // the badge of the boat's class
    Ref<engine::Button> _typeBtn;

    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<Definitions> _definitions;
    Service<ILocalization> _localization;
    Service<SpritesDatabase> _spritesDatabase;

    Ref<SubmarineItem> _submarineItem;
    Ref<SubmarineDef> _def;
    int _selectedSlotIndex = 0;
    float _pressedAt = -1;
    Ref<UiConsumableItem> _selectedConsumableItem; // that slot's cell
};

} // namespace Keldrath
