#include "game/ui/shop/UiPremiumShopItem.h"

COMPONENT(UiPremiumShopItem, FIELD(_name), FIELD(_description), FIELD(_price), FIELD(_icon), FIELD(_button))

void UiPremiumShopItem::Init(const ShopItemData& data) {
    isIngamePrice = false;
    if (_name) _name->SetText(data->Name);
    if (_description) _description->SetText(data->Description);
    if (_price) _price->SetText(data->Price);
    if (_icon) _icon->SetSprite(data->Icon);
    _button->OnClick.Subscribe(this, [this] { OnClick(); });
    OnClick.Subscribe(this, [this, data] { OnClickBuy(data); });
}
