// The game's one connection to the room service. It hands over what arrived at the beginning of each frame, makes and
// destroys the objects of the room's views, runs remote calls on them and streams the state of those that this client
// simulates. Ask the container for it: `Service<RoomClient>`.
#pragma once

#include "base/Container.h"
#include "battlerules/PhotonServerMessageHandler.h"
#include "rooms/Client.h"

class NetworkView;
namespace engine {
class Object;
}

class RoomClient : public Referable, public rooms::Client {
public:
    static constexpr float StreamsPerSecond = 10;

    RoomClient();
    Ref<NetworkView> Find(rooms::ViewId view) const; // the object with that view, or none

private:
    friend class NetworkView;
    void Keep(const Ref<NetworkView>& view);
    void Step();
    void StreamViews();
    void MakeObject(rooms::View& view);
    void DestroyObject(rooms::View& view);
    void Answer(rooms::ViewId view, const String& method, const List<rooms::Value>& args);
    void Read(rooms::ViewId view, rooms::StreamReader& state);
    void Receive(uint8_t code, const rooms::Value& content, int sender);

    std::unordered_map<rooms::ViewId, Ref<NetworkView>> _views;
    float _sinceStream = 0;
    rooms::StreamWriter _state;
    Service<PhotonServerMessageHandler> _serverMessages;
};
