/*
 * Speaks to a chat server over one ENet channel. OnCreated starts the connection, with a check sum
 * of the server's name as its connect data, and once it stands OnFrame sends the key as bare text.
 * Other messages start with a 16-bit code, followed by the room's name and, for a room message,
 * the body. Incoming ones are read the same way and passed to the owner under names such as
 * OnJoinRoom.
 */
#include "game/legacy/net/UdpRoomChatClient.h"

#include "base/Crc32.h"
#include "rooms/Link.h"

COMPONENT(UdpRoomChatClient, FIELD(address), FIELD(port), FIELD(serverName), FIELD(key), HANDLER(JoinRoom),
          HANDLER(LeaveRoom))

void UdpRoomChatClient::OnCreated() {
    _clientPeer.reset(rooms::OpenSocket(nullptr, 1));
    ENetAddress server{.port = static_cast<uint16_t>(port)};
    if (enet_address_set_host(&server, address.CStr()) != 0) return Log::Warning("Cannot resolve \"{}\"", address);
    // Channels count from zero, so using this one takes Channel + 1 of them.
    _connection = enet_host_connect(ClientPeer(), &server, Channel + 1, Crc32::Compute(serverName.View()));
}

void UdpRoomChatClient::OnFrame() {
    ENetEvent event;
    while (_connection && enet_host_service(ClientPeer(), &event, 0) > 0) {
        if (event.type == ENET_EVENT_TYPE_CONNECT) SendWithText({}, key);
        // Only a received message brings a packet, and ENet leaves it to the caller to destroy.
        if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
        rooms::PacketPtr packet(event.packet);
        try {
            Receive(ByteReader(rooms::BytesOf(*packet)));
        } catch (const FormatError& error) {
            Log::Warning("Room chat message dropped: {}", error.what());
        }
    }
}

void UdpRoomChatClient::OnDestroyed() {
    if (!_connection) return;
    // Disconnecting at once throws away what is still queued, so a last LeaveRoom is sent off
    // first.
    enet_host_flush(ClientPeer());
    enet_peer_disconnect_now(std::exchange(_connection, nullptr), 0);
}

void UdpRoomChatClient::JoinRoom(const String& roomName) {
    SendWithText(CreateMessage(MessageTypes::JoinRooom), roomName);
}

void UdpRoomChatClient::LeaveRoom(const String& roomName) {
    SendWithText(CreateMessage(MessageTypes::LeaveRooom), roomName);
}

void UdpRoomChatClient::SendMessage(const String& roomName, std::span<const uint8_t> body) {
    // The length is written as a signed 16-bit number, in which 32768 would become -32768.
    if (body.size() > INT16_MAX) throw RangeError(Format("Expected at most 32767 bytes, found {}", body.size()).Std());
    ByteWriter message = CreateMessage(MessageTypes::RoomMessage);
    WriteText(message, roomName);
    message.Put<int16_t>(body.size());
    message.Append(body);
    Send(message);
}

ByteWriter UdpRoomChatClient::CreateMessage(uint16_t code) {
    ByteWriter message;
    message.Put(code);
    return message;
}

// The length comes first, seven bits a byte, the lowest first.
void UdpRoomChatClient::WriteText(ByteWriter& message, std::string_view text) {
    // 300 becomes 0xAC 0x02: its low seven bits, 44, with the top bit set, then 300 >> 7 = 2. An
    // empty text is one zero byte.
    size_t length = text.size();
    for (; length >= 0x80; length >>= 7) message.Put<uint8_t>(length | 0x80);
    message.Put<uint8_t>(length);
    message.AppendText(text);
}

String UdpRoomChatClient::ReadText(ByteReader& message) {
    // Five groups of seven bits reach past 32 bits, hence the wider type.
    int64_t length = 0;
    for (int shift = 0; shift < 32; shift += 7) {
        uint8_t group = message.Get<uint8_t>();
        length |= int64_t(group & 0x7F) << shift;
        if (group < 0x80) return message.TakeText(length);
    }
    throw FormatError("Expected a length of at most five bytes");
}

void UdpRoomChatClient::SendWithText(ByteWriter message, const String& text) {
    WriteText(message, text);
    Send(message);
}

void UdpRoomChatClient::Send(const ByteWriter& message) {
    // Until the connection stands, messages are dropped without an error, joins included.
    if (Status() != ENET_PEER_STATE_CONNECTED) return;
    enet_peer_send(_connection, Channel, rooms::MakePacket(message.Written(), true).get());
}

void UdpRoomChatClient::Receive(ByteReader message) {
    switch (message.Get<uint16_t>()) {
    case MessageTypes::JoinRooom: Owner().Send("OnJoinRoom", ReadText(message)); break;
    case MessageTypes::LeaveRooom: Owner().Send("OnLeaveRoom", ReadText(message)); break;
    case MessageTypes::NotJoinedToRoom: Owner().Send("OnNotJoinedToRoom", ReadText(message)); break;
    case MessageTypes::RoomMessage: {
        // The name stands ahead of the body's length, so it is read in an earlier statement.
        RoomMessage received{.roomName = ReadText(message)};
        received.message = Bytes(message.Take(message.Get<int16_t>()));
        Owner().Send("OnRoomMessage", received);
    }
    }
}
