// Boats on their way: each base shows the next one to arrive with its route, and gold brings it in at once.
#include "engine/render/Renderer.h"
#include "game/core/EventManager.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/ui/bases/chart/BasesMapRun.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"

namespace Keldrath {

// Starts a timer routine for the available bases that have a mark on the chart; the list is read
// once, so a base that becomes available later gets no timer from this run. The timers share one
// scope, which is closed when the chart's object is switched off.
engine::Routine BasesMapRun::UpdateBoatTransferInfos() {
    Scope timers = engine::Scope::SubScope(_innerScope);
    for (const BaseInfo& base : _modules.BasesModule->GetAvailableBasesList())
        if (Ref<BaseMark> mark = _chart->MainLayerCtx->MarkOf(base.Id))
            _ctx->Start(UpdateBoatTransferTimer(mark, timers), timers);
    while (_mapCtx->Owner().IsActive()) co_await engine::NextFrame();
    timers->Dispose();
}

// Serves one boat per pass of the outer loop, from its first display until it arrives or is
// skipped, then asks ClosestBoat for the next. With none under way the routine ends, so a boat
// sent afterwards is not picked up by it.
engine::Routine BasesMapRun::UpdateBoatTransferTimer(Ref<BaseMark> baseMark, Scope scope) {
    while (Ref<SubmarineItem> closestBoat = ClosestBoat(baseMark->Id)) {
        Scope timerScope = engine::Scope::SubScope(scope);
        Ref<engine::Object> path = PathBetween(closestBoat->PreviousBaseId, baseMark->Id);
        // Firing the event closes the scope of the boat shown at every base whose timer runs, not
        // just the one skipped, so they all look up their closest boat anew.
        int updateTrigger = _updateTransferTimerAct.Subscribe([timerScope] { timerScope->Dispose(); });
        // Without this, a handler would stay behind in the event for each boat served.
        timerScope->Subscribe([this, updateTrigger] { _updateTransferTimerAct.Unsubscribe(updateTrigger); });
        _ctx->OnEnd(timerScope, [baseMark, path] {
            baseMark->RemainTimeTf->SetActive(false);
            if (path) path->SetActive(false);
        });
        _ctx->Bind(baseMark->SkipBtn, timerScope,
                   [this, baseMark, timerScope] { ForceTransferDialog(baseMark->Id, timerScope); });
        baseMark->RemainTimeTf->SetActive(true);
        baseMark->BoatNameText->SetText(_modules.BoatName(*closestBoat));

        for (BasesUtils::Changed changed; !timerScope->Disposed();) {
            int64_t left = closestBoat->TransferTime - _ctx->TimeNowTicks();
            if (left <= 0) break;
            // The loop runs each frame, but the text is written when the whole second changes:
            // 59.9 and 59.1 seconds left both count as 59.
            if (changed(left / TimeSpan::TicksPerSecond))
                baseMark->RemainTimeText->SetText(BasesUtils::ClockTime(left));
            if (path) path->SetActive(true); // again and again: a boat that came the other way takes it along
            co_await engine::NextFrame();
        }
        timerScope->Dispose();
    }
}

// What is on its way to the headquarters stands in the hangar already.
Ref<SubmarineItem> BasesMapRun::ClosestBoat(const String& baseId) const {
    int64_t now = _ctx->TimeNowTicks();
    if (baseId != BasesModule::Headquarters)
        return BasesUtils::FindBoat(_modules.BasesModule->GetAvailableBoatsIds(baseId),
                                    _modules.BasesModule->GetClosestTransferSerial(baseId, now));
    // Here -1 stands for no boat; the null it turns into ends the loop in UpdateBoatTransferTimer.
    int32_t closestBoatId = _modules.RuzivevedoModule->GetClosestTransferSerial(baseId, now);
    return closestBoatId == -1 ? nullptr : _modules.RuzivevedoModule->GetSubmarineBySerialId(closestBoatId);
}

// With its arrows turned the way of the boat; none when the chart has no such route.
Ref<engine::Object> BasesMapRun::PathBetween(const String& fromId, const String& toId) const {
    if (fromId.IsNullOrEmpty()) return nullptr;
    String from = BasesUtils::ShortId(fromId), to = BasesUtils::ShortId(toId);
    // Keys hold both ends in one fixed order, so both directions find the same route. For "2-5" a
    // boat from 2 to 5 gets LeftMat, one from 5 to 2 RightMat. The match is by substring, so no
    // short id may be part of another.
    for (const auto& [pathKey, path] : _chart->Trajectory) {
        if (!pathKey.Contains(from) || !pathKey.Contains(to)) continue;
        const MaterialOffsetContainer& looks = _chart->MaterialOffsetContainer;
        // The timers switch routes off, so the renderer is looked for on inactive objects too.
        path->Find<engine::Renderer>(engine::Own, engine::AlsoInactive)->SharedMaterial =
            pathKey.IndexOf(from) < pathKey.IndexOf(to) ? looks.LeftMat : looks.RightMat;
        return path;
    }
    return nullptr;
}

// The price is that of one boat: should it arrive while the player ponders, nothing is paid for the next one.
void BasesMapRun::ForceTransferDialog(const String& baseId, const Scope& timerScope) {
    int32_t priceAmount = SharedLogicCommand::BasesModule::GetForceTransferPrice(baseId);
    auto confirm = [this, baseId, priceAmount] {
        // The balance is checked on confirming, not on opening the box, while the amount stays the
        // one the player was shown.
        auto price = New<PriceDef>();
        price->CurrencyType = MoneyType::MoneyTypeReal;
        price->CurrencyAmount = priceAmount;
        price->TargetType = "MoneyTypeReal";
        if (!_modules.MoneyModule->EnoughMoney(price))
            return static_cast<void>(MessageBoxScreen::ShowNotEnoughMoney(*price));
        EventManager::TriggerEvent("SkipTransferOk");
        ForceTransferClosestBoat(baseId, priceAmount);
    };
    BasesUtils::ShowBox({.Caption = _modules.Text("SkipTransferLabel"),
                         .Description = _modules.LocalizationData->Format(
                             "SkipTransferDesc", {Format("{}", priceAmount), _modules.Text("MoneyTypeReal")}),
                         .ButtonALabel = _modules.Text("OK"),
                         .ButtonBLabel = _modules.Text("None"),
                         .ButtonAAction = BasesUiCtx::Within(timerScope, confirm)});
}

// The order matters: the command changes the transfer first, then the timers start over and find
// the new state, and last the arrival is announced.
void BasesMapRun::ForceTransferClosestBoat(const String& baseId, int32_t priceAmount) {
    SharedLogicCommand::BasesModule::ForceTransfer2(baseId, priceAmount);
    _updateTransferTimerAct();
    CheckTransferPopups();
}

// The check for an empty list keeps a box without boats from being shown. Clearing comes last,
// after the text has been put together.
void BasesMapRun::CheckTransferPopups() {
    SharedLogicCommand::BasesModule::GetCurrentTimestamp(); // the module's clock is that of the last command
    auto ready = _modules.BasesModule->GetNotClaimedBoats_Ready();
    if (ready.IsEmpty()) return;
    EndTransferPopup(ready);
    SharedLogicCommand::BasesModule::ClearReadyClaimedBoats();
}

// Adds one line per boat with its name in bold, the short id of the base and the base's name, for
// which the base id itself is the text key.
void BasesMapRun::EndTransferPopup(const List<std::pair<String, Ref<SubmarineItem>>>& arrived) const {
    String description = _modules.Text("EndTransferDesc") + "\n\n";
    for (const auto& [baseId, boat] : arrived) {
        String line = _modules.LocalizationData->Format(
            "EndTransferDescBoats",
            {"<b>" + _modules.BoatName(*boat) + "</b>", BasesUtils::ShortId(baseId), _modules.Text(baseId)});
        description = description + line + "\n";
    }
    BasesUtils::ShowBox({.Caption = _modules.Text("EndTransferLabel"),
                         .Description = description,
                         .ButtonALabel = _modules.Text("SaveConflictOK")});
}

// Has no end of its own and runs until it is stopped from outside. Each round of picking gets a
// fresh scope; closing it ends the pulses, which would otherwise pile up on the same marks in the
// next round.
engine::Routine BasesMapRun::TransferBasesMarksBind() {
    for (;;) {
        while (!IsPickingTarget()) co_await engine::NextFrame();
        Scope picking = engine::Scope::SubScope(_innerScope);
        for (const Ref<BaseMark>& mark : _chart->MainLayerCtx->BasesMarks) Pulse(mark->Anim, picking);
        while (IsPickingTarget()) co_await engine::NextFrame();
        picking->Dispose();
    }
}

} // namespace Keldrath
