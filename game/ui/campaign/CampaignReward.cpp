#include "game/ui/campaign/CampaignReward.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/Grouped.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/CampaignGameModeModule.h"

COMPONENT(CampaignReward, FIELD(_chestIcon), FIELD(_chestGlow), FIELD(_progressRewards), FIELD(_progressTime),
          FIELD(_rewardPanel), FIELD(_timePanel), FIELD(_labelReward), FIELD(_expCount), FIELD(_moneyCount),
          FIELD(_wonMoney), FIELD(_timer))

void CampaignReward::SetReward(const Ref<S::CampaignMissionsDifficultyDef>& level) {
    StopRoutines();
    _chestGlow->Owner().SetActive(_campaignModule->HasUnclamedReward(level));
    if (_campaignModule->IsShowRewardBox(level)) {
        SetView(View::Chest);
        if (auto box = _campaignModule->GetMissionBox(level->Id))
            _chestIcon->SetSprite(Service<SpritesDatabase>()->GetSprite(box->Icon));
    } else if (_campaignModule->GetMoneyLimitReward() < 1 && Owner().IsActiveInHierarchy()) {
        SetView(View::Countdown);
        StartRoutine(CountDown());
    } else {
        SetMoneyAndExpView();
    }
}

void CampaignReward::SetView(View view) {
    _chestIcon->Owner().SetActive(view == View::Chest);
    _rewardPanel->SetActive(view == View::Allowance);
    _timePanel->SetActive(view == View::Countdown);
    _labelReward->Owner().SetActive(view != View::Countdown);
    _labelReward->SetText(Service<ILocalization>()->Get(view == View::Chest ? "map_first_win" : "map_allowance"));
}

void CampaignReward::SetMoneyAndExpView() {
    SetView(View::Allowance);
    int32_t most = _campaignModule->MaxMoneyLimitInDay(), left = _campaignModule->GetMoneyLimitReward();
    _expCount->SetText(Grouped(_campaignModule->GetExpLimitReward()));
    _moneyCount->SetText(Grouped(left));
    _wonMoney->SetText(Format("{}/{}", most - left, most));
    _progressRewards->SetFill(static_cast<float>(most - left) / static_cast<float>(std::max(most, 1)));
}

engine::Routine CampaignReward::CountDown() {
    for (TimeSpan left; (left = _campaignModule->RemainTime(_sharedTime->Now())).Ticks > 0;) {
        _timer->SetText(Format("{:02}:{:02}:{:02}", left.Hours(), left.Minutes(), left.Seconds()));
        _progressTime->SetFill(static_cast<float>(left.TotalDays()));
        co_await engine::Seconds(1);
    }
    SharedLogicCommand::CampaignGameModeModule::UpdateMissons(); // renews it
    SetMoneyAndExpView();
}
