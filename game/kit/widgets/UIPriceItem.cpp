/*
 * Turns a price into an icon, an amount and a label. SetDef looks up icon, colour and name by
 * currency, while SetCustomizationPrice takes them from the caller and leaves the stored PriceDef
 * alone. Both end in Show, which writes to whichever widgets the template has.
 */
#include "game/kit/widgets/UIPriceItem.h"

#include "game/services/texts/Grouped.h"

namespace Keldrath {

using ColorMoneyType = UIPriceItem::ColorMoneyType;

DATA(ColorMoneyType, FIELD(type), FIELD(color))
COMPONENT(UIPriceItem, BASE(ContentItem), FIELD(_priceTypeIcon), FIELD(_priceText), FIELD(_priceLabel),
          FIELD(_colorsMoney))

void UIPriceItem::SetDef(const Ref<PriceDef>& price) {
    _priceDef = price;
    // A null price replaces the stored one but leaves the widgets as they were.
    if (!price) return;
    MoneyType type = price->CurrencyType;
    String currency = EnumText(type);
    Colour colour = _colorsMoney.Find([type](const ColorMoneyType& money) { return money.type == type; }).color;
    // The name is translated only when there is a label to show it. Without a localization service
    // the label gets the currency's own text.
    Show(_priceTypeIcon && _spritesDatabase ? _spritesDatabase->GetSprite(currency) : nullptr, price->CurrencyAmount,
         colour, _priceLabel && _localization ? _localization->Get(currency) : currency);
}

void UIPriceItem::SetCustomizationPrice(const Ref<engine::Sprite>& icon, int amount, const String& priceLabel) {
    // The default colour also replaces the one that an earlier SetDef gave the amount.
    Show(icon, amount, {}, priceLabel);
}

void UIPriceItem::Show(const Ref<engine::Sprite>& icon, int amount, Colour colour, const String& label) {
    if (_priceTypeIcon) _priceTypeIcon->SetSprite(icon);
    if (_priceText) {
        _priceText->SetText(Grouped(amount));
        _priceText->SetColour(colour);
    }
    if (_priceLabel) _priceLabel->SetText(label);
}

void UIPriceItem::SetIconColor(Colour colour) {
    if (_priceTypeIcon) _priceTypeIcon->SetColour(colour);
}

void UIPriceItem::SetActiveView(bool active) {
    if (_priceLabel) _priceLabel->SetEnabled(active);
    if (_priceText) _priceText->SetEnabled(active);
    if (_priceTypeIcon) _priceTypeIcon->SetEnabled(active);
}

} // namespace Keldrath
