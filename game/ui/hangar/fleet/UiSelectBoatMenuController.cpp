/*
 * Runs the list of the player's boat slots: choosing, buying a slot, selling, and the ways to the
 * tree, the workshop and the bases. Rows are made once in OnStarted and afterwards only shown,
 * hidden and refilled. Clicks send commands to the shared logic, and the events of its modules
 * bring the list up to date through UpdateSlotsInfo, which also selects the active boat again. Two
 * flags carry a visit across other screens: one for a purchase begun here, one for a boat sent
 * away.
 */
#include "game/ui/hangar/fleet/UiSelectBoatMenuController.h"

#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/ui/bases/dock/TransferScreenFlow.h"
#include "game/ui/bases/host/BasesStarter.h"
#include "game/ui/bases/host/BasesUiCtx.h"
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"
#include "game/ui/hangar/hub/UIMainMenuButtonsAttention.h"
#include "game/ui/hangar/workshop/UiWorkshopMenuController.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(UiSelectBoatMenuController, FIELD(_slotPrefab), FIELD(_slotEmptyPrefab), FIELD(_slotOfferPrefab),
          FIELD(_fullBoatInfo), FIELD(_saleButton), FIELD(_upgrageButton), FIELD(_transferButton), FIELD(_boatsPanel),
          FIELD(_scrollVertical), FIELD(_newBoatsAttention), FIELD(_newUpgradesAttention), HANDLER(OnSaleBoat),
          HANDLER(OnUpgradeBoat), HANDLER(OpenBoatTree), HANDLER(ShowBasesScreen))

// ---- the list

template <class T> std::vector<Ref<T>> UiSelectBoatMenuController::MakeRows(const Ref<T>& prefab, int count) {
    // The template is switched off only after copying, so the copies are made from an active one.
    // It is not a row itself.
    std::vector<Ref<T>> rows;
    for (int i = 0; i < count; i++) rows.push_back(prefab->Owner().Copy({.parent = _boatsPanel})->template Find<T>());
    prefab->Owner().SetActive(false);
    return rows;
}

void UiSelectBoatMenuController::OnStarted() {
    // There is a row for each slot that can ever be owned, so buying one needs no new row.
    _slots = MakeRows(_slotPrefab, _ruzivevedoModule->MaxSlots());
    for (const Ref<UiSlotItem>& slot : _slots) slot->OnClick.Subscribe(this, &UiSelectBoatMenuController::OnClickSlot);
    _offerSlot = MakeRows(_slotOfferPrefab, 1)[0];
    _offerSlot->OnOrder.Subscribe(this, [this] { _purchaseBeganHere = true; });
    // The number is taken from the slots owned at the start. As more are bought, SetEmptySlotView
    // hides the rows left over.
    _slotsEmpty = MakeRows(_slotEmptyPrefab, std::max(countAllSlots - _ruzivevedoModule->SlotsCount(), 0));

    auto check = [this](auto...) { CheckUpgradesAttention(); };
    _moneyModule->OnChangeAmount.Subscribe(this, check);
    _blueprintModule->AmountChanged.Subscribe(this, check);
    // The index in the event is not used for the selection; UpdateSlotsInfo asks the module for
    // the active one.
    _ruzivevedoModule->OnChangeSelectedSubmarineIndex.Subscribe(this, [this](int32_t slot) {
        SelectSubmarine(slot);
        CheckUpgradesAttention();
    });
    _ruzivevedoModule->OnBuyNextSlot.Subscribe(this, [this] { UpdateSlotsInfo(); });
    _ruzivevedoModule->OnSaleSubmarine.Subscribe(this, [this] { UpdateSlotsInfo(); });
    _ruzivevedoModule->OnResetFatigue.Subscribe(this, [this](int32_t) { UpdateSlotsInfo(); });
    _ruzivevedoModule->OnBuySubmarine.Subscribe(this, [this](int32_t, int32_t slot) { SelectNewSubmarine(slot); });
    _ruzivevedoModule->OnTransferSubmarine.Subscribe(this, [this](int32_t) {
        SelectNewSubmarine(_ruzivevedoModule->ActiveSubmarineIndex());
        _boatHasLeft = _gui->LeadsBackTo(*this); // under the chart, which goes by itself
    });

    SetOfferSlotView();
    UpdateSlotsInfo();
    CheckUpgradesAttention();
    if (_scrollVertical) _scrollVertical->SetPositionY(1);
}

void UiSelectBoatMenuController::OnEnabled() {
    Show(_transferButton, HasOtherBase() && _ruzivevedoModule->GetNotTransferingSubsCount() > 1);
    StartRoutine(WatchNewBoats());
    // The first enabling can come before OnStarted has made the rows; OnStarted then does the same
    // refresh itself.
    if (_slots.empty()) return;
    SetOfferSlotView();
    UpdateSlotsInfo();
    CheckUpgradesAttention();
    // The exchange clears the flag, so one transfer ends one visit only.
    if (std::exchange(_boatHasLeft, false)) EndVisit();
}

void UiSelectBoatMenuController::OnDisabled() { _purchaseBeganHere = false; }

void UiSelectBoatMenuController::OnDestroyed() {
    if (!_ruzivevedoModule) return;
    _moneyModule->OnChangeAmount.Unsubscribe(this);
    _blueprintModule->AmountChanged.Unsubscribe(this);
    _ruzivevedoModule->OnChangeSelectedSubmarineIndex.Unsubscribe(this);
    _ruzivevedoModule->OnBuyNextSlot.Unsubscribe(this);
    _ruzivevedoModule->OnSaleSubmarine.Unsubscribe(this);
    _ruzivevedoModule->OnBuySubmarine.Unsubscribe(this);
    _ruzivevedoModule->OnTransferSubmarine.Unsubscribe(this);
}

void UiSelectBoatMenuController::UpdateSlotsInfo() {
    int32_t owned = _ruzivevedoModule->SlotsCount();
    for (int32_t i = 0; i < static_cast<int32_t>(_slots.size()); i++) {
        UiSlotItem& row = *_slots[static_cast<size_t>(i)];
        // Just one row past the owned slots can be shown, as the offer to buy the next slot.
        bool isNext = i == owned && _ruzivevedoModule->SlotAvailableToBuy();
        row.SetSelected(false);
        row.Owner().SetActive(i < owned || isNext);
        if (i < owned)
            row.SetState(i, _ruzivevedoModule->SlotIsEmpty(i) ? UiSlotItem::State::Empty : UiSlotItem::State::Loaded);
        else if (isNext)
            row.SetState(i, UiSlotItem::State::BuySlot);
        row.SetIsActive(i == _ruzivevedoModule->ActiveSubmarineIndex());
    }
    SetEmptySlotView();
    // Must come last: the loop has taken the mark off all rows, and this puts it back on the
    // active one.
    SelectBoatSlot(_ruzivevedoModule->ActiveSubmarineIndex());
}

void UiSelectBoatMenuController::SetEmptySlotView() {
    int32_t owned = _ruzivevedoModule->SlotsCount();
    // The conditions count as 0 or 1: a slot still to be bought and a boat offer each take one
    // place from the empty rows.
    int shown =
        countAllSlots - owned - (owned < _ruzivevedoModule->MaxSlots()) - _offerModule->HasOffer(OfferType::Boat);
    for (int k = 0; k < static_cast<int>(_slotsEmpty.size()); k++) {
        UiSlotEmpty& row = *_slotsEmpty[static_cast<size_t>(k)];
        row.Owner().SetActive(k < shown);
        int place = owned + k + 1;
        if (k < shown && place < _definitions->RuzivevedOlotDefs.Count())
            row.SetView(_definitions->RuzivevedOlotDefs[place]->UnlocksOnLevel);
    }
}

void UiSelectBoatMenuController::SetOfferSlotView() {
    bool hasOffer = _offerModule->HasOffer(OfferType::Boat);
    _offerSlot->Owner().SetActive(hasOffer);
    if (hasOffer) _offerSlot->SetOfferSlot(_offerModule->GetCurrentOffer(OfferType::Boat));
}

// ---- choosing

bool UiSelectBoatMenuController::HasOtherBase() const { return _basesModule->GetAvailableBasesList().Count() > 1; }

// Marks a row and shows its boat. An index outside the rows only removes the old mark.
void UiSelectBoatMenuController::SelectBoatSlot(int32_t slot) {
    if (_selectedSlot) _selectedSlot->SetSelected(false);
    if (slot < 0 || slot >= static_cast<int32_t>(_slots.size())) return;
    _selectedSlot = _slots[static_cast<size_t>(slot)];
    _selectedSlot->SetSelected(true);
    if (_ruzivevedoModule->SlotIsEmpty(slot)) return;
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarine(slot);
    _fullBoatInfo->ShowBoatStats(boat);
    // Selling or sending a boat away needs at least two boats, and more than one that is not under
    // way, so that one stays at hand.
    bool canSpare = _ruzivevedoModule->Knows(boat) && _ruzivevedoModule->GetAllRuzivevedo(false).Count() >= 2 &&
                    _ruzivevedoModule->GetNotTransferingSubsCount() > 1;
    Show(_saleButton, canSpare);
    Show(_transferButton, canSpare && HasOtherBase());
    Show(_upgrageButton, slot == _ruzivevedoModule->ActiveSubmarineIndex());
    OnSelectBoat();
}
void UiSelectBoatMenuController::OnSelectBoat() {
    // The check prevents a loop: a change of the active boat comes back as an event that selects
    // the active row again, and then there is nothing more to send.
    if (_selectedSlot->Index() != _ruzivevedoModule->ActiveSubmarineIndex())
        SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(SelectedBoat()->SerialId);
}
void UiSelectBoatMenuController::SelectSubmarine(int32_t) { UpdateSlotsInfo(); }

// A boat that the player went for from here ends the visit, after the purchase has closed the screens on the way.
void UiSelectBoatMenuController::SelectNewSubmarine(int32_t slot) {
    SetOfferSlotView();
    UpdateSlotsInfo();
    if (!_purchaseBeganHere) return;
    SelectBoatSlot(slot);
    EndVisit();
}

void UiSelectBoatMenuController::EndVisit() {
    // Put off because the callers are still inside a module's event or OnEnabled, where screens
    // should not be closed under them.
    CallLater(0, [this] {
        _gui->GoBack();
        if (!Owner().IsActive()) _gui->Close(*this); // the shop over the tree leads only back here
    });
}

void UiSelectBoatMenuController::ShowTree(int32_t slot) {
    auto tree = _gui->Show<UiSubmarineTreeMenuController>();
    if (!tree) return;
    tree->SetSlotIndex(slot);
    // Set after the tree is shown, because OnDisabled clears the flag and showing the tree may
    // disable this screen.
    _purchaseBeganHere = true;
}

void UiSelectBoatMenuController::OnClickSlot(UiSlotItem& slot) {
    switch (slot.CurrentState()) {
    case UiSlotItem::State::Loaded: return SelectBoatSlot(slot.Index());
    case UiSlotItem::State::Empty: return ShowTree(slot.Index());
    case UiSlotItem::State::BuySlot:
        // Too little money opens a message with the price, and no command is sent.
        if (_moneyModule->EnoughMoney(slot.Price()))
            SharedLogicCommand::RuzivevedoModule::BuyNextSlot();
        else
            MessageBoxScreen::ShowNotEnoughMoney(*slot.Price());
    }
}

// ---- selling and other ways

void UiSelectBoatMenuController::OnSaleBoat() {
    const PriceDef& price =
        *_definitions->PriceDefDict.At(_definitions->SubmarineDefDict.At(SelectedBoat()->ItemId)->PriceId);
    // The player gets back a share of the price: a rate of 0.5 on 1000 shows 500.
    String share = Format("{}", _moneyModule->GetRepaymentRate() * static_cast<float>(price.CurrencyAmount));
    MessageBoxScreen::Show(
        {.Caption = _localization->Get("SaleSubmarine"),
         .Description = _localization->Format("SaleSubmarineDescription",
                                              {share, _localization->Get(String(EnumText(price.CurrencyType)))}),
         .ButtonALabel = _localization->Get("OK"),
         .ButtonBLabel = _localization->Get("CANCEL"),
         .ButtonAAction = Bound(this, [this] { SellSelected(); })});
}

void UiSelectBoatMenuController::SellSelected() {
    // The serial number is read before the switch below. The change of the active boat moves the
    // selection, and SelectedBoat would then name the boat that is to be kept.
    int32_t serial = SelectedBoat()->SerialId, active = _ruzivevedoModule->ActiveSubmarineIndex();
    if (_selectedSlot->Index() == active) { // another one takes its place first
        // Without a loaded slot further on, -1 comes back and the choice goes to the one before.
        if (_ruzivevedoModule->GetNextLoadedSlot(active) != -1)
            SharedLogicCommand::RuzivevedoModule::NextSubmarine();
        else
            SharedLogicCommand::RuzivevedoModule::PrevSubmarine();
    }
    SharedLogicCommand::RuzivevedoModule::SaleSubmarine(serial);
}

void UiSelectBoatMenuController::OnUpgradeBoat() { _gui->Show<UiWorkshopMenuController>(); }
void UiSelectBoatMenuController::ShowBasesScreen() {
    BasesStarter::Instance->Run(TransferScreenFlow(), BasesModule::Headquarters);
}
// -1 is no row's index: the tree is opened without a slot chosen for the new boat.
void UiSelectBoatMenuController::OpenBoatTree() { ShowTree(-1); }

// ---- markers

void UiSelectBoatMenuController::CheckUpgradesAttention() {
    Show(_newUpgradesAttention, UIMainMenuButtonsAttention::CanImprove(_ruzivevedoModule->GetActiveSubmarine()));
}

// Asks four times a second for as long as it runs; OnEnabled starts it. The wait comes first, so
// the marker is set a quarter of a second after the start.
engine::Routine UiSelectBoatMenuController::WatchNewBoats() {
    for (;;) {
        co_await engine::Seconds(0.25f);
        if (_newBoatsAttention)
            _newBoatsAttention->SetActive(_lockerModule->HasUnviewedLockersOfType(LockerType::Submarine));
    }
}

} // namespace Keldrath
