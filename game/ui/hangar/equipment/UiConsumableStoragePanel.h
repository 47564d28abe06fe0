// The module screen's store: what the player owns for the selected slot, the description of one of them, and what the
// install button would do with it.
#pragma once

#include "game/analytics/AbTesting.h"
#include "game/ui/hangar/equipment/ItemGrid.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

class FirstUserExperienceModule;
namespace engine {
class Toggle;
}

namespace Keldrath {

class UIColorButton;
class UiModuleInfoPanel;
class UIParticlesHelper;

class UiConsumableStoragePanel : public engine::Behaviour {
public:
    void ShowConsumablesByType(UiConsumableItem& slot);
    void UpdateStorage();
    InstallButtonState ButtonState() const { return _buttonState; }
    const String& SelectedConsumableId() const { return _selectedConsumableId; }

    static bool IsItemCompatible(const SubmarineDef& boat, const ConsumableModuleDef& module);
    static const char* GetUncompatibleText(const SubmarineDef& boat, const ConsumableModuleDef& module); // its key
    static std::string_view GetFixedNameByModuleId(const String& id); // what all tiers of a module share

protected:
    void OnCreated() override;

private:
    std::vector<ConsumableItemRenderData> ItemsForSlot();
    void OnSelectConsumableItem(UiConsumableItem& item);
    void SetButtonState(const ConsumableItemRenderData& item);
    bool HasAlreadyThatMechanic(const ConsumableModuleDef& module) const;
    void CheckHint();

    Ref<UiModuleInfoPanel> _moduleInfoPanel;
    Ref<ItemGrid> _content;
    Ref<engine::Toggle> _toggleShowCompatible; // on: also what does not fit this boat
    Ref<UIColorButton> _buttonInstall;
    Ref<UIParticlesHelper> _hintButton, _hintPanel;

    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<ConsumableModule> _consumableModule;
    Service<SpritesDatabase> _spritesDatabase;
    Service<FirstUserExperienceModule> _firstUserExperience;
    Service<AbTesting> _abTesting;

    Ref<UiConsumableItem> _selectedConsumableItem; // the slot's cell
    String _selectedConsumableId = "";             // of the store's selected item
    InstallButtonState _buttonState = InstallButtonState::Install;
    Ref<SubmarineDef> _submarineDef;
    List<Ref<ConsumableModuleDef>> _fitted;
};

} // namespace Keldrath
