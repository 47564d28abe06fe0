// Ties an object to its view in the room: the same object exists on every client and belongs to one of them, who
// simulates it. Templates list the components that stream their state, in order:
//
//     <NetworkView observe="PlayerController PlayerInput NetworkRigidbody"/>
//
// Objects of the room are made with their id. Whoever makes one by itself under a fixed id gives it before the first
// callback: `ship->Copy({.before = NetworkView::Numbered(50)})`. A level's own objects say `viewId="1"`.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/net/rooms/RoomClient.h"

// A component that takes part in its view's stream. What one writes is what the same component reads elsewhere.
class IObserved {
public:
    virtual ~IObserved() = default;
    virtual void WriteState(rooms::StreamWriter& state) = 0; // on the client that it belongs to, ten times a second
    virtual void ReadState(rooms::StreamReader& state) = 0;
};

class NetworkView : public engine::Behaviour {
public:
    static std::function<void(engine::Object&)> Numbered(rooms::ViewId id);

    rooms::ViewId ViewId() const { return _viewId; } // 0: none
    const rooms::View* Record() const;               // none for objects that a level made by itself
    bool IsMine() const;
    int OwnerId() const;                    // 0: the room's
    rooms::Player* OwnerPlayer() const;     // of the room's views the master; none without a room
    const List<rooms::Value>& Data() const; // given at its creation

    // Calls a REMOTE method on this object everywhere. With `All` it has also run here when this returns.
    template <class... Args> void Call(const String& method, rooms::Receivers to, const Args&... args) const {
        CallWith(method, to, List<rooms::Value>{rooms::Value(args)...});
    }

protected:
    void OnCreated() override;

private:
    friend class RoomClient;
    struct Observed {
        Ref<engine::Component> component;
        IObserved* state;
    };
    void CallWith(const String& method, rooms::Receivers to, const List<rooms::Value>& args) const;
    void Answer(const String& method, const List<rooms::Value>& args);
    const std::vector<Observed>& FindObserved();
    void Write(rooms::StreamWriter& state);
    void Read(rooms::StreamReader& state);

    String _observe = ""; // set in the template
    rooms::ViewId _viewId = 0;
    std::vector<Observed> _observed;
    Service<RoomClient> _client;
};
