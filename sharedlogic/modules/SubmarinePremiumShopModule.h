// Sells the items of the premium shop: for money through the store, or for the game's own currencies. An item's rewards
// are those of its claim group, then those listed for its store product.
#pragma once

#include "sharedlogic/modules/PremiumShopModule.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

class MoneyModule;
class PlayerIdentity;
class RuzivevedOpecialOffersModule;
class SubmarineChestModule;

class SubmarinePremiumShopModule : public PremiumShopModule {
public:
    enum class PurchaseType { Unknown, Pack, Premium, PackageOffer, BlueprintsOffer };

    ScheduledAction<> OnPurchase;
    ScheduledAction<List<Ref<ChestsRewardDef>>> OnCliamToPlayer; // what an offer with blueprints granted
    Event<String> OnPurchaseInternal;

    List<Ref<ChestsRewardDef>> GetRewards(const String& premiumItemId) const;
    Ref<PriceDef> GetItemIngamePrice(const Ref<PremiumShopItemDef>& item) const {
        return _priceDefDict->At(item->SkuId);
    }
    bool IsItemIngamePrice(const Ref<PremiumShopItemDef>& item) const { return _priceDefDict->Has(item->SkuId); }
    List<Ref<SubmarinePremiumPackDef>> GetSkuContent(const String& skuId) const;

    List<Ref<ChestsRewardDef>> BuyPremiumItemForHard(String premiumItemId);

protected:
    void ClaimItemReward(const String& skuId, const String&) override {
        ClaimItemReward(skuId);
    } // paid for all the same
    void ClaimItemReward(const String& skuId) override;

private:
    PurchaseType GetPurchaseType(const String& skuId) const;
    List<Ref<ChestsRewardDef>> RewardsOf(const PremiumShopItemDef& item) const;
    List<Ref<ChestsRewardDef>> ClaimRewardToPlayer(const PremiumShopItemDef& item);

    Service<List<Ref<PremiumShopItemDef>>> _premiumShopItemDefs;
    Service<Map<String, Ref<PremiumShopItemDef>>> _premiumShopItemDefDict;
    Service<List<Ref<PremiumShopClaimDef>>> _premiumShopClaimDefs;
    Service<List<Ref<SubmarinePremiumPackDef>>> _submarinePremiumPackDefs;
    Service<Map<String, Ref<PremiumPackDef>>> _premiumPackDefDict;
    Service<Map<String, Ref<ChestsRewardDef>>> _rewardDefsDict;
    Service<Map<String, Ref<PriceDef>>> _priceDefDict;
    Service<SubmarineChestModule> _chestModule;
    Service<MoneyModule> _moneyModule;
    Service<PlayerIdentity> _playerIdentity;
    Service<RuzivevedOpecialOffersModule> _specialOffersModule;
};
