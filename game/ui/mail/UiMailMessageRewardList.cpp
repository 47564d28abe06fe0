#include "game/ui/mail/UiMailMessageRewardList.h"

#include "game/ui/rewards/UiChestRewardQueueScreen.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(UiMailMessageRewardItem, BASE(ContentItem), FIELD(_drawer), FIELD(_claimedMark))
COMPONENT(UiMailMessageRewardList, FIELD(_rows), FIELD(_rewards), FIELD(_claimButton), HANDLER(ClaimRewards))

void UiMailMessageRewardItem::SetDataChestReward(const String& chestRewardId) {
    _drawer->Draw(_definitions->ChestsRewardDefDict.At(chestRewardId));
}

void UiMailMessageRewardList::SetData(const Ref<MailMessageData>& message) {
    if (message == _message) return;
    if (_message) _message->onIsReadChanged.Unsubscribe(this);
    _message = message;
    if (_message) _message->onIsReadChanged.Subscribe(this, &UiMailMessageRewardList::UpdateClaimed);
    UpdateData();
}

void UiMailMessageRewardList::UpdateData() {
    _rows->RemoveAllItems(true);
    List<Ref<ChestsRewardDef>> rewards = _message ? _message->chestRewards() : List<Ref<ChestsRewardDef>>();
    _rewards->SetActive(!rewards.IsEmpty());
    for (int i = 0; i < rewards.Count(); i++)
        _rows->AddItem<UiMailMessageRewardItem>(Format("{}#{}", rewards[i]->Id, i))->SetDataChestReward(rewards[i]->Id);
    UpdateClaimed();
}

void UiMailMessageRewardList::UpdateClaimed() {
    bool isClaimed = !_message || _message->isClaimed();
    for (const auto& row : _rows->GetItems<UiMailMessageRewardItem>()) row->SetIsClaimed(isClaimed);
    _claimButton->SetActive(!isClaimed);
}

void UiMailMessageRewardList::ClaimRewards() {
    _claimButton->SetActive(false);
    _message->TryClaim();
    _message->TryRead();
    if (_message->isClaimed()) ShowScreenRewardClaimed();
}

void UiMailMessageRewardList::ShowScreenRewardClaimed() {
    if (!_message->chestRewards().IsEmpty()) UiChestRewardQueueScreen::Announce(_message->chestRewards());
}
