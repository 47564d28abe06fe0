// The shop's cards that can show a boat: the premium boats, and the special offers, which otherwise list what they
// hold.
#pragma once

#include "game/kit/widgets/SubmarineSprites.h"
#include "game/ui/shop/items/UiPremiumShopItemType.h"

class PseudoDefinitions;
class RuzivevedOpecialOffersModule;
namespace TavrinLib::UI {
class SpritesDatabase;
}

namespace Keldrath {

class ShopItemWithBoat : public UiPremiumShopItemType {
protected:
    void ShowBoat(const String& boatId);

private:
    Ref<engine::Image> _boatFlag, _boatFractionIcon, _boatFractionFlag; // optional
    Ref<engine::Text> _classText, _healthText, _DPSText, _speedText;
    List<SubmarineFactionSprites> factionFlagSprites, factionIconSprites;
    Service<TavrinLib::UI::SpritesDatabase> _spritesDatabase;
    Service<PseudoDefinitions> definitions;
};

// The item's `Name` is the boat's id.
class UiPremiumShopItemTypeBoat : public ShopItemWithBoat {
public:
    void Init(const ShopItemData& data) override;

protected:
    void SetName(const ShopItemData&) override {} // `ShowBoat` does
    void OnClickBuy(const ShopItemData& data) override;
    MessageBoxDef ShowMessage(const ShopItemData& data, const PriceDef& price) override;
};

class UiPremiumShopItemTypeOffer : public ShopItemWithBoat {
public:
    void Init(const ShopItemData& data) override;

protected:
    void SetDescription(const ShopItemData& data) override;
    void OnClickBuy(const ShopItemData& data) override;

private:
    void OnClaimed(const Rewards& rewards);

    Ref<engine::Object> _boatInfo, _descriptionObject;
    Service<RuzivevedOpecialOffersModule> _offerModule;
    bool hasSubmarine = false;
};

} // namespace Keldrath
