/*
 * Hands messages on in the order of their numbers, keeping early ones in a map until the gap
 * before them closes. Receive decodes the bytes and resets the count when the room changes;
 * ProcessMessage then delivers, stores or drops, and ProcessCache follows up with stored messages
 * that have become due.
 */
#include "battlerules/PhotonServerMessageHandler.h"

#include "base/Json.h"
#include "base/MessagePack.h"

void PhotonServerMessageHandler::Receive(const String& room, std::span<const uint8_t> bytes) {
    auto message = MessagePack::Read<Message>(bytes);
    if (room.IsNull()) {
        Log::Error("Received PhotonServerMessage while not beeing in room. {}", Json::Write(message));
        // Without a room the message goes out at once and leaves the count alone.
        return OnServerMessage(message);
    }
    if (room != _currentRoom) {
        Log::Info("Room: {}", room);
        Reset(room);
    }
    ProcessMessage(message);
}

void PhotonServerMessageHandler::ProcessMessage(const Message& message) {
    if (message.SequenceNo == 0) {
        // Lifts the count from -1 to 0 and opens the way for number 1. Until then number 1 is 2
        // ahead and waits in the map; later messages without a number change nothing here.
        _sequenceNo = std::max(_sequenceNo, 0);
        OnServerMessage(message);
        return ProcessCache();
    }
    _serverSupportsSequence = true;
    int64_t ahead = int64_t{message.SequenceNo} - _sequenceNo;
    if (ahead <= 0) {
        Log::Info("Already processed message {}", Json::Write(message));
    } else if (ahead > 1) {
        _messages.try_emplace(message.SequenceNo, message);
    } else {
        OnServerMessage(message);
        ++_sequenceNo;
        ProcessCache();
    }
}

void PhotonServerMessageHandler::ProcessCache() {
    // Extracting takes the message out of the map before subscribers see it; an empty result, at
    // the first gap, ends the loop.
    while (auto next = _messages.extract(_sequenceNo + 1)) {
        OnServerMessage(next.mapped());
        ++_sequenceNo;
    }
}

void PhotonServerMessageHandler::Reset(const String& room) {
    if (!room.IsNull()) _currentRoom = room;
    _sequenceNo = -1;
    _serverSupportsSequence = true;
    if (_messages.empty()) return;
    Log::Info("Dropping {} unprocessed messages from cache on room change", _messages.size());
    for (const auto& [number, message] : _messages) Log::Info("{} {}", number, Json::Write(message));
    _messages.clear();
}
