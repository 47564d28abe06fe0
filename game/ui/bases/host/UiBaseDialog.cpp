#include "game/ui/bases/host/UiBaseDialog.h"

#include "game/kit/widgets/UiPriceList.h"
#include "game/kit/widgets/UiStorageAmount.h"

namespace Keldrath {

COMPONENT(UiBaseDialog, FIELD(useCapture), FIELD(_capture), FIELD(_titleTF), FIELD(_descriptionTF), FIELD(_priceList),
          FIELD(_materialAmountTF), HANDLER(Ok), HANDLER(Cancel))
COMPONENT(UiBuildBaseScreen, BASE(UiBaseDialog))
DATA(BaseLevelSprite, FIELD(level), FIELD(icon))
COMPONENT(UiUpgradeBaseScreen, BASE(UiBaseDialog), FIELD(_fromLevelIcon), FIELD(_toLevelIcon), FIELD(_fromLevelTF),
          FIELD(_toLevelTF), FIELD(_fromLevelStorage), FIELD(_toLevelStorage), FIELD(_baseLevelBindSprite))

bool UiBaseDialog::Take(const Ref<Def>& def) {
    if (std::exchange(_data, def) == def) return false;
    _titleTF->SetText(def->Title.IsNull() ? String("") : def->Title);
    _descriptionTF->SetText(def->Description.IsNull() ? String("") : def->Description);
    _priceList->SetData(def->Price ? def->Price : List<Ref<PriceDef>>());
    return true;
}

void UiBaseDialog::Answer(std::function<void()> Def::*action) {
    Ref<Def> answered = std::exchange(_data, nullptr);
    Close();
    if (answered && (*answered).*action) ((*answered).*action)();
}

void UiBuildBaseScreen::Show(const Ref<Def>& def) {
    SetData(def);
    Owner().SetActive(true);
}

void UiUpgradeBaseScreen::SetData(const Ref<Def>& def) {
    if (!Take(def)) return;
    _fromLevelTF->SetText(Format("{}", def->FromLevel));
    _fromLevelIcon->SetSprite(IconOf(def->FromLevel));
    _fromLevelStorage->SetValue(def->CurrentAmount, def->FromLevelCapacity);
    _toLevelTF->SetText(Format("{}", def->ToLevel));
    _toLevelIcon->SetSprite(IconOf(def->ToLevel));
    _toLevelStorage->SetValue(def->CurrentAmount, def->ToLevelCapacity);
    if (_materialAmountTF) _materialAmountTF->SetText(Format("{}", def->MaterialPrice)); // optional
}

void UiUpgradeBaseScreen::Show(const Ref<Def>& def) {
    SetData(def);
    Owner().SetActive(true);
}

Ref<engine::Sprite> UiUpgradeBaseScreen::IconOf(int32_t level) const {
    return _baseLevelBindSprite.Find([level](const BaseLevelSprite& entry) { return entry.level == level; }).icon;
}

} // namespace Keldrath
