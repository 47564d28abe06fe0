// Receives what the battle plug-in says and hands it to the game in order. Numbered messages wait for their turn,
// however they arrive; in a new room they start after the first one without a number. One for the whole process: it
// keeps its place when the connection is lost, so that the plug-in can send the rest.
#pragma once

#include "base/Event.h"
#include "base/Log.h"
#include "sharedlogic/layouts/PluginRecords.h"

#include <map>

// An event whose subscribers cannot keep a message from one another: what one throws is logged.
template <class... Args> class SafeEvent {
public:
    template <class Owner, class Method> void Subscribe(Owner* owner, Method method) const {
        auto one = std::make_shared<Event<Args...>>();
        one->Subscribe(owner, method);
        _subscribers.push_back(std::move(one));
    }
    template <class Owner, class... Method> void Unsubscribe(Owner* owner, Method... method) const {
        for (auto& one : _subscribers) one->Unsubscribe(owner, method...);
        std::erase_if(_subscribers, [](const auto& one) { return !one->HasSubscribers(); });
    }
    void operator()(Args... args) const {
        for (const auto& one : std::vector(_subscribers)) { // changes meanwhile count from the next time
            try {
                (*one)(args...);
            } catch (const std::exception& error) {
                Log::Error("A battle message was not handled: {}", error.what());
            }
        }
    }

private:
    mutable std::vector<std::shared_ptr<Event<Args...>>> _subscribers;
};

class PhotonServerMessageHandler {
public:
    using Message = VelkarisPlugin::DataTypes::PhotonServerMessage;

    PhotonServerMessageHandler() { Reset(nullptr); }
    PhotonServerMessageHandler(const PhotonServerMessageHandler&) = delete;

    // The bytes of a raised event 10, and the room that it came in; null: none. FormatError when they are no message.
    void Receive(const String& room, std::span<const uint8_t> bytes);

    int SequenceNo() const { return _sequenceNo; } // of the last that was handed over
    bool ServerSupportsSequence() const { return _serverSupportsSequence; }

    SafeEvent<const Message&> OnServerMessage;

private:
    void Reset(const String& room);
    void ProcessMessage(const Message& message);
    void ProcessCache();

    String _currentRoom;
    std::map<int, Message> _messages; // that came ahead of their turn
    int _sequenceNo = -1;
    bool _serverSupportsSequence = true;
};
