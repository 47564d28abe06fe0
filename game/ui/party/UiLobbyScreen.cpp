#include "game/ui/party/UiLobbyScreen.h"

#include "engine/input/Input.h"
#include "engine/ui/widgets/BackKey.h"
#include "game/battle/launch/MultiplayerLobbyRef.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/net/friends/model/PartyFriends.h"
#include "game/social/party/BattleFriends.h"
#include "game/social/party/EngineFriendsClientExtension.h"
#include "game/ui/friends/FriendsUi.h"
#include "game/ui/modes/MapScreen.h"
#include "game/ui/party/UiFriendsRoomInviteList.h"
#include "game/ui/party/UiFriendsRoomInvitedList.h"
#include "game/ui/play/MainMenuUiPlayGameItem.h"
#include "game/ui/results/MenuLoadedTracker.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

COMPONENT(UiLobbyScreen, BASE(FriendsBehaviour), FIELD(_inviteFriendButton), FIELD(_roomInvitedList), FIELD(_mapScreen),
          HANDLER(OnInvite))

void UiLobbyScreen::OnCreated() {
    _mapScreen->onGameModeItemSelected.Subscribe(this, &UiLobbyScreen::OnGameModeItemSelected);
    FriendsBehaviour::OnCreated();
    if (!_friendsClient->Enabled()) return;
    _friendsClient->Client()->OnConnected.Subscribe(this, &UiLobbyScreen::UpdateInviteButton);
    _friendsClient->Client()->OnDisconnected.Subscribe(this, &UiLobbyScreen::UpdateInviteButton);
    MenuLoadedTracker::MainMenuLoaded.Subscribe(this, &UiLobbyScreen::OnMenuLoaded);
    SharedLogicCommand::FriendsModule::Update();
}

void UiLobbyScreen::Follow() {
    _friendsClient->Lobby()->OnRoomCreated.Subscribe(this, &UiLobbyScreen::FriendsClient_OnRoomActive);
    _friendsClient->Lobby()->OnJoinRoom.Subscribe(this, &UiLobbyScreen::FriendsClient_OnRoomActive);
    UpdateInviteButton();
}

void UiLobbyScreen::OnEnabled() {
    if (!_friendsClient->Enabled()) return;
    if (Ref<IMultiplayerLobbyBehaviour> lobby = MultiplayerLobbyRef::Lobby(); lobby && lobby != _lobbyBehaviour) {
        if (_lobbyBehaviour) _lobbyBehaviour->OnRoomReady.Unsubscribe(this);
        _lobbyBehaviour = lobby;
        lobby->OnRoomReady.Subscribe(this, &UiLobbyScreen::OnRoomReady);
    }
    SetRoom(_friendsClient->ActiveRoom());
    UpdateInviteButton();
}

// While a text field has the focus, letters do not count as pressed.
void UiLobbyScreen::OnFrame() {
    if (engine::Input::KeyDown(engine::Key::S)) _mapScreen->SelectItem(GameTypeMode::TDM, false);
    if (engine::Input::KeyDown(engine::Key::C)) _mapScreen->SelectItem(GameTypeMode::CTP, false);
    if (engine::Input::KeyDown(engine::Key::Q)) _mapScreen->SelectItem(GameTypeMode::EVENT, false);
}

void UiLobbyScreen::OnMenuLoaded() {
    _friendsClient->Client()->SetStatus(RuzuvedaroRoroverAvadir::Online);
    SharedLogicCommand::FriendsModule::Update();
    SetRoom(nullptr);
}

// ---- the party

void UiLobbyScreen::SetRoom(const Ref<Room>& room) {
    Ref<Room> before = std::exchange(_activeRoom, room);
    if (before) {
        before->OnClosed.Unsubscribe(this);
        before->OnGameData.Unsubscribe(this);
        before->OnStartBattle.Unsubscribe(this);
        before->OnLeave.Unsubscribe(this);
        before->OnKick.Unsubscribe(this);
        if (before != room) before->Leave();
    }
    if (room) {
        room->OnClosed.Subscribe(this, &UiLobbyScreen::FriendsClient_OnRoomClosed);
        room->OnGameData.Subscribe(this, &UiLobbyScreen::OnGameModeChanged);
        room->OnStartBattle.Subscribe(this, &UiLobbyScreen::OnStartBattle);
        room->OnLeave.Subscribe(this, &UiLobbyScreen::OnLeaveKick);
        room->OnKick.Subscribe(this, &UiLobbyScreen::OnLeaveKick);
        if (!room->ImHost()) OnGameModeChanged();
    }
    if (before != room && _question) _question->OnPressClose();
    if (_roomInvitedList) _roomInvitedList->Owner().SetActive(!!room); // it may be destroyed first
}

void UiLobbyScreen::FriendsClient_OnRoomActive(const Ref<Room>& room) {
    SetRoom(room && room->RoomStatus() == FriendsClient::RoomStatus::Party ? room : nullptr);
}

void UiLobbyScreen::OnLeaveKick(Room&, S::QuvId id) {
    if (id == _friendsClient->Client()->Id()) SetRoom(nullptr);
}

// ---- inviting

void UiLobbyScreen::UpdateInviteButton() {
    // A season that is over stays on the map for its box alone.
    const Ref<MapScreen::Item>& mode = _mapScreen->SelectedItem();
    bool isOver = mode && mode->IsPeriodicEvent() && mode->PeriodicEventId() != ModeRules().ActiveEventId();
    _inviteFriendButton->SetActive(_coopModeSelected && !isOver && FriendList &&
                                   _friendsClient->Client()->IsConnected());
}

void UiLobbyScreen::OnInvite() {
    if (Ref<Room> room = _friendsClient->ActiveRoom())
        return room->ImHost() ? ShowFriendsList() : FriendsUi::Tell({"RoomCantInviteCaption", "RoomCantInviteDesc"});
    _friendsClient->Lobby()->CreateRoom(
        TimeSpan::FromHours(1),
        EngineFriendsClientExtension::GameSpecificDataFromMode(*_friendsClient, MapScreen::SelectedGameType()),
        Bound(this, [this](FriendsClient::RoomResult result, const Ref<Room>&) { CreateRoomCallback(result); }));
}

void UiLobbyScreen::CreateRoomCallback(FriendsClient::RoomResult result) {
    if (result != FriendsClient::RoomResult::Success) return;
    if (!Owner().IsActiveInHierarchy()) return LeaveWhenAlone(); // the player has gone elsewhere meanwhile
    EngineFriendsClientExtension::SetMode(*_friendsClient, MapScreen::SelectedGameType());
    ShowFriendsList();
}

void UiLobbyScreen::ShowFriendsList() {
    Ref<Room> room = _friendsClient->ActiveRoom();
    if (room->CanInvite().Any([](const auto& one) { return one->CanInvite(); })) {
        auto list = Service<Gui>()->Show<UiFriendsRoomInviteList>(GuiScreenType::Dialog);
        list->UpdateView();
        list->OnHide.Unsubscribe(this);
        return list->OnHide.Subscribe(this, [this](auto&) { LeaveWhenAlone(); });
    }
    FriendsUi::Tell({"RoomNoFriendsOnlineCaption", "RoomNoFriendsOnlineDesc"});
    LeaveWhenAlone();
}

// Nobody came, and nobody who was asked may still come.
void UiLobbyScreen::LeaveWhenAlone() {
    Ref<Room> room = _friendsClient ? _friendsClient->ActiveRoom() : nullptr;
    if (!room || room->Party().Count() > 1) return;
    using Status = FriendsClient::InviteStatus;
    if (!room->CanInvite().Any([](const auto& one) { return one->InviteStatus() == Status::Pending; })) room->Leave();
}

// ---- the mode

void UiLobbyScreen::OnGameModeItemSelected(const MainMenuUiPlayGameItem& item) {
    _coopModeSelected = item.IsCoop();
    UpdateInviteButton();
    if (!item.IsCoop()) LeaveWhenAlone();
    if (!_activeRoom) return;
    bool isHost = _activeRoom->ImHost();
    if (item.IsCoop() && isHost) return EngineFriendsClientExtension::SetMode(*_friendsClient, item.GameType());
    if (item.IsCoop() && item.GameType() == EngineFriendsClientExtension::GetMode(*_friendsClient)) return;
    _question = FriendsUi::Ask(
        isHost ? FriendsUi::BoxTexts{"RoomCantChangeGameModeHostCaption", "RoomCantChangeGameModeHostDesc"}
               : FriendsUi::BoxTexts{"RoomCantChangeGameModeNotHostCaption", "RoomCantChangeGameModeNotHostDesc"},
        Bound(this, [this] { SetRoom(nullptr); }), Bound(this, [this] { OnGameModeChanged(); }));
}

void UiLobbyScreen::OnGameModeChanged() {
    if (!_activeRoom) return;
    _mapScreen->UpdateMenuItems(); // an event's tile may show an earlier season's box instead
    _mapScreen->SelectItem(EngineFriendsClientExtension::GetMode(*_friendsClient), true);
}

// ---- the battle

void UiLobbyScreen::OnRoomReady(const String& name) {
    Ref<Room> room = _friendsClient->ActiveRoom();
    if (!room) return;
    EngineFriendsClientExtension::SetPhotonRoomId(*_friendsClient, name);
    room->StartBattle([](FriendsClient::RoomResult result) {
        if (result != FriendsClient::RoomResult::Success) Log::Error("Start battle error: {}.", EnumText(result));
    });
}

// Whatever this player was doing, the battle is next.
void UiLobbyScreen::OnStartBattle() {
    for (int round = 0; round < 2; round++) // a reward that is taken shows what it was
        for (const Ref<engine::Component>& dialog : Service<Gui>()->Dialogs())
            if (dialog) engine::BackKey::PressFor(dialog->Owner());
    _mapScreen->PlaySelectedGame(BattleFriends::PartyOf(_friendsClient->Lobby()->Room()));
}
