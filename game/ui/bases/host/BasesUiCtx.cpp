/*
 * Keeps the state that the flows share and ties their work to scopes: routines, button listeners
 * and clean-ups end with the scope they were given. Sub-screens form a stack of which the top one
 * is switched on. The wanted scenery is remembered apart from whether another screen covers this
 * one, so it can be put back when this screen shows again. Open has to run before Start, which
 * needs the routine runner.
 */
#include "game/ui/bases/host/BasesUiCtx.h"

#include "game/core/CoroutineController.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/bases/chart/MapViews.h"
#include "game/ui/bases/dock/DockViews.h"
#include "game/ui/bases/dock/RuzivevedoMap.h"
#include "game/ui/bases/host/BasesLinksST.h"
#include "game/ui/bases/host/OlderBasesViews.h"
#include "game/ui/bases/missions/BriefingScreenCtx.h"
#include "game/ui/bases/missions/UiBasesMissionsScreen.h"
#include "game/ui/hangar/stage/HangarCameraComponent.h"
#include "game/ui/hangar/stage/HangarStateViewSwitcher.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"

namespace Keldrath {

COMPONENT(BasesUiCtx, FIELD(MapUiCtx), FIELD(SubBasesScreenUiCtx), FIELD(BasesMissionsScreen), FIELD(BriefingScreenCtx),
          FIELD(TransferScreenCtx), FIELD(RuzivevedoMap), FIELD(MainScrUiCtx), FIELD(ShipBaseUiCtx),
          FIELD(MissionScreenUiCtx))

// ---- flows

BasesUiCtx::Scope BasesUiCtx::Open() {
    // The runner is made once and reused when the context is opened again.
    if (!CoroutinesController) CoroutinesController = engine::Object::Create("BasesFlows")->Add<CoroutineController>();
    CloseTrigger = BackButtonTrigger = false;
    return _mainScope = engine::Scope::New();
}

void BasesUiCtx::Abandon() {
    // The flag has to be set before the scope is disposed, because clean-ups made with OnEnd read
    // it and then do nothing. A second call, as from OnDestroyed after BasesStarter, returns here.
    if (std::exchange(_isAbandoned, true)) return;
    if (_mainScope) _mainScope->Dispose();
    if (CoroutinesController) CoroutinesController->Owner().DestroyNow();
}

engine::Running BasesUiCtx::Start(engine::Routine routine, const Scope& scope) {
    return CoroutinesController->StartRoutine(engine::CoroutineExtensions::BreakOn(std::move(routine), scope));
}

void BasesUiCtx::OnEnd(const Scope& scope, std::function<void()> cleanUp) {
    scope->Subscribe(Bound(this, [this, cleanUp = std::move(cleanUp)] {
        if (!_isAbandoned) cleanUp();
    }));
}

void BasesUiCtx::Bind(const Ref<engine::Button>& button, const Scope& scope, std::function<void()> call) {
    int listener = button->OnClick.Subscribe(std::move(call));
    scope->Subscribe([button, listener] {
        // The button may be destroyed before the scope ends, hence the check.
        if (button) button->OnClick.Unsubscribe(listener);
    });
}

std::function<void()> BasesUiCtx::Within(const Scope& scope, std::function<void()> call) {
    // The scope is held weakly, so a pending answer does not keep it alive.
    return [scope = WeakRef<engine::IScope>(scope), call = std::move(call)] {
        if (scope && !scope->Disposing() && !scope->Disposed()) call();
    };
}

// ---- sub-screens

void BasesUiCtx::SwitchToScreenCtx(const Ref<engine::Component>& newScreen) {
    if (!_screenStack.empty()) _screenStack.back()->Owner().SetActive(false);
    newScreen->Owner().SetActive(true);
    _screenStack.push_back(newScreen);
}

// With A below B, the first call hides B, shows A and returns true; the second hides A and returns
// false, as does a call on an empty stack.
bool BasesUiCtx::BackScreen() {
    if (_screenStack.empty()) return false;
    _screenStack.back()->Owner().SetActive(false);
    _screenStack.pop_back();
    if (!_screenStack.empty()) _screenStack.back()->Owner().SetActive(true);
    return !_screenStack.empty();
}

bool BasesUiCtx::IsInFront(const engine::Component& screen) const {
    return screen.Owner().IsActiveInHierarchy() && !Gui->AnyVisibleDialog();
}

// ---- what lies behind them

void BasesUiCtx::SetView(HangarState view) {
    _view = view;
    // Under another screen the view is only stored; ShowScenery applies it on the return.
    if (!_isCovered) ShowScenery(false);
}

void BasesUiCtx::ChangeCameraView(bool toBases) {
    _showsBaseDock = toBases;
    if (!_isCovered) ShowScenery(false);
}

void BasesUiCtx::ShowScenery(bool isCovered) {
    _isCovered = isCovered;
    // The wish for the base dock is kept while covered. The hangar camera gets the opposite value,
    // so it and the dock's camera are not on together.
    bool toBases = _showsBaseDock && !isCovered;
    HangarCameraComponent::Instance()->Camera->SetEnabled(!toBases);
    BasesLinksST::Instance()->BasesRootCtx->RootTf->SetActive(toBases);
    HangarStateViewSwitcher::SetState(isCovered ? HangarState::MainHangar : _view);
}

void BasesUiCtx::OnScreenEvent(ScreenEvent evt) {
    if (evt == ScreenEvent::Hide && IsOpen()) {
        ShowScenery(true);
        ContainerHolder::Get().Resolve<SubmarineCustomizationBehaviour>()->LoadSubmarine(
            BasesIncludedModules.RuzivevedoModule->GetActiveSubmarine());
    }
    if (evt != ScreenEvent::Show) return;
    ShowScenery(false);
    // BasesStarter shows this screen before Run calls Open, so a check made at once could find no
    // open scope and go back too early.
    CallLater(0, [this] { // the flows may have been closed under another screen: the way back leads on
        if (!IsOpen() && Owner().IsActive()) Gui->GoBack();
    });
}

// ---- the chosen base

void BasesUiCtx::ChangeChoosedBase(const String& id) {
    _currentBaseInfo = BasesIncludedModules.BasesModule->FindBaseInfoById(id);
}

void BasesUiCtx::StepBase(int by) {
    List<BaseInfo> bases = BasesIncludedModules.BasesModule->GetAvailableBasesList();
    // An id that is not in the list gives -1, which becomes 0, so the step counts from the first
    // base.
    int index = std::max(0, bases.FindIndex([this](const BaseInfo& base) { return base.Id == _currentBaseInfo.Id; }));
    // Adding the count keeps a step back from going negative: with 3 bases, (0 - 1 + 3) % 3 = 2,
    // the last one. The list must not be empty, as its count is the divisor. A step of 0 just
    // reads the same base afresh.
    _currentBaseInfo = bases[(index + by + bases.Count()) % bases.Count()];
}

int64_t BasesUiCtx::TimeNowTicks() const { return _sharedTime->Now().Ticks(); }

} // namespace Keldrath
