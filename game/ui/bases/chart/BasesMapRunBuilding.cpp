// Building a base: the marks give way to those of the free sites, and a site asks for its price.
#include "game/kit/effects/UIParticlesHelper.h"
#include "game/ui/bases/chart/BasesMapRun.h"
#include "game/ui/bases/host/UiBaseDialog.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"

namespace Keldrath {

// Lets the player buy a base from the chart. BuildBaseMenuFlow swaps the layers and waits, a click
// on a site opens a dialog, and its OK leads to Build, directly if the base is free or through
// BuyBase's checks. They meet in _inBuildMenu: Build clears it, the menu flow then tidies up, and
// Run may react to going back again. With a limit of 6, the build button still shows at five bases
// and is gone at six.
void BasesMapRun::UpdateBuildBtnState() {
    constexpr int MostBases = 6; // with the headquarters
    _mapCtx->BuildBaseBtn->Owner().SetActive(_modules.BasesModule->GetAvailableBasesList().Count() < MostBases);
}

void BasesMapRun::UpdateBuildMarks() {
    // The reverse of UpdateBasesMarks: a site is offered while the lookup finds no base there.
    for (const Ref<BuildMark>& mark : _chart->BuildMarksCtx->BuildMarks)
        mark->Owner().SetActive(_modules.BasesModule->FindBaseInfoById(mark->Id).Id.IsNull());
}

void BasesMapRun::ShowBuildLayer(bool on) {
    // More than a note of the layer: Run and BuildBaseMenuFlow both wait on this flag.
    _inBuildMenu = on;
    _chart->MainLayerCtx->Owner().SetActive(!on);
    _chart->LinesTf->SetActive(!on);
    _mapCtx->BottomTf->SetActive(!on);
    _chart->BuildMarksCtx->Owner().SetActive(on);
    _mapCtx->BuildMenuTf->SetActive(on);
}

engine::Routine BasesMapRun::BuildBaseMenuFlow() {
    Scope menuScope = engine::Scope::SubScope(_innerScope);
    // The soft price alone decides whether the base is free; the materials aren't looked at.
    bool isFree = _modules.BasesModule->PriceOfNextBase().soft->CurrencyAmount == 0;
    for (const Ref<engine::Object>& part : _mapCtx->PricedTfs) part->SetActive(!isFree);
    _mapCtx->FreeTf->SetActive(isFree);
    UpdateBuildMarks();
    ShowBuildLayer(true);
    for (const Ref<BuildMark>& mark : _chart->BuildMarksCtx->BuildMarks) {
        Pulse(mark->Anim, menuScope);
        _ctx->Bind(mark->Button, menuScope, [this, id = mark->Id, menuScope] { OpenBuildBaseDialog(id, menuScope); });
    }
    while (_inBuildMenu && !_ctx->WantsBackFrom(*_mapCtx)) co_await engine::NextFrame();
    // Ends the pulses and site buttons and closes a dialog still open, whether the menu was left
    // by going back or by building.
    menuScope->Dispose();
    // Has to be cleared before the next frame, or Run would take the same press as a wish to leave
    // the chart.
    _ctx->BackButtonTrigger = false;
    ShowBuildLayer(false);
    RefreshMarks();
    UpdateBuildBtnState();
}

void BasesMapRun::OpenBuildBaseDialog(const String& baseId, const Scope& menuScope) {
    BasesModule::Price price = _modules.BasesModule->PriceOfNextBase();
    bool isFree = price.soft->CurrencyAmount == 0;
    auto def = New<UiBuildBaseScreen::Def>();
    def->Title = _modules.Text(baseId);
    def->Description = _modules.Text(isFree ? "FirstIsFree" : "BuildBaseLabel");
    def->Price = {price.soft, price.materials};
    def->OkAction = BasesUiCtx::Within(menuScope, [this, baseId, price, isFree] {
        // A free base skips the money checks and the closing message, and passes the soft price's
        // id in both places.
        isFree ? Build(baseId, price.soft->Id, price.soft->Id) : BuyBase(baseId, price);
    });
    auto dialog = _ctx->Gui->Show<UiBuildBaseScreen>(GuiScreenType::Dialog);
    dialog->SetData(def);
    // The dialog must not outlive the menu, as its OK would then build from a closed one.
    _ctx->OnEnd(menuScope, [dialog] {
        if (dialog) dialog->Close();
    });
}

void BasesMapRun::BuyBase(const String& baseId, const BasesModule::Price& price) {
    // Money is checked before materials, so a player short of both hears of the money first. Each
    // failed check returns before Build, so nothing is spent and the menu stays open.
    if (!_modules.MoneyModule->EnoughMoney(price.soft)) {
        if (price.soft->CurrencyType == MoneyType::MoneyTypeReal)
            return BasesUtils::OfferShop({"NoMoney", "UpgradeButtonOkFailNoMoney", "UpgradeButtonCancelFail",
                                          "UpgradeButtonOkFail", "HardMoney"});
        return BasesUtils::OfferShop(
            {"NoMoney", "UpgradeNoMoneyDescription", "UpgradeButtonCancelFail", "BuyMoney", "SoftMoney"});
    }
    if (!_modules.MoneyModule->EnoughMoney(price.materials))
        return BasesUtils::Tell("NotEnoughMaterials", "InsufficientMats");
    Build(baseId, price.soft->Id, price.materials->Id);
    BasesUtils::ShowBox({.Caption = _modules.Text("BaseBuildingEndsLabel"),
                         .Description = _modules.LocalizationData->Format(
                             "BaseBuildingEndsDesc", {BasesUtils::ShortId(baseId), _modules.Text(baseId)}),
                         .ButtonALabel = _modules.Text("SaveConflictOK")});
}

void BasesMapRun::Build(const String& baseId, const String& firstPriceId, const String& secondPriceId) {
    _mapCtx->HintBuild->SetIsPlayed(false);
    SharedLogicCommand::BasesModule::BuyNewBase(baseId, firstPriceId, secondPriceId);
    // Follows the purchase, since the pool belongs to the base just bought.
    SharedLogicCommand::BasesModule::RefreshMissionPool(baseId);
    _inBuildMenu = false;
    // Started in _innerScope and not in the menu's scope, which is about to end.
    _ctx->Start(WaitUpdateMisMarksAfterBuild(baseId), _innerScope);
}

// Refreshes the marks every half second until the new base shows at least one mission. While the
// chart isn't in front, RefreshMarks does nothing and the wait goes on; leaving the chart ends it.
engine::Routine BasesMapRun::WaitUpdateMisMarksAfterBuild(String baseId) {
    Ref<BaseMark> base = _chart->MainLayerCtx->MarkOf(baseId);
    for (bool buildComplete = false; !buildComplete;) {
        co_await engine::Seconds(0.5f);
        RefreshMarks();
        buildComplete = base->MissionMarks.Any([](const Ref<MissionMark>& mark) { return mark->Owner().IsActive(); });
    }
}

} // namespace Keldrath
