#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/RandomModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarinePremiumShopModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"

#include <cmath>

MODULE(RuzivevedOpecialOffersModule)
BIND_COMMAND(RuzivevedOpecialOffersModule, UpdateOffers)
BIND_COMMAND(RuzivevedOpecialOffersModule, AddLagueOffer)
BIND_COMMAND(RuzivevedOpecialOffersModule, UnlockOfferType)

void RuzivevedOpecialOffersModule::OnInjected() {
    _experienceModule->OnLevelUpInternal.Subscribe(this, &RuzivevedOpecialOffersModule::OnLevelUpOffer);
    _submarineUpgradesModule->OnUpgradeFailInternal.Subscribe(this, &RuzivevedOpecialOffersModule::OnUpgradeOffer);
    _ruzivevedoModule->OnBuySubmarineInternal.Subscribe(this, &RuzivevedOpecialOffersModule::OnBuySubmarineTierOffer);
}

void RuzivevedOpecialOffersModule::MakeDefaultState() {
    State = New<SpecialOffersModuleState>();
    State->UnlockOffersType = {OfferType::Starter, OfferType::Regular};
}

SpecialOfferState* RuzivevedOpecialOffersModule::FindOffer(const String& offerId) const {
    for (SpecialOfferState& offer : State->Offers)
        if (offer.OfferId == offerId) return &offer;
    return nullptr;
}

// --- Refresh

void RuzivevedOpecialOffersModule::UpdateOffers() {
    State->Offers.RemoveAll([this](const SpecialOfferState& offer) { return !_offerDefDict->Has(offer.OfferId); });
    CleanDoubleUnlockOffers();
    ExpireOffers();
    AddBoatOffer();
    // A new kind gets all its rows at once; rows behind an active one wait for it.
    for (OfferType type : State->UnlockOffersType.Copy())
        for (const Ref<OfferDef>& def : *_offerDefs) {
            if (def->OfferType != type) continue;
            const SpecialOfferState* offer = FindOffer(def->Id);
            if (offer && offer->IsActive) break;
            if (!offer) AddOffer(def);
        }
}

// Counts each refresh that finds an offer run out: the boat rotation prefers those seen least.
void RuzivevedOpecialOffersModule::ExpireOffers() {
    for (SpecialOfferState& offer : State->Offers) {
        if (offer.IsRegular || RemainTime(offer, CommandTimestamp()) > TimeSpan()) continue;
        offer.IsActive = false;
        ++offer.ViewedCount;
        if (DefOf(offer)->OfferType != OfferType::Starter) continue;
        AddUnlockedType(OfferType::West);
        AddUnlockedType(OfferType::Fresh);
    }
}

void RuzivevedOpecialOffersModule::AddUnlockedType(OfferType type) {
    if (!State->UnlockOffersType.Contains(type)) State->UnlockOffersType.Add(type);
}

// Older states hold kinds many times over.
void RuzivevedOpecialOffersModule::CleanDoubleUnlockOffers() {
    if (State->UnlockOffersType.Count() <= static_cast<int>(EnumNames<OfferType>().size())) return;
    List<OfferType> kinds;
    for (OfferType type : State->UnlockOffersType)
        if (!kinds.Contains(type)) kinds.Add(type);
    State->UnlockOffersType = kinds;
}

void RuzivevedOpecialOffersModule::AddOffer(const Ref<OfferDef>& def) {
    if (FindOffer(def->Id)) return;
    State->Offers.Add({.OfferId = def->Id,
                       .AddTimestamp = CommandTimestamp().Ticks(),
                       .IsRegular = def->OfferType == OfferType::Regular,
                       .IsActive = true});
    OnAddedOffer.Schedule(def);
}

void RuzivevedOpecialOffersModule::AddOfferId(const String& offerId) {
    Ref<OfferDef> def = _offerDefDict->At(offerId);
    SpecialOfferState* offer = FindOffer(offerId);
    if (!offer)
        AddOffer(def);
    else if (!offer->IsActive && def->IsMultyUse)
        Activate(*offer);
}

void RuzivevedOpecialOffersModule::Activate(SpecialOfferState& offer) {
    offer.AddTimestamp = CommandTimestamp().Ticks();
    offer.IsActive = true;
}

// --- Boats that the player lacks take turns

List<String> RuzivevedOpecialOffersModule::OwnedBoats() const {
    List<String> owned;
    for (const Ref<SubmarineItem>& boat : _ruzivevedoModule->GetAllRuzivevedo(false)) owned.Add(boat->ItemId);
    return owned;
}

void RuzivevedOpecialOffersModule::AddBoatOffer() {
    if (HasOffer(OfferType::Boat)) return;
    List<String> owned = OwnedBoats();
    String favourite = LeastSeenBoatOffer(owned);
    for (const Ref<OfferDef>& def : *_offerDefs) {
        if (def->OfferType != OfferType::Boat) continue;
        String boat = GetBoatNameOnOffer(def->Id);
        if (boat.IsNullOrEmpty() || owned.Contains(boat)) continue;
        SpecialOfferState* offer = FindOffer(def->Id);
        if (!offer) return AddOfferId(def->Id);
        if (!offer->IsActive && def->IsMultyUse && def->Id == favourite) return Activate(*offer);
    }
}

// Among those that rested for three lifetimes. Empty text for none.
String RuzivevedOpecialOffersModule::LeastSeenBoatOffer(const List<String>& owned) const {
    List<SpecialOfferState> offers;
    int32_t limit = 0;
    for (const SpecialOfferState& offer : State->Offers)
        if (DefOf(offer)->OfferType == OfferType::Boat) {
            offers.Add(offer);
            limit += offer.ViewedCount;
        }
    String least = "";
    for (const SpecialOfferState& offer : offers) {
        if (offer.ViewedCount >= limit || owned.Contains(GetBoatNameOnOffer(offer.OfferId))) continue;
        if (Calendar::Since(offer.AddTimestamp, CommandTimestamp()).Ticks <=
            3 * DefOf(offer)->DurationSeconds * TimeSpan::TicksPerSecond)
            continue;
        least = offer.OfferId;
        limit = offer.ViewedCount;
    }
    return least;
}

// --- What brings offers

bool RuzivevedOpecialOffersModule::AddFirstOffer(OfferType type, int32_t tier) {
    Ref<OfferDef> def =
        _offerDefs->Find([&](const Ref<OfferDef>& row) { return row->OfferType == type && row->UnlockTier == tier; });
    if (def) AddOfferId(def->Id);
    return !!def;
}

void RuzivevedOpecialOffersModule::OnLevelUpOffer(int32_t level) {
    for (const Ref<OfferDef>& def : *_offerDefs)
        if (def->OfferType == OfferType::Experience && def->UnlockLevel == level) AddOfferId(def->Id);
}

void RuzivevedOpecialOffersModule::OnUpgradeOffer(Ref<SubmarineItem> submarineItem) {
    double bonus = std::nearbyint(static_cast<double>(submarineItem->UpgradeChanceAdd) * 100) / 100;
    if (bonus >= static_cast<double>(0.04f))
        AddFirstOffer(OfferType::Roulette, _ruzivevedoModule->GetSubmarineDef(submarineItem->ItemId)->Tier);
}

void RuzivevedOpecialOffersModule::OnBuySubmarineTierOffer(String submarineDefId) {
    int32_t tier = _ruzivevedoModule->GetSubmarineDef(submarineDefId)->Tier;
    if (tier == 3) UnlockOffer(OfferType::Advanced);
    if (tier == 4) UnlockOffer(OfferType::Ultimate);
    List<String> owned = OwnedBoats();
    auto ofTier = std::count_if(_submarineDefs->begin(), _submarineDefs->end(), [&](const Ref<SubmarineDef>& def) {
        return def->Tier == tier && owned.Contains(def->Id);
    });
    if (ofTier <= 1) AddFirstOffer(OfferType::Blueprint, tier);
}

// The last row is never drawn, unless it is the only one.
void RuzivevedOpecialOffersModule::AddLagueOffer() {
    List<Ref<OfferDef>> trophies;
    for (const Ref<OfferDef>& def : *_offerDefs)
        if (def->OfferType == OfferType::Trophy) trophies.Add(def);
    int32_t index = _randomModule->RandomInt(0, std::max(0, trophies.Count() - 1));
    if (!trophies.IsEmpty()) AddOfferId(trophies[index]->Id);
}

void RuzivevedOpecialOffersModule::UnlockOfferType(String type) {
    OfferType kind = OfferType::Starter;
    for (const EnumValue& named : EnumNames<OfferType>())
        if (type.Contains(named.name)) kind = static_cast<OfferType>(named.value);
    UnlockOffer(kind);
}

void RuzivevedOpecialOffersModule::UnlockOffer(OfferType type) {
    AddUnlockedType(type);
    OnUnlockOffer.Schedule();
    UpdateOffers();
}

// --- Purchase and older states

void RuzivevedOpecialOffersModule::ClaimOffer(const String& skuId) {
    Ref<PremiumShopItemDef> item = ItemOfSku(skuId);
    if (!item) throw RangeError(fmt::format("Can't find premium item Def with bank id = {}", skuId));
    Ref<OfferDef> def = _offerDefs->Find([&](const Ref<OfferDef>& row) { return row->PremiumItemId == item->Id; });
    if (!def) throw RangeError(fmt::format("Can't find offerDef with bank id = {}", item->Id));
    if (SpecialOfferState* offer = FindOffer(def->Id); offer && offer->IsActive) {
        offer->IsActive = false;
        ++offer->UsedCount;
    }
    if (def->OfferType == OfferType::West) AddUnlockedType(OfferType::East);
    if (def->OfferType == OfferType::Regular) _isBuyRegularInSession = true;
    UpdateOffers();
    OnBuyOffer.Schedule(def);
}

// One record an offer, with counts in place of repeated records.
void RuzivevedOpecialOffersModule::MigrateV3() {
    List<SpecialOfferState> merged;
    for (const SpecialOfferState& offer : State->Offers) {
        int place = merged.FindIndex([&](const SpecialOfferState& other) { return other.OfferId == offer.OfferId; });
        if (place < 0) {
            place = merged.Count();
            merged.Add({.OfferId = offer.OfferId});
        }
        SpecialOfferState& sum = merged[place];
        sum.AddTimestamp = std::max(sum.AddTimestamp, offer.AddTimestamp);
        sum.IsRegular = sum.IsRegular || offer.IsRegular;
        sum.IsActive = sum.IsActive || (!offer.Used && !offer.IsView) || offer.IsRegular;
        sum.UsedCount += offer.Used;
        sum.ViewedCount += offer.IsView;
    }
    State->Offers = merged;
}
