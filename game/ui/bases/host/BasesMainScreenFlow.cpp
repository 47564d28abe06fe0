/*
 * Opens one scope for a visit to the bases and ties the hooks, the clean-up and two routines to
 * it: the flow asked for, and a cycle that renews missions about once a second. The end of the
 * flow and a forced break-off both set CloseTrigger, which the loop in Run polls each frame. Run
 * then disposes the scope, and that stops the routines, removes the hooks and calls Leave.
 */
#include "game/ui/bases/host/BasesMainScreenFlow.h"

#include "game/core/CoroutineController.h"
#include "game/ui/bases/chart/MapViews.h"
#include "game/ui/bases/host/BasesLinksST.h"
#include "game/ui/bases/host/BasesUiCtx.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

engine::Routine BasesMainScreenFlow::Run(Ref<BasesUiCtx> basesUiCtx, std::shared_ptr<IBasesFlow> ScreenFlow) {
    // Open creates the routine runner and clears both triggers, so it has to come before anything
    // is started or hooked.
    BasesUiCtx::Scope mainScope = basesUiCtx->Open();
    basesUiCtx->BasesIncludedModules.BasesModule->InBasesFlow(true);
    basesUiCtx->OnEnd(mainScope, [basesUiCtx] { Leave(*basesUiCtx); });
    Hook(basesUiCtx, mainScope);
    basesUiCtx->Start(MissionsRenewCycle(basesUiCtx), mainScope);
    basesUiCtx->Start(RunBasesFlow(basesUiCtx, ScreenFlow, mainScope), mainScope);
    RefreshMissionPools(*basesUiCtx);
    while (basesUiCtx && !basesUiCtx->CloseTrigger) co_await engine::NextFrame();
    // The routine holds its own reference to the scope, so it can still end it when the context
    // has gone first.
    mainScope->Dispose();
}

// These choose boats and start battles, which they must not do with a base's boat in the active slot.
static bool LiesOutsideOfBases(const engine::Component& screen) {
    // The match is by the name of the screen's object: if one of these is renamed, opening it no
    // longer breaks off the flows.
    const String& name = screen.Owner().Name();
    return name == "UiBoatMenuController" || name == "UiSelectBoatMenuController" || name == "MapScreen" ||
           name == "Matchmaking2";
}

// What is hooked here is unhooked also when the scene goes with the flows still running.
void BasesMainScreenFlow::Hook(const Ref<BasesUiCtx>& ctx, const Ref<engine::IScope>& mainScope) {
    auto breakOff = [ctx] {
        // Run reads this flag only when it next resumes, so the boat is loaded here as well as in
        // Leave.
        ctx->CloseTrigger = true;
        SharedLogicCommand::RuzivevedoModule::LoadSavedSubmarine(); // the caller may read the active boat at once
    };
    Ref<Gui> gui = ctx->Gui.Lock();
    gui->BackButtonPressed.Subscribe(ctx.Get(), &BasesUiCtx::BackBtnAct);
    gui->OnChangeScreen.Subscribe(ctx.Get(), [breakOff](Ref<engine::Component>, Ref<engine::Component> shown) {
        if (LiesOutsideOfBases(*shown)) breakOff();
    });
    ctx->BasesIncludedModules.BasesModule->HardBasesFlowBreakAct = breakOff;

    // The context may be destroyed before this runs, so it is not captured; its raw pointer serves
    // only as the key for unsubscribing.
    mainScope->Subscribe([gui, owner = ctx.Get(), bases = Service<BasesModule>()] {
        if (gui) gui->BackButtonPressed.Unsubscribe(owner);
        if (gui) gui->OnChangeScreen.Unsubscribe(owner);
        if (!bases) return;
        // Empty functions stand in for the callbacks, so a later call does nothing and the stored
        // break-off no longer holds the context.
        bases->HardBasesFlowBreakAct = bases->ToMissionBtnPress = bases->BonusBoatAct =
            bases->RefreshMissionList = [] {};
        bases->CurrentBaseId = "";
    });
}

void BasesMainScreenFlow::Leave(BasesUiCtx& ctx) {
    // Run itself is started by BasesStarter, not on this runner, so stopping everything here does
    // not cut it off.
    ctx.CoroutinesController->StopRoutines(); // also those that sleep
    ctx.CloseTrigger = false;
    ctx.SetView(HangarState::MainHangar);
    if (ctx.Owner().IsActive()) { // else the screen that has covered it stays
        ctx.Owner().SetActive(false);
        ctx.Gui->GoBack();
    }
    ctx.BasesIncludedModules.BasesModule->InBasesFlow(false);
    SharedLogicCommand::RuzivevedoModule::LoadSavedSubmarine();
    SharedLogicCommand::RuzivevedoModule::UpdateVisual();
}

engine::Routine BasesMainScreenFlow::RunBasesFlow(Ref<BasesUiCtx> ctx, std::shared_ptr<IBasesFlow> flow,
                                                  Ref<engine::IScope> mainScope) {
    engine::Running running = ctx->Start(flow->Run(ctx, mainScope), mainScope); // one that fails ends too
    co_await running;
    // A flow that returns closes the visit the same way as a break-off, through the loop in Run.
    ctx->CloseTrigger = true;
}

// ---- missions

void BasesMainScreenFlow::RefreshMissionPools(const BasesUiCtx& ctx) {
    for (const BaseInfo& base : ctx.BasesIncludedModules.BasesModule->GetAvailableBasesList())
        if (base.Id != BasesModule::Headquarters) SharedLogicCommand::BasesModule::RefreshMissionPool(base.Id);
}

// One mission when the base's timer has run out; without a timer, as many as it takes. Whether any came.
static bool RenewMissions(const BasesModule& bases, const BaseInfo& base, int32_t marks, int64_t now) {
    auto add = [&] { return SharedLogicCommand::BasesModule::AddMissionToAvailableFromPool(base.Id, marks); };
    // A timestamp of 0 means no timer. add() stands last in the chain, so it is called only when
    // the time is past, the base has room and its pool holds something.
    if (base.NextMissionTimestamp != 0)
        return base.NextMissionTimestamp < now && !bases.IsActiveMissionsEnough(base.Id) &&
               !base.MissionDailyPool.IsNullOrEmpty() && add();
    // Bounds the loop should add() leave both the active list and the pool as they were.
    constexpr int MostAtOnce = 21;
    int added = 0;
    for (; added < MostAtOnce; added++) {
        // List and pool are asked for again in each pass, as add() may change them. With a
        // capacity of 5, 2 active and a full enough pool, three passes add one each, the fourth
        // stops here, and the result is true.
        if (bases.GetActiveMissionList(base.Id).Count() >= bases.GetBaseMissionCapacity(base.Id)) break;
        if (bases.GetMissionPoolById(base.Id).IsNullOrEmpty()) break;
        add();
    }
    return added > 0;
}

engine::Routine BasesMainScreenFlow::MissionsRenewCycle(Ref<BasesUiCtx> ctx) {
    const BasesModule& bases = *ctx->BasesIncludedModules.BasesModule;
    Ref<MapBasesMarksCtx> marks = BasesLinksST::Instance()->BasesMapVisualCtx->MainLayerCtx;
    for (;;) {
        bool renewed = false;
        // Bases without a mark on the chart are skipped. The |= does not short-circuit, so the
        // others get their turn even after an earlier one was renewed.
        for (const BaseInfo& base : bases.GetAvailableBasesList())
            if (Ref<BaseMark> mark = marks->MarkOf(base.Id))
                renewed |= RenewMissions(bases, base, mark->MissionMarks.Count(), ctx->TimeNowTicks());
        // Sent once per pass, however many bases gained missions.
        if (renewed) ctx->OnMissionsRenewed();
        co_await engine::Seconds(1);
    }
}

} // namespace Keldrath
