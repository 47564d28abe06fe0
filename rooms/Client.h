// The client's side of the room service: finds or makes a room, keeps the place in it over a lost connection and
// reports what the others do. Everything runs on the main thread; a thread below keeps the connection alive meanwhile.
//
//     client.OnJoined.Subscribe(this, &Lobby::StartLoading);
//     client.Connect("127.0.0.1", 5055, version, Guid::NewGuid().ToString());
//     ...
//     client.Dispatch();                                            // once a frame
//     client.CurrentRoom()->Raise(11, bytes, Receivers::Others);
#pragma once

#include "base/Event.h"
#include "base/Log.h"
#include "rooms/Room.h"

#include <deque>
#include <memory>

namespace rooms {

class Message;
class Network;
struct Arrival;

enum class State { Disconnected, Connecting, Connected, InRoom };
enum class JoinRequest { Random, ByName, Create, Rejoin };

struct RoomOptions {
    String name; // null: the host makes one
    String lobby = "";
    int maxPlayers = 8;
    int playerTimeToLive = 60'000; // ms that a lost player keeps its place
    int emptyTimeToLive = 60'000;  // ms that a room without players lives on
    PropertyTable properties;
    List<String> listedKeys; // properties that the lobby shows and filters by
    String plugin;           // "TavrinTdmPlugin:1.0"; null: none
};

struct RoomInfo {
    String name;
    bool open;
    int players;
    PropertyTable properties; // the listed ones
};

class Client {
public:
    Client();
    ~Client();
    Client(const Client&) = delete;

    // The user id proves who comes back to a room, so it is a new GUID for each search and shown to nobody.
    void Connect(const String& host, uint16_t port, const String& gameVersion, const String& userId);
    void Disconnect();         // the place in the room is kept for its time to live
    bool ReconnectAndRejoin(); // false: no room to go back to
    void SetOffline(bool offline);
    void SetName(const String& name); // what other players see
    void Dispatch();                  // once a frame: hands over what has arrived
    void RunQueue(bool run);          // false: holds everything after the current message
    void SetPaused(bool paused);      // the game is in the background: disconnects after BackgroundTimeout

    void JoinRandom(const String& lobby, const String& filter, int maxPlayers);
    void Join(const String& room);
    void Create(const RoomOptions& options);
    void Leave();
    void WatchLobby(const String& lobby); // reports the room list now and when it changes

    Room* CurrentRoom() const { return _state == State::InRoom ? _room.get() : nullptr; }
    Room* LastRoom() const { return _room.get(); } // also after it was left or lost, until the next is joined
    State GetState() const { return _state; }
    bool IsOffline() const { return _offline; }
    int SilenceMs() const; // since anything arrived
    // And the last connection with it: no room is left to go back to.
    bool HasHostEnded() const { return _hostHasEnded; }

    int BackgroundTimeout = 10'000; // ms

    Event<> OnConnected;
    Event<const String&> OnConnectFailed; // "no_answer" or "refused"
    Event<> OnDisconnected;
    Event<> OnRoomCreated; // comes before OnJoined
    Event<> OnJoined;
    // Why: "no_match", "no_room", "closed", "full", "name_taken", "no_plugin", "place_lost", "refused",
    // "not_connected".
    Event<JoinRequest, const String&> OnJoinFailed;
    Event<> OnLeft;
    Event<Player&> OnPlayerJoined;
    Event<Player&> OnPlayerLeft;
    Event<Player&> OnActivityChanged;
    Event<Player&> OnMasterChanged;
    // What changed, with null for what was deleted. Own writes are reported too, once the host has them.
    Event<const PropertyTable&> OnRoomPropertiesChanged;
    Event<Player&, const PropertyTable&> OnPlayerPropertiesChanged;
    Event<uint8_t, const Value&, int> OnEvent; // code, content, sender (0: the host's plug-in)
    Event<View&> OnViewCreated;
    Event<View&> OnViewDestroyed;
    Event<View&, int, int> OnOwnerChanged;                        // new, old
    Event<ViewId, const String&, const List<Value>&, int> OnCall; // view, method, arguments, sender
    Event<ViewId, StreamReader&> OnStream;
    Event<const List<RoomInfo>&> OnRoomList;

private:
    friend class Room;

    void Open();
    void Handle(Arrival& arrival);
    void HandlePacket(std::span<const uint8_t> packet);
    void HandleMessage(Message message);
    void HandleRepeated(Message& message);
    void TakeWelcome(Message& message);
    void TakeFailed(Message& message);
    void TakeRoomList(Message& message);
    void TakeJoined(Message& message);
    void TakePlayers(Message& message);
    void TakeViews(Message& message);
    void TakeCachedEvents(Message& message);
    void TakePlayerChange(Message& message);
    void TakeMaster(int actor);
    void TakeProperties(int sender, int actor, const PropertyTable& changes);
    void AddView(ViewId id, const String& templateName, const Pose& pose, const List<Value>& data, int owner);
    void ChangeOwner(int sender, ViewId id, int owner);
    Room& NewRoom(const String& name, int me);
    void Lose(State state, const Event<>& report); // the room, and perhaps the connection
    void Later(std::function<void()> report) { _reports.push_back(std::move(report)); }
    void LaterInRoom(std::function<void()> report); // unless the room was left before

    // For Room. Send is false when nobody can hear it.
    bool Send(const Packet& packet, bool reliable = true);
    void Ask(JoinRequest request, const Packet& packet);
    void RemoveView(Room& room, ViewId view);
    void ReportProperties(int actor, const PropertyTable& changes);
    // A subscriber that fails must not take the connection with it.
    template <class... Taken, class... Args> void Tell(const Event<Taken...>& event, Args&&... args) {
        try {
            event(std::forward<Args>(args)...);
        } catch (const std::exception& error) {
            Log::Error("A room report failed: {}", error.what());
        }
    }

    struct Server {
        String host;
        uint16_t port = 0;
        String gameVersion, userId;
    };
    Server _server;
    String _name = "";
    State _state = State::Disconnected;
    bool _offline = false;
    bool _running = true;
    bool _placeKept = false; // by the host, in _room
    bool _rejoining = false;
    bool _hostHasEnded = false;
    std::unique_ptr<Network> _network;
    std::unique_ptr<Room> _room, _roomBefore; // the one before may still be in use by whoever asked for the next
    std::deque<std::function<void()>> _reports;
};

} // namespace rooms
