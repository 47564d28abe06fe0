// How the older menu shows rewards: a cell for one of a battle's, a notice to claim, and the check that brings up the
// last battle's statistics.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/rewards/RewardItem.h"

namespace engine {
class Animator;
}

class MainMenuUiRewardItem : public engine::Behaviour {
public:
    const Ref<IRewardItem>& RewarItem() const { return _rewardItem; }
    void SetRewarItem(const Ref<IRewardItem>& item);
    bool IsSelected() const { return _isSelected; }
    void SetIsSelected(bool selected);
    void Highlight(bool on) { SetIsSelected(on); }

private:
    Ref<engine::Image> _icon;
    Ref<engine::Text> _name, _count;
    Ref<engine::Animator> _animation; // optional
    Ref<IRewardItem> _rewardItem;
    bool _isSelected = false;
};

class MainMenuUiRewardItemReachWindow : public engine::Behaviour {
public:
    using Action = std::function<void()>;

    void StartMessage(const RewardMessage& message, Action onEnd);
    void StartMessage(const String& title, const String& description, const Ref<engine::Sprite>& picture, Action onEnd,
                      CurrencyType currency, int32_t amount);
    void Claim();                 // hides the window and runs the action, once
    engine::Routine ClaimLater(); // the same after two seconds, for callers that start it

private:
    Ref<engine::Animator> _animator; // optional
    Ref<engine::UiTransform> _windowRectTransform;
    Ref<engine::Text> _titleText, _descriptionText, _reward;
    Ref<engine::Image> _icon, _rewardIcon;
    Ref<engine::Sprite> _softSprite, _hardSprite;
    Action OnEndEvent;
};

class MainMenuUiRewardsChecker : public engine::Behaviour {
protected:
    void OnStarted() override;

private:
    Ref<engine::UiTransform> _roundStatsRectTransform; // optional
};
