#include "game/ui/bases/missions/BaseMissionBoxes.h"

#include "game/kit/framework/MessageBoxScreen.h"
#include "game/ui/bases/host/BasesUiCtx.h"
#include "game/ui/bases/host/BasesUtils.h"
#include "game/ui/rewards/DiDuzeredaroDuzuvEvaredUdodiz.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath::BaseMissionBoxes {

engine::Routine MIP_PopupShow(Ref<BasesUiCtx> ctx, MissionInProgressInfo mip) {
    const BasesIncludedModules& modules = ctx->BasesIncludedModules;
    String descCopy = modules.Text("MissionBoatsDescBoats") + "\n\n";
    for (const Ref<SubmarineItem>& boat : mip.RuzivevedoOnMission)
        descCopy = descCopy + "<b>" + modules.BoatName(*boat) + "</b>\n";
    descCopy = descCopy + "\n" + modules.Text("MissionBoatsDescLeft") + " ";

    auto closed = std::make_shared<bool>(false);
    MessageBoxDef def;
    def.Caption = modules.Text("MissionBoatsLabel");
    def.ButtonALabel = modules.Text("SaveConflictOK");
    def.ButtonAAction = def.TapAnywhereAction = [closed] { *closed = true; };
    Ref<MessageBoxScreen> view = MessageBoxScreen::Show(def);
    for (BasesUtils::Changed changed; view && !*closed;) {
        int64_t left = mip.FinishTimestamp - ctx->TimeNowTicks();
        if (changed(left / TimeSpan::TicksPerSecond)) view->UpdateDescription(descCopy + BasesUtils::ClockTime(left));
        co_await engine::NextFrame();
    }
}

Bonus Describe(const Ref<ChestsRewardDef>& bonusReward) {
    BasesIncludedModules modules;
    auto [icon, nameKey, amount] = modules.BasesModule->GetBonusRewardParams(bonusReward);
    // Without a tier of its own it follows the player's boats when it is granted.
    if (bonusReward && bonusReward->ItemType == "bp" && bonusReward->Tier < 1)
        return {modules.Text("bp_random"), "bp_random", amount};
    if (bonusReward && bonusReward->ItemType == "bp")
        return {modules.LocalizationData->Format("BpRewardTier",
                                                 {modules.Text(Format("RomanNumeral{}", bonusReward->Tier))}),
                "bp_random", amount};
    return {modules.Text(nameKey), icon, amount};
}

// ---- the reward

// All of it has been granted already.
static void ShowRewards(int32_t soft, int32_t materials, const Ref<ChestsRewardDef>& bonus) {
    List<Ref<ChestsRewardDef>> rewards = {
        New<ChestsRewardDef>(
            {.Id = "soft_com_1", .ItemType = "soft_currency", .Amount = soft, .ItemId = "MoneyTypeIngame"}),
        New<ChestsRewardDef>({.Id = "autoboat_materials_00",
                              .ItemType = "material_currency",
                              .Amount = materials,
                              .ItemId = "MoneyTypeMaterials"})};
    if (bonus) rewards.Add(bonus);
    Service<Gui>()->Show<DiDuzeredaroDuzuvEvaredUdodiz>(GuiScreenType::Dialog)->SetData(rewards);
}

bool FinishMission(const MissionInProgressInfo& mip, const BaseInfo& baseInfo) {
    BasesIncludedModules modules;
    MessageBoxBasesDef def;
    std::tie(def.Silver, def.Materials) = modules.BasesModule->CalculateMissionReward(mip);
    bool hasBonus = SharedLogicCommand::BasesModule::FinishMission(mip, baseInfo);
    if (!modules.BasesModule->GetMIPById(baseInfo.Id, mip.MissionId).MissionId.IsNull()) return false;

    def.Prefab = "CollectBasesQuestRewardScreen";
    def.Caption = modules.Text("mission_title_" + mip.MissionId);
    def.Description = modules.Text("mission_desc_" + mip.MissionId);
    (hasBonus ? def.ButtonBLabel : def.ButtonALabel) = modules.Text("GetLabelButton");
    Ref<ChestsRewardDef> granted = hasBonus ? modules.BasesModule->LatestBonus() : nullptr;
    def.ButtonAAction = def.TapAnywhereAction = std::bind(ShowRewards, def.Silver, def.Materials, granted);
    if (hasBonus) {
        def.ButtonBAction = def.ButtonAAction;
        Bonus bonus = Describe(mip.BonusReward);
        def.BonusNum = bonus.amount;
        def.BonusName = bonus.name;
        def.BonusImgName = bonus.sprite;
    }
    MessageBoxScreen::ShowBasesReward(def);
    return true;
}

} // namespace Keldrath::BaseMissionBoxes
