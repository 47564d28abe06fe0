// One run of BasesMapScreenFlow. The source is in three files: the chart with its marks and missions, building a base,
// and boats on their way.
#pragma once

#include "game/ui/bases/chart/MapViews.h"
#include "game/ui/bases/host/BasesUiCtx.h"

namespace Keldrath {

class BasesMapRun : public Referable {
public:
    using Scope = BasesUiCtx::Scope;

    BasesMapRun(Ref<BasesUiCtx> ctx, const Scope& upperScope);
    static engine::Routine Run(Ref<BasesUiCtx> ctx, Scope upperScope);

private:
    // ---- the chart
    void Enter();
    void BindBaseMark(const Ref<BaseMark>& mark);
    void Leave();
    void OnBaseMarkClick(const String& baseId);
    engine::Routine RunSBScreenFlow();
    engine::Routine RunBriefingScreenFlow();
    engine::Routine UpdateMaterialsAmount();
    engine::Routine PulseMarks();
    void CheckBasesHint(const String& tutorialId);
    bool IsPickingTarget() const;

    // ---- marks and missions
    void RefreshMarks(); // while the chart is the sub-screen in front
    void UpdateBasesMarks();
    void UpdateMissionMarks();
    void OffMissionMarks();
    void OffCurrentBase();
    void UpdateBindings();
    void ClearBindings();
    void BindMisMarkButton(const String& baseId, const MissionInfo& misInfo, const Ref<MissionMark>& markCtx);
    void OnMissionMarkClick(const String& baseId, const MissionInfo& misInfo);
    void StartMissionsVisFlow(const BaseMark& mark);
    engine::Routine ProgressVisualFlow(Ref<MissionMark> mark);
    void Pulse(const Ref<engine::Animator>& mark, const Scope& scope); // until its end

    // ---- building
    void UpdateBuildBtnState();
    void UpdateBuildMarks();
    void ShowBuildLayer(bool on);
    engine::Routine BuildBaseMenuFlow();
    void OpenBuildBaseDialog(const String& baseId, const Scope& menuScope);
    void BuyBase(const String& baseId, const BasesModule::Price& price);
    void Build(const String& baseId, const String& firstPriceId, const String& secondPriceId);
    engine::Routine WaitUpdateMisMarksAfterBuild(String baseId);

    // ---- boats on their way
    engine::Routine UpdateBoatTransferInfos();
    engine::Routine UpdateBoatTransferTimer(Ref<BaseMark> baseMark, Scope scope);
    Ref<SubmarineItem> ClosestBoat(const String& baseId) const;
    Ref<engine::Object> PathBetween(const String& fromId, const String& toId) const;
    void ForceTransferDialog(const String& baseId, const Scope& timerScope);
    void ForceTransferClosestBoat(const String& baseId, int32_t priceAmount);
    void CheckTransferPopups();
    void EndTransferPopup(const List<std::pair<String, Ref<SubmarineItem>>>& arrived) const;
    engine::Routine TransferBasesMarksBind();

    Ref<BasesUiCtx> _ctx;
    const BasesIncludedModules& _modules;
    Ref<MapUiCtx> _mapCtx;
    Ref<BasesMapVisualCtx> _chart;
    Scope _innerScope, _bindings; // the second lasts until the missions' marks are bound anew
    bool _hardBreak = false, _inBuildMenu = false;
    Event<> _updateTransferTimerAct; // every countdown looks for its next boat again
    std::vector<Ref<engine::Animator>> _pulseAnimList;
};

} // namespace Keldrath
