#include "game/ui/hangar/purchase/RuzivevedOtoreState.h"

#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

namespace Keldrath {

RuzivevedOtoreState StateInStore(const SubmarineDef& boat) {
    Service<LockerModule> lockers;
    if (!lockers->IsLockerType(boat.LockerTagId, LockerType::Collection) &&
        Service<RuzivevedoModule>()->HasSubmarine(boat.Id))
        return RuzivevedOtoreState::AlreadyHas;
    if (boat.IsPremium) return RuzivevedOtoreState::Premium;
    if (!lockers->IsLocked(boat.LockerTagId)) return RuzivevedOtoreState::Unlocked;
    return IsOnOffer(boat.Id) ? RuzivevedOtoreState::Special : RuzivevedOtoreState::Locked;
}

bool IsOnOffer(const String& boatId) {
    Service<RuzivevedOpecialOffersModule> offers;
    return offers->HasOffer(OfferType::Boat) &&
           offers->GetBoatNameOnOffer(offers->GetCurrentOffer(OfferType::Boat).OfferId) == boatId;
}

} // namespace Keldrath
