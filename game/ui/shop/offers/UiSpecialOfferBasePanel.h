// The place in the hangar where one of the running special offers shows its card. A press leads to the shop's offers.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/kit/framework/UiMenuBaseController.h"
#include "game/ui/shop/offers/UiSpecialOfferElementBase.h"

namespace Keldrath {

class UiSpecialOfferBasePanel : public UiMenuBaseController {
public:
    struct SpecialOffersPrefab {
        OfferType type = OfferType::Starter;
        Ref<UiSpecialOfferElementBase> offerPrefab;
    };

    Event<> OnOfferExpired;

    virtual void SetView(const SpecialOfferState& offer); // in place of the card before
    void OnShowPirateBoxes();

protected:
    void OnCreated() override { _buttonShop->OnClick.Subscribe(this, &UiSpecialOfferBasePanel::OnShowPirateBoxes); }

private:
    Ref<engine::Button> _buttonShop;
    Ref<engine::Object> _offerContainer;
    Ref<UiSpecialOfferElementBase> _defaultPrefub; // for kinds without a card of their own
    List<SpecialOffersPrefab> _typePrefab;
    Service<Definitions> _defs;
    Ref<OfferDef> _offerDef;
};

} // namespace Keldrath
