#include "game/ui/shop/offers/UiSpecialOfferElementBase.h"

#include "game/core/FormatTime.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/shop/Purchaser.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

DATA(SpecialOffersColors, FIELD(type), FIELD(titleTextColor), FIELD(titleImageColor), FIELD(timeImageColor),
     FIELD(infoImageColor))
COMPONENT(UiSpecialOfferElementBase, FIELD(_nameText), FIELD(_infoOldPrice), FIELD(_infoNewPrice), FIELD(_timeText),
          FIELD(_iconImage), FIELD(_timeImage), FIELD(_priceImage), FIELD(_titleImage), FIELD(_typeColors))

void UiSpecialOfferElementBase::SetView(const SpecialOfferState& offer) {
    _offer = offer;
    _offerDef = _defs->OfferDefDict.At(offer.OfferId);
    SetColors();
    _iconImage->SetSprite(_spriteDatabase->GetSprite(_offerDef->Icon));
    _nameText->SetText(_loc->Get(_offerDef->Name));
    SetPrice();
    if (RunsOut()) SetTimeInOffer(offer);
}

void UiSpecialOfferElementBase::OnEnabled() {
    _purchaser->OnProductsLoaded.Subscribe(this, &UiSpecialOfferElementBase::SetPrice);
    SetPrice(); // the store may have answered meanwhile
    if (_offerDef && RunsOut()) SetTimeInOffer(_offer);
}

void UiSpecialOfferElementBase::OnDisabled() {
    if (_purchaser) _purchaser->OnProductsLoaded.Unsubscribe(this);
    StopRoutines();
}

void UiSpecialOfferElementBase::SetColors() {
    auto colours = std::ranges::find(_typeColors, _offerDef->OfferType, &SpecialOffersColors::type);
    if (colours == _typeColors.end()) return;
    _timeImage->SetColour(colours->timeImageColor);
    _titleImage->SetColour(colours->titleImageColor);
    _priceImage->SetColour(colours->infoImageColor);
    _nameText->SetColour(colours->titleTextColor);
}

void UiSpecialOfferElementBase::SetPrice() {
    if (!_offerDef || !_purchaser->IsInitialized()) return;
    _infoOldPrice->SetText(GetStringPrice(_offer, Decimal(1) + Decimal(_offerDef->Discount) / Decimal(100)));
    _infoNewPrice->SetText(GetStringPrice(_offer, 1));
}

String UiSpecialOfferElementBase::GetStringPrice(const SpecialOfferState& offer, Decimal multiplier) const {
    return _purchaser->GetPriceString(_offersModule->GetPriceSkuId(offer), multiplier);
}

void UiSpecialOfferElementBase::SetTimeInOffer(const SpecialOfferState& offer) {
    timeOffer = _offersModule->RemainTime(offer, _sharedTime->Now());
    StopRoutines();
    if (Owner().IsActiveInHierarchy())
        StartRoutine(CountDown());
    else
        _timeText->SetText("");
}

engine::Routine UiSpecialOfferElementBase::CountDown() {
    while (timeOffer > TimeSpan()) {
        _timeText->SetText(FormatTime::Clock(timeOffer));
        co_await engine::Seconds(1);
        timeOffer = _offersModule->RemainTime(_offer, _sharedTime->Now());
    }
    _timeText->SetText("");
    co_await engine::Seconds(1); // a listener may replace this card
    OnExpired();
}

} // namespace Keldrath
