// A developer's aid: connects to the room service, prints the rooms of the default lobby to the log once, and removes
// its object.
#pragma once

#include "game/net/rooms/RegistredPunBehaviour.h"

class VelkarisConfig;

class PhotonRoomList : public RegistredPunBehaviour {
protected:
    void OnStarted() override;
    void OnConnected() override { _rooms->WatchLobby(""); }

private:
    void Print(const List<rooms::RoomInfo>& listed);

    Service<VelkarisConfig> _config;
};
