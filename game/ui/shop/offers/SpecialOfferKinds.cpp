#include "game/ui/shop/offers/SpecialOfferKinds.h"

#include "game/ui/rewards/UiBlueprintsItem.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

DATA(SpecialOffersIcon, FIELD(type), FIELD(icon))
COMPONENT(UiSpecialOfferElementPack, BASE(UiSpecialOfferElementBase))
COMPONENT(UiSpecialOfferElementRoulette, BASE(UiSpecialOfferElementBase))
COMPONENT(UiSpecialOfferElementBoatPremium, BASE(UiSpecialOfferElementBase))
COMPONENT(UiSpecialOfferElementBlueprint, BASE(UiSpecialOfferElementBase), FIELD(_blueprintItem))
COMPONENT(UiSpecialOfferElementBoatRegular, BASE(UiSpecialOfferElementBase), FIELD(_flag))
COMPONENT(UiSpecialOfferElementEmblem, BASE(UiSpecialOfferElementBase), FIELD(_typeIcon), FIELD(_countText),
          FIELD(_icon))
COMPONENT(UiSpecialOfferElementRegular, BASE(UiSpecialOfferElementBase), FIELD(_regularText), FIELD(_regularImage))

void UiSpecialOfferElementBlueprint::SetView(const SpecialOfferState& offer) {
    UiSpecialOfferElementBase::SetView(offer);
    _blueprintItem->SetTierBlueprint(_offersModule->GetBlueprintsTierOnOffer(offer));
    _blueprintItem->SetBlueprintText(_offersModule->GetCountItemOnOffer(offer, "bp"));
}

void UiSpecialOfferElementBoatRegular::SetView(const SpecialOfferState& offer) {
    UiSpecialOfferElementBase::SetView(offer);
    String boat = _offersModule->GetBoatNameOnOffer(offer.OfferId);
    if (!boat.IsNullOrEmpty()) _flag->SetSprite(_spriteDatabase->GetSprite(_defs->SubmarineDefDict.At(boat)->Country));
}

void UiSpecialOfferElementEmblem::SetView(const SpecialOfferState& offer) {
    UiSpecialOfferElementBase::SetView(offer);
    _countText->SetText(Format("{}", _offersModule->GetCountItemOnOffer(offer, "emblem")));
    auto entry = std::ranges::find(_typeIcon, _offerDef->OfferType, &SpecialOffersIcon::type);
    if (entry != _typeIcon.end()) _icon->SetSprite(entry->icon);
}

void UiSpecialOfferElementRegular::SetView(const SpecialOfferState& offer) {
    UiSpecialOfferElementBase::SetView(offer);
    _regularText->SetText(_loc->Get("Keys Packs"));
}

} // namespace Keldrath
