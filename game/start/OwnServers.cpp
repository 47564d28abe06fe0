#include "game/start/OwnServers.h"

#include "engine/core/App.h"

void OwnServers::StartFor(VelkarisConfig& config) {
    if (config.UseLocalState) return;
    _servers.emplace(server::Options{.data = engine::App::UserFolder() / "server",
                                     .assets = engine::App::AssetFolder(),
                                     .key = config.AuthKey.Std()});
    server::Addresses at = _servers->Start();
    config.DynamicURL = at.game;
    config.FriendsServerUrl = Format("tcp://{}:{}", at.friendsHost, at.friendsPort);
    config.ChatServerAddress = at.chatHost;
    config.ChatServerPort = at.chatPort;
    config.PhotonServerAddress = at.roomsHost;
    config.PhotonServerPort = at.roomsPort;
    Log::Info("{} at {}", at.areOurs ? "The game's own servers run" : "Servers that ran already are used", at.game);
}
