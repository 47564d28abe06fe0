// The card of a special offer in the hangar: its name, picture and price, a higher price to compare with, and the time
// that is left. The kinds that show more are in SpecialOfferKinds.h.
#pragma once

#include "base/Container.h"
#include "engine/core/Routine.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class Definitions;
class ILocalization;
class RuzivevedOpecialOffersModule;
class SharedTime;
namespace TavrinLib::PremiumShop {
class Purchaser;
}
namespace TavrinLib::UI {
class SpritesDatabase;
}

namespace Keldrath {

struct SpecialOffersColors {
    OfferType type = OfferType::Starter;
    Colour titleTextColor{1, 1, 1}, titleImageColor{1, 1, 1}, timeImageColor{1, 1, 1}, infoImageColor{1, 1, 1};
};

class UiSpecialOfferElementBase : public engine::Behaviour {
public:
    Event<> OnExpired;

    virtual void SetView(const SpecialOfferState& offer);
    void SetPrice();
    void SetTimeInOffer(const SpecialOfferState& offer); // starts the countdown
    String GetStringPrice(const SpecialOfferState& offer, Decimal multiplier) const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    virtual bool RunsOut() const { return true; }

    Ref<OfferDef> _offerDef;
    Service<RuzivevedOpecialOffersModule> _offersModule;
    Service<Definitions> _defs;
    Service<ILocalization> _loc;
    Service<TavrinLib::UI::SpritesDatabase> _spriteDatabase;

private:
    void SetColors();
    engine::Routine CountDown();

    Ref<engine::Text> _nameText, _infoOldPrice, _infoNewPrice, _timeText;
    Ref<engine::Image> _iconImage, _timeImage, _priceImage, _titleImage;
    List<SpecialOffersColors> _typeColors;
    Service<SharedTime> _sharedTime;
    Service<TavrinLib::PremiumShop::Purchaser> _purchaser;
    SpecialOfferState _offer;
    TimeSpan timeOffer; // what is left
};

} // namespace Keldrath
