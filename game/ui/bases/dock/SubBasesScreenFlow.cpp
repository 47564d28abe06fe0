/*
 * Runs the dock screen of one base as several routines under one scope. Run sets the screen up
 * with Enter and waits for the player to go back; the end of the scope calls Leave, which hands
 * view, camera and module state back. Missions, boats and the upgrade dialog run on top of it in
 * routines of their own. Redraws come in two ways: UpdateVisualAct raises a flag that
 * BaseVisualFlow takes up in a later frame, while UpdateSubbaseVisual redraws at once.
 */
#include "game/ui/bases/dock/SubBasesScreenFlow.h"

#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/Grouped.h"
#include "game/ui/bases/dock/BasePiers.h"
#include "game/ui/bases/dock/DockViews.h"
#include "game/ui/bases/dock/TransferScreenFlow.h"
#include "game/ui/bases/host/BasesUtils.h"
#include "game/ui/bases/host/UiBaseDialog.h"
#include "game/ui/bases/missions/MissionReroll.h"
#include "game/ui/bases/missions/MissionsScreenFlow.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"

namespace Keldrath {

namespace {

class SubBaseRun : public Referable {
public:
    SubBaseRun(Ref<BasesUiCtx> ctx, const BasesUiCtx::Scope& upperScope)
        : _ctx(ctx), _modules(ctx->BasesIncludedModules), _uiCtx(ctx->SubBasesScreenUiCtx), _piers(ctx),
          _innerScope(engine::Scope::SubScope(upperScope)) {}

    static engine::Routine Run(Ref<BasesUiCtx> ctx, BasesUiCtx::Scope upperScope) {
        auto run = New<SubBaseRun>(ctx, upperScope);
        // The handler holds the run, which keeps it alive as long as the scope needs it. It is
        // registered before Enter, so that Leave follows whatever ends the scope.
        ctx->OnEnd(run->_innerScope, [run] { run->Leave(); });
        run->Enter();
        while (run->_inUpgradeMenu || !ctx->WantsBackFrom(*run->_uiCtx)) co_await engine::NextFrame();
        run->_innerScope->Dispose();
    }

private:
    void Enter() {
        _ctx->SetView(HangarState::BaseHangar);
        _ctx->SwitchToScreenCtx(_uiCtx);
        _ctx->ChangeCameraView(true);
        String baseId = _ctx->CurrentBaseInfo().Id;
        ShowName();
        _modules.LocalizationData->OnChangeLocale.Subscribe(this, &SubBaseRun::ShowName);
        UpdateVisual();
        _ctx->Start(BaseVisualFlow(), _innerScope);
        _ctx->Start(UpdateMaterialsAmount(), _innerScope);
        _ctx->Start(ReportFront(), _innerScope);
        _modules.BasesModule->CurrentBaseId = baseId;
        MissionReroll::CountAt(_ctx->TimeNowTicks());
        // Just a flag is set, so several requests within a frame cost a single redraw.
        _uiCtx->UpdateVisualAct.Subscribe(this, [this] { _updateTrigger = true; });
        _ctx->TransferScreenCtx->UpdateSubbaseVisual.Subscribe(this, &SubBaseRun::UpdateVisual);
        BindButtons();
    }

    void BindButtons() {
        auto missions = [this] { _ctx->Start(RunChild(MissionsScreenFlow().Run(_ctx, _innerScope)), _innerScope); };
        auto boats = [this] { _ctx->Start(RunChild(TransferScreenFlow().Run(_ctx, _innerScope)), _innerScope); };
        _ctx->Bind(_uiCtx->UpgradeButton, _innerScope, [this] { _ctx->Start(UpgradeFlow(), _innerScope); });
        if (_uiCtx->MissionsBtn) _ctx->Bind(_uiCtx->MissionsBtn, _innerScope, missions);
        _ctx->Bind(_uiCtx->BoatsBtn, _innerScope, boats);
        if (_uiCtx->PlayBtn) _ctx->Bind(_uiCtx->PlayBtn, _innerScope, missions);
        if (_uiCtx->HangarBtn) _ctx->Bind(_uiCtx->HangarBtn, _innerScope, boats);
        if (_uiCtx->SideLeftBtn) _ctx->Bind(_uiCtx->SideLeftBtn, _innerScope, [] { Log::Info("Btnleft"); });
        if (_uiCtx->SideRightBtn) _ctx->Bind(_uiCtx->SideRightBtn, _innerScope, [] { Log::Info("Btn1Right"); });
        // The press comes from outside this screen, so it is ignored while something else covers
        // the dock.
        _modules.BasesModule->ToMissionBtnPress = [this, missions] {
            if (_uiCtx->Owner().IsActiveInHierarchy()) missions();
        };
    }

    void Leave() {
        _uiCtx->UpdateVisualAct.Unsubscribe(this);
        _ctx->TransferScreenCtx->UpdateSubbaseVisual.Unsubscribe(this);
        _ctx->BackScreen();
        // The press that closed this screen is used up here, or the screen below could take it for
        // its own.
        _ctx->BackButtonTrigger = false;
        _ctx->SetView(HangarState::BasesMap);
        _ctx->ChangeCameraView(false);
        _modules.BasesModule->InSubbaseScreen(false);
        // An empty function replaces the old one, which held this run and would open missions for
        // a dock that is closed.
        _modules.BasesModule->ToMissionBtnPress = [] {};
        _modules.BasesModule->CurrentBaseId = "";
        _piers.Clear();
    }

    // Waits for the screen opened on top and then asks for a redraw, since boats may have been
    // sent, sold or bought there.
    engine::Routine RunChild(engine::Routine flow) {
        engine::Running child = _ctx->Start(std::move(flow), _innerScope);
        co_await child;
        _uiCtx->UpdateVisualAct();
    }

    // The main screen offers the missions only while nothing lies over this screen.
    engine::Routine ReportFront() {
        // The state is looked at each frame, but the module is told just when it changes.
        for (BasesUtils::Changed changed;;) {
            if (bool isInFront = _uiCtx->Owner().IsActiveInHierarchy() && !_inUpgradeMenu; changed(isInFront))
                _modules.BasesModule->InSubbaseScreen(isInFront);
            co_await engine::NextFrame();
        }
    }

    // ---- what it shows

    void ShowName() { _uiCtx->BaseNameText->SetText(_modules.Text(_ctx->CurrentBaseInfo().Id)); }

    // Redraws on request or when an awaited boat is due. UpdateVisual sets a new due time, so the
    // condition goes out again instead of causing a redraw each frame. If the dock has merely come
    // back into view, new colours are enough, as the models are still there.
    engine::Routine BaseVisualFlow() {
        for (bool wasShown = true;; wasShown = _piers.IsShown()) {
            co_await engine::NextFrame();
            // The exchange stands first so that the flag is cleared in either case, and one redraw
            // serves both reasons.
            if (std::exchange(_updateTrigger, false) || _piers.AwaitedBoatHasCome())
                UpdateVisual();
            else if (!wasShown && _piers.IsShown())
                _piers.UpdateCustomization();
        }
    }

    // The piers come first because their update runs the command that refreshes the slots; the
    // base is read for the texts after that.
    void UpdateVisual() {
        _piers.UpdateVisual();
        BaseInfo base = _ctx->CurrentBaseInfo();
        int boats = base.AvailableBoatsList.Count();
        _uiCtx->BoatsNumText->SetText(Format("{} / {}", boats, _modules.SlotsAtLevel(base.Level)));
        _uiCtx->NoBoatsTf->SetActive(boats == 0);
        _uiCtx->LevelText->SetText(Format("{}", base.Level));
        // Two levels share an icon: 1 and 2 give 1, 3 and 4 give 2, and from 5 on it stays at 3.
        _uiCtx->LevelIcon->SetSprite(
            _modules.SpriteDatabase->GetSprite(Format("base_level_{}", std::min((base.Level + 1) / 2, 3))));
        // DescribeUpgrade counts on this button being hidden when there is nothing more to gain,
        // as it asks for the price of the next level without a check.
        _uiCtx->UpgradeButton->Owner().SetActive(_modules.HasMoreAtNextLevel(base.Level));
    }

    engine::Routine UpdateMaterialsAmount() {
        for (BasesUtils::Changed changed;;) {
            if (int32_t amount = _modules.BasesModule->GetMaterialsAmount(); changed(amount))
                _uiCtx->MaterialsAmountTF->SetText(Grouped(amount));
            co_await engine::NextFrame();
        }
    }

    // ---- upgrading

    engine::Routine UpgradeFlow() {
        BasesUiCtx::Scope menuScope = engine::Scope::SubScope(_innerScope);
        auto dialog = _ctx->Gui->Show<UiUpgradeBaseScreen>(GuiScreenType::Dialog);
        dialog->SetData(DescribeUpgrade(menuScope));
        _inUpgradeMenu = true;
        _ctx->OnEnd(menuScope, [this, dialog] {
            if (dialog) dialog->Close();
            _inUpgradeMenu = _ctx->BackButtonTrigger = false;
        });
        while (dialog && !_ctx->BackButtonTrigger) co_await engine::NextFrame();
        menuScope->Dispose();
        // The level may have gone up in the meantime, and with it the slots, the icon and the
        // upgrade button.
        UpdateVisual();
    }

    Ref<UiUpgradeBaseScreen::Def> DescribeUpgrade(const BasesUiCtx::Scope& menuScope) {
        BaseInfo base = _ctx->CurrentBaseInfo();
        auto def = New<UiUpgradeBaseScreen::Def>();
        def->Title = _modules.Text(base.Id);
        def->Description = _modules.Text("UpgradeBaseLabel");
        def->CurrentAmount = base.AvailableBoatsList.Count();
        def->FromLevel = base.Level;
        def->FromLevelCapacity = _modules.SlotsAtLevel(base.Level);
        def->ToLevel = base.Level + 1;
        def->ToLevelCapacity = _modules.SlotsAtLevel(def->ToLevel);
        auto [soft, materials] = _modules.BasesModule->PriceOfUpgrade(def->ToLevel);
        def->Price = {soft, materials};
        // The prices are kept with the action, so what is charged is what the dialog showed.
        def->OkAction =
            BasesUiCtx::Within(menuScope, [this, price = def->Price] { UpgradeBase(*price[0], *price[1]); });
        return def;
    }

    // Money is checked before materials, and the first shortage ends the attempt with its own
    // message. The command is sent when both suffice.
    void UpgradeBase(const PriceDef& soft, const PriceDef& materials) const {
        if (!_modules.MoneyModule->EnoughMoney(MoneyType::MoneyTypeIngame, soft.CurrencyAmount))
            return BasesUtils::OfferShop(
                {"UpgradeNoMoney", "UpgradeNoMoneyDescription", "CANCEL", "BuyMoney", "SoftMoney"});
        if (!_modules.BasesModule->IsMaterialsEnough(materials.CurrencyAmount))
            return BasesUtils::Tell("NotEnoughMaterials", "InsufficientMats");
        SharedLogicCommand::BasesModule::UpgradeBase(_ctx->CurrentBaseInfo().Id, soft.Id, materials.Id);
    }

    Ref<BasesUiCtx> _ctx;
    // Refers into the context, which _ctx keeps alive.
    const BasesIncludedModules& _modules;
    Ref<SubBasesScreenUiCtx> _uiCtx;
    BasePiers _piers;
    BasesUiCtx::Scope _innerScope;
    bool _inUpgradeMenu = false, _updateTrigger = false;
};

} // namespace

engine::Routine SubBasesScreenFlow::Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const {
    return SubBaseRun::Run(basesUiCtx, upperScope);
}

} // namespace Keldrath
