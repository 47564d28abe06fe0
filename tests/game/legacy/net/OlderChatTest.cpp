/*
 * Tests the two older chat clients against servers played by the tests themselves. The room chat
 * runs over ENet, and its server is polled on the test's own thread between frames. The TCP chat
 * exchanges records behind a four-byte length, with a handler as its peer. Both are checked for
 * the normal conversation first and for broken input as well, which must be dropped in the first
 * case and end the connection in the second.
 */
#include "base/Crc32.h"
#include "engine/text/Markup.h"
#include "game/core/IInternetReachability.h"
#include "game/legacy/net/ChatClient.h"
#include "game/legacy/net/ChatFrame.h"
#include "game/legacy/net/ChatTest.h"
#include "game/legacy/net/UdpRoomChatClient.h"
#include "game/services/gameserver/IPlayerIdProvider.h"
#include "rooms/Link.h"
#include "tests/game/core/GameWorld.h"
#include "tests/game/legacy/net/Peers.h"

// Sits on the same object as the client and adds every notification to one string, so a single
// comparison checks their content, number and order.
struct RoomChatListener : engine::Behaviour {
    void OnJoinRoom(const String& room) { Heard += "joined " + room.Std() + ";"; }
    void OnLeaveRoom(const String& room) { Heard += "left " + room.Std() + ";"; }
    void OnNotJoinedToRoom(const String& room) { Heard += "not in " + room.Std() + ";"; }
    void OnRoomMessage(const RoomMessage& got) { Heard += Format("{} bytes;", got.message.Size()).Std(); }
    std::string Heard;
};
COMPONENT(RoomChatListener, HANDLER(OnJoinRoom), HANDLER(OnLeaveRoom), HANDLER(OnNotJoinedToRoom),
          HANDLER(OnRoomMessage))

TEST(UdpRoomChat, HailsThenTalksInRoomsAndDropsBrokenMessages) {
    engine::Headless app;
    // Port 0 lets the system pick a free one, which the client's settings then read back from the
    // host.
    ENetAddress here{htonl(INADDR_LOOPBACK), 0};
    std::unique_ptr<ENetHost, decltype(&enet_host_destroy)> server(rooms::OpenSocket(&here, 1), &enet_host_destroy);
    auto client = AddWithSettings<UdpRoomChatClient>([&](UdpRoomChatClient& made) {
        made.port = server->address.port;
        made.serverName = "rooms";
        made.key = "hi";
    });
    auto listener = client->Owner().Add<RoomChatListener>();
    std::vector<Wire> got;
    auto answer = [&](const Wire& bytes) {
        // The packet is released because ENet takes it over and frees it after sending.
        enet_host_broadcast(server.get(), 1, rooms::MakePacket(bytes, true).release());
    };
    auto serve = [&] { // echoes all but the first packet
        for (ENetEvent event; enet_host_service(server.get(), &event, 0) > 0;) {
            if (event.type == ENET_EVENT_TYPE_CONNECT) {
                // The client introduces itself with the CRC-32 of the server name as connect data,
                // so both sides must use the same spelling.
                EXPECT_EQ(event.data, Crc32::Compute("rooms"));
            }
            if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
            got.push_back(WireOf(rooms::BytesOf(*rooms::PacketPtr(event.packet))));
            if (got.size() > 1) answer(got.back());
        }
    };
    // The client connects by itself once its object is active. Its first packet is the key behind
    // a length byte, and the server does not echo it.
    ASSERT_TRUE(app.Until([&] { return serve(), !got.empty(); }, Patience));
    EXPECT_EQ(got[0], (Wire{2, 'h', 'i'}));

    // The first three are broken: too short, a room name of 200 characters that is not there, and
    // a body length with no body. They must leave no trace. The fourth is whole and gives "not in
    // b", which also shows that the client is still listening.
    for (const Wire& bytes : {Wire{1, 1}, Wire{0xE9, 3, 200, 1}, Wire{0xEB, 3, 0, 255, 255}, Wire{0xEC, 3, 1, 'b'}})
        answer(bytes);
    // The server echoes these calls, so the client hears its own requests as if they were answers.
    client->JoinRoom("a");
    client->SendMessage("a", {});
    // 32767 is the largest body allowed, and one byte more throws before anything is sent. The
    // room name of 200 characters needs two length bytes: 200 holds the low seven bits, 72, with
    // the continue bit, and 1 adds 128.
    client->SendMessage(std::string(200, 'r'), Wire(32767));
    EXPECT_THROW(client->SendMessage("a", Wire(32768)), RangeError);
    client->LeaveRoom("a");
    ASSERT_TRUE(app.Until([&] { return serve(), listener->Heard.ends_with("left a;"); }, Patience));
    EXPECT_EQ(listener->Heard, "not in b;joined a;0 bytes;32767 bytes;left a;");
    // Index 0 is the key and 1 the join, so the two messages follow at 2 and 3. The last two zeros
    // are the length of the empty body.
    EXPECT_EQ(got[2], (Wire{0xEB, 3, 1, 'a', 0, 0}));
    EXPECT_EQ(WireOf(got[3], 5), (Wire{0xEB, 3, 200, 1, 'r'}));
}

namespace TavrinLib::Chat { namespace {

using ChatCommon::ChatProtocol;
using ChatCommon::CommandType;

// Every record comes from "Ann", whose name the history lines in the chat must show.
Ref<ChatProtocol> Record(CommandType type, const String& body = {}) {
    auto made = New<ChatProtocol>();
    made->CommandType = type;
    made->Body = body;
    made->ClientInfo = New<ChatCommon::ClientInfo>();
    made->ClientInfo->Name = "Ann";
    return made;
}

Wire Framed(const Ref<ChatProtocol>& record) { return WireOf(ChatFrame::Write(record).Span()); }

// Reads the length first and then exactly that many bytes. If the client has closed, a blank
// record is returned instead of null, so that callers can still look at its fields.
Ref<ChatProtocol> ExpectRecord(int peer, CommandType type) {
    Wire prefix = PeerRead(peer, 4);
    auto got =
        prefix.empty() ? New<ChatProtocol>() : ChatFrame::Read(PeerRead(peer, ByteReader(prefix).Get<int32_t>()));
    EXPECT_EQ(got->CommandType, type);
    return got;
}

// One object serves both interfaces, so it is registered twice: the chat needs a connection as
// well as a player id before it logs in.
struct OnlinePlayer : IInternetReachability, IPlayerIdProvider {
    bool HasInternet() const override { return true; }
    bool WaitInternet(int) override { return true; }
    Guid PlayerId() const override { return {}; }
};

Ref<ChatClient> ClientOf(int port) {
    return AddWithSettings<ChatClient>([&](ChatClient& made) {
        made.Port = port;
        made.ReceivePauseMs = 1;
    });
}

// The peer's handler fixes the order: login, its result, a request for the history, then one
// message, after which it hangs up. Both rounds go through all of it.
TEST(TcpChat, LogsInShowsTheHistorySendsAndComesBackAfterAPause) {
    GameWorld world;
    auto player = New<OnlinePlayer>();
    ContainerHolder::Get().RegisterInstance<IInternetReachability>(player);
    ContainerHolder::Get().RegisterInstance<IPlayerIdProvider>(player);
    TcpServer server([](int peer) {
        EXPECT_TRUE(ExpectRecord(peer, CommandType::ClientLoginInform)->ChannelName.View().starts_with("VK_"));
        // Sent byte by byte, so the client must collect a frame from many small reads.
        for (uint8_t byte : Framed(Record(CommandType::LoginResult, "True"))) PeerSend(peer, {byte});
        ExpectRecord(peer, CommandType::SendHistory);
        auto history = Record(CommandType::SendHistory);
        // The null entry must be skipped, which is why two lines are awaited and not three. "<b>"
        // must reach the screen as plain characters and not act as markup.
        history->MessageHistory = {Record(CommandType::Message, "one"), nullptr, Record(CommandType::Message, "<b>")};
        PeerSend(peer, Framed(history));
        EXPECT_EQ(ExpectRecord(peer, CommandType::Message)->Body.Std(), std::string(127, 'x'));
    });
    auto client = ClientOf(server.Port);
    auto chat = client->Owner().Add<ChatTest>();
    std::vector<String> lines;
    int left = 0;
    chat->OnReciveMessage.Subscribe([&](const String& line, bool, bool) { lines.push_back(line); });
    chat->OnLeavedRoom.Subscribe([&] { left++; });

    for (int round = 1; round <= 2; round++) {
        lines.clear();
        ASSERT_TRUE(world.App.Until([&] { return lines.size() == 2; }, Patience));
        EXPECT_EQ(chat->CurrentRoom(), ChatTest::CurrentChannel);
        EXPECT_TRUE(lines[0].StartsWith("<color=orange>Ann</color><color=grey>") && lines[0].EndsWith("</color>:one"));
        EXPECT_TRUE(lines[1].EndsWith(":" + engine::Markup::Literal("<b>")));
        // The peer expects only 127 of the 200 characters, so the text is cut before it is sent.
        chat->SendMessage(std::string(200, 'x')); // the peer then hangs up
        ASSERT_TRUE(world.App.Until([&] { return left == round; }, Patience));
        chat->SendMessage("unheard");
        // Two history lines plus the player's own message, which the peer never sends back. The
        // text sent after the room was left must not add a fourth.
        EXPECT_EQ(lines.size(), 3u);
        // The end of a pause is what brings the client back for the second round.
        if (round == 1) engine::Tell::Paused(false);
    }
}

TEST(TcpChat, DisconnectsAfterARefusalOrABadFrame) {
    engine::Headless app;
    auto nested = Record(CommandType::SendHistory);
    // Wraps the record 100 times. Each layer is valid, so only a limit on the depth can refuse it.
    for (int i = 0; i < 100; i++) {
        auto outer = Record(CommandType::SendHistory);
        outer->MessageHistory = {nested};
        nested = outer;
    }
    auto endsDisconnected = [&](int port) {
        auto client = ClientOf(port);
        // None of these peers accepts the login, so being reported as connected at any point is a
        // failure.
        client->OnConnected.Subscribe([] { ADD_FAILURE(); });
        client->Connect("a", Guid());
        EXPECT_TRUE(app.Until([&] { return client->State() == ChatClient::STATE::DISCONNECTED; }, Patience));
        client->DestroyNow();
    };
    endsDisconnected(RefusingPort);
    // A login result other than "True", a length of -1, a single byte that is no record, and the
    // nested history.
    for (const Wire& bad : {Framed(Record(CommandType::LoginResult, "no")), Wire{255, 255, 255, 255},
                            Wire{1, 0, 0, 0, 0xC1}, Framed(nested)}) {
        TcpServer server([&](int peer) {
            PeerSend(peer, bad);
            // The peer keeps its side open, so the client has to end the connection itself.
            PeerAwaitClose(peer);
        });
        endsDisconnected(server.Port);
    }
}

}} // namespace TavrinLib::Chat
