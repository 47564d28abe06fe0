// The row of the fleet that offers a boat for real money.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/shop/Purchaser.h"
#include "game/ui/hangar/fleet/BoatLook.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

// Holds one offer at a time and tells its owner through OnOrder that an order begins. How the
// purchase ends is not reported by this row.
class UiSlotOffer : public engine::Behaviour {
public:
    // Fires after the check for a place and just before the purchaser is called, so a press that
    // ends in the message box does not raise it.
    Event<> OnOrder;
    void SetOfferSlot(const SpecialOfferState& offer);

protected:
    void OnCreated() override;

private:
    void OnClickBuy();

    BoatLook _look;
    Ref<engine::Text> _priceText;
    Ref<engine::Button> _button;
    Service<Definitions> _definitions;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
    Service<RuzivevedOpecialOffersModule> _offerModule;
    Service<Purchaser> _purchaser;
    SpecialOfferState _offer;
};

} // namespace Keldrath
