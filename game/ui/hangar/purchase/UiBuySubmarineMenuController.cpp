#include "game/ui/hangar/purchase/UiBuySubmarineMenuController.h"

#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(UiBuySubmarineMenuController, FIELD(_fullBoatInfo), FIELD(_premBoatInfo), FIELD(_collectBoatInfo),
          FIELD(_priceItem), FIELD(_lockerTypeSubmarinePanel), FIELD(_lockerTypeCollectionPanel), FIELD(_priceText),
          FIELD(_buyButtonColor), FIELD(_buyButton), FIELD(_lockButton), FIELD(_buyButtonNameText),
          FIELD(_buyButtonLockImage), FIELD(_offersButton), FIELD(_backHangarButton), FIELD(_priceOfferText),
          FIELD(_title), FIELD(_buyWord))

// ---- life

void UiBuySubmarineMenuController::OnCreated() {
    _ruzivevedoModule->OnBuySubmarine.Subscribe(this, [this](int32_t serial, int32_t) { OnBought(serial, 1); });
    _ruzivevedoModule->OnBuySubmarineFromSubbase.Subscribe(this,
                                                           [this](int32_t serial, int32_t) { OnBought(serial, 2); });
    if (_lockButton) _lockButton->OnClick.Subscribe(this, &UiBuySubmarineMenuController::ShowLockMessage);
    if (_backHangarButton) _backHangarButton->OnClick.Subscribe(this, &UiBuySubmarineMenuController::OnClose);
    if (_offersButton) _offersButton->OnClick.Subscribe(this, &UiBuySubmarineMenuController::OnBuyOffer);
}
void UiBuySubmarineMenuController::OnDestroyed() {
    if (!_ruzivevedoModule) return;
    _ruzivevedoModule->OnBuySubmarine.Unsubscribe(this);
    _ruzivevedoModule->OnBuySubmarineFromSubbase.Unsubscribe(this);
}
void UiBuySubmarineMenuController::OnEnabled() {
    _customizationModule->SetInBoatShop(true);
    if (_itemId != "") SetSubmarine(StateInStore(Def()), _itemId, _slotIndex, false);
}
void UiBuySubmarineMenuController::OnDisabled() {
    _ordered = false; // the store was left without buying
    if (_customizationModule) _customizationModule->SetInBoatShop(false);
}

void UiBuySubmarineMenuController::OnScreenEvent(TavrinLib::UI::ScreenEvent evt) {
    using enum TavrinLib::UI::ScreenEvent;
    if (evt == Show || evt == ShowPreload) return;
    if (Ref<SubmarineItem> active = _ruzivevedoModule->GetActiveSubmarine(); active && _customizationBehaviour)
        _customizationBehaviour->LoadSubmarine(active->ItemId);
}

void UiBuySubmarineMenuController::OnClose() {
    _gui->GoBack();
    _gui->Close(*this);
}

// Boats also come from boxes and packs while this screen waits in the back stack: those it ignores.
void UiBuySubmarineMenuController::OnBought(int32_t serial, int stepsBack) {
    if (!std::exchange(_ordered, false)) return;
    for (int i = 0; i < stepsBack; i++) _gui->GoBack();
    if (stepsBack == 1) _gui->Close(*this);
    SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(serial);
    if (stepsBack == 1 && OnBuySubmarineAction) OnBuySubmarineAction();
}

// ---- what it shows

void UiBuySubmarineMenuController::SetSubmarine(RuzivevedOtoreState state, const String& itemId, int32_t slotIndex,
                                                bool isHangar) {
    _itemId = itemId;
    _slotIndex = slotIndex;
    _state = state;
    if (_customizationBehaviour) _customizationBehaviour->LoadSubmarine(itemId);
    ShowBoat();
    SetBuyButton();
    SetOfferView(false);
    Show(_backHangarButton, isHangar);
    SetState();
}

void UiBuySubmarineMenuController::ShowBoat() {
    Show(_premBoatInfo, Def().IsPremium);
    Show(_collectBoatInfo, _lockerModule->IsLockerType(Def().LockerTagId, LockerType::Collection));
    _fullBoatInfo->ShowBoatInfo(_itemId);
}

void UiBuySubmarineMenuController::SetBuyButton() {
    bool forMoney = !Def().SkuId.IsNullOrEmpty();
    _buyButton->OnClick.RemoveAllListeners();
    if (forMoney) {
        _priceText->SetText(_purchaser->GetPriceString(_offersModule->GetBoatSkuId(Def())));
        _buyButton->OnClick.Subscribe(this, &UiBuySubmarineMenuController::OnClickBuyPremium);
    } else {
        _priceItem->SetDef(_definitions->PriceDefDict.At(Def().PriceId));
        _buyButton->OnClick.Subscribe(this, &UiBuySubmarineMenuController::OnTryToBuy);
    }
    Show(_priceText, forMoney);
    _priceItem->SetActiveView(!forMoney);
    Show(_buyButtonNameText, !forMoney);
}

void UiBuySubmarineMenuController::SetOfferView(bool on) {
    Show(_buyButton, !on);
    Show(_offersButton, on);
}

void UiBuySubmarineMenuController::SetState() {
    bool isLocked = _state == RuzivevedOtoreState::Locked, isOwned = _state == RuzivevedOtoreState::AlreadyHas;
    _title->SetKey(isOwned ? "BoatIsOwned" : "NewBoat");
    _buyWord->SetKey(isOwned ? "BuyAnother" : "common_buy");
    SetRequirementsView(isLocked);
    if (_state == RuzivevedOtoreState::Special) return SetSubmarineOffer(_itemId);
    Show(_buyButtonLockImage, isLocked);
    Show(_lockButton, isLocked);
    if (_buyButtonColor) _buyButtonColor->SetColorButton(isLocked ? ButtonColor::Red : ButtonColor::Green);
    if (_buyButtonNameText) _buyButtonNameText->SetText(_localization->Get("Ships/" + _itemId));
}

void UiBuySubmarineMenuController::SetRequirementsView(bool on) {
    Ref<LockerDef> locker = on ? _lockerModule->GetLocker(Def().LockerTagId) : Ref<LockerDef>();
    if (_lockerTypeSubmarinePanel) _lockerTypeSubmarinePanel->SetDef(locker);
    if (_lockerTypeCollectionPanel) _lockerTypeCollectionPanel->SetDef(locker);
    if (!locker) return;
    Log::Warning("Locker is set to {} (type: {}, value: {})", locker->LockDefId, EnumText(locker->LockerType),
                 locker->LockValue);
    String value = Format("{}", locker->LockValue);
    if (locker->LockerType == LockerType::Collection)
        _lockerDescription = _localization->Format("CollectionLockerMessage", {value});
    if (locker->LockerType == LockerType::Submarine)
        _lockerDescription =
            _localization->Format("SubmarineLockerMessage", {_localization->Get("Ships/" + locker->LockDefId), value});
}

void UiBuySubmarineMenuController::SetSubmarineOffer(const String& itemId) {
    if (!IsOnOffer(itemId)) return;
    _itemId = itemId;
    ShowBoat();
    SetOfferView(true);
    Show(_backHangarButton, true);
    _priceOfferText->SetText(
        _purchaser->GetPriceString(_offersModule->GetPriceSkuId(_offersModule->GetCurrentOffer(OfferType::Boat))));
}

// ---- buying

void UiBuySubmarineMenuController::Ask(const char* caption, const String& description, const char* yes,
                                       std::function<void()> call, const char* no) {
    MessageBoxScreen::Show({.Caption = _localization->Get(caption),
                            .Description = description,
                            .ButtonALabel = _localization->Get(yes),
                            .ButtonBLabel = *no ? _localization->Get(no) : String(""),
                            .ButtonAAction = call ? Bound(this, std::move(call)) : std::function<void()>()});
}

void UiBuySubmarineMenuController::ShowLockMessage() {
    Log::Info("ShowLockMessage: {}", _lockerDescription);
    Ask("SubmarineLockerTitle", _lockerDescription, "OK", {});
}

void UiBuySubmarineMenuController::OnTryToBuy() {
    if (_state == RuzivevedOtoreState::Locked) return;
    if (_slotIndex < 0) _slotIndex = _ruzivevedoModule->GetEmptySlot();
    if (_ruzivevedoModule->IsSavedSubmarineExist() && !_basesModule->IsThereAnyEmptySlot(_basesModule->CurrentBaseId))
        return Ask("ModuleLock", _localization->Get("NoEmptySlot"), "SystemOK", {});
    bool canGrow = _ruzivevedoModule->SlotAvailableToBuy();
    if (_slotIndex >= 0 || (canGrow && Def().IsPremium)) return BuySubmarine();
    if (!canGrow) return Ask("AllSlot", _localization->Get("AllSlotDescription"), "OK", {});
    Ref<PriceDef> price = _definitions->PriceDefDict.At(_ruzivevedoModule->GetNextSlot()->PriceId);
    String description =
        _localization->Format("NoEmptySlotDescription", {_localization->Get(String(EnumText(price->CurrencyType))),
                                                         Format("{}", price->CurrencyAmount)});
    Ask(
        "NoEmptySlot", description, "OK", [this, price] { TryBuySlot(price); }, "CANCEL");
}

void UiBuySubmarineMenuController::BuySubmarine() {
    List<Ref<PriceDef>> prices = _ruzivevedoModule->GetPrices(_itemId);
    if (!_moneyModule->EnoughMoneyForAll(prices)) {
        Ref<PriceDef> missing =
            prices.Find([this](const Ref<PriceDef>& price) { return !_moneyModule->EnoughMoney(price); });
        return static_cast<void>(MessageBoxScreen::ShowNotEnoughMoney(missing ? *missing : *prices[0]));
    }
    _ordered = true;
    SharedLogicCommand::RuzivevedoModule::BuyAndEquipSubmarine(_itemId, _slotIndex);
}

void UiBuySubmarineMenuController::TryBuySlot(const Ref<PriceDef>& price) {
    if (!_moneyModule->EnoughMoney(price)) return static_cast<void>(MessageBoxScreen::ShowNotEnoughMoney(*price));
    auto buySlot = [this] {
        SharedLogicCommand::RuzivevedoModule::BuyNextSlot();
        _slotIndex = _ruzivevedoModule->GetEmptySlot();
    };
    List<Ref<PriceDef>> both = _ruzivevedoModule->GetPrices(_itemId);
    both.Add(price);
    if (_moneyModule->EnoughMoneyForAll(both)) {
        buySlot();
        return _slotIndex >= 0 ? BuySubmarine() : OnTryToBuy(); // a boat from storage may have taken the new berth
    }
    String description =
        _localization->Format("BuySlotDescription", {_localization->Get(String(EnumText(price->CurrencyType))),
                                                     Format("{}", price->CurrencyAmount)});
    Ask("BuySlot", description, "OK", buySlot, "CANCEL");
}

void UiBuySubmarineMenuController::OnClickBuyPremium() {
    if (HasPlace())
        OnBuyPremium();
    else
        Ask("AllSlot", _localization->Get("AllSlotDescription"), "OK", {});
}
void UiBuySubmarineMenuController::OnBuyPremium() {
    _ordered = _purchaser->BuyProductID(_offersModule->GetBoatSkuId(Def()));
}

void UiBuySubmarineMenuController::OnBuyOffer() {
    if (!HasPlace()) return Ask("AllSlot", _localization->Get("AllSlotDescription"), "OK", {});
    _ordered = _purchaser->BuyProductID(_offersModule->GetPriceSkuId(_offersModule->GetCurrentOffer(OfferType::Boat)));
}

} // namespace Keldrath
