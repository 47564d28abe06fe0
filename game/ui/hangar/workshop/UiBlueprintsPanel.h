// The workshop's stock: how many blueprints of the selected line the player has of each tier.
#pragma once

#include "game/ui/rewards/UiBlueprintsItem.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

namespace Keldrath {

class UiBlueprintsPanel : public engine::Behaviour {
public:
    void SelectUpgrade(SubmarineBlueprintType type);

protected:
    void OnCreated() override;

private:
    void OnBlueprintAdded(SubmarineBlueprintType type, int32_t amount);
    int ActiveTier() const;

    Ref<engine::Object> _blueprintPrefub, _content;
    Ref<engine::Object> _activeFrame; // goes round the tier that the active boat needs
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<BlueprintModule> _blueprintModule;
    List<Ref<UiBlueprintsItem>> _blueprints; // from tier 1
    SubmarineBlueprintType _type = SubmarineBlueprintType::None;
};

} // namespace Keldrath
