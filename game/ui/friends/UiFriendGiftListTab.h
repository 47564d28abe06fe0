// The tab for gifts: a row for each friend and for each former friend who has left some, and buttons that send to all
// and claim all. Every claimed gift rebuilds the rows, so claiming all goes on from here and not from a row.
#pragma once

#include "game/ui/friends/UiFriendGiftListItem.h"

class UiFriendGiftListTab : public UiFriendRowsTab {
public:
    void OnSendGiftToAllButtonClick();
    void OnClaimAllClick() { ClaimAllGifts(); }
    void ClaimAllGifts(std::function<void()> done = {}); // one reward pop-up after the other

protected:
    void OnEnabled() override { InitGifts(); }
    void OnFrame() override;
    void Follow() override { FriendList->OnGiftsUpdated.Subscribe(this, &UiFriendGiftListTab::InitGifts); }
    void Refresh() override;

private:
    using Gift = UiFriendGiftListItem::Gift;

    void InitGifts();
    void UpdateSendGiftToAllButton();
    void UpdateNextGiftText();
    void UpdateClaimAllGiftsButton();
    Gift NextGiftToClaim() const;
    void ClaimNextGift(std::function<void()> done);

    Ref<engine::Object> _sendGiftsToAllButton, _claimAllGiftsButton;
    Ref<engine::Text> _nexIn;
    List<Ref<UiFriendGiftListItem>> _friendItems;
    List<Ref<UiFriendGiftListItem>> _items;        // those, then the former friends
    std::optional<float> _sendGiftToAllUnlockTime; // seconds until the hidden button is looked at again
    float _nextUpdate = 0;                         // and the countdown
    int _giftsUnderWay = 0;
    bool _claimingGifts = false;
    List<Gift> _refusedGifts; // in this run of claims
};
