/*
 * The cell copies a reward's icon, name and count into its widgets when the reward is set. The
 * window holds one message at a time with one pending action: starting a message stores the
 * action, and claiming it hides the window and runs it. The checker acts once at start and only
 * activates the statistics panel.
 */
#include "game/legacy/menu/MainMenuUiRewards.h"

#include "base/Log.h"
#include "engine/motion/Animator.h"
#include "game/battle/rewards/RewardTracker.h"

COMPONENT(MainMenuUiRewardItem, FIELD(_icon), FIELD(_name), FIELD(_count), FIELD(_animation), HANDLER(Highlight))
COMPONENT(MainMenuUiRewardItemReachWindow, FIELD(_animator), FIELD(_windowRectTransform), FIELD(_titleText),
          FIELD(_descriptionText), FIELD(_icon), FIELD(_reward), FIELD(_rewardIcon), FIELD(_softSprite),
          FIELD(_hardSprite), HANDLER(Claim))
COMPONENT(MainMenuUiRewardsChecker, FIELD(_roundStatsRectTransform))

void MainMenuUiRewardItem::SetRewarItem(const Ref<IRewardItem>& item) {
    _rewardItem = item;
    _icon->SetSprite(item->GetIcon());
    // The hex colour goes in without its "#", so "FF0000" and "Gold" give
    // "<color=#FF0000>Gold</color>".
    _name->SetText(Format("<color=#{}>{}</color>", item->GetColoHex(), item->GetDisplayName()));
    _count->SetText(Format("<color=white><size=16>x</size></color> {}", item->GetRewardCount()));
}

void MainMenuUiRewardItem::SetIsSelected(bool selected) {
    _isSelected = selected;
    // The flag is kept even without an animator, so IsSelected answers correctly either way.
    if (_animation) _animation->SetBool("Selected", selected);
}

void MainMenuUiRewardItemReachWindow::StartMessage(const RewardMessage& message, Action onEnd) {
    StartMessage(message.Title, message.Description, message.ImageSprite, std::move(onEnd), message.CurrencyType(),
                 message.Amount());
}

void MainMenuUiRewardItemReachWindow::StartMessage(const String& title, const String& description,
                                                   const Ref<engine::Sprite>& picture, Action onEnd,
                                                   CurrencyType currency, int32_t amount) {
    _windowRectTransform->Owner().SetActive(true);
    _titleText->SetText(title);
    _descriptionText->SetText(description);
    _icon->SetSprite(picture);
    _reward->SetText(Format("+ {}", amount));
    // Any currency other than SOFT gets the hard sprite.
    _rewardIcon->SetSprite(currency == CurrencyType::SOFT ? _softSprite : _hardSprite);
    if (_animator) _animator->SetTrigger("Effect");
    OnEndEvent = std::move(onEnd);
}

void MainMenuUiRewardItemReachWindow::Claim() {
    _windowRectTransform->Owner().SetActive(false);
    // The member is emptied before the action runs. If the action starts another message, that
    // one's own action is stored and survives; a second claim with nothing pending only hides the
    // window.
    if (Action onEnd = std::exchange(OnEndEvent, nullptr)) onEnd(); // which may start the next message
}

engine::Routine MainMenuUiRewardItemReachWindow::ClaimLater() {
    co_await engine::Seconds(2);
    Claim();
}

void MainMenuUiRewardsChecker::OnStarted() {
    if (!RewardTracker::instance) return Log::Error("No reward tracker");
    // Having no rewards is a normal case and is logged as information, while a missing tracker is
    // an error.
    if (!RewardTracker::instance->AnyRewardsRecived()) return Log::Info("NO rewards received");
    if (_roundStatsRectTransform) _roundStatsRectTransform->Owner().SetActive(true);
}
