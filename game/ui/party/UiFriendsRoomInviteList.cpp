/*
 * Lists the friends who can be invited to the player's room, one row each, and shows in a row how
 * its invitation fares. UpdateView makes the dialog usable and rebuilds the list; the close
 * handler, the end of the room and a lost connection share one way out. A row learns from the
 * callback of Invite that sending failed, and from the events it subscribes to in SetData what the
 * friend answered.
 */
#include "game/ui/party/UiFriendsRoomInviteList.h"

#include "game/core/UIExtensions.h"
#include "game/kit/players/UiPlayerInfoItem.h"
#include "game/net/friends/model/PartyFriends.h"
#include "game/ui/friends/FriendsUi.h"

DATA(FriendRoomInviteResultVisualization, FIELD(Result), FIELD(UiElement))
COMPONENT(UiFriendsRoomInvitableItem, FIELD(_infoItem), FIELD(_inviteButton), FIELD(_roomResultsVisualizations),
          HANDLER(Invite))
COMPONENT(UiFriendsRoomInviteList, BASE(Keldrath::UiSubmarineDialogBase), FIELD(_canvasGroup), FIELD(_container),
          FIELD(_itemPrefab), FIELD(_friendsCountText), HANDLER(OnCloseClicked))

// ---- UiFriendsRoomInviteList

void UiFriendsRoomInviteList::OnCreated() {
    UiSubmarineDialogBase::OnCreated();
    _friendsClient->Lobby()->Room()->OnClosed.Subscribe(this, &UiFriendsRoomInviteList::OnCloseClicked);
    _friendsClient->Client()->OnDisconnected.Subscribe(this, &UiFriendsRoomInviteList::OnCloseClicked);
}

void UiFriendsRoomInviteList::OnCloseClicked() {
    // Input is cut before the hiding starts, so rows cannot be pressed on the way out; UpdateView
    // gives it back.
    _canvasGroup->SetInteractable(false);
    HideAnim();
}

void UiFriendsRoomInviteList::UpdateView() {
    _canvasGroup->SetInteractable(true);
    BuildList();
}

void UiFriendsRoomInviteList::BuildList() {
    UIExtensions::DestroyChildren(_container->Place());
    int count = 0;
    for (const Ref<FriendsClient::InviteableFriend>& one : _friendsClient->Lobby()->Room()->CanInvite()) {
        if (!one->CanInvite()) continue;
        FriendsUi::AddRow<UiFriendsRoomInvitableItem>(*_itemPrefab, *_container, one);
        // Counts the rows added, not the friends offered: of 5 friends with 2 who cannot be
        // invited now, the text says 3.
        count++;
    }
    _friendsCountText->SetText(_localization->Format("RoomInviteFriendsOnline", {Format("{}", count)}));
}

// ---- UiFriendsRoomInvitableItem

void UiFriendsRoomInvitableItem::SetData(const Ref<FriendsClient::InviteableFriend>& context) {
    // A row may be given another friend, and the old one's answers must no longer change it.
    if (_context) {
        _context->OnAccepted.Unsubscribe(this);
        _context->OnRejected.Unsubscribe(this);
    }
    _context = context;
    _context->OnAccepted.Subscribe(this, &UiFriendsRoomInvitableItem::UpdateOverlayAccepted);
    _context->OnRejected.Subscribe(this, &UiFriendsRoomInvitableItem::UpdateOverlayRejected);
    UpdateResultVisuals(FriendResult::None);
    OfferButton();
    FriendsUi::ShowPlayer(*_infoItem, *_context->FriendInfo());
}

void UiFriendsRoomInvitableItem::Invite() {
    if (_statusInvited) return;
    // Set before the request, so that an answer that comes at once is not overwritten by Waiting.
    UpdateResultVisuals(FriendResult::Waiting);
    _context->Invite(Bound(this, [this](int64_t, FriendsClient::RoomResult result) { InviteCallback(result); }));
}

// After a refusal the friend is left alone for a while.
void UiFriendsRoomInvitableItem::OfferButton() { _inviteButton->SetInteractable(_context && _context->CanInvite()); }

// The friend's own answer comes as an event.
void UiFriendsRoomInvitableItem::InviteCallback(FriendsClient::RoomResult result) {
    if (result == FriendsClient::RoomResult::Success) return;
    Log::Info("The invitation was not sent: {}", EnumText(result));
    UpdateOverlayRejected();
}

void UiFriendsRoomInvitableItem::UpdateResultVisuals(FriendResult state) {
    _statusInvited = state == FriendResult::Accept;
    Ref<engine::Object> shown;
    for (const Ref<FriendRoomInviteResultVisualization>& mark : _roomResultsVisualizations) {
        // Several results may share one element. If it serves Waiting and then Accept, the first
        // entry shows it for Waiting, and the second must be skipped or it would hide it again.
        if (!mark->UiElement || mark->UiElement == shown) continue;
        mark->UiElement->SetActive(mark->Result == state);
        if (mark->Result == state) shown = mark->UiElement;
    }
}
