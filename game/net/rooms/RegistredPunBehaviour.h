// Base of battle components that hear of the room: override what you need. It listens from its start to its
// destruction, so whoever overrides OnStarted calls this one first.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/net/rooms/RoomClient.h"

class RegistredPunBehaviour : public engine::Behaviour {
protected:
    void OnStarted() override;

    virtual void OnConnected() {}
    virtual void OnConnectFailed(const String& cause) {}
    virtual void OnDisconnected() {}
    virtual void OnRoomCreated() {}
    virtual void OnRoomJoined() {}
    virtual void OnJoinFailed(rooms::JoinRequest request, const String& reason) {}
    virtual void OnRoomLeft() {}
    virtual void OnPlayerJoined(rooms::Player& player) {}
    virtual void OnPlayerLeft(rooms::Player& player) {}
    virtual void OnActivityChanged(rooms::Player& player) {}
    virtual void OnMasterChanged(rooms::Player& master) {}
    virtual void OnOwnerChanged(rooms::View& view, int now, int before) {}
    virtual void OnRaisedEvent(uint8_t code, const rooms::Value& content, int sender) {}

    Service<RoomClient> _rooms;
};
