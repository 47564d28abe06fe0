// The one screen on which all flows of the bases run, and what they share: a stack of sub-screens, the chosen base, a
// clock, the back button and the runner of their routines. BasesStarter opens it.
//
// Other screens (workshop, tech tree, shop) may cover it while the flows go on. Meanwhile the main dock shows, with the
// boat of the active slot.
#pragma once

#include "engine/core/Scope.h"
#include "engine/ui/widgets/Button.h"
#include "game/kit/framework/Gui.h"
#include "game/ui/bases/host/BasesIncludedModules.h"
#include "game/ui/hangar/stage/HangarStateView.h"

class CoroutineController;
class SharedTime;

namespace Keldrath {

class BasesMainScreenUiCtx;
class BriefingScreenCtx;
class MapUiCtx;
class MissionScreenUiCtx;
class RuzivevedoMap;
class ShipBaseUiCtx;
class SubBasesScreenUiCtx;
class TransferScreenCtx;
class UiBasesMissionsScreen;

class BasesUiCtx : public engine::Behaviour, public TavrinLib::UI::IScreen {
public:
    using Scope = Ref<engine::IScope>;

    // Set in the template.
    Ref<Keldrath::MapUiCtx> MapUiCtx;
    Ref<Keldrath::SubBasesScreenUiCtx> SubBasesScreenUiCtx;
    Ref<UiBasesMissionsScreen> BasesMissionsScreen;
    Ref<Keldrath::BriefingScreenCtx> BriefingScreenCtx;
    Ref<Keldrath::TransferScreenCtx> TransferScreenCtx;
    Ref<Keldrath::RuzivevedoMap> RuzivevedoMap;
    Ref<BasesMainScreenUiCtx> MainScrUiCtx; // these three belong to an earlier layout
    Ref<Keldrath::ShipBaseUiCtx> ShipBaseUiCtx;
    Ref<Keldrath::MissionScreenUiCtx> MissionScreenUiCtx;

    Service<TavrinLib::UI::Gui> Gui;
    Keldrath::BasesIncludedModules BasesIncludedModules;
    Ref<CoroutineController> CoroutinesController; // on an object of its own, so that flows go on under other screens
    MissionInfo CurrentMissionInfo;                // for the briefing
    bool CloseTrigger = false;                     // closes all flows in the next frame
    bool BackButtonTrigger = false;                // the flow in front ends, and clears it
    Event<> OnMissionsRenewed;                     // some base offers another mission

    // ---- flows
    Scope Open(); // the scope of all flows, until it is disposed
    bool IsOpen() const { return _mainScope && !_mainScope->Disposed(); }
    // The scene goes with the flows still running: ends them without their clean-ups, which would issue commands.
    void Abandon();
    engine::Running Start(engine::Routine routine, const Scope& scope);
    void OnEnd(const Scope& scope, std::function<void()> cleanUp);
    void Bind(const Ref<engine::Button>& button, const Scope& scope, std::function<void()> call); // until its end
    // For answers that come later: nothing happens once the scope has ended.
    static std::function<void()> Within(const Scope& scope, std::function<void()> call);

    // ---- sub-screens
    void SwitchToScreenCtx(const Ref<engine::Component>& newScreen);
    bool BackScreen(); // whether one is left
    void BackBtnAct() { BackButtonTrigger = true; }
    bool WantsBackFrom(const engine::Component& screen) const { return BackButtonTrigger && screen.Owner().IsActive(); }
    bool IsInFront(const engine::Component& screen) const; // shown, and under no dialog

    // ---- what lies behind them
    HangarState View() const { return _view; }
    void SetView(HangarState view);
    void ChangeCameraView(bool toBases);

    // ---- the chosen base
    BaseInfo CurrentBaseInfo() const { return BasesIncludedModules.BasesModule->GetBaseInfoById(_currentBaseInfo.Id); }
    void SetCurrentBaseInfo(const BaseInfo& base) { _currentBaseInfo = base; }
    void ChangeChoosedBase(const String& id);
    void NextCurrentBase() { StepBase(1); }
    void PrevCurrentBase() { StepBase(-1); }
    void UpdateCurrentBaseState() { StepBase(0); }

    int64_t TimeNowTicks() const; // the clock that commands go by

    void OnScreenEvent(TavrinLib::UI::ScreenEvent evt) override;

protected:
    void OnDestroyed() override { Abandon(); }

private:
    void StepBase(int by);
    void ShowScenery(bool isCovered);

    Scope _mainScope;
    bool _isAbandoned = false;
    std::vector<Ref<engine::Component>> _screenStack;
    HangarState _view = HangarState::MainHangar;
    bool _showsBaseDock = false, _isCovered = false;
    BaseInfo _currentBaseInfo;
    Service<SharedTime> _sharedTime;
};

} // namespace Keldrath
