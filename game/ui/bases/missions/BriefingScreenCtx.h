// The page of a mission's briefing ("bases/Briefing"), which BriefingScreenFlow fills, and its panel with the reward.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/templates/Pool.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class MissionShipSlotCtx;

class BriefingRewardPanelCtx : public engine::Behaviour {
public:
    Ref<engine::Text> SilverNumText, MaterialNumText, BonusRewNumText, BonusRewNameText, ChanceNumText;
    Ref<engine::Button> StartBtn;
    Ref<engine::Image> BonusRewNumImg;

    void SetData(int32_t soft, int32_t materials, int32_t bonusAmount, const String& bonusName,
                 const Ref<engine::Sprite>& bonusSprite, int32_t chance);
};

class BriefingScreenCtx : public engine::Behaviour {
public:
    Ref<engine::Text> QuestNameText, QuestDescrText, QuestTimeText, PowerText, PowerNumberText;
    Ref<engine::Image> PowerBar;
    Colour WeakColor, StrongColor;               // of the bar, below the mission's power and from it on
    List<Ref<MissionShipSlotCtx>> ShipSlotsList; // as many as the largest base has places
    Ref<Keldrath::BriefingRewardPanelCtx> BriefingRewardPanelCtx;
    Ref<engine::Button> BackBtn, RerollBtn;
    Ref<engine::Image> RerollBtnImg;
    Ref<engine::Sprite> ActiveRerollSprite, InactiveRerollSprite;

    // The choice of a boat for one slot.
    Ref<engine::Object> ChooseTeamPanelTf, ShipsScrollView, ShipSlotPrefab;
    Ref<engine::Button> ChooseTeamBackBtn;
    Ref<engine::Text> NoAvailableBoats;
    Ref<engine::Pool> ChooseTeamElementPool; // made on first use

    // Of an earlier layout.
    Ref<engine::Text> BonusPossibilityText;
    Ref<engine::Button> AcceptBtn;
    Ref<engine::Object> InfoContainerTf;
};

} // namespace Keldrath
