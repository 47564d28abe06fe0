// The game's purchaser, which everybody gets who asks for a Purchaser. Players of experiment group B see and buy twins
// of the products, with "group_b_" in their ids; callers pass the plain ids. Purchases are reported to analytics.
#pragma once

#include "game/shop/Purchaser.h"

class Definitions;

namespace Keldrath {

class AbTesting;

class KeldrathPurchaser : public Purchaser {
public:
    bool BuyProductID(const String& productId, const String& = "") override {
        return Purchaser::BuyProductID(OfOwnGroup(productId));
    }
    String GetPriceString(const String& productId, Decimal multiplier = Decimal(1)) const override;

    static String ForGroupB(const String& productId);
    static String WithoutGroup(const String& productId);

protected:
    void AddPurchasedItemById(const String& skuId, const Product& product) override;

private:
    String OfOwnGroup(const String& productId) const;

    Service<Definitions> _defs;
    Service<AbTesting> _abTesting;
};

} // namespace Keldrath
