// One row of a quest list: what is asked, how far the player has come, the reward, and the buttons that claim or
// replace it. Lists pool their rows: `Init` comes while a row is hidden, perhaps before it was ever created, and must
// set everything. The game's rows are UiQuestItem and UiQuestEventItem.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"
#include "sharedlogic/modules/QuestModule.h"

namespace TavrinLib::Quests {

String ClockText(int64_t seconds); // "02:05:09", without days

class Quest : public engine::Behaviour, public engine::IPointerClick {
public:
    Event<Quest&> OnSelected;

    virtual void Init(const Ref<S::QuestDef>& def);
    void SetColorBack(Colour colour);
    bool Selected() const { return _selectedMark && _selectedMark->Owner().IsActive(); }
    void SetSelected(bool selected);
    String GetQuestName(const S::QuestDef& def) const { return WithAmount(def.Name, def); }

    void Reroll();
    virtual void GiveRevenue() { Claim(false); }
    virtual void GiveRevenueX2() { Claim(true); }
    virtual void WatchAds() { OnAdWatchingFinished(true); }
    void DebugIncrease();

    bool RevenueReady() const { return QuestState->Completed >= QuestDef->Amount; }
    bool RevenueUsed() const { return QuestState->RevenueUsed; }

    Ref<S::QuestDef> QuestDef;
    Ref<S::QuestState> QuestState;
    bool QuestActive = false; // not in its cooldown

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerClick(engine::PointerEvent&) override { OnSelected(*this); }

    virtual void SubscribeQuestGetRevenueButton();
    virtual void ShowRewardMessage(bool doubleReward);
    virtual void OnAdWatchingFinished(bool success);
    virtual void UpdateProgress();
    virtual int32_t GetPlayerLevel() const { return 1; }
    virtual Ref<engine::Sprite> GetPlayerLevelIcon(int32_t) const { return {}; }
    virtual void SetupRevenue(const Ref<S::QuestDef>&) {}
    virtual void SetRerollButton();
    virtual const char* ProgressKey() const { return "QuestProgress"; }

    void Bind(const Ref<engine::Button>& button, std::function<void()> action); // its only one
    bool IsRevenueWaiting() const { return RevenueReady() && !RevenueUsed(); }
    bool IsReplaceable() const { return QuestDef->QuestClass == QuestClass::Regular && !RevenueReady(); }
    bool AreRerollsUsedUp() const;

    Ref<engine::Button> _getRevenueButton, _getRevenueX2Button, _rerollButton; // optional
    Service<ILocalization> _localizationData;
    Service<QuestModule> _questModule;
    Service<SharedTime> _sharedTime;

private:
    static constexpr int _minimalCooldownMinutes = 30; // what a video takes off a cooldown

    String WithAmount(const String& key, const S::QuestDef& def) const;
    void ShowLevelLock();
    void ShowAchievementLevel();
    void ShowRewards();
    void ShowClaimed();
    void Claim(bool doubled);
    TimeSpan GetCooldown() const;
    engine::Routine KeepPanel();
    void UpdatePanel();
    engine::Routine CountDownToReroll(int64_t timeReroll);

    Ref<engine::Text> _name, _description;
    Ref<engine::UiTransform> _rewardContainer;
    String _rewardStyle = "default";
    Ref<engine::Object> _activeState, _questContent;
    List<Ref<engine::Object>> _achievementLevelIcons;
    Colour _selectedColor{1, 235 / 255.f, 4 / 255.f};
    // Optional.
    Ref<engine::Text> _progress, _rerollLabel, _rerollTime, _cooldownText, _cooldownAdsButtonText, _levelLockerText;
    Ref<engine::Button> _adsButton;
    Ref<engine::Object> _cooldownLocker, _levelLocker, _achievementsContainer;
    Ref<engine::Image> _levelLockerIcon, _selectedMark, _selectedMarkProgress, _hasRevenueMark;
    Ref<engine::Image> _backProgressImage, _backQuestImage, _backCooldownImage;

    bool _initialized = false;
    engine::Running _rerollCountdown;
    Service<ChestsRewardVisualizer> _chestsRewardVisualizer;
};

} // namespace TavrinLib::Quests
