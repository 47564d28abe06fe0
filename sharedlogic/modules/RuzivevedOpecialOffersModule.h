// Timed special offers: packs for money that appear when something happens in the game and go when bought or run out.
// What a pack holds and costs belongs to its item in the premium shop. SpecialOffersQueries.cpp holds what screens ask.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/FleetDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

class ExperienceModule;
class RandomModule;
class RuzivevedoModule;
class SubmarinePremiumShopModule;
class SubmarineUpgradesModule;

class RuzivevedOpecialOffersModule : public SharedLogicModule<SpecialOffersModuleState>, public IDependent {
public:
    ScheduledAction<Ref<OfferDef>> OnAddedOffer;
    ScheduledAction<Ref<OfferDef>> OnBuyOffer;
    ScheduledAction<> OnUnlockOffer;

    // --- Queries. An empty record, without an OfferId, stands for no offer.
    const List<SpecialOfferState>& GetCurrentOffers() const { return State->Offers; }
    const List<OfferType>& GetUnlockOffersType() const { return State->UnlockOffersType; }
    bool HasOffer(OfferType offerType) const { return !GetCurrentOffer(offerType).OfferId.IsNull(); }
    bool HasLeagueOffer() const { return HasOffer(OfferType::Trophy); }
    bool HasAnyOffer() const;
    SpecialOfferState GetCurrentOffer(OfferType offerType) const;
    List<SpecialOfferState> GetAvailableOffers() const;
    SpecialOfferState GetAvailableOffer() const; // one at random, for the hangar; never inside a command
    List<SpecialOfferState> ListOfferType(OfferType offerType, const List<SpecialOfferState>& offers) const;
    TimeSpan RemainTime(const SpecialOfferState& offerState, DateTime now) const;
    String GetPriceSkuId(const SpecialOfferState& offer) const;
    String GetBoatSkuId(const SubmarineDef& boat) const; // as which it is sold now: its offer's product while that runs
    bool IsOfferPack(const String& skuId) const;
    bool IsOfferPackType(const String& skuId, OfferType type) const;
    bool IsBlueprintOffer(const String& premiumId) const { return IsOfferOf(premiumId, OfferType::Blueprint); }
    bool IsBoatOffer(const String& premiumId) const { return IsOfferOf(premiumId, OfferType::Boat); }
    int32_t GetBlueprintsTierOnOffer(const SpecialOfferState& offer) const;
    int32_t GetCountItemOnOffer(const SpecialOfferState& offer, const String& itemType) const;
    String GetBoatNameOnOffer(const String& offerId) const; // the boat that it grants, or empty text

    // --- Changes
    void UpdateOffers();
    void AddLagueOffer();
    void UnlockOfferType(String type);
    void UnlockOffer(OfferType type);
    void ClaimOffer(const String& skuId);
    void MigrateV3();

    void OnInjected() override;
    void MakeDefaultState() override;

private:
    Ref<OfferDef> DefOf(const SpecialOfferState& offer) const { return _offerDefDict->At(offer.OfferId); }
    Ref<PremiumShopItemDef> ItemOfSku(const String& skuId) const;
    bool IsOfferOf(const String& premiumId, OfferType type) const;
    List<Ref<ChestsRewardDef>> RewardsOf(const SpecialOfferState& offer) const;

    SpecialOfferState* FindOffer(const String& offerId) const;
    void AddUnlockedType(OfferType type);
    void CleanDoubleUnlockOffers();
    void ExpireOffers();
    void AddOffer(const Ref<OfferDef>& def);
    void AddOfferId(const String& offerId);
    void Activate(SpecialOfferState& offer);
    bool AddFirstOffer(OfferType type, int32_t tier);
    List<String> OwnedBoats() const;
    void AddBoatOffer();
    String LeastSeenBoatOffer(const List<String>& owned) const;
    void OnLevelUpOffer(int32_t level);
    void OnUpgradeOffer(Ref<SubmarineItem> submarineItem);
    void OnBuySubmarineTierOffer(String submarineDefId);

    bool _isBuyRegularInSession = false;
    Service<List<Ref<OfferDef>>> _offerDefs;
    Service<Map<String, Ref<OfferDef>>> _offerDefDict;
    Service<List<Ref<PremiumShopItemDef>>> _premiumShopItemDefs;
    Service<Map<String, Ref<PremiumShopItemDef>>> _premiumShopItemDefDict;
    Service<List<Ref<SubmarineDef>>> _submarineDefs;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SubmarineUpgradesModule> _submarineUpgradesModule;
    Service<ExperienceModule> _experienceModule;
    Service<RandomModule> _randomModule;
    Service<SubmarinePremiumShopModule> _premiumShopModule;
};
