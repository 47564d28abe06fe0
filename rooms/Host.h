// The host of all rooms. It has no thread of its own: whoever owns it calls `Serve` every 10 ms, in the server program
// or inside the client's process, always on the same thread. Plug-ins run there too.
#pragma once

#include "rooms/Doorkeeper.h"
#include "rooms/LobbyFilter.h"
#include "rooms/Plugin.h"

#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>

struct _ENetHost;
struct _ENetPeer;
struct _ENetEvent;

namespace rooms {

class HostRoom;
struct RoomRules;
struct ArrivedPacket;
struct Visitor;

struct HostOptions {
    String address = "127.0.0.1";
    uint16_t port = 5055; // 0: any that is free
    int connections = 1'000;
    std::function<bool(const String& address)> admits; // whom to let in; unset: everyone
};

class Host {
public:
    using MakePlugin = std::function<std::unique_ptr<Plugin>(HostRoom& room)>;

    explicit Host(const HostOptions& options = {}); // throws when the port is taken
    ~Host();
    Host(const Host&) = delete;

    uint16_t Port() const;
    // Rooms ask for a plug-in by its name up to and including the colon; what follows is its version.
    void AddPlugin(const String& name, MakePlugin make) { _plugins.Set(name, std::move(make)); }
    void Serve();

private:
    bool Receive(_ENetEvent& event);
    void HandlePackets();
    Visitor* FindVisitor(_ENetPeer* peer) const;
    void Admit(_ENetPeer* peer, uint32_t protocol);
    void HandlePacket(Visitor& visitor, std::span<const uint8_t> packet, int channel);
    static void CountRequest(Visitor& visitor);
    void Greet(Visitor& visitor, Message& message);
    void JoinRandom(Visitor& visitor, Message& message);
    struct Search {
        Visitor* visitor;
        String lobby;
        LobbyFilter filter;
        int maxPlayers;
        std::optional<uint32_t> refusedAt = {};
    };
    HostRoom* FindMatch(const Search& search) const;
    void AnswerSearches();
    void Join(Visitor& visitor, Message& message);
    void Create(Visitor& visitor, Message& message);
    const char* TryCreate(Visitor& visitor, RoomRules& rules, const String& plugin, const PropertyTable& properties);
    void Rejoin(Visitor& visitor, Message& message);
    void Refuse(Visitor& visitor, Kind request, const char* reason);
    void End(_ENetPeer* peer); // the connection
    HostRoom* FindRoom(const String& name) const;
    void WatchConnections();
    void TickRooms();
    void SendRoomLists();
    void SendRoomList(Visitor& visitor);

    HostOptions _options;
    Map<String, MakePlugin> _plugins;
    std::vector<ArrivedPacket> _arrived;
    std::unordered_map<_ENetPeer*, std::unique_ptr<Visitor>> _visitors;
    std::vector<std::unique_ptr<HostRoom>> _rooms; // oldest first
    std::vector<Search> _searches;                 // the same; of who waits, and of who was refused a moment ago
    int64_t _lastSerial = 0, _lastMatched = 0;
    uint32_t _listsSentAt = 0;
    Doorkeeper _door;
    _ENetHost* _socket;
};

} // namespace rooms
