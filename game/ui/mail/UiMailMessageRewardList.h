// What is enclosed with the shown letter, and the button that claims it.
#pragma once

#include "base/Container.h"
#include "game/kit/widgets/ContentList.h"
#include "game/ui/mail/MailMessageData.h"

class ChestsRewardDrawer;
class Definitions;

class UiMailMessageRewardItem : public ContentItem {
public:
    void SetDataChestReward(const String& chestRewardId);
    void SetIsClaimed(bool isClaimed) { _claimedMark->SetActive(isClaimed); }

private:
    Ref<ChestsRewardDrawer> _drawer;
    Ref<engine::Object> _claimedMark;
    Service<Definitions> _definitions;
};

class UiMailMessageRewardList : public engine::Behaviour {
public:
    void SetData(const Ref<MailMessageData>& message); // or none
    void UpdateData();
    void ClaimRewards();
    void ShowScreenRewardClaimed();

private:
    void UpdateClaimed();

    Ref<ContentList> _rows;
    Ref<engine::Object> _rewards; // their heading and their row
    Ref<engine::Object> _claimButton;
    Ref<MailMessageData> _message;
};
