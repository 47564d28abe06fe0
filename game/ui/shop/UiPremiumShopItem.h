// A card of the plain shop: a name, a picture and a price on a button. The game's cards derive from
// UiPremiumShopItemType.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/ui/shop/PremiumShopVisualData.h"

class UiPremiumShopItem : public engine::Behaviour {
public:
    Event<> OnClick;
    virtual void Init(const ShopItemData& data); // once

protected:
    virtual void OnClickBuy(const ShopItemData&) {}

    Ref<engine::Text> _name, _description, _price; // optional
    Ref<engine::Image> _icon;                      // optional
    Ref<engine::Button> _button;
    bool isIngamePrice = false; // sold for one of the game's currencies, not by the store
};
