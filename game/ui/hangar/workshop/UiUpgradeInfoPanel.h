// The selected upgrade line in the workshop: its level, what the next one adds, and the chance of getting it.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "game/kit/widgets/LocalizeTextmeshProUGUI.h"
#include "game/ui/hangar/workshop/UpgradeViewData.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"

namespace Keldrath {

class UiUpgradeInfoPanel : public engine::Behaviour {
public:
    void SelectUpgrade(SubmarineBlueprintType type);
    void UpdateInfo();
    void UpdateChanceText(int extra); // blueprints added for a better chance

private:
    Ref<engine::Object> _upgradeInfo;   // holds the gain
    Ref<engine::Object> _chanceCaption; // optional
    Ref<engine::Text> _upgradeInfoText, _chanceText, _upgradeLevelInfo, _upgradeLevelInfo2;
    Ref<LocalizeTextmeshProUGUI> _propertyInfoText, _upgradeNameInfo;
    Ref<engine::Image> _upgradeInfoIcon;
    List<UpgradeViewData> _bluprintsviewData;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SubmarineUpgradesModule> _submarineUpgradesModule;
    Service<ILocalization> _localization;
    SubmarineBlueprintType _selectedType = SubmarineBlueprintType::Hull;
};

} // namespace Keldrath
