// The rules that run beside a room on the host. A plug-in gets its room when it is made and works through that:
//
//     host.AddPlugin("TavrinTdmPlugin:", [](HostRoom& room) { return std::make_unique<BattlePlugin>(room); });
#pragma once

#include "rooms/Wire.h"

namespace rooms {

// Something that a player wants to do. Which fields are set follows from the kind.
struct Action {
    Kind kind; // SetProperties, SetFlags, Event, Call, CreateView, DestroyView or SetOwner
    Player& from;

    int actor = 0;                   // SetProperties: whose (0: the room's); SetOwner: the new owner
    PropertyTable changes = nullptr; // SetProperties
    bool open = true, visible = true;
    uint8_t code = 0; // Event
    Value content;
    ViewId view = 0;            // Call and views
    String name;                // the method or template
    List<Value> args = nullptr; // of a call, or the data of a new view
};

class Plugin {
public:
    virtual ~Plugin() = default;
    virtual bool Allows(const Action& action) {
        return true;
    } // asked before every write, call, event, view and owner change
    virtual bool OnEvent(Player& from, uint8_t code, const Value& content) {
        return false;
    } // true: used up, not relayed
    virtual void OnPlayer(Player& player, PlayerChange change) {}
    virtual void OnTick(double seconds) {} // ten times a second
};

} // namespace rooms
