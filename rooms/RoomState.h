// What a room holds: its players, views and properties, as the host and every client in the room keep them. `Room` is
// the client's copy, `HostRoom` the one that counts.
#pragma once

#include "rooms/Value.h"

#include <map>

namespace rooms {

class RoomState;

using ViewId = int32_t;
constexpr ViewId ViewsPerPlayer = 10'000; // ids below belong to the room, player n owns those from n × 10,000 + 1

struct Pose {
    Vec3 position;
    Quat rotation;
};

// One participant. A Player is a handle: copy it to keep it, the reference from a room's list may move.
class Player {
public:
    int Actor() const { return _data->actor; } // 1, 2, 3 …, never given again in the same room
    const String& Name() const { return _data->name; }
    bool IsActive() const { return _data->active; }
    const PropertyTable& Properties() const { return _data->properties; }
    void SetProperties(const PropertyTable& changes) const; // only what changes; null deletes
    bool operator==(const Player&) const = default;

private:
    friend class RoomState;
    friend class HostRoom;
    friend class Client;
    struct Data {
        RoomState* room = nullptr;
        int actor = 0;
        String name;
        bool active = true;
        PropertyTable properties;
    };
    Ref<Data> _data;
};

// A networked object: the same template at the same pose on every client, simulated by whom it belongs to.
class View {
public:
    ViewId Id() const { return _id; }
    const String& Template() const { return _template; }
    const Pose& Start() const { return _start; }
    const List<Value>& Data() const { return _data; }
    int Creator() const { return _id / ViewsPerPlayer; }
    int OwnerId() const { return _owner; } // 0: the room's
    Player& OwnerPlayer() const;           // of the room's views the master, so that bots find a property table
    Player& BelongsTo() const;             // who simulates it; see RoomState::HolderOf

private:
    friend class RoomState;
    friend class Room;
    friend class HostRoom;
    friend class Client;
    RoomState* _room = nullptr;
    ViewId _id = 0;
    String _template;
    Pose _start;
    List<Value> _data;
    int _owner = 0;
    int _unconfirmed = 0; // own changes of the owner that the host has not repeated yet
};

class RoomState {
public:
    virtual ~RoomState();
    RoomState(const RoomState&) = delete;
    RoomState& operator=(const RoomState&) = delete;

    const String& Name() const { return _name; }
    bool IsOpen() const { return _open; }
    bool IsVisible() const { return _visible; }
    int MaxPlayers() const { return _maxPlayers; }

    const List<Player>& Players() const { return _players; } // active and inactive, by actor number
    Player* FindPlayer(int actor) const;                     // none when gone
    Player& Master() const;                                  // in the moment after it left already the next one

    const PropertyTable& Properties() const { return _properties; }
    virtual void SetProperties(const PropertyTable& changes) = 0; // only what changes; null deletes

    const std::map<ViewId, View>& Views() const { return _views; }
    const View* FindView(ViewId view) const;
    // Whom a view belongs to: its owner, or the master when it has none, or one that is gone, inactive or marked as
    // disconnected. Ids of the room need no view: a level makes some objects by itself. None for an unknown view.
    Player* HolderOf(ViewId view) const;

protected:
    friend class Player;
    RoomState() = default;
    virtual void SetPlayerProperties(const Player& player, const PropertyTable& changes) = 0;

    Player& AddPlayer(int actor, const String& name, bool active);
    void RemovePlayer(int actor);
    View& AddView(ViewId id, const String& templateName, const Pose& pose, const List<Value>& data, int owner);
    int NextMaster() const; // the first active player after the master, wrapping round; 0: none
    static void Merge(const PropertyTable& table, const PropertyTable& changes);

    String _name;
    bool _open = true;
    bool _visible = true;
    int _maxPlayers = 0;
    int _master = 0;
    List<Player> _players;
    PropertyTable _properties;
    std::map<ViewId, View> _views;
};

} // namespace rooms
