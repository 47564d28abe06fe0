// Boats on their way between bases, arrivals that the player has not seen yet, and boats of a base in the hangar's
// active slot.
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SettingsModuleBase.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

BIND_COMMAND(BasesModule, TransferBoat)
BIND_COMMAND(BasesModule, GetForceTransferPrice)
BIND_COMMAND(BasesModule, ForceTransfer2)
BIND_COMMAND(BasesModule, ChooseSubBaseBoat)
BIND_COMMAND(BasesModule, SellBoat)
BIND_COMMAND(BasesModule, UpdateVisualSlots)
BIND_COMMAND(BasesModule, ClearReadyClaimedBoats)
BIND_COMMAND(BasesModule, RemoveNotClaimedBoat)
BIND_COMMAND(BasesModule, AttachBoatToBase)
BIND_COMMAND(BasesModule, UpdateSavedSubmarine)
BIND_COMMAND(BasesModule, UpdateActiveBoatItem)

namespace {

// The quote when nothing is on its way. ForceTransfer2 looks for a boat first, so it does not
// charge this amount.
constexpr int32_t PriceWithoutTransfer = 360;
constexpr int32_t DefaultTransferMinutes = 120;

// Gives the index of the first boat with this serial, or -1. A null list and null entries, such as
// empty slots, are passed over, so callers test nothing but the sign.
int PlaceOfBoat(const List<Ref<SubmarineItem>>& boats, int32_t serialId) {
    return boats ? boats.FindIndex(
                       [serialId](const Ref<SubmarineItem>& boat) { return boat && boat->SerialId == serialId; })
                 : -1;
}

} // namespace

// Pads the slot list with null up to the number the level grants: with 2 entries and 4 slots, two
// nulls are added. A longer list is left alone. A const BaseInfo does not protect its lists, whose
// entries change through it here.
void BasesModule::FillSlots(const BaseInfo& base) const {
    for (int32_t slots = SlotsAtLevel(base.Level); base.BaseSlotsSubItems.Count() < slots;)
        base.BaseSlotsSubItems.Add(nullptr);
}

// Takes the first null slot. Without one the boat gets no slot and nothing is reported, so callers
// run FillSlots first.
void BasesModule::PutIntoFreeSlot(const BaseInfo& base, const Ref<SubmarineItem>& boat) {
    int slot = base.BaseSlotsSubItems.FindIndex([](const Ref<SubmarineItem>& other) { return !other; });
    if (slot >= 0) base.BaseSlotsSubItems[slot] = boat;
}

// --- Travelling

// The last row that names both ends counts.
int32_t BasesModule::TransferMinutes(const String& fromBaseId, const String& toBaseId) const {
    // Row ids are searched for the name without its prefix: BaseNameNorth is looked for as North.
    // The order of the two ends is not tested, so one row serves both directions.
    String from = fromBaseId.Replace("BaseName", ""), to = toBaseId.Replace("BaseName", "");
    int32_t minutes = DefaultTransferMinutes;
    for (const Ref<SettingDef>& row : *_settingDefs)
        if (row->Id.Contains("Transfer") && row->Id.Contains(from) && row->Id.Contains(to))
            minutes = SettingsModuleBase::Convert<int32_t>(*row);
    return minutes;
}

// The boat joins the destination's lists at departure, and its TransferTime tells whether it is
// still travelling. With buyingToSubbase the passed record itself is sent; otherwise the origin's
// own record is looked up by serial.
void BasesModule::TransferBoat(Ref<SubmarineItem> submarine, String fromSubBaseId, String toSubBaseId,
                               bool buyingToSubbase) {
    BaseInfo *from = FindBase(fromSubBaseId), *to = FindBase(toSubBaseId);
    if (!from || !to) throw RangeError(fmt::format("No way from {} to {}", fromSubBaseId, toSubBaseId));
    Ref<SubmarineItem> boat =
        buyingToSubbase ? submarine
                        : from->AvailableBoatsList[PlaceOfBoat(from->AvailableBoatsList, submarine->SerialId)];

    // The stamp is the moment of arrival, not a duration: with the default of 120 minutes it lies
    // 120 * TicksPerMinute after the command's time.
    boat->TransferTime =
        CommandTimestamp().Ticks() + TransferMinutes(fromSubBaseId, toSubBaseId) * TimeSpan::TicksPerMinute;
    boat->PreviousBaseId = fromSubBaseId;
    // Cloned once stamp and origin are set, so the waiting record carries both. From here on a new
    // stamp or serial has to be written to both lists, as ForceTransfer2 and RenumberArrival do.
    to->TransferedNotClaimedSubs.Add(Clone(boat));
    to->AvailableBoatsList.Add(boat);
    from->AvailableBoatsList.Remove(boat);
    if (toSubBaseId != Headquarters) {
        // Padding goes first, or a short list might offer no null to take. The slot then holds the
        // same record as AvailableBoatsList, not a copy.
        FillSlots(*to);
        PutIntoFreeSlot(*to, boat);
    }
    // The slot is set to null rather than removed, so the other boats keep their positions.
    if (fromSubBaseId != Headquarters)
        if (int slot = PlaceOfBoat(from->BaseSlotsSubItems, boat->SerialId); slot >= 0)
            from->BaseSlotsSubItems[slot] = nullptr;
}

// The next to arrive at a base, or none.
Ref<SubmarineItem> BasesModule::ClosestTransfer(const String& baseId, int64_t now) const {
    Ref<SubmarineItem> first;
    // Boats whose stamp has passed do not count. On equal stamps the one earlier in the list
    // stays.
    if (const BaseInfo* base = FindBase(baseId); base && base->AvailableBoatsList)
        for (const Ref<SubmarineItem>& boat : base->AvailableBoatsList)
            if (boat && boat->TransferTime > now && (!first || boat->TransferTime < first->TransferTime)) first = boat;
    return first;
}

int32_t BasesModule::GetClosestTransferSerial(const String& baseId, int64_t currentTime) const {
    Ref<SubmarineItem> boat = ClosestTransfer(baseId, currentTime);
    return boat ? boat->SerialId : -1;
}

// The transfer that ForceTransfer2 shortens. What is on its way to the headquarters stands in the hangar.
Ref<SubmarineItem> BasesModule::PendingTransfer(const String& baseId) const {
    int64_t now = CommandTimestamp().Ticks();
    if (baseId != Headquarters) return ClosestTransfer(baseId, now);
    return _ruzivevedoModule->GetItemBySerialId(_ruzivevedoModule->GetClosestTransferSerial(baseId, now));
}

int32_t BasesModule::GetForceTransferPrice(String baseId) {
    Ref<SubmarineItem> boat = PendingTransfer(baseId);
    if (!boat) return PriceWithoutTransfer;
    // The cast drops the started minute: 10 minutes 40 seconds left at a rate of 3 cost 30, and
    // less than a minute costs 0.
    auto minutes = static_cast<int32_t>(TimeSpan(boat->TransferTime - CommandTimestamp().Ticks()).TotalMinutes());
    return minutes * _settings->GetValue("TransferSkipPerMinute", 0);
}

// The amount is what the screen was told a moment ago. The price only falls since, so less than it is never right.
void BasesModule::ForceTransfer2(String baseId, int32_t hardAmount) {
    Ref<SubmarineItem> boat = PendingTransfer(baseId);
    if (!boat || hardAmount < GetForceTransferPrice(baseId) ||
        !_moneyModule->EnoughMoney(MoneyType::MoneyTypeReal, hardAmount))
        return;
    int32_t serialId = boat->SerialId;
    BaseInfo* base = FindBase(baseId);
    if (baseId == Headquarters) {
        _ruzivevedoModule->ForceTransfer(serialId);
        RefreshHQState();
    }
    // The amount the player was shown is charged, even if the price has dropped since: shown 33,
    // now 30, 33 is spent.
    _moneyModule->Spend(MoneyType::MoneyTypeReal, hardAmount, "SkipTransfer", baseId);
    if (!base) return;
    // The waiting record is a clone with a stamp of its own, so all three lists are handled. Zero
    // lies before the present moment: GetNotClaimedBoats_Ready then accepts the boat by its stamp
    // in AvailableBoatsList, and ClearReadyClaimedBoats by the one in TransferedNotClaimedSubs.
    for (const List<Ref<SubmarineItem>>& boats :
         {base->AvailableBoatsList, base->BaseSlotsSubItems, base->TransferedNotClaimedSubs})
        if (int place = PlaceOfBoat(boats, serialId); place >= 0) boats[place]->TransferTime = 0;
}

// --- Arrivals

List<Ref<SubmarineItem>> BasesModule::GetNotClaimedBoats_All() const {
    // Boats still travelling are included, since TransferBoat enters them at departure.
    List<Ref<SubmarineItem>> boats;
    for (const BaseInfo& base : Bases())
        if (base.TransferedNotClaimedSubs)
            for (const Ref<SubmarineItem>& boat : base.TransferedNotClaimedSubs)
                if (boat) boats.Add(boat);
    return boats;
}

// The stamp in AvailableBoatsList decides, not that of the waiting record, so a waiting boat that
// has left that list is not reported. Callers get clones, apart from the base's own records.
List<std::pair<String, Ref<SubmarineItem>>> BasesModule::GetNotClaimedBoats_Ready() const {
    int64_t now = CommandTimestamp().Ticks();
    List<std::pair<String, Ref<SubmarineItem>>> ready;
    for (const BaseInfo& base : Bases()) {
        if (!base.TransferedNotClaimedSubs || !base.AvailableBoatsList) continue;
        for (const Ref<SubmarineItem>& waiting : base.TransferedNotClaimedSubs)
            for (const Ref<SubmarineItem>& boat : base.AvailableBoatsList)
                if (waiting && boat && boat->SerialId == waiting->SerialId && boat->TransferTime < now)
                    ready.Add({base.Id, Clone(waiting)});
    }
    return ready;
}

// Goes by the waiting record's own stamp. Boats still on their way stay for a later call.
void BasesModule::ClearReadyClaimedBoats() {
    int64_t now = CommandTimestamp().Ticks();
    for (const BaseInfo& base : Bases())
        if (base.TransferedNotClaimedSubs)
            base.TransferedNotClaimedSubs.RemoveAll(
                [now](const Ref<SubmarineItem>& boat) { return boat && boat->TransferTime < now; });
}

// The two lists hold separate records of one boat. If just one were renumbered,
// GetNotClaimedBoats_Ready could no longer match them by serial.
void BasesModule::RenumberArrival(int32_t before, int32_t after) {
    const BaseInfo* base = FindBase(Headquarters);
    if (!base) return;
    for (const List<Ref<SubmarineItem>>& boats : {base->AvailableBoatsList, base->TransferedNotClaimedSubs})
        if (int place = PlaceOfBoat(boats, before); place >= 0) boats[place]->SerialId = after;
}

void BasesModule::RemoveNotClaimedBoat(String baseId, int32_t serialId) {
    const BaseInfo* base = FindBase(baseId);
    if (int place = base ? PlaceOfBoat(base->TransferedNotClaimedSubs, serialId) : -1; place >= 0)
        base->TransferedNotClaimedSubs.RemoveAt(place);
}

// --- Boats of a base

void BasesModule::AttachBoatToBase(Ref<SubmarineItem> submarine, String subBaseId) {
    // No journey takes place: unlike TransferBoat, this writes no stamp and makes no waiting
    // record.
    BaseInfo* base = FindBase(subBaseId);
    if (!base) return;
    if (!base->AvailableBoatsList) base->AvailableBoatsList = {};
    base->AvailableBoatsList.Add(submarine);
    FillSlots(*base);
    PutIntoFreeSlot(*base, submarine);
}

// The hangar receives a clone, so changes made to the boat there reach the base through
// UpdateSavedSubmarine or UpdateActiveBoatItem.
void BasesModule::ChooseSubBaseBoat(String baseId, int32_t serialId) {
    const BaseInfo* base = FindBase(baseId);
    if (int place = base ? PlaceOfBoat(base->AvailableBoatsList, serialId) : -1; place >= 0)
        _ruzivevedoModule->ChooseSubBaseBoat(Clone(base->AvailableBoatsList[place]));
}

// The headquarters may hold a copy of the same boat, so each place gets a record of its own.
void BasesModule::UpdateSavedSubmarine() {
    Ref<SubmarineItem> active = _ruzivevedoModule->GetActiveSubmarine();
    if (!active) return;
    for (const BaseInfo& base : Bases()) {
        int place = PlaceOfBoat(base.AvailableBoatsList, active->SerialId);
        if (place < 0) continue;
        Ref<SubmarineItem>& there = base.AvailableBoatsList[place];
        Ref<SubmarineItem> boat = Clone(active);
        // The stamp and origin of the base's old record are carried over, or the hangar's copy
        // would overwrite what the base knows of the journey.
        boat->TransferTime = there->TransferTime;
        boat->PreviousBaseId = there->PreviousBaseId;
        there = boat;
    }
}

// Unlike UpdateSavedSubmarine, this takes the item whole, with its TransferTime and
// PreviousBaseId.
void BasesModule::UpdateActiveBoatItem(Ref<SubmarineItem> item) {
    for (const BaseInfo& base : Bases())
        if (int place = PlaceOfBoat(base.AvailableBoatsList, item->SerialId); place >= 0)
            base.AvailableBoatsList[place] = Clone(item);
}

// What is sold stands in the hangar's active slot, so it must be the boat that is named.
void BasesModule::SellBoat(String baseId, int32_t serialId) {
    // Only a guest in the place of a parked boat leaves the hangar afterwards; any other would be paid for and stay.
    if (baseId == Headquarters || !_ruzivevedoModule->IsSavedSubmarineExist()) return;
    const BaseInfo* base = FindBase(baseId);
    int place = base ? PlaceOfBoat(base->AvailableBoatsList, serialId) : -1;
    Ref<SubmarineItem> active = _ruzivevedoModule->GetSubmarine(_ruzivevedoModule->ActiveSubmarineIndex());
    if (place < 0 || !_ruzivevedoModule->Knows(active) || active->SerialId != serialId) return;
    _ruzivevedoModule->SellBaseBoat(active);
    // The boat's slot is not touched here; UpdateVisualSlots empties slots whose boat is gone from
    // this list.
    base->AvailableBoatsList.RemoveAt(place);
}

// Slots of departed boats are emptied first so that the second pass can reuse them. With slots 7,
// 8 and null and boats 7, 9, 10 and 11, slot 8 is emptied, 9 and 10 take the two free places and
// 11 is appended. The list may thus outgrow the level's count, where PutIntoFreeSlot would leave
// the boat out.
void BasesModule::UpdateVisualSlots(String baseId) {
    const BaseInfo* base = FindBase(baseId);
    if (!base) return;
    for (Ref<SubmarineItem>& slot : base->BaseSlotsSubItems)
        if (slot && PlaceOfBoat(base->AvailableBoatsList, slot->SerialId) < 0) slot = nullptr;
    for (const Ref<SubmarineItem>& boat : base->AvailableBoatsList) {
        if (PlaceOfBoat(base->BaseSlotsSubItems, boat->SerialId) >= 0) continue;
        int free = base->BaseSlotsSubItems.FindIndex([](const Ref<SubmarineItem>& slot) { return !slot; });
        if (free >= 0)
            base->BaseSlotsSubItems[free] = boat;
        else
            base->BaseSlotsSubItems.Add(boat);
    }
}
