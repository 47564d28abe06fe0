/*
 * Connects under a fresh random id, and lets the first room list to arrive print itself and end
 * the object.
 */
#include "game/battle/launch/PhotonRoomList.h"

#include "game/services/VelkarisConfig.h"

COMPONENT(PhotonRoomList)

void PhotonRoomList::OnStarted() {
    RegistredPunBehaviour::OnStarted();
    // Subscribed before connecting, so that no list can arrive unheard.
    _rooms->OnRoomList.Subscribe(this, &PhotonRoomList::Print);
    _rooms->Connect(_config->PhotonServerAddress, static_cast<uint16_t>(_config->PhotonServerPort),
                    _config->PhotonServerVersion, Guid::NewGuid().ToString());
}

void PhotonRoomList::Print(const List<rooms::RoomInfo>& listed) {
    int index = 0;
    for (const rooms::RoomInfo& room : listed)
        Log::Info("[{}] - {} isOpen {} {}", index++, room.name, room.open ? "True" : "False",
                  room.properties.GetOr("level", "").Or(String("")));
    _rooms->OnRoomList.Unsubscribe(this);
    Owner().Destroy();
}
