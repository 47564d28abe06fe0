/*
 * Shows the boats of a base and lets the player send, sell, equip or buy them; at the headquarters
 * it goes straight to picking a target for the active boat. The list lives in passes:
 * RuzivevedOlotsFlow fills it, waits until _refreshBoatsSlots is set and no other business is
 * open, then clears it and starts again. Choosing a boat puts it in the hangar's active slot for a
 * while, so LoadSavedSubmarine has to put the hangar's own boat back before a transfer or purchase
 * and on leaving.
 */
#include "game/ui/bases/dock/TransferScreenFlow.h"

#include "game/core/EventManager.h"
#include "game/ui/bases/chart/BasesMapScreenFlow.h"
#include "game/ui/bases/dock/DockViews.h"
#include "game/ui/bases/host/BasesUiCtx.h"
#include "game/ui/bases/host/BasesUtils.h"
#include "game/ui/bases/missions/MissionShipSlotCtx.h"
#include "game/ui/hangar/equipment/UiConsumableBasePanel.h"
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"
#include "game/ui/hangar/panels/UiBoatInfoPanel.h"
#include "game/ui/hangar/workshop/UiWorkshopMenuController.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

namespace {

class TransferRun : public Referable {
public:
    using Scope = BasesUiCtx::Scope;

    TransferRun(Ref<BasesUiCtx> ctx, const Scope& upperScope)
        : _ctx(ctx), _modules(ctx->BasesIncludedModules), _transferUiCtx(ctx->TransferScreenCtx),
          _baseId(ctx->CurrentBaseInfo().Id), _transferScope(engine::Scope::SubScope(upperScope)) {}

    // A base waits for back, but not while a target is being picked, as the press then belongs to
    // the picker. At the headquarters the picker is the whole screen, and the run ends with it.
    static engine::Routine Run(Ref<BasesUiCtx> ctx, Scope upperScope) {
        auto run = New<TransferRun>(ctx, upperScope);
        ctx->OnEnd(run->_transferScope, [run] { run->Leave(); });
        run->Enter();
        if (run->IsAtHeadquarters()) {
            engine::Running picker = ctx->Start(run->BaseTransferFlow(run->_transferScope), run->_transferScope);
            co_await picker;
        } else {
            while (run->_inTransferScreen || !ctx->WantsBackFrom(*run->_transferUiCtx)) co_await engine::NextFrame();
        }
        run->_transferScope->Dispose();
    }

private:
    bool IsAtHeadquarters() const { return _baseId == BasesModule::Headquarters; }

    void Enter() {
        constexpr int StartSize = 10;
        TransferScreenCtx& ui = *_transferUiCtx;
        // The pools are kept on the screen's component and so are used again by later runs.
        if (!ui.TransferBoatElementPool) ui.TransferBoatElementPool = New<engine::Pool>(ui.ShipSlotPrefab, StartSize);
        if (!ui.TransferBaseElementPool && ui.TransferBasePrefab)
            ui.TransferBaseElementPool = New<engine::Pool>(ui.TransferBasePrefab, StartSize);
        ShowName();
        _modules.LocalizationData->OnChangeLocale.Subscribe(this, &TransferRun::ShowName);
        SharedLogicCommand::BasesModule::RefreshHQState();
        // The rest serves the list, which the headquarters doesn't have here; BaseTransferFlow
        // switches to the screen in that case.
        if (IsAtHeadquarters()) return;
        // The same event has two meanings: during BuyBoatFlow the boat is meant for this base,
        // otherwise it belongs to the hangar.
        _modules.RuzivevedoModule->OnBuySubmarineFromSubbase.Subscribe(
            this, [this](int32_t serialId, int32_t) { _isBuying ? TakeBoughtBoat() : ReturnTo(serialId); });
        _ctx->SwitchToScreenCtx(_transferUiCtx);
        _ctx->Start(WaitForBack(), _transferScope);
        _ctx->Start(RuzivevedOlotsFlow(), _transferScope);
    }

    void ShowName() { _transferUiCtx->BaseName->SetText(_modules.Text(_baseId)); }

    void Leave() {
        _modules.RuzivevedoModule->OnBuySubmarineFromSubbase.Unsubscribe(this);
        SharedLogicCommand::RuzivevedoModule::LoadSavedSubmarine();
        _ctx->BackButtonTrigger = false;
        // Enter made no switch at the headquarters, so there is none to take back;
        // BaseTransferFlow pairs its own.
        if (!IsAtHeadquarters()) _ctx->BackScreen();
        _ctx->SubBasesScreenUiCtx->UpdateVisualAct();
    }

    // ---- the list

    // A new pass puts the hangar's boat back, so it waits for whatever screen or question deals with the chosen one.
    engine::Routine RuzivevedOlotsFlow() {
        for (;;) {
            Scope pass = engine::Scope::SubScope(_transferScope);
            // Cleared before the list is filled, so that a request made during the pass is kept
            // until the loop can act on it.
            _refreshBoatsSlots = false;
            FillList(pass);
            while (!_refreshBoatsSlots || _inTransferScreen || _isBuying || !_ctx->IsInFront(*_transferUiCtx))
                co_await engine::NextFrame();
            pass->Dispose();
        }
    }

    // Keeps marking the list as out of date while another screen hides it. The new pass begins
    // once this screen is in front again, and then shows what was changed in the workshop, for
    // instance.
    engine::Routine WaitForBack() {
        for (;;) {
            co_await engine::NextFrame();
            if (!_transferUiCtx->Owner().IsActiveInHierarchy()) _refreshBoatsSlots = true;
        }
    }

    void FillList(const Scope& pass) {
        // The clean-up is registered before the first row is made, so it also covers a pass that
        // ends early.
        _ctx->OnEnd(pass, [this] { ClearList(); });
        _ctx->Bind(_transferUiCtx->SellBtn, pass, [this, pass] { SellBoatDialog(pass); });
        _ctx->Bind(_transferUiCtx->WorkshopBtn, pass,
                   [] { Service<Gui>()->Show<Keldrath::UiWorkshopMenuController>(); });
        _ctx->Bind(_transferUiCtx->TransferBtn, pass, [this, pass] { _ctx->Start(BaseTransferFlow(pass), pass); });
        // The purchase runs under the screen's scope and not the pass's, so that a new list does
        // not cut it off.
        auto buy = [this] { _ctx->Start(BuyBoatFlow(), _transferScope); };
        _modules.BasesModule->BonusBoatAct = buy;
        ShowChosen(false);

        SharedLogicCommand::BasesModule::GetCurrentTimestamp(); // by which the module knows who is back from a mission
        BaseInfo base = _ctx->CurrentBaseInfo();
        for (const Ref<SubmarineItem>& boat : base.AvailableBoatsList) AddBoat(boat, pass);
        // Slots without a boat become rows that open the purchase: 3 boats in 5 slots give 2 of
        // them.
        for (int i = base.AvailableBoatsList.Count(); i < _modules.SlotsAtLevel(base.Level); i++) {
            Ref<MissionShipSlotCtx> slot = GetShipSlot();
            slot->VisualResetShipSlot("EmptySlot");
            _ctx->Bind(slot->SlotBtn, pass, buy);
        }
        // A last row without an action shows what the next level asks for.
        if (_modules.HasMoreAtNextLevel(base.Level)) GetShipSlot()->VisualShowRequirements(base.Level + 1);
    }

    void AddBoat(const Ref<SubmarineItem>& boat, const Scope& pass) {
        Ref<MissionShipSlotCtx> slot = GetShipSlot();
        // Choose and ClearList switch the accept image on these rows, so the empty and the locked
        // ones are kept out.
        _activeSubsList.push_back(slot);
        // A boat still on its way gets a countdown and no binding, so it can't be chosen. One on a
        // mission is labelled but bound like the others.
        if (boat->TransferTime > _ctx->TimeNowTicks()) {
            slot->VisualSetupShipSlot(boat, "Transfering");
            _ctx->Start(UpdateTransferTime(slot, boat->TransferTime), pass);
            return;
        }
        bool isOnMission = !!BasesUtils::FindBoat(_modules.BasesModule->GetBoatsOnMIPList(_baseId), boat->SerialId);
        slot->VisualSetupShipSlot(boat, isOnMission ? "OnMission" : "");
        _ctx->Bind(slot->InfoSlotBtn, pass, [this, slot] { Choose(slot); });
    }

    Ref<MissionShipSlotCtx> GetShipSlot() const {
        return _transferUiCtx->TransferBoatElementPool->Take({.parent = _transferUiCtx->SubmarineListLayout})
            ->Find<MissionShipSlotCtx>();
    }

    // The accept images go off before the rows return to the pool, or a mark would turn up on
    // another boat when its row is used again. Then the hangar's boat is put back, the choice
    // forgotten and the dock asked to redraw.
    void ClearList() {
        for (const Ref<MissionShipSlotCtx>& slot : std::exchange(_activeSubsList, {}))
            slot->AcceptImage->Owner().SetActive(false);
        _transferUiCtx->TransferBoatElementPool->ReturnAll();
        SharedLogicCommand::RuzivevedoModule::LoadSavedSubmarine();
        _choosedSubmarine = nullptr;
        _modules.BasesModule->BonusBoatAct = [] {};
        _ctx->SubBasesScreenUiCtx->UpdateVisualAct();
    }

    engine::Routine UpdateTransferTime(Ref<MissionShipSlotCtx> slot, int64_t arrival) {
        while (arrival > _ctx->TimeNowTicks()) {
            slot->VisualSetTransferTimeSlot(arrival - _ctx->TimeNowTicks());
            co_await engine::Seconds(1);
        }
        // The new pass shows the boat as arrived and lets it be chosen.
        _refreshBoatsSlots = true;
    }

    void Choose(const Ref<MissionShipSlotCtx>& chosen) {
        for (const Ref<MissionShipSlotCtx>& slot : _activeSubsList)
            slot->AcceptImage->Owner().SetActive(slot == chosen);
        _choosedSubmarine = chosen->Submarine;
        // Has to come before the panels are filled: SetInfo is given no boat, so they depend on
        // what this command has set.
        SharedLogicCommand::BasesModule::ChooseSubBaseBoat(_baseId, _choosedSubmarine->SerialId);
        ShowChosen(true);
        _transferUiCtx->InfoPanel->SetInfo();
        _transferUiCtx->ModulesPanel->SetInfo();
    }

    void ShowChosen(bool on) const {
        TransferScreenCtx& ui = *_transferUiCtx;
        for (const Ref<engine::Button>& action : {ui.TransferBtn, ui.WorkshopBtn, ui.SellBtn})
            action->Owner().SetActive(on);
        ui.ModulesPanel->Owner().SetActive(on);
        // The panel stays active and is merely made transparent, so it must also stop taking hits,
        // or it would catch those meant for what lies behind it.
        ui.InfoPanelCG->SetAlpha(on ? 1 : 0);
        ui.InfoPanelCG->SetBlocksHits(on);
    }

    // ---- sending a boat

    // Under the list of a base the chart is running already.
    engine::Routine BaseTransferFlow(Scope outer) {
        Scope picker = engine::Scope::SubScope(outer);
        HangarState fromState = _ctx->View();
        if (IsAtHeadquarters()) {
            // The chart is started first and the switch follows, so that this screen and not the
            // chart's is the current one while picking.
            _ctx->Start(BasesMapScreenFlow().Run(_ctx, picker), picker);
            _ctx->SwitchToScreenCtx(_transferUiCtx);
        }
        ShowPicker(true);
        _ctx->SetView(HangarState::BasesMap);
        _transferUiCtx->TransferButtonAct.Subscribe(
            this, [this, picker](String target) { BaseTransferConfirmDialog(target, picker); });
        picker->Subscribe([this] {
            if (_transferUiCtx) _transferUiCtx->TransferButtonAct.Unsubscribe(this);
        });
        _ctx->OnEnd(picker, [this, fromState] {
            _ctx->BackButtonTrigger = false;
            ShowPicker(false);
            _ctx->SetView(fromState);
            if (IsAtHeadquarters()) _ctx->BackScreen();
            // The dock under a base's list is redrawn at once, without waiting for the flag of
            // UpdateVisualAct.
            _transferUiCtx->UpdateSubbaseVisual();
        });
        _isSent = false;
        while (!_isSent && !_ctx->BackButtonTrigger) co_await engine::NextFrame();
        picker->Dispose();
    }

    void ShowPicker(bool on) {
        // The flag does more than the two panels: it holds back a new pass of the list and keeps
        // Run from taking the back press.
        _inTransferScreen = on;
        _transferUiCtx->ContainerTf->SetActive(!on);
        _transferUiCtx->PickerTf->SetActive(on);
    }

    void BaseTransferConfirmDialog(const String& subBaseId, const Scope& picker) {
        EventManager::TriggerEvent("TransferBaseSelect");
        // The answer is tied to the picker's scope, as it makes no sense once picking is over.
        BasesUtils::ShowBox({.Caption = _modules.Text("transfer_title"),
                             .Description = _modules.Text("ARE YOU SURE?"),
                             .ButtonALabel = _modules.Text("OK"),
                             .ButtonBLabel = _modules.Text("None"),
                             .ButtonAAction = BasesUiCtx::Within(picker, [this, subBaseId] { SendTo(subBaseId); })});
    }

    // Checks come before changes: a full target or a last boat ends the attempt with a message and
    // leaves the picker open for another choice. After a success _isSent closes the picker and the
    // list is made anew.
    void SendTo(const String& subBaseId) {
        // A second confirmation, given before the picker has closed, must not send the boat twice.
        if (_isSent) return;
        EventManager::TriggerEvent("TransferBaseOk");
        SharedLogicCommand::RuzivevedoModule::LoadSavedSubmarine(); // the boat travels as it is now
        if (!_modules.BasesModule->IsThereAnyEmptySlot(subBaseId)) return ShowNotEnoughFreeSlotsMsg();
        if (IsAtHeadquarters() && !TakeFromFleet()) return BasesUtils::Tell("transfer_title", "LastBoatStays");
        SharedLogicCommand::BasesModule::TransferBoat(_choosedSubmarine, _baseId, subBaseId, false);
        // For the headquarters the boat must also join the fleet. It is looked up by serial in the
        // target's list, where the transfer has just entered it.
        if (subBaseId == BasesModule::Headquarters)
            SharedLogicCommand::RuzivevedoModule::TransferSubmarineToHQ(BasesUtils::FindBoat(
                _modules.BasesModule->GetAvailableBoatsIds(subBaseId), _choosedSubmarine->SerialId));
        _ctx->UpdateCurrentBaseState();
        _isSent = _refreshBoatsSlots = true;
    }

    // The active boat leaves the hangar, if another is there to take its place.
    bool TakeFromFleet() {
        SharedLogicCommand::BasesModule::RefreshHQState(); // it is sent from this copy of the fleet
        _choosedSubmarine = _modules.RuzivevedoModule->GetActiveSubmarine();
        Ref<SubmarineItem> successor = _modules.RuzivevedoModule->GetFirstNotEmptySub(_choosedSubmarine->SerialId);
        if (!successor) return false;
        SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(successor->SerialId);
        SharedLogicCommand::RuzivevedoModule::TransferSubmarineFromHQ(_choosedSubmarine->SerialId);
        return true;
    }

    void ShowNotEnoughFreeSlotsMsg() {
        _refreshBoatsSlots = true; // the boat is no longer in the active slot
        BasesUtils::Tell("ModuleLock", "NoEmptySlot", "SystemOK");
    }

    // ---- selling and buying

    void SellBoatDialog(const Scope& pass) {
        const PriceDef& price = *_modules.Definitions->PriceDefDict.At(
            _modules.RuzivevedoModule->GetSubmarineDef(_choosedSubmarine->ItemId)->PriceId);
        float repayment = _modules.MoneyModule->GetRepaymentRate() * static_cast<float>(price.CurrencyAmount);
        auto sell = [this] {
            SharedLogicCommand::BasesModule::SellBoat(_baseId, _choosedSubmarine->SerialId);
            // The sold boat was the one in the active slot, so the hangar's own takes its place
            // again.
            SharedLogicCommand::RuzivevedoModule::LoadSavedSubmarine();
            _refreshBoatsSlots = true;
        };
        BasesUtils::ShowBox({.Caption = _modules.Text("SaleSubmarine"),
                             .Description = _modules.LocalizationData->Format(
                                 "SaleSubmarineDescription",
                                 {Format("{:.7g}", repayment), _modules.Text(String(EnumText(price.CurrencyType)))}),
                             .ButtonALabel = _modules.Text("OK"),
                             .ButtonBLabel = _modules.Text("CANCEL"),
                             .ButtonAAction = BasesUiCtx::Within(pass, sell)});
    }

    // With the hangar's boat parked, the tech tree buys into the active slot and reports a purchase for a base.
    engine::Routine BuyBoatFlow() {
        // A second press while a purchase is open ends here, before anything is parked again.
        if (std::exchange(_isBuying, true)) co_return;
        Scope buying = engine::Scope::SubScope(_transferScope);
        // The order matters: a chosen boat of the base may lie in the active slot, and
        // SaveActiveBoat would then park that one instead of the hangar's.
        SharedLogicCommand::RuzivevedoModule::LoadSavedSubmarine();
        SharedLogicCommand::RuzivevedoModule::SaveActiveBoat();
        auto tree = _ctx->Gui->Show<UiSubmarineTreeMenuController>();
        tree->SetSlotIndex(_modules.RuzivevedoModule->ActiveSubmarineIndex());
        // Undoes the preparation however the purchase ends: the tree loses its slot, the parked
        // boat returns, and the list is free to start a new pass.
        _ctx->OnEnd(buying, [this, tree] {
            if (tree) tree->SetSlotIndex(-1);
            SharedLogicCommand::RuzivevedoModule::LoadSavedSubmarine();
            _isBuying = false;
            _refreshBoatsSlots = true;
        });
        while (!_ctx->Owner().IsActive()) co_await engine::NextFrame();
        buying->Dispose();
    }

    // Boats also come from the shop meanwhile. One for which the base has no place goes to the hangar's storage.
    void TakeBoughtBoat() const {
        if (!_modules.BasesModule->IsThereAnyEmptySlot(_baseId)) return;
        // The purchase has gone into the active slot, so the active boat is the one to move, from
        // the headquarters to this base.
        SharedLogicCommand::BasesModule::TransferBoat(_modules.RuzivevedoModule->GetActiveSubmarine(),
                                                      BasesModule::Headquarters, _baseId, true);
        SharedLogicCommand::RuzivevedoModule::CleanDuplicateStorageBoats();
    }

    // A premium boat that was bought while one of the base's lay in the workshop belongs to the hangar, and is the one
    // to look at now.
    static void ReturnTo(int32_t serialId) {
        // Restoring comes first because it sets the active boat itself and would otherwise replace
        // the one just bought.
        SharedLogicCommand::RuzivevedoModule::LoadSavedSubmarine();
        SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(serialId);
    }

    Ref<BasesUiCtx> _ctx;
    const BasesIncludedModules& _modules;
    Ref<TransferScreenCtx> _transferUiCtx;
    // Taken once at the start, so the run keeps to this base even if the current one changes.
    String _baseId;
    Scope _transferScope;
    std::vector<Ref<MissionShipSlotCtx>> _activeSubsList; // the rows with a boat
    Ref<SubmarineItem> _choosedSubmarine;
    // The first asks for a new pass; the second and fourth put it off while a target is picked or
    // a boat bought. The third ends the picker.
    bool _refreshBoatsSlots = false, _inTransferScreen = false, _isSent = false, _isBuying = false;
};

} // namespace

engine::Routine TransferScreenFlow::Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const {
    return TransferRun::Run(basesUiCtx, upperScope);
}

} // namespace Keldrath
