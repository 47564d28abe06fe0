/*
 * Runs the bases chart from entry until the player leaves it. Run builds the object, Enter fills
 * the marks and starts the endless loops, and clicks open a base, a briefing or a mission's box.
 * Loops and buttons hang on _innerScope, so disposing it ends them and calls Leave. Mission
 * buttons hang on the shorter _bindings, which RefreshMarks replaces. The marks themselves carry
 * the state between steps: UpdateMissionMarks writes ids and finish times into them, and the
 * bindings and progress loops read these.
 */
#include "game/ui/bases/chart/BasesMapRun.h"

#include "engine/core/App.h"
#include "game/kit/effects/UIParticlesHelper.h"
#include "game/services/texts/Grouped.h"
#include "game/ui/bases/dock/DockViews.h"
#include "game/ui/bases/dock/SubBasesScreenFlow.h"
#include "game/ui/bases/host/BasesLinksST.h"
#include "game/ui/bases/missions/BaseMissionBoxes.h"
#include "game/ui/bases/missions/BriefingScreenFlow.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/TutorialModule.h"

namespace Keldrath {

static constexpr const char* BasesTutorial = "bases_tutorial";

BasesMapRun::BasesMapRun(Ref<BasesUiCtx> ctx, const Scope& upperScope)
    : _ctx(ctx), _modules(ctx->BasesIncludedModules), _mapCtx(ctx->MapUiCtx),
      _chart(BasesLinksST::Instance()->BasesMapVisualCtx), _innerScope(engine::Scope::SubScope(upperScope)) {}

// Two things end the loop: _hardBreak, or a wish to go back while the build menu is closed. With
// the menu open, going back is left to BuildBaseMenuFlow, so one press closes the menu and not the
// chart as well.
engine::Routine BasesMapRun::Run(Ref<BasesUiCtx> ctx, Scope upperScope) {
    auto run = New<BasesMapRun>(ctx, upperScope);
    ctx->OnEnd(run->_innerScope, [run] { run->Leave(); }); // keeps the run for as long as anything is bound to it
    run->Enter();
    while (!run->_hardBreak && (run->_inBuildMenu || !ctx->WantsBackFrom(*run->_mapCtx))) co_await engine::NextFrame();
    run->_innerScope->Dispose();
}

// ---- the chart

void BasesMapRun::Enter() {
    _ctx->SetView(HangarState::BasesMap);
    _ctx->SwitchToScreenCtx(_mapCtx);
    ShowBuildLayer(false);
    RefreshMarks();
    UpdateBuildBtnState();
    // Has to follow RefreshMarks, which would switch these marks on again.
    if (_ctx->CurrentBaseInfo().Id == BasesModule::Headquarters) {
        OffCurrentBase();
        OffMissionMarks();
    }
    _ctx->Start(UpdateMaterialsAmount(), _innerScope);
    _ctx->Start(PulseMarks(), _innerScope);
    _ctx->Start(TransferBasesMarksBind(), _innerScope);
    CheckTransferPopups();
    _ctx->Start(UpdateBoatTransferInfos(), _innerScope);

    // The list counts the headquarters too, so fewer than two means that the player has built no
    // base yet.
    _mapCtx->HintBuild->SetIsPlayed(_modules.Tutorial->IsTutorialCompleted(BasesTutorial) &&
                                    _modules.BasesModule->GetAvailableBasesList().Count() < 2);
    _modules.Tutorial->OnCompliteTutorial.Subscribe(this, [this](String id) { CheckBasesHint(id); });
    _ctx->OnMissionsRenewed.Subscribe(this, &BasesMapRun::RefreshMarks);

    _ctx->Bind(_mapCtx->BaseBtn, _innerScope, [this] { _hardBreak = true; });
    _ctx->Bind(_mapCtx->BuildBaseBtn, _innerScope, [this] { _ctx->Start(BuildBaseMenuFlow(), _innerScope); });
    _ctx->Bind(_mapCtx->TestAddMaterials, _innerScope, [] { SharedLogicCommand::BasesModule::AddTestMaterial(1000); });
    _mapCtx->TestAddMaterials->Owner().SetActive(engine::App::Options().developer);
    for (const Ref<BaseMark>& mark : _chart->MainLayerCtx->BasesMarks) BindBaseMark(mark);
}

void BasesMapRun::BindBaseMark(const Ref<BaseMark>& mark) {
    for (const Ref<MissionMark>& mission : mark->MissionMarks) mission->BaseId = mark->Id;
    StartMissionsVisFlow(*mark);
    // The id is copied into the handler, which outlives this call.
    _ctx->Bind(mark->Button, _innerScope, [this, id = mark->Id] { OnBaseMarkClick(id); });
}

void BasesMapRun::Leave() {
    _ctx->BackScreen();
    // Clears the press that ended the chart, so that it doesn't count as a second one for whatever
    // reads the trigger next.
    _ctx->BackButtonTrigger = false;
    _chart->MainLayerCtx->Owner().SetActive(false);
    _chart->BuildMarksCtx->Owner().SetActive(true);
    // These two subscriptions are made on this object and not on _innerScope, so they have to be
    // undone by hand.
    _modules.Tutorial->OnCompliteTutorial.Unsubscribe(this);
    _ctx->OnMissionsRenewed.Unsubscribe(this);
    _ctx->SetView(HangarState::MainHangar);
    SharedLogicCommand::BasesModule::ClearReadyClaimedBoats();
}

bool BasesMapRun::IsPickingTarget() const { return _ctx->TransferScreenCtx->Owner().IsActive(); }

void BasesMapRun::OnBaseMarkClick(const String& baseId) {
    // While a boat's destination is being picked, a click on a base answers that question and
    // opens nothing. This comes first, so the headquarters can be a destination too.
    if (IsPickingTarget()) return _ctx->TransferScreenCtx->TransferButtonAct(baseId);
    if (baseId == BasesModule::Headquarters) {
        _hardBreak = true;
        return;
    }
    // The choice has to be made before the flow starts, since OffCurrentBase there hides the mark
    // of the base chosen now.
    _ctx->ChangeChoosedBase(baseId);
    _ctx->Start(RunSBScreenFlow(), _innerScope);
}

// The marks stay as they are left here for when a boat of that base is sent on: all other bases, and no missions.
engine::Routine BasesMapRun::RunSBScreenFlow() {
    OffCurrentBase();
    OffMissionMarks();
    engine::Running base = _ctx->Start(SubBasesScreenFlow().Run(_ctx, _innerScope), _innerScope);
    co_await base;
    // Brings back the marks hidden above, and shows what has changed in the base meanwhile.
    RefreshMarks();
    _ctx->Start(UpdateBoatTransferInfos(), _innerScope);
}

engine::Routine BasesMapRun::RunBriefingScreenFlow() {
    _chart->MainLayerCtx->Owner().SetActive(false); // its names would show through the page
    engine::Running briefing = _ctx->Start(BriefingScreenFlow().Run(_ctx, _innerScope), _innerScope);
    co_await briefing;
    _chart->MainLayerCtx->Owner().SetActive(true);
    RefreshMarks();
    _ctx->Start(UpdateBoatTransferInfos(), _innerScope);
}

engine::Routine BasesMapRun::UpdateMaterialsAmount() {
    // Looks every frame but writes the text just when the amount differs from the last one seen.
    for (BasesUtils::Changed changed;;) {
        if (int32_t amount = _modules.BasesModule->GetMaterialsAmount(); changed(amount))
            _mapCtx->MaterialsAmountTF->SetText(Grouped(amount));
        co_await engine::NextFrame();
    }
}

void BasesMapRun::Pulse(const Ref<engine::Animator>& mark, const Scope& scope) {
    _pulseAnimList.push_back(mark);
    // Taking the mark off the list is tied to the scope, so a mark stops pulsing when its mission
    // is bound anew or the build menu closes.
    _ctx->OnEnd(scope, [this, mark] { std::erase(_pulseAnimList, mark); });
}

engine::Routine BasesMapRun::PulseMarks() {
    for (;;) {
        // One loop plays them all, so marks added at different times still pulse in step. It
        // doesn't wait inside the list, which may change between rounds.
        for (const Ref<engine::Animator>& mark : _pulseAnimList) mark->Play("BasesMarkPulse");
        co_await engine::Seconds(2);
    }
}

void BasesMapRun::CheckBasesHint(const String& tutorialId) {
    // Any other tutorial's completion switches the hint off.
    _mapCtx->HintBuild->SetIsPlayed(tutorialId == BasesTutorial);
}

// ---- marks and missions

void BasesMapRun::RefreshMarks() {
    // The order below matters: UpdateBindings compares the ids that UpdateMissionMarks has just
    // written.
    if (!_mapCtx->Owner().IsActive()) return;
    UpdateBasesMarks();
    UpdateMissionMarks();
    UpdateBindings();
}

void BasesMapRun::UpdateBasesMarks() {
    for (const Ref<BaseMark>& mark : _chart->MainLayerCtx->BasesMarks) {
        // For a base that the player doesn't own, the lookup gives a record with a null Id.
        bool isBuilt =
            mark->Id == BasesModule::Headquarters || !_modules.BasesModule->FindBaseInfoById(mark->Id).Id.IsNull();
        mark->Owner().SetActive(isBuilt);
        mark->Lights->SetActive(isBuilt);
    }
}

void BasesMapRun::UpdateMissionMarks() {
    for (const Ref<BaseMark>& base : _chart->MainLayerCtx->BasesMarks) {
        List<String> ids = _modules.BasesModule->GetMissionMarks(base->Id);
        bool tagged = false;
        for (int i = 0; i < base->MissionMarks.Count(); i++) {
            MissionMark& mark = *base->MissionMarks[i];
            // Marks are filled from the first on. With two ids and three marks, the third gets a
            // null id and is hidden; ids beyond the number of marks aren't shown.
            mark.Id = ids && i < ids.Count() ? ids[i] : nullptr;
            bool isShown = !mark.Id.IsNull();
            MissionInProgressInfo mip = _modules.BasesModule->GetMIPById(base->Id, mark.Id);
            mark.FinishTimestamp = mip.FinishTimestamp;
            mark.MisDuration = mip.Duration;
            mark.Owner().SetActive(isShown);
            mark.ShowProgress(_ctx->TimeNowTicks());
            // Just the first shown mark of each base gets the tag, and the call also runs for the
            // others to take it off them.
            BasesUtils::SetTutorialTag(mark.Owner(), "MissionButton", isShown && !tagged);
            tagged |= isShown;
        }
    }
}

void BasesMapRun::OffMissionMarks() {
    for (const Ref<BaseMark>& base : _chart->MainLayerCtx->BasesMarks)
        for (const Ref<MissionMark>& mark : base->MissionMarks) mark->Owner().SetActive(false);
}

void BasesMapRun::OffCurrentBase() {
    _chart->MainLayerCtx->MarkOf(_ctx->CurrentBaseInfo().Id)->Owner().SetActive(false);
}

void BasesMapRun::UpdateBindings() {
    // Without this, every refresh would add another handler to the same button and another entry
    // to the pulse list.
    ClearBindings();
    _bindings = engine::Scope::SubScope(_innerScope);
    for (const Ref<BaseMark>& base : _chart->MainLayerCtx->BasesMarks)
        for (const MissionInfo& mission : _modules.BasesModule->GetActiveMissionList(base->Id))
            for (const Ref<MissionMark>& mark : base->MissionMarks)
                if (mark->Id == mission.Id) BindMisMarkButton(base->Id, mission, mark);
}

void BasesMapRun::ClearBindings() {
    // Empty before the first refresh.
    if (_bindings) _bindings->Dispose();
}

void BasesMapRun::BindMisMarkButton(const String& baseId, const MissionInfo& misInfo, const Ref<MissionMark>& markCtx) {
    // A finish time of 0 means that the mission hasn't been started, so it pulses to invite a
    // click.
    if (markCtx->FinishTimestamp == 0) Pulse(markCtx->Anim, _bindings);
    _ctx->Bind(markCtx->Button, _bindings, [this, baseId, misInfo] { OnMissionMarkClick(baseId, misInfo); });
}

void BasesMapRun::OnMissionMarkClick(const String& baseId, const MissionInfo& misInfo) {
    SharedLogicCommand::BasesModule::GetCurrentTimestamp(); // the module's clock is that of the last command
    // Looked up at the click and not at binding, since a mission may have been started or run out
    // in between. No record opens the briefing, a finished one is collected, and one still running
    // shows its box.
    MissionInProgressInfo mip = _modules.BasesModule->GetMIPById(baseId, misInfo.Id);
    if (mip.MissionId.IsNullOrEmpty()) {
        _ctx->ChangeChoosedBase(baseId);
        _ctx->CurrentMissionInfo = misInfo;
        _ctx->Start(RunBriefingScreenFlow(), _innerScope);
    } else if (_modules.BasesModule->MissionCompleted(mip)) {
        BaseMissionBoxes::FinishMission(mip, _modules.BasesModule->GetBaseInfoById(baseId));
        RefreshMarks();
    } else {
        _ctx->Start(BaseMissionBoxes::MIP_PopupShow(_ctx, mip), _innerScope);
    }
}

void BasesMapRun::StartMissionsVisFlow(const BaseMark& mark) {
    for (const Ref<MissionMark>& mission : mark.MissionMarks) _ctx->Start(ProgressVisualFlow(mission), _innerScope);
}

// One loop per mark serves the whole run: it reads the finish time anew each frame, so a mission
// that UpdateMissionMarks puts there later is picked up without a restart.
engine::Routine BasesMapRun::ProgressVisualFlow(Ref<MissionMark> mark) {
    for (;;) {
        if (mark->FinishTimestamp > 0) mark->ShowProgress(_ctx->TimeNowTicks());
        co_await engine::NextFrame();
    }
}

} // namespace Keldrath
