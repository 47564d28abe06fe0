// The party's side of the screen of the modes, template "party/Lobby". It opens a party, keeps the guests' screens on
// the mode that the host has chosen, and takes everybody into the host's battle as soon as that has its room.
#pragma once

#include "game/ui/friends/FriendsBehaviour.h"

class IMultiplayerLobbyBehaviour;
class MainMenuUiPlayGameItem;
class MapScreen;
class UiFriendsRoomInvitedList;
namespace Keldrath {
class MessageBoxScreen;
}

class UiLobbyScreen : public FriendsBehaviour {
public:
    void OnInvite();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDestroyed() override { SetRoom(nullptr); }
    void Follow() override;

private:
    using Room = FriendsClient::IFriendsRoom;

    void SetRoom(const Ref<Room>& room); // leaves the one before
    void FriendsClient_OnRoomActive(const Ref<Room>& room);
    void FriendsClient_OnRoomClosed() { SetRoom(_friendsClient->ActiveRoom()); }
    void OnLeaveKick(Room& room, S::QuvId id);
    void OnMenuLoaded();
    void UpdateInviteButton();
    void CreateRoomCallback(FriendsClient::RoomResult result);
    void ShowFriendsList();
    void LeaveWhenAlone();

    void OnGameModeItemSelected(const MainMenuUiPlayGameItem& item);
    void OnGameModeChanged(); // selects the party's mode
    void OnRoomReady(const String& name);
    void OnStartBattle();

    Ref<engine::Object> _inviteFriendButton;
    Ref<UiFriendsRoomInvitedList> _roomInvitedList;
    Ref<MapScreen> _mapScreen;
    Ref<Room> _activeRoom;
    Ref<Keldrath::MessageBoxScreen> _question; // about leaving the party for another mode
    Ref<IMultiplayerLobbyBehaviour> _lobbyBehaviour;
    bool _coopModeSelected = false;
};
