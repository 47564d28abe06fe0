// What screens ask of RuzivevedOpecialOffersModule: which offers to show, for how long, and what they hold.
#include "base/Chance.h"
#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/modules/SubmarinePremiumShopModule.h"

bool RuzivevedOpecialOffersModule::HasAnyOffer() const {
    return State->Offers.Any([this](const SpecialOfferState& offer) {
        return offer.IsActive || (offer.IsRegular && !_isBuyRegularInSession);
    });
}

SpecialOfferState RuzivevedOpecialOffersModule::GetCurrentOffer(OfferType offerType) const {
    return State->Offers.Find(
        [&](const SpecialOfferState& offer) { return offer.IsActive && DefOf(offer)->OfferType == offerType; });
}

// Regular offers always show, even when bought, unless an offer for newcomers runs.
List<SpecialOfferState> RuzivevedOpecialOffersModule::GetAvailableOffers() const {
    List<SpecialOfferState> offers;
    for (const SpecialOfferState& offer : State->Offers)
        if (offer.IsActive && !offer.IsRegular) offers.Add(offer);
    if (offers.Any([this](const SpecialOfferState& offer) { return DefOf(offer)->OfferType == OfferType::Fresh; }))
        return offers;
    for (const SpecialOfferState& offer : State->Offers)
        if (offer.IsRegular) offers.Add(offer);
    return offers;
}

SpecialOfferState RuzivevedOpecialOffersModule::GetAvailableOffer() const {
    List<SpecialOfferState> offers = GetAvailableOffers();
    for (OfferType type : {OfferType::Starter, OfferType::Roulette})
        if (List<SpecialOfferState> first = ListOfferType(type, offers); !first.IsEmpty()) {
            offers = first;
            break;
        }
    if (offers.IsEmpty()) return {};
    return offers[static_cast<int>(Chance::Draw() % static_cast<uint32_t>(offers.Count()))];
}

List<SpecialOfferState> RuzivevedOpecialOffersModule::ListOfferType(OfferType offerType,
                                                                    const List<SpecialOfferState>& offers) const {
    List<SpecialOfferState> found;
    for (const SpecialOfferState& offer : State->Offers)
        if (DefOf(offer)->OfferType == offerType &&
            offers.Any([&](const SpecialOfferState& other) { return other.OfferId == offer.OfferId; }))
            found.Add(offer);
    return found;
}

TimeSpan RuzivevedOpecialOffersModule::RemainTime(const SpecialOfferState& offerState, DateTime now) const {
    TimeSpan duration(DefOf(offerState)->DurationSeconds * TimeSpan::TicksPerSecond);
    return Calendar::Left(offerState.AddTimestamp, duration, now);
}

String RuzivevedOpecialOffersModule::GetPriceSkuId(const SpecialOfferState& offer) const {
    return _premiumShopItemDefDict->At(DefOf(offer)->PremiumItemId)->SkuId;
}

String RuzivevedOpecialOffersModule::GetBoatSkuId(const SubmarineDef& boat) const {
    SpecialOfferState offer = GetCurrentOffer(OfferType::Boat);
    return !boat.SkuId.IsNullOrEmpty() && GetBoatNameOnOffer(offer.OfferId) == boat.Id ? GetPriceSkuId(offer)
                                                                                       : boat.SkuId;
}

Ref<PremiumShopItemDef> RuzivevedOpecialOffersModule::ItemOfSku(const String& skuId) const {
    return _premiumShopItemDefs->Find([&](const Ref<PremiumShopItemDef>& def) { return def->SkuId == skuId; });
}

bool RuzivevedOpecialOffersModule::IsOfferPack(const String& skuId) const {
    Ref<PremiumShopItemDef> item = ItemOfSku(skuId);
    return item && _offerDefs->Any([&](const Ref<OfferDef>& def) { return def->PremiumItemId == item->Id; });
}

bool RuzivevedOpecialOffersModule::IsOfferPackType(const String& skuId, OfferType type) const {
    Ref<PremiumShopItemDef> item = ItemOfSku(skuId);
    return item && _offerDefs->Any([&](const Ref<OfferDef>& def) {
        return def->PremiumItemId == item->Id && def->OfferType == type;
    });
}

bool RuzivevedOpecialOffersModule::IsOfferOf(const String& premiumId, OfferType type) const {
    Ref<OfferDef> offer = _offerDefs->Find([&](const Ref<OfferDef>& def) { return def->PremiumItemId == premiumId; });
    return offer && offer->OfferType == type;
}

List<Ref<ChestsRewardDef>> RuzivevedOpecialOffersModule::RewardsOf(const SpecialOfferState& offer) const {
    return _premiumShopModule->GetRewards(DefOf(offer)->PremiumItemId);
}

int32_t RuzivevedOpecialOffersModule::GetBlueprintsTierOnOffer(const SpecialOfferState& offer) const {
    Ref<ChestsRewardDef> blueprints =
        RewardsOf(offer).Find([](const auto& reward) { return reward->ItemType == "bp"; });
    return blueprints ? blueprints->Tier : 1;
}

int32_t RuzivevedOpecialOffersModule::GetCountItemOnOffer(const SpecialOfferState& offer,
                                                          const String& itemType) const {
    int32_t count = 0;
    bool any = false;
    for (const Ref<ChestsRewardDef>& reward : RewardsOf(offer))
        if (reward->ItemType == itemType) {
            count += reward->Amount;
            any = true;
        }
    return any ? count : 1;
}

String RuzivevedOpecialOffersModule::GetBoatNameOnOffer(const String& offerId) const {
    if (offerId.IsNullOrEmpty()) return "";
    Ref<ChestsRewardDef> boat =
        _premiumShopModule->GetRewards(_offerDefDict->At(offerId)->PremiumItemId).Find([](const auto& reward) {
            return reward->ItemType == "submarine";
        });
    return boat ? boat->ItemId : String("");
}
