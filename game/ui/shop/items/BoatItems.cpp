#include "game/ui/shop/items/BoatItems.h"

#include "game/core/Utilities.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/Grouped.h"
#include "game/ui/hangar/fleet/BoatLook.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/modules/SubmarinePremiumShopModule.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

namespace Keldrath {

COMPONENT(ShopItemWithBoat, BASE(UiPremiumShopItemType), FIELD(_boatFlag), FIELD(_boatFractionIcon),
          FIELD(_boatFractionFlag), FIELD(_classText), FIELD(_healthText), FIELD(_DPSText), FIELD(_speedText),
          FIELD(factionFlagSprites), FIELD(factionIconSprites))
COMPONENT(UiPremiumShopItemTypeBoat, BASE(ShopItemWithBoat))
COMPONENT(UiPremiumShopItemTypeOffer, BASE(ShopItemWithBoat), FIELD(_boatInfo), FIELD(_descriptionObject))

void ShopItemWithBoat::ShowBoat(const String& boatId) {
    const SubmarineDef& boat = *_definitions->SubmarineDefDict.At(boatId);
    String weapon = definitions->GetShipDef(boat.Id.View())->TurretWeaponIds().at(0);
    if (_boatFractionFlag) _boatFractionFlag->SetSprite(SpriteOf(factionFlagSprites, boat.Faction));
    if (_boatFractionIcon) _boatFractionIcon->SetSprite(SpriteOf(factionIconSprites, boat.Faction));
    _healthText->SetText(Figure(static_cast<double>(boat.Health), *_localization));
    _speedText->SetText(Figure(static_cast<double>(boat.Speed), *_localization));
    _DPSText->SetText(Grouped(Utilities::CalculateShipFirepowerForItem(weapon)));
    _nameTM->SetText(_localization->Get("Ships/" + boat.Id));
    if (_classText) _classText->SetText(BoatLook::ClassAndTier(boat, *_localization));
    if (_boatFlag) _boatFlag->SetSprite(_spritesDatabase->GetSprite(boat.Country));
    if (_icon) _icon->SetSprite(_spritesDatabase->GetSprite(boat.Icon + "_full"));
}

// ---- a boat

void UiPremiumShopItemTypeBoat::Init(const ShopItemData& data) {
    UiPremiumShopItemType::Init(data);
    ShowBoat(data->Name);
}

void UiPremiumShopItemTypeBoat::OnClickBuy(const ShopItemData& data) {
    if (CheckBerth()) OnTryBuy(data);
}

MessageBoxDef UiPremiumShopItemTypeBoat::ShowMessage(const ShopItemData& data, const PriceDef& price) {
    return AskToBuy(_localization->Get("Ships/" + data->Name), data, price);
}

// ---- an offer

void UiPremiumShopItemTypeOffer::Init(const ShopItemData& data) {
    hasSubmarine = RewardsOf(data).Any([](const auto& reward) { return reward->ItemType == "submarine"; });
    UiPremiumShopItemType::Init(data);
    bool isBoatOffer = _offerModule->IsBoatOffer(data->Def->Id);
    _boatInfo->SetActive(isBoatOffer);
    _descriptionObject->SetActive(!isBoatOffer);
    if (isBoatOffer) ShowBoat(_offerModule->GetBoatNameOnOffer(_offerModule->GetCurrentOffer(OfferType::Boat).OfferId));
    _submarinePremium->OnCliamToPlayer.Subscribe(this, [this](Rewards rewards) { OnClaimed(rewards); });
}

// Special torpedoes by name, then a line for each other type of reward.
void UiPremiumShopItemTypeOffer::SetDescription(const ShopItemData& data) {
    std::vector<String> lines;
    Map<String, Ref<ChestsRewardDef>> sums; // by type: its first reward, with the amount of all
    for (const Ref<ChestsRewardDef>& reward : RewardsOf(data)) {
        if (reward->ItemType == "torpedo" && !reward->ItemId.IsNullOrEmpty())
            lines.push_back(Format("{} {}", _localization->Get(reward->ItemId), reward->Amount));
        else if (Ref<ChestsRewardDef>* sum = sums.Find(reward->ItemType))
            (*sum)->Amount += reward->Amount;
        else
            sums.Set(reward->ItemType, New<ChestsRewardDef>(*reward));
    }
    for (const auto& [type, sum] : sums)
        lines.push_back(_localization->Format(type == "submarine" ? "Ships/" + sum->ItemId : "offer_" + type,
                                              {Grouped(sum->Amount), Format("{}", sum->Tier)}));
    _descriptionTM->SetText(String::Join("\n", lines));
}

void UiPremiumShopItemTypeOffer::OnClickBuy(const ShopItemData& data) {
    if (!hasSubmarine || CheckBerth()) OnTryBuy(data);
}

void UiPremiumShopItemTypeOffer::OnClaimed(const Rewards& rewards) {
    Rewards blueprints = rewards.Copy();
    blueprints.RemoveAll([](const Ref<ChestsRewardDef>& reward) { return reward->ItemType != "bp"; });
    ShowBlueprints(blueprints);
}

} // namespace Keldrath
