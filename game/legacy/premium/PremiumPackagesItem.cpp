/*
 * Reads and writes the claim mark of a package in the player's preferences, and decides from the
 * same preferences whether a one-time offer suits this player.
 */
#include "game/legacy/premium/PremiumPackagesItem.h"

#include "game/battle/player/PlayerShipSlots.h"
#include "game/battle/vessels/ZYV_ShipConstructor.h"
#include "game/core/PlayerPrefsExtended.h"

DATA(PremiumPackagesItem, FIELD(Name), FIELD(Description), FIELD(DiscountValue), FIELD(IsUnlimited),
     FIELD(IsOneTimeOffer), FIELD(OfferType), FIELD(RequiredLevel), FIELD(RewardPrice), FIELD(Currencies), FIELD(Items),
     FIELD(PackShips), FIELD(DebugRealPrice), FIELD(Emblems))

bool PremiumPackagesItem::PackageClaimed() const {
    // The mark is tied to Name alone: packages with the same name share it, and a renamed package
    // counts as unclaimed.
    return !IsUnlimited && PlayerPrefsExtended::HasKey(PACKAGE_CLAIMED_MARK + Name);
}

// The mark counts by being there, whatever it holds.
void PremiumPackagesItem::SetPackageClaimed(bool claimed) const {
    if (claimed)
        PlayerPrefsExtended::SetBool(PACKAGE_CLAIMED_MARK + Name, true);
    else
        PlayerPrefsExtended::DeleteKey(PACKAGE_CLAIMED_MARK + Name);
}

bool PremiumPackagesItem::IsOfferCanBeShown() const {
    if (!IsOneTimeOffer) return true;
    if (OfferType == OfferCategory::None) throw std::invalid_argument("One time offer has no type");
    bool isPremium = PlayerPrefsExtended::GetInt("PREMIUM_COUNT") >= 1;
    // With PREMIUM_COUNT at 1 or more, a PremiumOnly offer is still withheld when its single ship
    // is already owned. A package of two ships is not held back this way, even if the player owns
    // both.
    return OfferType == OfferCategory::NonPremiumOnly ? !isPremium : isPremium && !IsOnlyShipOwned();
}

bool PremiumPackagesItem::IsOnlyShipOwned() const {
    if (PackShips.Count() != 1) return false;
    const String& name = PackShips[0]->ShipRef()->Owner().Name();
    return PlayerShipSlots::Instance()->OwnedShips.Any(
        [&](const OwnedShip& owned) { return owned.Ship && owned.Ship->Name == name; });
}
