// The room that this client is in. What it does here happens locally at once and reaches the others in the order in
// which the host takes it; `Client` reports what they do. A room that was left can still be read until the next one.
#pragma once

#include "rooms/RoomState.h"
#include "rooms/Stream.h"

namespace rooms {

class Client;
class Packet;

enum class Receivers { All, Others };

class Room : public RoomState {
public:
    Player& Me() const;
    bool IsMine(ViewId view) const; // this client simulates it

    void SetProperties(const PropertyTable& changes) override;
    void SetFlags(bool open, bool visible);
    // With `All` the event comes back to the sender too, in the common order. Cached ones also reach who joins later.
    void Raise(uint8_t code, const Value& content, Receivers to, bool cached = false);

    // These three are reported before they return, so the object exists when CreateView gives its id.
    ViewId CreateView(const String& templateName, const Pose& pose, const List<Value>& data = {});
    void DestroyView(ViewId view);
    void SetOwner(ViewId view, int actor); // 0: nobody
    // With `All` the call also runs here, before this returns.
    void Call(ViewId view, const String& method, const List<Value>& args, Receivers to);
    void Stream(ViewId view, const StreamWriter& state);

protected:
    void SetPlayerProperties(const Player& player, const PropertyTable& changes) override;

private:
    friend class Client;
    // My writes that the host has not repeated yet. Until it does, what others write to these keys came before.
    struct Unconfirmed {
        int actor; // 0: the room
        String key;
        int count;
    };
    explicit Room(Client& client) : _client(client) {}
    void WriteProperties(int actor, const PropertyTable& table, const PropertyTable& changes);
    PropertyTable TakeProperties(int sender, int actor, const PropertyTable& changes); // what really changed
    bool TakeOwner(int sender, View& view, int owner);                                 // whether it changed

    Client& _client;
    int _me = 0;
    ViewId _lastView = 0;
    std::vector<Unconfirmed> _unconfirmed;
};

} // namespace rooms
