/*
 * Runs the missions page as a routine that polls once a frame until the player goes back. Events
 * do not redraw the page themselves: they raise _refreshScreenTrigger, and the loop calls Refresh
 * when the screen is active. A row's start handler stores the mission in the context and launches
 * the briefing in the inner scope, whose end brings Leave.
 */
#include "game/ui/bases/missions/MissionsScreenFlow.h"

#include "game/ui/bases/host/BasesUiCtx.h"
#include "game/ui/bases/missions/BriefingScreenFlow.h"
#include "game/ui/bases/missions/UiBasesMissionsScreen.h"

namespace Keldrath {

namespace {

class MissionsRun : public Referable {
public:
    explicit MissionsRun(Ref<BasesUiCtx> ctx)
        : _ctx(ctx), _screen(ctx->BasesMissionsScreen), _baseId(ctx->CurrentBaseInfo().Id) {}

    static engine::Routine Run(Ref<BasesUiCtx> ctx, BasesUiCtx::Scope upperScope) {
        auto run = New<MissionsRun>(ctx);
        BasesUiCtx::Scope innerScope = engine::Scope::SubScope(upperScope);
        // The callback holds a Ref to the run, which keeps it alive while the handlers set up in
        // Enter use a bare this. It is registered before Enter, so the scope already knows its
        // cleanup when the first handler is set.
        ctx->OnEnd(innerScope, [run] { run->Leave(); });
        run->Enter(innerScope);
        while (!ctx->WantsBackFrom(*run->_screen) && !run->_screen->BackHardTrigger) {
            // While another screen covers this one the trigger stays raised, so several changes
            // end in a single redraw on return.
            if (run->_refreshScreenTrigger && run->_screen->Owner().IsActive()) run->Refresh();
            co_await engine::NextFrame();
        }
        innerScope->Dispose();
    }

private:
    void Enter(const BasesUiCtx::Scope& scope) {
        auto refresh = [this] { _refreshScreenTrigger = true; };
        _ctx->BasesIncludedModules.BasesModule->RefreshMissionList = refresh;
        _ctx->OnMissionsRenewed.Subscribe(this, refresh);
        _ctx->BasesIncludedModules.LocalizationData->OnChangeLocale.Subscribe(this, refresh);
        _screen->missionStartHandler = [this, scope](const MissionInfo& mission) {
            // Stored before the start, because the briefing takes its mission from the context.
            _ctx->CurrentMissionInfo = mission;
            _ctx->Start(RunBriefingScreenFlow(scope), scope);
        };
        _ctx->SwitchToScreenCtx(_screen);
    }

    void Leave() {
        _ctx->BackButtonTrigger = false;
        _ctx->BackScreen();
        // An empty function and not null, so that a late call from a row's reroll does nothing.
        _ctx->BasesIncludedModules.BasesModule->RefreshMissionList = [] {};
        _ctx->OnMissionsRenewed.Unsubscribe(this);
        _screen->missionStartHandler = nullptr;
    }

    void Refresh() {
        _refreshScreenTrigger = false;
        List<BaseInfo> bases = GetBasesInfo();
        _screen->SetData(bases);
        // A base that is no longer in the list gives -1, which selects the empty page.
        _screen->SetSelectedIndex(bases.FindIndex([this](const BaseInfo& base) { return base.Id == _baseId; }));
    }

    List<BaseInfo> GetBasesInfo() const {
        List<BaseInfo> bases = _ctx->BasesIncludedModules.BasesModule->GetAvailableBasesList();
        bases.RemoveAll([](const BaseInfo& base) { return base.Id == BasesModule::Headquarters; });
        return bases;
    }

    engine::Routine RunBriefingScreenFlow(BasesUiCtx::Scope scope) {
        engine::Running briefing = _ctx->Start(BriefingScreenFlow().Run(_ctx, scope), scope);
        co_await briefing;
        // The briefing may have started the mission, so the rows are rebuilt from fresh data; the
        // selected index stays.
        _screen->SetData(GetBasesInfo());
    }

    Ref<BasesUiCtx> _ctx;
    Ref<UiBasesMissionsScreen> _screen;
    String _baseId;
    // Starts raised, so the loop fills the page on its first pass with an active screen.
    bool _refreshScreenTrigger = true;
};

} // namespace

engine::Routine MissionsScreenFlow::Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const {
    return MissionsRun::Run(basesUiCtx, upperScope);
}

} // namespace Keldrath
