/*
 * Keeps a price, which names the currency, and a maximum, and redraws when one of them changes or
 * when the money module reports a new amount of that currency. The setters lead to UpdateValues,
 * which needs a price and draws the numbers and the bar only for a maximum of at least 1.
 */
#include "game/ui/hangar/purchase/UiStoragePanel.h"

#include "game/core/Utilities.h"

namespace Keldrath {

COMPONENT(UiStoragePanel, FIELD(_defId), FIELD(_moneyTypeIcon), FIELD(_filler), FIELD(_textField), FIELD(_separator),
          FIELD(_curColor), FIELD(_sepColor), FIELD(_maxColor))

void UiStoragePanel::OnCreated() {
    // A price set from outside before creation is kept, and the template's id is then ignored.
    if (!_priceDef) SetDefId(_defId);
}
void UiStoragePanel::OnEnabled() {
    if (_priceDef) UpdateValues();
}
void UiStoragePanel::OnDestroyed() { Listen(false); }

void UiStoragePanel::Listen(bool on) {
    if (!_moneyModule) return;
    // Dropping the old subscription first leaves just one when the price changes from one to
    // another.
    _moneyModule->OnChangeAmount.Unsubscribe(this);
    if (on)
        _moneyModule->OnChangeAmount.Subscribe(this, [this](MoneyType type, int32_t) {
            // _priceDef can be read untested here, because SetDef ends the subscription when the
            // price becomes null.
            if (type == _priceDef->CurrencyType) UpdateValues();
        });
}

void UiStoragePanel::SetDefId(const String& priceId) {
    // An unknown id leaves the present price in place.
    if (const Ref<PriceDef>* price = _definitions->PriceDefDict.Find(priceId.Trim())) SetDef(*price);
}
void UiStoragePanel::SetDef(const Ref<PriceDef>& price) {
    if (price == _priceDef) return;
    _priceDef = price;
    if (price) UpdateValues();
    Listen(!!price);
}
void UiStoragePanel::SetData(const Ref<PriceDef>& price, int maxAmount) {
    // The maximum goes first, so that SetDef draws with it. On a fresh panel the other order would
    // meet the starting -1 and log an error.
    SetMaxAmount(maxAmount);
    SetDef(price);
}
void UiStoragePanel::SetMaxAmount(int maxAmount) {
    if (std::exchange(_maxAmount, maxAmount) != maxAmount && _priceDef) UpdateValues();
}

void UiStoragePanel::UpdateValues() {
    int held = _moneyModule->GetAmount(_priceDef->CurrencyType);
    std::string_view currency = EnumText(_priceDef->CurrencyType);
    Ref<DesignDef> design =
        _definitions->DesignDefs.Find([&](const Ref<DesignDef>& row) { return row->Id == currency; });
    if (_moneyTypeIcon && design) _moneyTypeIcon->SetSprite(_spritesDatabase->GetSprite(design->Value));
    // Stops before the division below. The icon is already set by then, but the text and the bar
    // keep what they showed.
    if (_maxAmount < 1) return Log::Error("_maxAmount <= 0");
    auto part = [](Colour colour, auto value) {
        return fmt::format("<color=#{}>{}", Utilities::ColorToHex(colour), value);
    };
    if (_textField)
        _textField->SetText(String(part(_curColor, held) + part(_sepColor, _separator) + part(_maxColor, _maxAmount)));
    // Without the casts 30 of 50 would divide as integers to 0 instead of 0.6. Holding 70 of 50
    // gives 1.4, which is cut to a full bar, while the text still says 70.
    if (_filler) _filler->SetFill(std::min(static_cast<float>(held) / static_cast<float>(_maxAmount), 1.f));
}

} // namespace Keldrath
