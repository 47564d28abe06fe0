// What a campaign level pays: its box until that is claimed, then the day's allowance of silver and experience, and
// once the silver is used up the time until it is renewed. Part of UiMapCompanyPanel.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "sharedlogic/tables/BattleDefs.h"

class CampaignGameModeModule;
class SharedTime;
namespace engine {
class Image;
class Text;
} // namespace engine

class CampaignReward : public engine::Behaviour {
public:
    void SetReward(const Ref<S::CampaignMissionsDifficultyDef>& level);

private:
    enum class View { Chest, Allowance, Countdown };
    void SetView(View view);
    void SetMoneyAndExpView();
    engine::Routine CountDown();

    // Set in the template.
    Ref<engine::Image> _chestIcon, _chestGlow, _progressRewards, _progressTime;
    Ref<engine::Object> _rewardPanel, _timePanel;
    Ref<engine::Text> _labelReward, _expCount, _moneyCount, _wonMoney, _timer;

    Service<CampaignGameModeModule> _campaignModule;
    Service<SharedTime> _sharedTime;
};
