// A room on the host: the copy that counts. It puts what all players do into one order, refuses what they may not do
// and sets right the copy of whoever tried. Plug-ins use the public part.
#pragma once

#include "rooms/Link.h"
#include "rooms/Plugin.h"

namespace rooms {

class HostRoom;

// Someone connected to the host, in a room or not.
struct Visitor {
    explicit Visitor(ENetPeer* peer) : link(peer) {}
    Link link;
    String userId; // null until the greeting
    String name = "";
    String lobby;                  // whose rooms it watches; null: none
    std::vector<uint8_t> roomList; // as last sent
    HostRoom* room = nullptr;
    int actor = 0;
    int requests = 0; // for rooms, within a second
    uint32_t countedSince = 0;
};

struct ArrivedPacket {
    ENetPeer* peer;
    int channel;
    PacketPtr packet;
};

struct RoomRules {
    String name, lobby;
    int maxPlayers = 0;
    int playerTimeToLive = 0, emptyTimeToLive = 0; // ms
    List<String> listedKeys;
};

class HostRoom final : public RoomState {
public:
    ~HostRoom() override;

    void SetProperties(const PropertyTable& changes) override;
    void SetFlags(bool open, bool visible);
    void Raise(uint8_t code, const Value& content);
    void RaiseTo(const Player& player, uint8_t code, const Value& content);
    void CreateView(ViewId id, const String& templateName, const Pose& pose,
                    const List<Value>& data); // ids below 10,000
    void DestroyView(ViewId view);
    void Remove(Player player);                              // not while walking over Players()
    int SearchingOnHost() const { return _searchingOnHost; } // clients in no room, who may still come
    String AddressOf(const Player& player) const;            // null while it is lost

protected:
    void SetPlayerProperties(const Player& player, const PropertyTable& changes) override;

private:
    friend class Host;
    struct Seat {
        int actor;
        String userId;
        Visitor* visitor; // none while it is lost
        double keptUntil;
    };
    struct CachedEvent {
        int sender;
        uint8_t code;
        Value content;
    };

    HostRoom(int64_t serial, const RoomRules& rules, const PropertyTable& properties);

    // Called by Host
    void Enter(Visitor& visitor);
    void Leave(Visitor& visitor);
    void Lose(Visitor& visitor);
    Seat* FindSeat(const String& userId);
    void Return(Visitor& visitor, Seat& seat);
    void Handle(Visitor& visitor, Message& message);
    bool Tick(); // false: the room is over
    bool TakesPlayers() const { return _open && _players.Count() < _maxPlayers; }
    PropertyTable Listed() const;

    void TakeProperties(Visitor& from, Message& message, Player& player);
    void TakeEvent(Visitor& from, Message& message, Player& player);
    void TakeCall(Visitor& from, Message& message, Player& player);
    void TakeNewView(Visitor& from, Message& message, Player& player);
    void TakeDestroyView(Visitor& from, Message& message, Player& player);
    void TakeOwner(Visitor& from, Message& message, Player& player);
    void TakeStream(Visitor& from, Message& message);

    bool Allows(const Action& action);
    void TellPlugin(Player player, PlayerChange change);
    void Repeat(Visitor& from, const Message& message, bool toAll);
    void Broadcast(const Packet& packet, const Visitor* except = nullptr);
    static void Send(Visitor& visitor, const Packet& packet);
    void SendSnapshot(Visitor& visitor, bool created);
    void SetActive(Player& player, bool active, const Visitor* except);
    void ChooseMaster();
    void Write(int actor, const PropertyTable& table, const PropertyTable& changes);
    static int64_t Growth(const PropertyTable& table, const PropertyTable& changes);
    void EraseView(ViewId view);

    int64_t _serial; // rooms take turns by age
    RoomRules _rules;
    std::unique_ptr<Plugin> _plugin;
    std::vector<Seat> _seats;
    std::vector<CachedEvent> _events;
    std::map<ViewId, uint32_t> _statesSent; // so many; objects of the level send without having a View here
    int _lastActor = 0;
    int _searchingOnHost = 0;
    int64_t _propertyBytes = 0;
    size_t _keptBytes = 0; // of views and cached events
    double _tickedAt, _lastActive;
};

} // namespace rooms
