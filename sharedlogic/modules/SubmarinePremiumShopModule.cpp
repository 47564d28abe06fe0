#include "sharedlogic/modules/SubmarinePremiumShopModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/modules/SubmarineChestModule.h"

MODULE(SubmarinePremiumShopModule, PremiumShopModule)
BIND_COMMAND(SubmarinePremiumShopModule, BuyPremiumItemForHard)

List<Ref<SubmarinePremiumPackDef>> SubmarinePremiumShopModule::GetSkuContent(const String& skuId) const {
    List<Ref<SubmarinePremiumPackDef>> content;
    for (const Ref<SubmarinePremiumPackDef>& row : *_submarinePremiumPackDefs)
        if (row->SkuId == skuId) content.Add(row);
    return content;
}

List<Ref<ChestsRewardDef>> SubmarinePremiumShopModule::RewardsOf(const PremiumShopItemDef& item) const {
    List<Ref<ChestsRewardDef>> rewards;
    for (const Ref<PremiumShopClaimDef>& row : *_premiumShopClaimDefs)
        if (row->Tag == item.ClaimGroupId) rewards.Add(_rewardDefsDict->At(row->ChestRewardId));
    for (const Ref<SubmarinePremiumPackDef>& row : GetSkuContent(item.SkuId))
        rewards.Add(_rewardDefsDict->At(row->ChestRewardId));
    return rewards;
}

List<Ref<ChestsRewardDef>> SubmarinePremiumShopModule::GetRewards(const String& premiumItemId) const {
    return RewardsOf(*_premiumShopItemDefDict->At(premiumItemId));
}

SubmarinePremiumShopModule::PurchaseType SubmarinePremiumShopModule::GetPurchaseType(const String& skuId) const {
    if (_premiumPackDefDict->Has(skuId)) return PurchaseType::Premium;
    if (GetSkuContent(skuId).IsEmpty()) return PurchaseType::Unknown;
    if (!_specialOffersModule->IsOfferPack(skuId)) return PurchaseType::Pack;
    bool blueprints = _specialOffersModule->IsOfferPackType(skuId, OfferType::Blueprint) ||
                      _specialOffersModule->IsOfferPackType(skuId, OfferType::Roulette);
    return blueprints ? PurchaseType::BlueprintsOffer : PurchaseType::PackageOffer;
}

List<Ref<ChestsRewardDef>> SubmarinePremiumShopModule::ClaimRewardToPlayer(const PremiumShopItemDef& item) {
    List<Ref<ChestsRewardDef>> granted;
    for (const Ref<ChestsRewardDef>& reward : RewardsOf(item)) {
        granted.Add(_chestModule->SetupReward(reward));
        _chestModule->GiveRewardToPlayer(granted.Last());
    }
    return granted;
}

void SubmarinePremiumShopModule::ClaimItemReward(const String& skuId) {
    Ref<PremiumShopItemDef> item =
        _premiumShopItemDefs->Find([&](const Ref<PremiumShopItemDef>& def) { return def->SkuId == skuId; });
    List<Ref<ChestsRewardDef>> granted = ClaimRewardToPlayer(*item);
    PurchaseType type = GetPurchaseType(skuId);
    if (type == PurchaseType::PackageOffer || type == PurchaseType::BlueprintsOffer)
        _specialOffersModule->ClaimOffer(skuId);
    if (type == PurchaseType::BlueprintsOffer) OnCliamToPlayer.Schedule(granted);
    _playerIdentity->DisableAds();
    OnPurchaseInternal(skuId);
    OnPurchase.Schedule();
}

List<Ref<ChestsRewardDef>> SubmarinePremiumShopModule::BuyPremiumItemForHard(String premiumItemId) {
    Ref<PremiumShopItemDef> item = _premiumShopItemDefDict->At(premiumItemId);
    Ref<PriceDef> price = GetItemIngamePrice(item);
    if (!_moneyModule->EnoughMoney(price))
        throw Error(
            fmt::format("User doesn't have enough money: {} {}", EnumText(price->CurrencyType), price->CurrencyAmount));
    List<Ref<ChestsRewardDef>> granted = ClaimRewardToPlayer(*item);
    _moneyModule->Spend(price);
    return granted;
}
