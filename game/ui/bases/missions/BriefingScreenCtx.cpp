#include "game/ui/bases/missions/BriefingScreenCtx.h"

#include "game/ui/bases/missions/MissionShipSlotCtx.h"

namespace Keldrath {

COMPONENT(BriefingRewardPanelCtx, FIELD(SilverNumText), FIELD(MaterialNumText), FIELD(BonusRewNumText),
          FIELD(BonusRewNameText), FIELD(ChanceNumText), FIELD(StartBtn), FIELD(BonusRewNumImg))
COMPONENT(BriefingScreenCtx, FIELD(QuestNameText), FIELD(QuestDescrText), FIELD(QuestTimeText), FIELD(PowerText),
          FIELD(PowerNumberText), FIELD(PowerBar), FIELD(WeakColor), FIELD(StrongColor), FIELD(ShipSlotsList),
          FIELD(BriefingRewardPanelCtx), FIELD(BackBtn), FIELD(RerollBtn), FIELD(RerollBtnImg),
          FIELD(ActiveRerollSprite), FIELD(InactiveRerollSprite), FIELD(ChooseTeamPanelTf), FIELD(ShipsScrollView),
          FIELD(ShipSlotPrefab), FIELD(ChooseTeamBackBtn), FIELD(NoAvailableBoats), FIELD(BonusPossibilityText),
          FIELD(AcceptBtn), FIELD(InfoContainerTf))

void BriefingRewardPanelCtx::SetData(int32_t soft, int32_t materials, int32_t bonusAmount, const String& bonusName,
                                     const Ref<engine::Sprite>& bonusSprite, int32_t chance) {
    auto amount = [](int32_t value) { return value < 1 ? String("-") : Format("{}", value); };
    SilverNumText->SetText(amount(soft));
    MaterialNumText->SetText(amount(materials));
    BonusRewNumText->SetText(Format("{}", bonusAmount));
    BonusRewNameText->SetText(bonusName);
    BonusRewNumImg->SetSprite(bonusSprite);
    ChanceNumText->SetText(Format("{}%", chance));
}

} // namespace Keldrath
