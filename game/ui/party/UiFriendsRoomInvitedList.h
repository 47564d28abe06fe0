// The members of the player's party, on the screen of the modes. The host can send anybody away, and everybody can
// leave. It follows the party from being shown until that ends, and then hides itself.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/net/friends/EngineFriendsClient.h"

class ILocalization;
class UiPlayerInfoItem;

class UiFriendsRoomInvitedList : public engine::Behaviour {
public:
    void UpdateRoomInfo() { SetRoom(_friendsClient->ActiveRoom()); }
    void OnRoomCloseClick();

protected:
    void OnEnabled() override { UpdateRoomInfo(); }

private:
    void SetRoom(const Ref<FriendsClient::IFriendsRoom>& room);
    void BuildList();

    Ref<engine::Object> _itemPrefab, _container;
    Ref<engine::Text> _partyCountText;
    Ref<FriendsClient::IFriendsRoom> _currentRoom;
    Service<EngineFriendsClient> _friendsClient;
    Service<ILocalization> _localization;
};

class UiFriendsRoomInvitedItem : public engine::Behaviour {
public:
    void SetData(const Ref<FriendsClient::InvitedFriend>& context);
    void OnRemoveClick();

private:
    bool IsMe() const;

    Ref<UiPlayerInfoItem> _playerInfoItem;
    Ref<engine::Object> _removeUi;
    Ref<FriendsClient::InvitedFriend> _context;
    Service<EngineFriendsClient> _friendsClient;
};
