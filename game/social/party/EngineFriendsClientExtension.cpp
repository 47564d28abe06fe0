/*
 * Keeps the mode and the battle room's name as one JSON text in the lobby's room. The text is
 * written whole each time, so each setter first reads the other value and writes it back along
 * with its own. Reading falls back to the defaults, field by field.
 */
#include "game/social/party/EngineFriendsClientExtension.h"

#include "game/net/friends/EngineFriendsClient.h"

#include <nlohmann/json.hpp>

namespace EngineFriendsClientExtension {

static String TextOf(const RoomData& data) {
    nlohmann::ordered_json object{{"Mode", static_cast<int32_t>(data.Mode)}, {"PhotonRoomId", nullptr}};
    if (!data.PhotonRoomId.IsNull()) object["PhotonRoomId"] = data.PhotonRoomId.Std();
    return object.dump();
}

String GameSpecificDataFromMode(const EngineFriendsClient&, GameTypeMode mode) { return TextOf({.Mode = mode}); }

RoomData GetData(const EngineFriendsClient& client) {
    RoomData data;
    String text = client.Lobby()->Room()->GameSpecificData();
    if (text.IsNullOrEmpty()) return data;
    // With exceptions turned off, broken text gives a discarded value, which is no object and so
    // ends in the defaults.
    auto object = nlohmann::json::parse(text.View(), nullptr, false);
    if (!object.is_object()) {
        Log::Warning("The party's game data cannot be read.");
        return data;
    }
    // On an object that is not const, [] adds a null for an absent key, which then fails the type
    // test.
    if (const auto& mode = object["Mode"]; mode.is_number_integer()) data.Mode = GameTypeMode(mode.get<int32_t>());
    if (const auto& name = object["PhotonRoomId"]; name.is_string()) data.PhotonRoomId = name.get<std::string>();
    return data;
}

void SetMode(const EngineFriendsClient& client, GameTypeMode mode) {
    client.Lobby()->Room()->SetGameSpecificData(TextOf({mode, GetPhotonRoomId(client)}));
}

void SetPhotonRoomId(const EngineFriendsClient& client, const String& name) {
    client.Lobby()->Room()->SetGameSpecificData(TextOf({GetMode(client), name}));
}

} // namespace EngineFriendsClientExtension
