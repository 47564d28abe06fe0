#include "game/ui/hangar/workshop/UiUpgradeButton.h"

#include <cmath>

namespace Keldrath {

COMPONENT(UiUpgradeButton, FIELD(_priceContainer), FIELD(_blueprintPrice), FIELD(_lineImage), FIELD(_tierImage),
          FIELD(_blueprintFrameIcon), FIELD(_blueprintPriceText), FIELD(_moneyPriceText), FIELD(_blueprintPriceIcon),
          FIELD(_moneyPriceItem), FIELD(_factionIcon), FIELD(_button), FIELD(iconsType), FIELD(haveColor),
          FIELD(notHaveColor), FIELD(fractionIconSprites), FIELD(_tierColor), FIELD(_interpolator))

void UiUpgradeButton::OnCreated() {
    auto check = [this](auto...) { CheckMoneyEnough(); };
    _moneyModule->OnChangeAmount.Subscribe(this, check);
    _blueprintModule->OnBlueprintAdded.Subscribe(this, check);
    _tierImage->Owner().SetActive(false);
}

void UiUpgradeButton::SelectUpgrade(SubmarineBlueprintType type, int extra) {
    _selectedType = type;
    UpdateInfo(extra);
}

void UiUpgradeButton::UpdateInfo(int extra) {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine();
    _submarineDef = _definitions->SubmarineDefDict.At(boat->ItemId);
    bool isAtTop = _submarineUpgradesModule->HasUpgradeMaxLevel(_selectedType, boat);
    _button->Owner().SetActive(!isAtTop);
    SetActivPrice(!isAtTop);
    _factionIcon->Owner().SetActive(isAtTop);
    if (isAtTop) {
        _blueprintPrice->SetActive(false);
        _button->Disable();
        return _factionIcon->SetSprite(SpriteOf(fractionIconSprites, _submarineDef->Faction));
    }
    _button->Enable();

    int level = _submarineUpgradesModule->GetSubmarineUpgradeLevel(_selectedType, boat);
    const SubmarineUpgradesDef& step = *_definitions->SubmarineUpgradesDefDict.At(Format("{}", level + 1));
    int boatValue = _moneyModule->GetIngamePrice(_definitions->PriceDefDict.At(_submarineDef->PriceId));
    _moneyPrice = static_cast<int>(std::nearbyint(step.PriceSoft * static_cast<float>(boatValue)));
    _moneyPriceItem->SetDef(New<PriceDef>({.CurrencyType = MoneyType::MoneyTypeIngame, .CurrencyAmount = _moneyPrice}));
    _needBlueprints = extra + step.PriceBlueprints;
    ShowBlueprintPrice();
    CheckMoneyEnough();
    if (_interpolator->Owner().IsActiveInHierarchy()) _interpolator->Play();
}

void UiUpgradeButton::ShowBlueprintPrice() {
    int tier = _submarineDef->Tier;
    _blueprintPrice->SetActive(_needBlueprints > 0);
    _lineImage->SetActive(_needBlueprints > 0);
    _tierImage->Owner().SetActive(true);
    _tierImage->SetSprite(_spritesDatabase->GetSprite(Format("rar_{}", tier)));
    if (tier >= 1 && tier <= _tierColor.Count()) {
        _blueprintFrameIcon->SetColour(_tierColor[tier - 1]);
        _tierImage->SetColour(_tierColor[tier - 1]);
    }
    _blueprintPriceText->SetText(Format("{}", _needBlueprints));
    if (const UpgradeViewData* line = ViewDataOf(iconsType, _selectedType)) _blueprintPriceIcon->SetSprite(line->icon);
}

void UiUpgradeButton::CheckMoneyEnough() {
    if (!_submarineDef) return;
    bool hasSilver = _moneyModule->EnoughMoney(MoneyType::MoneyTypeIngame, _moneyPrice);
    bool hasBlueprints = _blueprintModule->SubmarineEnough(_selectedType, _submarineDef->Tier, _needBlueprints);
    _moneyPriceText->SetColour(hasSilver ? haveColor : notHaveColor);
    _blueprintPriceText->SetColour(hasBlueprints ? haveColor : notHaveColor);
    _button->SetColorButton(hasSilver && hasBlueprints ? ButtonColor::Green : ButtonColor::Red);
}

} // namespace Keldrath
