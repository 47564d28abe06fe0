/*
 * Raises the packed message as an event with code 11 in the current room, and does nothing without
 * a room.
 */
#include "game/net/rooms/PhotonServerUtils.h"

#include "game/net/rooms/RoomClient.h"

void PhotonServerUtils::SendMessageToServer(const VelkarisPlugin::DataTypes::PhotonClientMessage& message) {
    constexpr uint8_t ClientMessageCode = 11;
    Service<RoomClient> client;
    if (rooms::Room* room = client->CurrentRoom())
        room->Raise(ClientMessageCode, MessagePack::Write(message), rooms::Receivers::Others);
}
