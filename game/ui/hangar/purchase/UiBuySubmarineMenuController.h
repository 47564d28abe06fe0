// The screen on which the player looks at a boat and buys it: for the game's money, for real money, or through a
// special offer. A locked one tells what unlocks it. A full fleet gets a new place first.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/kit/framework/UiMenuBaseController.h"
#include "game/kit/widgets/UIColorButton.h"
#include "game/kit/widgets/UIPriceItem.h"
#include "game/services/texts/LocalizeText.h"
#include "game/shop/Purchaser.h"
#include "game/ui/hangar/panels/UiFullBoatInfo.h"
#include "game/ui/hangar/purchase/RuzivevedOtoreState.h"
#include "game/ui/hangar/purchase/UiLockerType.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"

// Ties one boat's id, the state it is shown in and a slot index to the widgets that present it and
// the modules that a purchase goes through. The public setters take the boat, either with its
// state and slot or as an offer by id alone, and the private methods work on that shared choice.
// Def() looks the boat's row up again by _itemId at each call and keeps no copy, so the id must
// name a row of the table before anything asks for the definition. Slot indices count from 0, and
// a negative one stands for none.
class SubmarineCustomizationBehaviour;

namespace Keldrath {

class UiBuySubmarineMenuController : public UiMenuBaseController, public TavrinLib::UI::IScreen {
public:
    // Holds a single callback, so a second assignment replaces the first. It is empty until
    // someone sets it, and calling an empty std::function throws, so test it before the call.
    std::function<void()> OnBuySubmarineAction; // after a purchase that began here

    void SetSubmarine(RuzivevedOtoreState state, const String& itemId, int32_t slotIndex, bool isHangar);
    void SetSubmarineOffer(const String& itemId);
    void OnTryToBuy();
    void OnBuyPremium();
    void ShowLockMessage();
    void OnScreenEvent(TavrinLib::UI::ScreenEvent evt) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    const SubmarineDef& Def() const { return *_definitions->SubmarineDefDict.At(_itemId); }
    void ShowBoat();
    void SetBuyButton();
    void SetOfferView(bool on);
    void SetState();
    void SetRequirementsView(bool on);
    // True also when no slot is free but another can be bought, so a yes does not promise that the
    // boat can be placed at once. Index 0 is a real slot, hence >= 0. The second question is asked
    // only when the first finds nothing.
    bool HasPlace() const { return _ruzivevedoModule->GetEmptySlot() >= 0 || _ruzivevedoModule->SlotAvailableToBuy(); }
    void OnClickBuyPremium();
    void OnBuyOffer();
    void BuySubmarine();
    void TryBuySlot(const Ref<PriceDef>& price);
    void Ask(const char* caption, const String& description, const char* yes, std::function<void()> call,
             const char* no = "");
    void OnClose();
    void OnBought(int32_t serial, int stepsBack);

    Ref<UiFullBoatInfo> _fullBoatInfo;
    Ref<engine::Object> _premBoatInfo, _collectBoatInfo, _buyButtonLockImage;
    Ref<UIPriceItem> _priceItem;
    Ref<UiLockerTypeSubmarine> _lockerTypeSubmarinePanel;
    Ref<UiLockerTypeCollection> _lockerTypeCollectionPanel;
    Ref<engine::Text> _priceText, _buyButtonNameText, _priceOfferText;
    Ref<LocalizeText> _title, _buyWord;
    Ref<UIColorButton> _buyButtonColor;
    Ref<engine::Button> _buyButton, _lockButton, _offersButton, _backHangarButton;

    Service<ILocalization> _localization;
    Service<Definitions> _definitions;
    Service<LockerModule> _lockerModule;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<BasesModule> _basesModule;
    Service<MoneyModule> _moneyModule;
    Service<Purchaser> _purchaser;
    Service<RuzivevedOpecialOffersModule> _offersModule;
    Service<SubmarineCustomizationBehaviour> _customizationBehaviour;
    Service<CustomizationModule> _customizationModule;

    String _itemId = "", _lockerDescription = "";
    // -1 lies outside the valid indices, so slot 0 is not mistaken for a missing choice.
    int32_t _slotIndex = -1;
    RuzivevedOtoreState _state = RuzivevedOtoreState::AlreadyHas;
    bool _ordered = false; // the boat that comes next was bought here
};

} // namespace Keldrath
