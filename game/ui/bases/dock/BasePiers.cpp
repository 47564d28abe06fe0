/*
 * Sets the current base's boats at its piers and works out when the next hidden one is due.
 * UpdateVisual compares the boat at each point with the one remembered there, replaces the model
 * if need be, shows or hides the point and then has the visible boats dressed. The remembered list
 * and the models must change together, which is why Clear drops both.
 */
#include "game/ui/bases/dock/BasePiers.h"

#include "game/battle/vessels/CustomizationLoader.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/core/UIExtensions.h"
#include "game/ui/bases/dock/RuzivevedoMap.h"
#include "game/ui/bases/host/BasesUtils.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

void BasePiers::UpdateVisual() {
    // The command comes before the base is read, so that the slots below are those it has brought
    // up to date.
    SharedLogicCommand::BasesModule::UpdateVisualSlots(_ctx->CurrentBaseInfo().Id);
    BaseInfo base = _ctx->CurrentBaseInfo();
    int32_t slots = _ctx->BasesIncludedModules.SlotsAtLevel(base.Level);
    // There is one pier fewer than slots: with 3 slots, piers 0 and 1 are shown.
    for (int i = 0; i < _dock->PiersTf.Count(); i++) _dock->PiersTf[i]->SetActive(i < slots - 1);

    _nextReturn = INT64_MAX;
    _slotsSavedInfosList.Resize(_dock->BoatsPointsTf.Count());
    for (int i = 0; i < _slotsSavedInfosList.Count(); i++) {
        Ref<SubmarineItem> item = i < base.BaseSlotsSubItems.Count() ? base.BaseSlotsSubItems[i] : nullptr;
        if (item) item = BasesUtils::FindBoat(base.AvailableBoatsList, item->SerialId); // up to date only there
        if (!Service<RuzivevedoModule>()->Knows(item)) item = nullptr;                  // it has no shape
        Ref<SubmarineItem> saved = std::exchange(_slotsSavedInfosList[i], item);
        // A place that falls empty keeps its old model, hidden. Its remembered boat is null by
        // then, so the next boat to lie there gets a new model.
        if (item && (!saved || saved->SerialId != item->SerialId)) CreateBoat(i, item);
        int64_t away = item ? AwayUntil(base, *item) : INT64_MAX;
        // AwaitedBoatHasCome compares in the same strict way, so a boat due at this very tick
        // stays hidden now and is caught by a later check.
        bool isHere = away < _ctx->TimeNowTicks();
        _dock->BoatsPointsTf[i]->Owner().SetActive(isHere);
        if (!isHere) _nextReturn = std::min(_nextReturn, away);
    }
    UpdateCustomization();
}

// The later of arrival and mission end counts: with 100 and 250 the boat is away until 250. Times
// already past do no harm.
int64_t BasePiers::AwayUntil(const BaseInfo& base, const SubmarineItem& boat) const {
    int64_t until = boat.TransferTime;
    for (const MissionInProgressInfo& mission : base.MissionInProgressList)
        if (BasesUtils::FindBoat(mission.RuzivevedoOnMission, boat.SerialId))
            until = std::max(until, mission.FinishTimestamp);
    return until;
}

void BasePiers::CreateBoat(int place, const Ref<SubmarineItem>& item) {
    engine::Transform& point = *_dock->BoatsPointsTf[place];
    UIExtensions::DestroyChildren(point);
    auto name = [&](engine::Object& made) {
        made.Find<ShipBase>(engine::Own, engine::AlsoInactive)->ShipID = item->ItemId;
    };
    Ref<engine::Object> boat =
        _ctx->RuzivevedoMap->ModelOf(item->ItemId)->Copy({.parent = &point.Owner(), .before = name});
    boat->Place().SetLocalPosition({});
    boat->Place().SetLocalRotation({});
    if (auto bar = boat->Find<HealthBar>(engine::Own, engine::AlsoInactive)) bar->DestroyNow();
    boat->Find<ShipBase>(engine::Own, engine::AlsoInactive)->SwitchOffCamMesh();
}

// A model that comes into view dresses as the hangar's boat of its kind does, so this follows every showing.
void BasePiers::UpdateCustomization() const {
    for (int i = 0; i < _slotsSavedInfosList.Count(); i++) {
        const Ref<SubmarineItem>& item = _slotsSavedInfosList[i];
        // Hidden places are passed over; they are dressed by a later call, once they are in view.
        if (!item || !_dock->BoatsPointsTf[i]->Owner().IsActiveInHierarchy()) continue;
        if (auto loader = _dock->BoatsPointsTf[i]->Child(0).Find<CustomizationLoader>())
            loader->Load(item->EqCustomization.EquippedColorId, item->EqCustomization.EquippedDecalId, true);
    }
}

void BasePiers::Clear() {
    for (const Ref<engine::Transform>& point : _dock->BoatsPointsTf) UIExtensions::DestroyChildren(*point);
    _slotsSavedInfosList.Clear();
}

} // namespace Keldrath
