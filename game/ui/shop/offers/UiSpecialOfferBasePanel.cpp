#include "game/ui/shop/offers/UiSpecialOfferBasePanel.h"

#include "game/analytics/GameStatistics.h"
#include "game/core/UIExtensions.h"
#include "game/ui/shop/UiPremiumShopMenu.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

using SpecialOffersPrefab = UiSpecialOfferBasePanel::SpecialOffersPrefab;

DATA(SpecialOffersPrefab, FIELD(type), FIELD(offerPrefab))
COMPONENT(UiSpecialOfferBasePanel, FIELD(_buttonShop), FIELD(_offerContainer), FIELD(_defaultPrefub),
          FIELD(_typePrefab), HANDLER(OnShowPirateBoxes))

void UiSpecialOfferBasePanel::SetView(const SpecialOfferState& offer) {
    _offerDef = _defs->OfferDefDict.At(offer.OfferId);
    UIExtensions::DestroyChildren(_offerContainer->Place());
    auto own = _typePrefab.Find([&](const SpecialOffersPrefab& entry) { return entry.type == _offerDef->OfferType; });
    Ref<engine::Object> card =
        (own.offerPrefab ? own.offerPrefab : _defaultPrefub)->Owner().Copy({.parent = _offerContainer});
    auto element = card->Find<UiSpecialOfferElementBase>(engine::Own, engine::AlsoInactive);
    element->OnExpired.Subscribe(this, [this] { OnOfferExpired(); });
    element->SetView(offer);
}

void UiSpecialOfferBasePanel::OnShowPirateBoxes() {
    if (_offerDef) GameStatistics::OnPackOfferClick(_offerDef->Id);
    UiPremiumShopMenu::Open(ShopTab::Special);
}

} // namespace Keldrath
