/*
 * Connects the room client's events to the virtual methods of this class when the component
 * starts. The subscriptions name virtual methods, so an override in a derived class is what runs,
 * and an event that nobody overrides ends in an empty body. A further event needs both an empty
 * virtual in the header and a line here.
 */
#include "game/net/rooms/RegistredPunBehaviour.h"

void RegistredPunBehaviour::OnStarted() {
    _rooms->OnConnected.Subscribe(this, &RegistredPunBehaviour::OnConnected);
    _rooms->OnConnectFailed.Subscribe(this, &RegistredPunBehaviour::OnConnectFailed);
    _rooms->OnDisconnected.Subscribe(this, &RegistredPunBehaviour::OnDisconnected);
    _rooms->OnRoomCreated.Subscribe(this, &RegistredPunBehaviour::OnRoomCreated);
    _rooms->OnJoined.Subscribe(this, &RegistredPunBehaviour::OnRoomJoined);
    _rooms->OnJoinFailed.Subscribe(this, &RegistredPunBehaviour::OnJoinFailed);
    _rooms->OnLeft.Subscribe(this, &RegistredPunBehaviour::OnRoomLeft);
    _rooms->OnPlayerJoined.Subscribe(this, &RegistredPunBehaviour::OnPlayerJoined);
    _rooms->OnPlayerLeft.Subscribe(this, &RegistredPunBehaviour::OnPlayerLeft);
    _rooms->OnActivityChanged.Subscribe(this, &RegistredPunBehaviour::OnActivityChanged);
    _rooms->OnMasterChanged.Subscribe(this, &RegistredPunBehaviour::OnMasterChanged);
    _rooms->OnOwnerChanged.Subscribe(this, &RegistredPunBehaviour::OnOwnerChanged);
    _rooms->OnEvent.Subscribe(this, &RegistredPunBehaviour::OnRaisedEvent);
}
