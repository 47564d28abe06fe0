// The pop-up for the local player's kill, final blow or assist.
#pragma once

#include "game/battle/hud/scores/RewardPopUp.h"

enum class KillType : int32_t;

class MainMenuUiKillEffect : public RewardPopUp {
public:
    static inline Ref<MainMenuUiKillEffect> Instance;

    void StartEffect(int ctpReward, KillType killType);

protected:
    void OnCreated() override;

private:
    Ref<engine::Text> _ctpRewardText, _killTypeText;
    Service<ILocalization> _localization;
};
