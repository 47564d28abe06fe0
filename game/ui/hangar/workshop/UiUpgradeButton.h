// The workshop's button with what the next level costs in silver and blueprints; what is short turns red. It can always
// be pressed: the workshop then says how to get the rest. At a line's last level the faction's sign takes its place.
#pragma once

#include "engine/motion/ClipPlayer.h"
#include "game/kit/widgets/SubmarineSprites.h"
#include "game/kit/widgets/UIColorButton.h"
#include "game/kit/widgets/UIPriceItem.h"
#include "game/ui/hangar/workshop/UpgradeViewData.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

class UiUpgradeButton : public engine::Behaviour {
public:
    void SelectUpgrade(SubmarineBlueprintType type, int extra);
    void UpdateInfo(int extra); // blueprints added for a better chance
    void CheckMoneyEnough();
    void SetActivPrice(bool active) { _priceContainer->SetActive(active); }
    int MoneyPirce() const { return _moneyPrice; }
    int NeedBlueprints() const { return _needBlueprints; }

protected:
    void OnCreated() override;

private:
    void ShowBlueprintPrice();

    Ref<engine::Object> _priceContainer, _blueprintPrice, _lineImage;
    Ref<engine::Image> _tierImage, _blueprintFrameIcon, _blueprintPriceIcon, _factionIcon;
    Ref<engine::Text> _blueprintPriceText, _moneyPriceText;
    Ref<UIPriceItem> _moneyPriceItem;
    Ref<UIColorButton> _button;
    List<UpgradeViewData> iconsType;
    Colour haveColor, notHaveColor{1, 0, 0, 1};
    List<SubmarineFactionSprites> fractionIconSprites;
    List<Colour> _tierColor; // tints frame and badge; none: the badges keep their own colours
    Ref<engine::ClipPlayer> _interpolator;

    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SubmarineUpgradesModule> _submarineUpgradesModule;
    Service<MoneyModule> _moneyModule;
    Service<BlueprintModule> _blueprintModule;
    Service<Definitions> _definitions;
    Service<SpritesDatabase> _spritesDatabase;

    SubmarineBlueprintType _selectedType = SubmarineBlueprintType::Hull;
    Ref<SubmarineDef> _submarineDef;
    int _moneyPrice = 0, _needBlueprints = 0;
};

} // namespace Keldrath
