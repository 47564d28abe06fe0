// The fleet: all places of the hangar. The player chooses the boat for battle here, sells boats, and buys places.
#pragma once

#include "engine/ui/widgets/ScrollView.h"
#include "game/kit/framework/UiMenuBaseController.h"
#include "game/ui/hangar/fleet/UiSlotEmpty.h"
#include "game/ui/hangar/fleet/UiSlotItem.h"
#include "game/ui/hangar/fleet/UiSlotOffer.h"
#include "game/ui/hangar/panels/UiFullBoatInfo.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/MoneyModule.h"

namespace Keldrath {

// Keeps separate rows for places in _slots and for places still to come in _slotsEmpty, plus one
// offer row, and a single selection in _selectedSlot. The selection is a row and not a boat:
// SelectedBoat() turns its index into the boat that stands there. Every row that reports a press
// passes itself along, so OnClickSlot takes a UiSlotItem and not a number.
class UiSelectBoatMenuController : public UiMenuBaseController {
public:
    void OnClickSlot(UiSlotItem& slot);
    void OnSaleBoat();
    void OnUpgradeBoat();
    void OpenBoatTree();
    void ShowBasesScreen();

protected:
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    static constexpr int countAllSlots = 8;
    // T is deduced from the prefab, so the result has the row's own type and fits _slots or
    // _slotsEmpty without a cast.
    template <class T> std::vector<Ref<T>> MakeRows(const Ref<T>& prefab, int count);
    void UpdateSlotsInfo();
    void SetEmptySlotView();
    void SetOfferSlotView();
    void SelectBoatSlot(int32_t slot);
    void OnSelectBoat();
    void SelectSubmarine(int32_t slot);
    void SelectNewSubmarine(int32_t slot);
    void EndVisit();
    void ShowTree(int32_t slot); // where a boat bought there goes; -1: anywhere
    void SellSelected();
    void CheckUpgradesAttention();
    engine::Routine WatchNewBoats();
    bool HasOtherBase() const;
    // Asks the module anew on each call, so the answer follows what the place holds now and not
    // what it held when the row was selected. A row must be selected before the call, because its
    // index is read straight away.
    Ref<SubmarineItem> SelectedBoat() const { return _ruzivevedoModule->GetSubmarine(_selectedSlot->Index()); }

    Ref<UiSlotItem> _slotPrefab;
    Ref<UiSlotEmpty> _slotEmptyPrefab;
    Ref<UiSlotOffer> _slotOfferPrefab, _offerSlot;
    Ref<UiFullBoatInfo> _fullBoatInfo;
    Ref<engine::Button> _saleButton, _upgrageButton, _transferButton;
    Ref<engine::Object> _boatsPanel, _newBoatsAttention, _newUpgradesAttention;
    Ref<engine::ScrollView> _scrollVertical;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<MoneyModule> _moneyModule;
    Service<Definitions> _definitions;
    Service<ILocalization> _localization;
    Service<LockerModule> _lockerModule;
    Service<RuzivevedOpecialOffersModule> _offerModule;
    Service<BlueprintModule> _blueprintModule;
    Service<BasesModule> _basesModule;
    std::vector<Ref<UiSlotItem>> _slots;
    std::vector<Ref<UiSlotEmpty>> _slotsEmpty;
    Ref<UiSlotItem> _selectedSlot;
    bool _purchaseBeganHere = false, _boatHasLeft = false;
};

} // namespace Keldrath
