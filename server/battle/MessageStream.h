// What the plug-in tells the clients of its room. Messages that nobody may miss are numbered 1, 2, 3 …, go to everybody
// and are kept for those who come back; clients wait for each number in turn. All others carry 0.
//
//     stream.Tell(&ServerMessage::LoadLevel, {.LevelName = level});
#pragma once

#include "rooms/HostRoom.h"
#include "sharedlogic/layouts/PluginRecords.h"

namespace server::battle {

using ServerMessage = VelkarisPlugin::DataTypes::PhotonServerMessage;
constexpr uint8_t ServerMessageCode = 10; // of the raised event
constexpr uint8_t ClientMessageCode = 11;

class MessageStream {
public:
    explicit MessageStream(rooms::HostRoom& room) : _room(room) {}

    template <class Payload> void Tell(Ref<Payload> ServerMessage::*key, const std::type_identity_t<Payload>& payload) {
        _numbered.push_back(Envelope(key, payload, static_cast<int>(_numbered.size()) + 1));
        _room.Raise(ServerMessageCode, _numbered.back());
    }
    // Of passing interest: the next one makes up for it.
    template <class Payload>
    void Update(Ref<Payload> ServerMessage::*key, const std::type_identity_t<Payload>& payload) {
        _room.Raise(ServerMessageCode, Envelope(key, payload, 0));
    }
    template <class Payload> void TellOne(const rooms::Player& player, Ref<Payload> ServerMessage::*key,
                                          const std::type_identity_t<Payload>& payload) {
        _room.RaiseTo(player, ServerMessageCode, Envelope(key, payload, 0));
    }
    // All numbered ones above the last that this player has seen.
    void Repeat(const rooms::Player& player, int lastSeen) const {
        for (size_t i = static_cast<size_t>(std::max(lastSeen, 0)); i < _numbered.size(); ++i)
            _room.RaiseTo(player, ServerMessageCode, _numbered[i]);
    }

private:
    template <class Payload>
    static rooms::Value Envelope(Ref<Payload> ServerMessage::*key, const Payload& payload, int number) {
        ServerMessage message{.SequenceNo = number};
        message.*key = New<Payload>(payload);
        return Map<int, Bytes>{{0, MessagePack::Write(message)}};
    }

    rooms::HostRoom& _room;
    std::vector<rooms::Value> _numbered;
};

} // namespace server::battle
