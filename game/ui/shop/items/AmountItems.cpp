#include "game/ui/shop/items/AmountItems.h"

#include "game/services/texts/Grouped.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(UiPremiumShopItemTypeHard, BASE(UiPremiumShopItemType))
COMPONENT(UiPremiumShopItemTypeSoft, BASE(UiPremiumShopItemType))
COMPONENT(UiPremiumShopItemTypeKey, BASE(UiPremiumShopItemType))
COMPONENT(UiPremiumShopItemTypePremium, BASE(UiPremiumShopItemType))
COMPONENT(UiPremiumShopItemTypeMaterial, BASE(UiPremiumShopItemType))

static String AllAmounts(const List<Ref<ChestsRewardDef>>& rewards) {
    int64_t sum = 0;
    for (const Ref<ChestsRewardDef>& reward : rewards) sum += reward->Amount;
    return Grouped(sum);
}

static String LastAmount(const List<Ref<ChestsRewardDef>>& rewards) {
    return rewards.IsEmpty() ? String("") : Grouped(rewards.Last()->Amount);
}

void UiPremiumShopItemTypeHard::SetName(const ShopItemData& data) { _nameTM->SetText(AllAmounts(RewardsOf(data))); }

void UiPremiumShopItemTypeSoft::SetName(const ShopItemData& data) {
    amount = AllAmounts(RewardsOf(data));
    _nameTM->SetText(amount);
}

MessageBoxDef UiPremiumShopItemTypeSoft::ShowMessage(const ShopItemData& data, const PriceDef& price) {
    return AskToBuy(_localization->Format("offer_soft_currency", {amount}), data, price);
}

void UiPremiumShopItemTypeKey::SetDescription(const ShopItemData& data) {
    _descriptionTM->SetText(_localization->Format(data->Description, {LastAmount(RewardsOf(data))}));
}

void UiPremiumShopItemTypePremium::SetName(const ShopItemData& data) {
    _nameTM->SetText(_localization->Format(data->Name, {LastAmount(RewardsOf(data))}));
}

void UiPremiumShopItemTypeMaterial::SetDescription(const ShopItemData& data) {
    int32_t total = 0;
    for (const Ref<ChestsRewardDef>& reward : RewardsOf(data)) total += reward->Amount;
    isBlueprint = data->Def->Id.Contains("Materials");
    _descriptionTM->SetText(_localization->Format(data->Description, {Grouped(total)}));
}

MessageBoxDef UiPremiumShopItemTypeMaterial::ShowMessage(const ShopItemData& data, const PriceDef& price) {
    MessageBoxDef question = UiPremiumShopItemType::ShowMessage(data, price);
    if (isBlueprint)
        question.ButtonAAction = [id = data->Def->Id] {
            ShowBlueprints(SharedLogicCommand::SubmarinePremiumShopModule::BuyPremiumItemForHard(id));
        };
    return question;
}

} // namespace Keldrath
