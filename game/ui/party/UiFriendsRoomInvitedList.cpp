#include "game/ui/party/UiFriendsRoomInvitedList.h"

#include "game/core/UIExtensions.h"
#include "game/kit/players/UiPlayerInfoItem.h"
#include "game/net/friends/model/PartyFriends.h"
#include "game/ui/friends/FriendsUi.h"

COMPONENT(UiFriendsRoomInvitedList, FIELD(_itemPrefab), FIELD(_container), FIELD(_partyCountText),
          HANDLER(OnRoomCloseClick))
COMPONENT(UiFriendsRoomInvitedItem, FIELD(_playerInfoItem), FIELD(_removeUi), HANDLER(OnRemoveClick))

// ---- UiFriendsRoomInvitedList

void UiFriendsRoomInvitedList::SetRoom(const Ref<FriendsClient::IFriendsRoom>& room) {
    if (_currentRoom) {
        _currentRoom->OnPartyChanged.Unsubscribe(this);
        _currentRoom->OnCanInviteChanged.Unsubscribe(this);
        _currentRoom->OnImHost.Unsubscribe(this);
        _currentRoom->OnClosed.Unsubscribe(this);
    }
    _currentRoom = room;
    if (room) {
        room->OnPartyChanged.Subscribe(this, &UiFriendsRoomInvitedList::BuildList);
        room->OnCanInviteChanged.Subscribe(this, &UiFriendsRoomInvitedList::BuildList);
        room->OnImHost.Subscribe(this, &UiFriendsRoomInvitedList::BuildList);
        room->OnClosed.Subscribe(this, &UiFriendsRoomInvitedList::OnRoomCloseClick);
    }
    BuildList();
}

void UiFriendsRoomInvitedList::BuildList() {
    UIExtensions::DestroyChildren(_container->Place());
    int count = _currentRoom ? _currentRoom->Party().Count() : 0;
    for (int i = 0; i < count; i++)
        FriendsUi::AddRow<UiFriendsRoomInvitedItem>(*_itemPrefab, *_container, _currentRoom->Party()[i]);
    _partyCountText->SetText(_localization->Format("RoomPartySizeInfo", {Format("{}", count), "8"}));
}

void UiFriendsRoomInvitedList::OnRoomCloseClick() {
    Ref<FriendsClient::IFriendsRoom> room = _currentRoom;
    SetRoom(nullptr);
    Owner().SetActive(false);
    if (room) room->Leave();
}

// ---- UiFriendsRoomInvitedItem

void UiFriendsRoomInvitedItem::SetData(const Ref<FriendsClient::InvitedFriend>& context) {
    _context = context;
    FriendsUi::ShowPlayer(*_playerInfoItem, *context->FriendInfo());
    if (IsMe()) _playerInfoItem->SetData(true); // the friends server's record is as old as the login
    Ref<FriendsClient::IFriendsRoom> room = _friendsClient->ActiveRoom();
    _removeUi->SetActive(room && (room->ImHost() || IsMe()));
}

bool UiFriendsRoomInvitedItem::IsMe() const { return _context->FriendInfo()->Id == _friendsClient->Client()->Id(); }

void UiFriendsRoomInvitedItem::OnRemoveClick() {
    if (IsMe())
        return _friendsClient->ActiveRoom()->Leave([](bool written) {
            if (!written) Log::Error("Leave room failed.");
        });
    _context->Kick([](int64_t, FriendsClient::RoomResult result) {
        if (result != FriendsClient::RoomResult::Success)
            Log::Error("Kick room failed with code {}.", EnumText(result));
    });
}
