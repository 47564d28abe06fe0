/*
 * Fills the offer row with a boat's look and the store's price, and starts the purchase on a
 * press. SetOfferSlot must come before the press, which takes the product id from the stored
 * offer.
 */
#include "game/ui/hangar/fleet/UiSlotOffer.h"

#include "game/kit/framework/MessageBoxScreen.h"

namespace Keldrath {

COMPONENT(UiSlotOffer, FIELD(_look), FIELD(_priceText), FIELD(_button))

void UiSlotOffer::OnCreated() { _button->OnClick.Subscribe(this, &UiSlotOffer::OnClickBuy); }

void UiSlotOffer::SetOfferSlot(const SpecialOfferState& offer) {
    _offer = offer;
    _look.Show(*_definitions->SubmarineDefDict.At(_offerModule->GetBoatNameOnOffer(offer.OfferId)), *_spritesDatabase,
               *_localization);
    _priceText->SetText(_purchaser->GetPriceString(_offerModule->GetPriceSkuId(offer)));
}

void UiSlotOffer::OnClickBuy() {
    // Refuses only if both ways fail: no place is empty (-1) and no further one can be bought. A
    // full hangar that can still grow lets the order through.
    if (_ruzivevedoModule->GetEmptySlot() == -1 && !_ruzivevedoModule->SlotAvailableToBuy()) {
        MessageBoxScreen::Show({.Caption = _localization->Get("AllSlot"),
                                .Description = _localization->Get("AllSlotDescription"),
                                .ButtonALabel = _localization->Get("OK")});
        return;
    }
    Log::Info("Buy item {}", _offer.OfferId);
    OnOrder();
    _purchaser->BuyProductID(_offerModule->GetPriceSkuId(_offer));
}

} // namespace Keldrath
