#include "game/ui/shop/UiPremiumShopTab.h"

#include "engine/ui/widgets/ToggleGroup.h"
#include "game/services/texts/LocalizeText.h"

COMPONENT(UiPremiumShopTab, FIELD(_toggle), FIELD(_text), FIELD(_icon), FIELD(_lineImage), FIELD(_localizeText),
          FIELD(_selectColor), FIELD(_unselectColor), FIELD(_premiumColor))

void UiPremiumShopTab::OnCreated() { _toggle->OnChange.Subscribe(this, &UiPremiumShopTab::OnToggled); }

void UiPremiumShopTab::OnToggled(bool on) {
    Colour selected = _data.Name == ShopTab::PremiumSub ? _premiumColor : _selectColor;
    if (_lineImage) _lineImage->SetColour(on ? selected : _unselectColor);
    if (on)
        OnSelected();
    else
        OnUnselect();
}

void UiPremiumShopTab::SetGroup(const Ref<engine::ToggleGroup>& group) {
    _toggle->SetOn(false);
    _toggle->SetGroup(group);
}

void UiPremiumShopTab::SetData(const PremiumShopTabVisualData& data) {
    _text->SetText(data.Name);
    _icon->SetSprite(data.Icon);
    _tabType = data.TabType;
    if (_localizeText) _localizeText->SetKey(data.Name);
    _data = data;
}

void UiPremiumShopTab::SelectToggle(bool isSelect, bool fromInit) {
    _toggle->SetOn(isSelect && !fromInit);
    if (isSelect && !fromInit) OnPremiumShopTabSelected(_tabType);
}
