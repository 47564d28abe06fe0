// The game's quest row: replacing a quest and doubling its reward each cost a video, and the reward gets the pop-up.
#pragma once

#include "game/analytics/AdsManager.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/ui/quests/Quest.h"

class ExperienceModule;

namespace Keldrath {

class UiQuestItem : public TavrinLib::Quests::Quest {
public:
    void Init(const Ref<S::QuestDef>& def) override;

protected:
    void OnEnabled() override;
    void SubscribeQuestGetRevenueButton() override;
    void ShowRewardMessage(bool doubleReward) override { LoadRewards(QuestDef->Id, doubleReward); }
    void SetRerollButton() override;
    int32_t GetPlayerLevel() const override;
    Ref<engine::Sprite> GetPlayerLevelIcon(int32_t level) const override;

    Service<AdsManager> _adsManager;
    Service<Gui> _gui;

private:
    engine::Routine UpdateAdsAvaliable();
    void OnRerollClicked();
    void OnRevenueX2Clicked();
    bool LoadRewards(const String& questId, bool doubleReward); // false: there is none to show

    String _adsZoneReroll = "", _adsZoneDouble = "";
    Ref<engine::Image> _questIcon; // optional
    Service<SpritesDatabase> _spriteDatabase;
    Service<ExperienceModule> _experienceModule;
};

} // namespace Keldrath
