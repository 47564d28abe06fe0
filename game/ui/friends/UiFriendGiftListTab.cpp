#include "game/ui/friends/UiFriendGiftListTab.h"

#include "engine/core/Time.h"

COMPONENT(UiFriendGiftListTab, BASE(UiFriendRowsTab), FIELD(_sendGiftsToAllButton), FIELD(_claimAllGiftsButton),
          FIELD(_nexIn), HANDLER(OnSendGiftToAllButtonClick), HANDLER(OnClaimAllClick))

// What was under way in the last connection gets no answer.
void UiFriendGiftListTab::Refresh() {
    _claimingGifts = false;
    InitGifts();
}

void UiFriendGiftListTab::InitGifts() {
    Clean();
    _friendItems.Clear();
    _items.Clear();
    _giftsUnderWay = 0;
    if (!FriendList) return;
    List<S::QuvId> shown;
    for (const Ref<FriendsClient::IFriendContext>& one : FriendList->Friends()) {
        shown.Add(one->FriendInfo()->Id);
        _friendItems.Add(AddRow<UiFriendGiftListItem>(one, nullptr));
        _friendItems.Last()->OnGiftSent.Subscribe(this, [this] {
            _giftsUnderWay = std::max(0, _giftsUnderWay - 1);
            if (_giftsUnderWay == 0) UpdateSendGiftToAllButton();
        });
    }
    _items.AddRange(_friendItems);
    for (const Gift& gift : FriendList->Gifts()) {
        if (shown.Contains(gift->FriendInfo()->Id)) continue;
        shown.Add(gift->FriendInfo()->Id);
        _items.Add(AddRow<UiFriendGiftListItem>(nullptr, gift));
    }
    UpdateSendGiftToAllButton();
    UpdateClaimAllGiftsButton();
}

void UiFriendGiftListTab::OnFrame() {
    if (_sendGiftToAllUnlockTime && (*_sendGiftToAllUnlockTime -= engine::Time::Delta) < 0) UpdateSendGiftToAllButton();
    if (_nexIn->Owner().IsActive() && (_nextUpdate -= engine::Time::Delta) <= 0) UpdateNextGiftText();
}

// ---- sending

void UiFriendGiftListTab::UpdateSendGiftToAllButton() {
    bool canSend = _friendItems.Any([](const auto& row) { return row->CanSendGift(); });
    bool waits = !canSend && !_friendItems.IsEmpty();
    _sendGiftsToAllButton->SetActive(canSend);
    _nexIn->Owner().SetActive(waits);
    _sendGiftToAllUnlockTime.reset();
    if (!waits) return;
    TimeSpan shortest = UiFriendGiftListItem::Never;
    for (const Ref<UiFriendGiftListItem>& row : _friendItems) shortest = std::min(shortest, row->NextGiftOffset());
    _sendGiftToAllUnlockTime = std::max(1.f, static_cast<float>(shortest.TotalSeconds()));
    UpdateNextGiftText();
}

// It counts down to the last friend who waits.
void UiFriendGiftListTab::UpdateNextGiftText() {
    TimeSpan longest;
    for (const Ref<UiFriendGiftListItem>& row : _friendItems) longest = std::max(longest, row->NextGiftOffset());
    auto left = FriendsUi::InLargestUnit(longest, FriendsUi::NextGiftKeys);
    _nexIn->SetText(longest > TimeSpan() ? left.text : String(""));
    _nextUpdate = left.unit;
}

void UiFriendGiftListTab::OnSendGiftToAllButtonClick() {
    _sendGiftsToAllButton->SetActive(false);
    for (const Ref<UiFriendGiftListItem>& row : _friendItems)
        if (row->SendGift()) _giftsUnderWay++;
}

// ---- claiming

void UiFriendGiftListTab::UpdateClaimAllGiftsButton() {
    bool visible = !_claimingGifts && _items.Any([](const auto& row) { return !row->Gifts().IsEmpty(); });
    Log::Info("UpdateClaimAllGiftsButton: {}", visible ? "True" : "False");
    _claimAllGiftsButton->SetActive(visible);
}

void UiFriendGiftListTab::ClaimAllGifts(std::function<void()> done) {
    _claimAllGiftsButton->SetActive(false);
    _claimingGifts = true;
    _refusedGifts.Clear();
    ClaimNextGift(std::move(done));
}

// Row by row, and in each the newest first.
UiFriendGiftListTab::Gift UiFriendGiftListTab::NextGiftToClaim() const {
    for (const Ref<UiFriendGiftListItem>& row : _items) {
        List<Gift> gifts = row->Gifts();
        gifts.RemoveAll([this](const Gift& gift) { return _refusedGifts.Contains(gift); });
        if (!gifts.IsEmpty()) return gifts.Last();
    }
    return nullptr;
}

void UiFriendGiftListTab::ClaimNextGift(std::function<void()> done) {
    Gift gift = NextGiftToClaim();
    if (!gift) {
        _claimingGifts = false;
        UpdateClaimAllGiftsButton();
        if (done) done();
        return;
    }
    auto answered = [this, gift](bool success) {
        if (!success) _refusedGifts.Add(gift);
    };
    UiFriendGiftListItem::Claim(gift, Bound(this, answered), Bound(this, [this, done] { ClaimNextGift(done); }));
}
