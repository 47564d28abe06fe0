// A plain room chat over ENet: it joins and leaves named rooms and carries opaque bytes. It connects when it is created
// and never again. What arrives goes to the handlers "OnJoinRoom", "OnLeaveRoom", "OnNotJoinedToRoom" (the room's name)
// and "OnRoomMessage" (a RoomMessage) of its own object.
#pragma once

#include "base/Bytes.h"
#include "base/DateTime.h"
#include "engine/core/Behaviour.h"
#include "game/legacy/net/ByteStreams.h"

#include <enet/enet.h>

namespace MessageTypes {
constexpr uint16_t JoinRooom = 1001, LeaveRooom = 1002, RoomMessage = 1003, NotJoinedToRoom = 1004;
}

struct RoomMessage {
    String roomName;
    Bytes message;
    DateTime receiveMessageTime; // this client leaves it unset
};

class UdpRoomChatClient : public engine::Behaviour {
public:
    // Read when the component is created.
    String address = "127.0.0.1";
    int port = 0;
    String serverName = ""; // its CRC-32 comes with the request to connect, for the server to refuse strangers
    String key = "";        // the first packet

    ENetHost* ClientPeer() const { return _clientPeer.get(); }
    ENetPeerState Status() const { return _connection ? _connection->state : ENET_PEER_STATE_DISCONNECTED; }

    // Reliable and in order. Without a connection nothing is sent.
    void JoinRoom(const String& roomName);
    void LeaveRoom(const String& roomName);
    void SendMessage(const String& roomName, std::span<const uint8_t> body); // RangeError above 32767 bytes
    static ByteWriter CreateMessage(uint16_t code);

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    static constexpr uint8_t Channel = 1;

    static void WriteText(ByteWriter& message, std::string_view text);
    static String ReadText(ByteReader& message);
    void SendWithText(ByteWriter message, const String& text);
    void Send(const ByteWriter& message);
    void Receive(ByteReader message);

    std::unique_ptr<ENetHost, decltype(&enet_host_destroy)> _clientPeer{nullptr, &enet_host_destroy};
    ENetPeer* _connection = nullptr;
};
