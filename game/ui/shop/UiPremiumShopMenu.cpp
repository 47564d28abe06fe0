#include "game/ui/shop/UiPremiumShopMenu.h"

#include "engine/core/Frame.h"
#include "game/core/CoroutineUtil.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/shop/KeldrathPurchaser.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"
#include "game/ui/rewards/UiChestRewardQueueScreen.h"
#include "game/ui/shop/UiPremiumShopTab.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

COMPONENT(UiPremiumShopMenu, BASE(UiPremiumShop))

static const engine::AppPart storePart(
    "way to the store",
    [] {
        MessageBoxScreen::OpenStore = [](MoneyType currency) {
            UiPremiumShopMenu::Open(currency == MoneyType::MoneyTypeIngame ? ShopTab::SoftMoney : ShopTab::HardMoney);
        };
    },
    nullptr);

void UiPremiumShopMenu::Open(const String& tabId) {
    auto shop = ContainerHolder::Get().Resolve<Gui>()->Show<UiPremiumShopMenu>();
    CoroutineUtil::WaitForEndFrame(*shop, [shop = shop.Get(), tabId] { shop->SelectTab(tabId, false); });
}

void UiPremiumShopMenu::OnStarted() {
    _hasStarted = true;
    UiPremiumShop::OnStarted();
    StartRoutine(FollowOffers());
    _premiumModule->OnBuyPremium.Subscribe(this, [this] { OnBuyPremium(); });
    _purchaser->OnPurchaseSuccessfull.Subscribe(this, [this](String productId) { OnPurchaseSuccessfull(productId); });
    _ruzivevedoModule->OnBuySubmarine.Subscribe(
        this, [this](int32_t serialId, int32_t slotIndex) { OnBuySubmarineComplite(serialId, slotIndex); });
    _ruzivevedoModule->OnBuySubmarineFromSubbase.Subscribe(this, [this](int32_t, int32_t) { Leave(); });
}

void UiPremiumShopMenu::OnEnabled() {
    Log::Info("Battle invitations muted.");
    if (_hasStarted) Load(); // offers and the language may have changed meanwhile
}

bool UiPremiumShopMenu::HasEndedOffer() const {
    return _offersModule->GetAvailableOffers().Any([now = _sharedTime->Now(), this](const SpecialOfferState& offer) {
        return !offer.IsRegular && _offersModule->RemainTime(offer, now) <= TimeSpan();
    });
}

// The shop may stay open longer than an offer runs.
engine::Routine UiPremiumShopMenu::FollowOffers() {
    constexpr float Pause = 5;
    while (true) {
        co_await engine::Seconds(Pause);
        if (IsShown() && HasEndedOffer()) Load();
    }
}

// ---- tabs

void UiPremiumShopMenu::Load() {
    if (!IsShown()) return;
    if (HasEndedOffer()) SharedLogicCommand::RuzivevedOpecialOffersModule::UpdateOffers();
    Clean();
    itemsInShop.Clear();
    for (const auto& [tabId, rows] : RowsByTab()) {
        List<ShopItemData> items = ItemsOf(tabId == ShopTab::Special ? OnOffer(rows) : AtTheirOnlyPrice(rows));
        if (items.IsEmpty()) continue;
        SetBestBuyFlag(items);
        CreateTab(GetTabVisualData(*rows.Last()), items);
        itemsInShop.AddRange(items);
    }
    if (itemsInShop.IsEmpty())
        Leave();
    else if (auto tab = FindTab(_selectedTab))
        tab->Reselect();
    else
        SelectTab(itemsInShop.First()->Def->TabId, true);
}

UiPremiumShop::Rows UiPremiumShopMenu::OnOffer(const Rows& rows) const {
    List<SpecialOfferState> offers = _offersModule->GetAvailableOffers();
    Rows offered;
    for (const Ref<PremiumShopItemDef>& row : rows)
        for (const SpecialOfferState& offer : offers) {
            Ref<OfferDef> def = _definitions->OfferDefDict.GetOr(offer.OfferId, nullptr);
            if (def && def->PremiumItemId == row->Id) offered.Add(row);
        }
    return offered;
}

// Without the boat that an offer sells for less meanwhile.
UiPremiumShop::Rows UiPremiumShopMenu::AtTheirOnlyPrice(const Rows& rows) const {
    Rows left = rows.Copy();
    left.RemoveAll([this](const Ref<PremiumShopItemDef>& row) {
        const Ref<SubmarineDef>* boat = _definitions->SubmarineDefDict.Find(row->Name);
        return boat && (*boat)->SkuId == row->SkuId && _offersModule->GetBoatSkuId(**boat) != row->SkuId;
    });
    return left;
}

void UiPremiumShopMenu::SetBestBuyFlag(const List<ShopItemData>& items) {
    auto best = std::ranges::max_element(items, {}, [](const ShopItemData& item) { return item->Def->Discount; });
    best->As<SubmarinePremiumShopItemVisualData>()->isBestBuy = true;
}

PremiumShopTabVisualData UiPremiumShopMenu::GetTabVisualData(const PremiumShopItemDef& def) {
    return PremiumShopTabVisualData::Of(def.TabId, _spritesDatabase->GetSprite(def.TabId));
}

ShopItemData UiPremiumShopMenu::GetTabItemVisualData(const Ref<PremiumShopItemDef>& def) {
    return New<SubmarinePremiumShopItemVisualData>(def, _purchaser->GetPriceString(def->SkuId),
                                                   _spritesDatabase->GetSprite(def->Icon));
}

void UiPremiumShopMenu::TabSelected(const String& tabId) {
    _selectedTab = tabId;
    if (auto mainScreen = _gui->Get<UiMainScreenController>()) mainScreen->SetTabView(tabId);
}

// ---- after a purchase

void UiPremiumShopMenu::Leave() {
    if (!IsShown()) return; // a boat's offer gives two reasons to leave
    _gui->GoBack();
    Owner().SetActive(false);
    _gui->Close(*this);
}

void UiPremiumShopMenu::OnPurchaseSuccessfull(const String& productId) {
    if (!IsShown()) return;
    String skuId = KeldrathPurchaser::WithoutGroup(productId);
    Load();
    auto item = _shopDefs->Find([&](const Ref<PremiumShopItemDef>& row) { return row->SkuId == skuId; });
    if (!item) return;
    if (item->TabId == ShopTab::Special)
        Leave();
    else
        SelectTab(item->TabId, false);
}

void UiPremiumShopMenu::OnBuySubmarineComplite(int32_t, int32_t slotIndex) {
    if (!IsShown()) return;
    Leave();
    if (auto boat = _ruzivevedoModule->GetSubmarine(slotIndex))
        SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(boat->SerialId);
}

static void ClaimDailyRewards() {
    List<Ref<ChestsRewardDef>> rewards = SharedLogicCommand::RuzivevedoDailyRewardsModule::ClaimAllAvailableRewards();
    if (!rewards.IsNullOrEmpty()) UiChestRewardQueueScreen::AnnounceEach(rewards);
}

void UiPremiumShopMenu::OnBuyPremium() {
    if (!IsShown()) return;
    MessageBoxDef box{.Caption = _localization->Get("PremiumBuy"),
                      .Description = _localization->Get("PremiumBuyDescription"),
                      .ButtonALabel = _localization->Get("OK")};
    if (_dailyRewardsModule->hasUnclaimedRewards()) box.ButtonAAction = &ClaimDailyRewards;
    MessageBoxScreen::Show(box);
}

} // namespace Keldrath
