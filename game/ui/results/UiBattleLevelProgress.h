// The level's bar under a battle's reward: where the player stands, how far the reward leads, and how far with premium.
#pragma once

#include "game/kit/players/UiRankView.h"
#include "sharedlogic/layouts/BattleRecords.h"

class ExperienceModule;

class UiBattleLevelProgress : public engine::Behaviour {
public:
    void SetData(bool hasPremium, const S::BattleResult& battleResult);

protected:
    void OnEnabled() override { Grow(); }

private:
    void Grow();

    Ref<engine::Image> _slider, _simpleRewardExp, _premiumRewardExp;
    Ref<Keldrath::UiRankView> _currentLevelText, _nextLevelText;
    Ref<engine::Text> _expText, _gainText; // before the reward; what that adds
    float _plainTarget = 0, _premiumTarget = 0;
    Service<ExperienceModule> _experienceModule;
};
