/*
 * Adds a price to the coloured button. A currency and an amount are wrapped in a new PriceDef and
 * take the same path to the price item as a ready one.
 */
#include "game/kit/widgets/UIColorButtonPrice.h"

namespace Keldrath {

using ButtonColorPrice = UIColorButtonPrice::ButtonColorPrice;

DATA(ButtonColorPrice, FIELD(colorName), FIELD(color1))
COMPONENT(UIColorButtonPrice, BASE(UIColorButton), FIELD(buttonColorPrice), FIELD(_backPrice), FIELD(_price))

void UIColorButtonPrice::SetPrice(const Ref<PriceDef>& price) {
    if (_price) _price->SetDef(price);
}

void UIColorButtonPrice::SetPrice(MoneyType type, int amount) {
    Ref<PriceDef> price = New<PriceDef>();
    price->CurrencyType = type;
    price->CurrencyAmount = amount;
    SetPrice(price);
}

void UIColorButtonPrice::UpdateColor() {
    UIColorButton::UpdateColor();
    // This runs even when the base class found no look for the colour, because the tint has a list
    // of its own. No match here keeps the old tint.
    int look = buttonColorPrice.FindIndex([this](const ButtonColorPrice& price) { return price.colorName == _color; });
    if (look >= 0 && _backPrice) _backPrice->SetColour(buttonColorPrice[look].color1);
}

} // namespace Keldrath
