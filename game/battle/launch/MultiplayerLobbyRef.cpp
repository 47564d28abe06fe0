/*
 * Hands out the lobby found in the scenes and makes one only when the search finds none; without
 * the plug-in setting it logs an error and returns null.
 */
#include "game/battle/launch/MultiplayerLobbyRef.h"

#include "engine/core/Scenes.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/services/VelkarisConfig.h"

Ref<IMultiplayerLobbyBehaviour> MultiplayerLobbyRef::Lobby() {
    if (!ContainerHolder::Get().Resolve<VelkarisConfig>()->VelkarisUsePhotonPlugin) {
        Log::Error("There are only config.VelkarisUsePhotonPlugin support?");
        return nullptr;
    }
    if (auto lobby = engine::Scenes::Find<ConnectAndJoinRandom>()) return lobby;
    return engine::Object::Create("ConnectAndJoinRandom")->Add<ConnectAndJoinRandom>();
}
