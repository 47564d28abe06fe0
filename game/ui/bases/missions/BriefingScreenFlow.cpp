#include "game/ui/bases/missions/BriefingScreenFlow.h"

#include "engine/ui/canvas/PressGuard.h"
#include "game/core/EventManager.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/ui/bases/host/BasesUiCtx.h"
#include "game/ui/bases/host/BasesUtils.h"
#include "game/ui/bases/missions/BaseMissionBoxes.h"
#include "game/ui/bases/missions/BriefingScreenCtx.h"
#include "game/ui/bases/missions/MissionReroll.h"
#include "game/ui/bases/missions/MissionShipSlotCtx.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/layouts/BasesExtensions.h"

namespace Keldrath {

namespace {

class BriefingRun : public Referable {
public:
    using Scope = BasesUiCtx::Scope;

    BriefingRun(Ref<BasesUiCtx> ctx, const Scope& upperScope)
        : _ctx(ctx), _modules(ctx->BasesIncludedModules), _briefingUiCtx(ctx->BriefingScreenCtx),
          _baseId(ctx->CurrentBaseInfo().Id), _mission(ctx->CurrentMissionInfo),
          _innerScope(engine::Scope::SubScope(upperScope)) {}

    static engine::Routine Run(Ref<BasesUiCtx> ctx, Scope upperScope) {
        auto run = New<BriefingRun>(ctx, upperScope);
        ctx->OnEnd(run->_innerScope, [run] { run->Leave(); });
        run->Enter();
        for (;;) {
            if (ctx->WantsBackFrom(*run->_briefingUiCtx) && !run->EndChoice()) break;
            co_await engine::NextFrame();
        }
        run->_innerScope->Dispose();
    }

private:
    void Enter() {
        BriefingScreenCtx& ui = *_briefingUiCtx;
        if (!_mission.BonusReward) RepairReward();
        if (!ui.ChooseTeamElementPool) ui.ChooseTeamElementPool = New<engine::Pool>(ui.ShipSlotPrefab, 10);
        WriteStory();
        _modules.LocalizationData->OnChangeLocale.Subscribe(this, [this] {
            WriteStory();
            for (const Ref<MissionShipSlotCtx>& slot : _briefingUiCtx->ShipSlotsList) slot->SetupLockerVisual();
            for (const auto& row :
                 _briefingUiCtx->ShipsScrollView->All<MissionShipSlotCtx>(engine::Down, engine::AlsoInactive))
                row->VisualSetupShipSlot(row->Submarine, "");
            ShowTeam();
        });

        _ctx->Bind(ui.BriefingRewardPanelCtx->StartBtn, _innerScope,
                   [this] { _ctx->Start(StartMissionFlow(), _innerScope); });
        _ctx->Bind(ui.BackBtn, _innerScope, [this] { _ctx->BackBtnAct(); });
        SetupReroll();
        for (const Ref<MissionShipSlotCtx>& slot : ui.ShipSlotsList)
            for (const Ref<engine::Button>& button : {slot->SlotBtn, slot->InfoSlotBtn})
                _ctx->Bind(button, _innerScope, [this, slot] { ChooseTeam(slot); });
        LockersSetup(ui.ShipSlotsList);
        ShowTeam();
        EventManager::TriggerEvent("MissionButtonClick");
        _ctx->SwitchToScreenCtx(_briefingUiCtx);
    }

    void WriteStory() {
        BriefingScreenCtx& ui = *_briefingUiCtx;
        ui.QuestNameText->SetText(_modules.Text("mission_title_" + _mission.Id));
        ui.QuestDescrText->SetText(_modules.Text("mission_desc_" + _mission.Id));
        ui.QuestTimeText->SetText(_modules.LocalizationData->Format("HoursLabel", {Format("{}", _mission.Duration)}));
        ui.PowerText->SetText(_modules.Text("PowerLabel") + ":");
    }

    void Leave() {
        _ctx->BackButtonTrigger = false;
        _ctx->BackScreen();
        for (const Ref<MissionShipSlotCtx>& slot : _briefingUiCtx->ShipSlotsList) {
            slot->Submarine = nullptr;
            slot->WeightLocker = slot->FractionLocker = slot->TierLocker = nullptr;
        }
    }

    void RepairReward() {
        SharedLogicCommand::BasesModule::CheckRewardsForNull();
        for (const MissionInfo& repaired : _modules.BasesModule->GetActiveMissionList(_baseId))
            if (repaired.Id == _mission.Id) _ctx->CurrentMissionInfo = _mission = repaired;
    }

    void SetupReroll() {
        BriefingScreenCtx& ui = *_briefingUiCtx;
        int32_t rerollsCount = MissionReroll::CountAt(_ctx->TimeNowTicks());
        ui.RerollBtnImg->SetSprite(rerollsCount < MissionReroll::Limit ? ui.ActiveRerollSprite
                                                                       : ui.InactiveRerollSprite);
        _ctx->Bind(ui.RerollBtn, _innerScope, [this, rerollsCount] {
            MissionReroll::Offer(rerollsCount, _baseId, _mission.Id,
                                 BasesUiCtx::Within(_innerScope, [this] { _ctx->BackBtnAct(); }));
        });
    }

    // ---- the team

    // Each requirement gets a slot of its own, from the last one backwards and in any order.
    void LockersSetup(const List<Ref<MissionShipSlotCtx>>& elemList) const {
        using Locker = std::pair<String MissionShipSlotCtx::*, String>;
        std::array<Locker, 3> lockers{Locker{&MissionShipSlotCtx::WeightLocker, _mission.WeightLocker},
                                      Locker{&MissionShipSlotCtx::FractionLocker, _mission.FractionLocker},
                                      Locker{&MissionShipSlotCtx::TierLocker, _mission.TierLocker}};
        BasesUtils::Shuffle<Locker>(engine::Random::Shared(), lockers);
        int free = elemList.Count();
        for (const auto& [kind, value] : lockers)
            if (!value.IsNullOrEmpty() && free > 0) (*elemList[--free]).*kind = value;
        for (const Ref<MissionShipSlotCtx>& slot : elemList) slot->SetupLockerVisual();
    }

    // Without a level, as it is started: every mission pays as an easy one.
    MissionInProgressInfo WithTeam() const {
        return MissionInProgressInfoExtension::UpdateMissionInfo({}, {.missionId = _mission.Id,
                                                                      .ruzivevedoOnMission = _choosedTeamList,
                                                                      .duration = _mission.Duration,
                                                                      .power = _mission.Power,
                                                                      .bonusReward = _mission.BonusReward});
    }

    void ShowTeam() const {
        BriefingScreenCtx& ui = *_briefingUiCtx;
        for (const Ref<MissionShipSlotCtx>& slot : ui.ShipSlotsList)
            slot->Submarine ? slot->SetupBriefingSlotBoat(*slot->Submarine) : slot->VisualResetBriefingSlot();
        int32_t power = _modules.PowerOf(_choosedTeamList), requiredPower = _mission.Power;
        ui.PowerNumberText->SetText(Format("{} / {}", power, requiredPower));
        ui.PowerBar->SetFill(power >= requiredPower ? 1
                                                    : static_cast<float>(power) / static_cast<float>(requiredPower));
        ui.PowerBar->SetColour(power >= requiredPower ? ui.StrongColor : ui.WeakColor);
        auto [soft, materials] = _modules.BasesModule->CalculateMissionReward(WithTeam());
        BaseMissionBoxes::Bonus bonus = BaseMissionBoxes::Describe(_mission.BonusReward);
        ui.BriefingRewardPanelCtx->SetData(soft, materials, bonus.amount, bonus.name,
                                           _modules.SpriteDatabase->GetSprite(bonus.sprite),
                                           _modules.BasesModule->GetBonusRewardPoss(power, requiredPower));
    }

    List<Ref<SubmarineItem>> Candidates(const MissionShipSlotCtx& slot) const {
        SharedLogicCommand::BasesModule::GetCurrentTimestamp(); // by which the module knows who is back from a mission
        List<Ref<SubmarineItem>> boats = _modules.BasesModule->GetAvailableBoatsIds(_baseId);
        List<Ref<SubmarineItem>> atSea = _modules.BasesModule->GetBoatsOnMIPList(_baseId);
        boats.RemoveAll([&](const Ref<SubmarineItem>& boat) {
            return BasesUtils::FindBoat(atSea, boat->SerialId) ||
                   BasesUtils::FindBoat(_choosedTeamList, boat->SerialId) ||
                   boat->TransferTime > _ctx->TimeNowTicks() || !slot.Admits(*boat);
        });
        return boats;
    }

    // Back leaves the choice of a boat before it leaves the screen.
    bool EndChoice() {
        if (!_choice) return false;
        _ctx->BackButtonTrigger = false;
        Scope(_choice)->Dispose();
        return true;
    }

    // The slot's own boat is offered again; whoever picks none leaves the slot empty.
    void ChooseTeam(const Ref<MissionShipSlotCtx>& slot) {
        BriefingScreenCtx& ui = *_briefingUiCtx;
        Scope choice = _choice = engine::Scope::SubScope(_innerScope);
        _choosedTeamList.Remove(std::exchange(slot->Submarine, nullptr));
        List<Ref<SubmarineItem>> boats = Candidates(*slot);
        EventManager::TriggerEvent("SlotButtonClick");
        ui.NoAvailableBoats->Owner().SetActive(boats.IsEmpty());
        ui.ChooseTeamPanelTf->SetActive(true);
        engine::PressGuard::ScreenCame();
        _ctx->OnEnd(choice, [this] {
            _choice = nullptr;
            engine::PressGuard::ScreenLeft(); // the second tap on a boat must not open the slot behind it
            _briefingUiCtx->ChooseTeamPanelTf->SetActive(false);
            _briefingUiCtx->ChooseTeamElementPool->ReturnAll();
            ShowTeam();
        });
        _ctx->Bind(ui.ChooseTeamBackBtn, choice, [choice] { choice->Dispose(); });
        for (const Ref<SubmarineItem>& boat : boats) {
            auto row = ui.ChooseTeamElementPool->Take({.parent = ui.ShipsScrollView})->Find<MissionShipSlotCtx>();
            row->VisualSetupShipSlot(boat, "");
            BasesUtils::SetTutorialTag(row->Owner(), "BoatButton", boat == boats.First());
            _ctx->Bind(row->InfoSlotBtn, choice, [this, slot, boat, choice] {
                EventManager::TriggerEvent("BoatButtonClick");
                _choosedTeamList.Add(slot->Submarine = boat);
                choice->Dispose();
            });
        }
    }

    engine::Routine StartMissionFlow() {
        if (_modules.PowerOf(_choosedTeamList) < _mission.Power) {
            BasesUtils::Tell("NotEnoughPower", "InsufficientPower");
            co_return;
        }
        SharedLogicCommand::BasesModule::StartMission(WithTeam(), _ctx->CurrentBaseInfo());
        MissionInProgressInfo started = _modules.BasesModule->GetMIPById(_baseId, _mission.Id);
        if (!started.MissionId.IsNull()) {
            engine::Running popup = _ctx->Start(BaseMissionBoxes::MIP_PopupShow(_ctx, started), _innerScope);
            co_await popup;
        }
        _ctx->BackBtnAct();
    }

    Ref<BasesUiCtx> _ctx;
    const BasesIncludedModules& _modules;
    Ref<BriefingScreenCtx> _briefingUiCtx;
    String _baseId;
    MissionInfo _mission;
    Scope _innerScope, _choice;                // the latter while a boat is chosen
    List<Ref<SubmarineItem>> _choosedTeamList; // in the order of their choice
};

} // namespace

engine::Routine BriefingScreenFlow::Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const {
    return BriefingRun::Run(basesUiCtx, upperScope);
}

} // namespace Keldrath
