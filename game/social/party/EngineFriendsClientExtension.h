// What this game keeps in a party: the mode that its host has chosen and, once there is one, the name of its battle's
// room. It travels as the party's game data, {"Mode":1,"PhotonRoomId":null}. All of these use the lobby's last room,
// which may be over already and must be there. Only what the host sets reaches the others.
#pragma once

#include "game/core/RoundType.h"

class EngineFriendsClient;

namespace EngineFriendsClientExtension {

struct RoomData {
    GameTypeMode Mode = GameTypeMode::SURVIVAL;
    String PhotonRoomId;
};

String GameSpecificDataFromMode(const EngineFriendsClient& client, GameTypeMode mode); // for a new party
RoomData GetData(const EngineFriendsClient& client); // what cannot be read counts as not set
inline GameTypeMode GetMode(const EngineFriendsClient& client) { return GetData(client).Mode; }
inline String GetPhotonRoomId(const EngineFriendsClient& client) { return GetData(client).PhotonRoomId; }
void SetMode(const EngineFriendsClient& client, GameTypeMode mode);
void SetPhotonRoomId(const EngineFriendsClient& client, const String& name);

} // namespace EngineFriendsClientExtension
