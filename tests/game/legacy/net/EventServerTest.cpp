/*
 * Fixes the byte format of the event server and the behaviour of its clients. The tests go from
 * the inside out: single values through BinaryExtender, whole packets with length and hash through
 * PacketEncodder, then TcpClient and EventServerClient over real loopback sockets. In the
 * connection tests a handler plays the server byte by byte, while the app is stepped until the
 * client's callbacks have been heard. A change in any expected byte here means that the client no
 * longer speaks the same format.
 */
#include "engine/core/Time.h"
#include "game/legacy/net/BinaryExtender.h"
#include "game/legacy/net/EventServerClient.h"
#include "game/legacy/net/Extender.h"
#include "game/legacy/net/ObjectType.h"
#include "tests/game/legacy/net/Peers.h"

namespace NodeNet { namespace {

using BinarySerialization::BinaryExtender;

// An enum travels as its name, so Up is written just like the string "Up" and comes back as a
// string.
ENUM_HERE(Depth, Up, Down)

TEST(EventServerFormat, WritesTheseBytesReadsThemBackAndRefusesThemCutShort) {
    struct {
        NodeValue value;
        // The leading bytes, beginning with the type tag; numbers are little-endian, so 258 is 2,
        // 1. String lengths up to 251 take one byte, 253 announces two more, 252 announces four,
        // and 254 marks a null string. Element counts differ: up to 253 they take one byte, 254
        // announces two and 255 announces four.
        Wire start;
        // How many bytes follow the listed ones; only their number is checked. For int64_t(-1) the
        // tag and one byte are listed and 7 remain, 9 in all.
        size_t more = 0;
    } cases[] = {
        {nullptr, {1}},
        {true, {2, 1}},
        {int8_t(-2), {3, 254}},
        {uint16_t(258), {6, 2, 1}},
        {int64_t(-1), {23, 255}, 7},
        {12.5f, {9, 0, 0, 0x48, 0x41}},
        {"", {11, 0}},
        {Depth::Up, {11, 2, 'U', 'p'}},
        {std::string(251, 'x'), {11, 251}, 251},
        {std::string(252, 'x'), {11, 253, 252, 0}, 252},
        {std::string(65536, 'x'), {11, 252, 0, 0, 1, 0}, 65536},
        {Vec3(2, 0, 0), {13, 0, 0, 0, 64}, 8},
        {Rect{2, 0, 0, 0}, {15, 0, 0, 0, 64}, 12},
        {engine::Colour32(1, 2, 3, 4), {17, 1, 2, 3, 4}},
        {Quat(2, 0, 0, 0), {18, 0, 0, 0, 64}, 12},
        {NodeServerEventResponse{{{true}, "a"}, ErrorCodes::GameFull}, {21, 1, 'a', 252, 255, 2, 1}},
        {std::vector{NodeCodeServerEvent{{}, 7}}, {120, 1, 7, 0, 1}},
        {std::vector<String>{nullptr, "a"}, {111, 2, 254, 1, 'a'}},
        {std::array{Depth::Up}, {111, 1, 2, 'U', 'p'}},
        {std::vector<bool>(253), {102, 253}, 253},
        {std::vector<uint8_t>(254), {104, 254, 254, 0}, 254},
        {std::vector<uint8_t>(65536), {104, 255, 0, 0, 1, 0}, 65536},
        {ByteProperties{{9, true}}, {200, 1, 9, 2, 1}},
        {Properties{{"", nullptr}}, {201, 1, 0, 1}},
        {std::vector<NodeValue>{true, ""}, {202, 2, 2, 1, 11, 0}},
    };
    for (const auto& [value, start, more] : cases) {
        SCOPED_TRACE(testing::PrintToString(start));
        Bytes bytes = BinaryExtender::GetBytes(value);
        EXPECT_EQ(WireOf(bytes.Span(), start.size()), start);
        EXPECT_EQ(bytes.Size(), start.size() + more);
        // Makes the round trip through the Base64 text form as well. The result is compared by
        // writing it again, because an enum comes back as a string and would not equal the
        // original value.
        NodeValue back = BinaryExtender::Deserialize(BinaryExtender::SerializeToString(value));
        EXPECT_EQ(WireOf(BinaryExtender::GetBytes(back).Span()), WireOf(bytes.Span()));
        // Every value must notice the loss of its last byte. ReadObject throws here, while the
        // GetObject and Deserialize calls in the next test turn bad input into an empty value.
        ByteReader cut(bytes.Span().first(bytes.Size() - 1));
        EXPECT_THROW(BinaryExtender::ReadObject(cut), FormatError);
    }
    EXPECT_EQ(WireOf(BinaryExtender::GetBytes(std::pair(1, 2), 2).Span()), (Wire{0, 0, 0})); // a kind without a tag
    // The bytes 2, 1 are a valid true, but asking for a float must throw instead of converting it.
    EXPECT_THROW(BinaryExtender::GetObject<float>(Wire{2, 1}), FormatError);
}

TEST(EventServerFormat, HostileBytesGiveNothing) {
    Wire nested;
    // Each 202, 1 opens a list with one element, and the final 1 is a null at the bottom. The
    // bytes are well formed, so it is the depth of 100,000 that has to be refused before the
    // recursion uses up the stack.
    for (int i = 0; i < 100'000; i++) nested.insert(nested.end(), {202, 1});
    nested.push_back(1);
    // An unknown tag, a null string, a string and an array that claim huge sizes with nothing
    // behind them, and the nested lists. The claimed size must not be trusted for an allocation.
    for (const Wire& bytes :
         {Wire{25}, Wire{11, 254}, Wire{11, 252, 255, 255, 255, 255}, Wire{110, 255, 255, 255, 255, 255}, nested})
        EXPECT_TRUE(BinaryExtender::GetObject(bytes).IsEmpty());
    EXPECT_TRUE(BinaryExtender::Deserialize("not Base64!").IsEmpty());
}

// Each level is indented by two more spaces, so the null under key "a" stands at four. For
// Properties only the end is compared, which leaves the printed type name open.
TEST(EventServerFormat, DebugTextShowsWhatIsInside) {
    EXPECT_EQ(Extender::ToDebugString(std::vector{5, 6}).Std(), "vector<int>(2 elements):\n  5\n  6\n");
    EXPECT_EQ(Extender::ToDebugString(std::array{5}).Std(), "Array of int(1 elements):\n  5\n");
    EXPECT_TRUE(Extender::ToDebugString(Properties{{"a", nullptr}}).EndsWith("(1 elements):\n  a: \n    null\n"));
    EXPECT_EQ(Extender::ToDebugString(NodeCodeServerEvent{{"x"}, 7}).Std(),
              "NodeNet.NodeCodeServerEvent\n  code: 7\n\n  data: x\n\n");
}

TEST(EventServerPackets, CarryTheirLengthAndHash) {
    PacketEncodder encoder;
    // Encodes a single value and keeps at most the first bytes, so that long packets can be
    // checked by their prefix alone.
    auto encode = [&](NodeValue value, const IPacketHash& hash, size_t most = SIZE_MAX) {
        return WireOf(encoder.Encode({&value, 1}, hash), most);
    };
    // Makes a string whose encoded form has exactly this many bytes. For 253 that is a tag, one
    // length byte and 251 characters; for 256 it is a tag, three length bytes and 252 characters.
    // No string encodes to 254 or 255 bytes, so those sizes cannot be asked for.
    auto ofLength = [](size_t body) { return std::string(body - (body > 253 ? 4 : 2), 'x'); };
    // The first byte counts the body after it: a tag, a two-byte code and five bytes for the float
    // make 8.
    EXPECT_EQ(encode(NodeCodeServerEvent{{12.5f}, 65535}, NoHash()), (Wire{8, 20, 255, 255, 9, 0, 0, 0x48, 0x41}));
    // Body lengths up to 253 take one byte. From there 254 announces two bytes, so 256 is 254, 0,
    // 1, and 65535 is the first to need 255 with four bytes.
    EXPECT_EQ(encode(ofLength(253), NoHash(), 2), (Wire{253, 11}));
    EXPECT_EQ(encode(ofLength(256), NoHash(), 4), (Wire{254, 0, 1, 11}));
    EXPECT_EQ(encode(ofLength(65534), NoHash(), 4), (Wire{254, 254, 255, 11}));
    EXPECT_EQ(encode(ofLength(65535), NoHash(), 6), (Wire{255, 255, 255, 0, 0, 11}));
    // The hash stands between length and body as two bytes, here 3, 0, and is not counted in the
    // length of 2.
    EXPECT_EQ(encode(true, OddHash()), (Wire{2, 3, 0, 2, 1}));
    EXPECT_EQ(OddHash::ComputeHash(Wire{1, 2, 3}), 1);
    EXPECT_EQ(OddHash::ComputeHash(Wire{10, 20}), 8);
}

TEST(EventServerPackets, ASendThatStallsHalfWayClosesTheConnection) {
    // Declared before the server, so that it outlives the handler that waits on it.
    std::atomic<bool> over = false;
    TcpServer server([&](int) { over.wait(false); }); // reads nothing
    TcpSocket socket;
    socket.Connect(IPEndPoint::Resolve("127.0.0.1", server.Port).at(0));
    PacketEncodder encoder;
    encoder.TimeoutMs = 50;
    // 48 MiB is far more than the socket buffers hold. As the peer reads nothing, the send gets
    // part of the way and then stalls until the 50 ms are over.
    NodeValue huge = std::string(48 << 20, 'x');
    EXPECT_THROW(encoder.Send(&socket, {&huge, 1}, NoHash()), TimeoutError);
    // Part of the packet has already gone out. Anything sent later on this socket would be taken
    // for the rest of it, so the connection cannot be used again.
    EXPECT_TRUE(socket.IsClosed());
    EXPECT_EQ(encoder.sendedPackets, 0);
    // Lets the handler return; otherwise it would wait forever.
    over = true;
    over.notify_all();
}

TEST(EventServerConnection, EndsDisconnectedAfterARefusalOrABadPacket) {
    ExpectError("Connection to the server is impossible!");
    ExpectError("Hash incorrect");
    ExpectError("Receive packet error!");
    engine::Headless app;
    std::atomic<int> ends = 0;
    {
        TcpClient refused("127.0.0.1", RefusingPort);
        refused.OnConnectFailed.Subscribe([&](TcpClient&) { ends++; });
        refused.Connect();
        ASSERT_TRUE(app.Until([&] { return ends == 1; }, Patience));
        EXPECT_EQ(refused.Status(), TcpClientStatus::Disconnected);
        refused.Send(1); // only logged
    }
    // The first claims 10,000,001 bytes (129 + 150 * 256 + 152 * 65536). The second carries hash 4
    // where the good packet with the same body has 3. The third promises nine bytes and brings
    // one.
    const Wire tooLong{255, 129, 150, 152, 0}, wrongHash{2, 4, 0, 2, 1}, cutShort{9, 1};
    for (const Wire& bad : {tooLong, wrongHash, cutShort}) {
        TcpServer server([&](int peer) {
            // A good packet goes first, so the count of 1 at the end shows that it was accepted
            // and the bad one was not.
            PeerSend(peer, {2, 3, 0, 2, 1});
            PeerSend(peer, bad);
            // For the first two the peer waits, so it has to be the client that closes. The cut
            // packet needs the opposite: the peer hangs up in the middle of it.
            if (bad != cutShort) PeerAwaitClose(peer);
        });
        TcpClient client("127.0.0.1", server.Port, std::make_unique<OddHash>());
        ends = 0;
        client.OnDisconnect.Subscribe([&](TcpClient&) { ends++; });
        client.Connect();
        ASSERT_TRUE(app.Until([&] { return ends > 0; }, Patience));
        // The connection has already ended, so this call must not raise OnDisconnect a second
        // time.
        client.Disconnect();
        EXPECT_EQ(ends, 1);
        EXPECT_EQ(client.ReceivedPacketsCount(), 1);
    }
}

TEST(EventServerConnection, DeliversSplitPacketsPingsAndComesBackAfterADrop) {
    ExpectError("a listener's fault");
    engine::Headless app;
    // Runs once for each connection, so the client has to go through the same exchange again after
    // it reconnects.
    TcpServer server([](int peer) {
        Wire ping = PeerRead(peer, 9);
        ASSERT_EQ(WireOf(ping, 5), (Wire{8, 20, 255, 255, 9}));
        PeerSend(peer, {10, 22, 255, 255, 0, 0, 9, 0, 0, 0x80, 0xBF}); // as if sent a second before the start
        // A ping from the server's side. The client must send its content, here true, back under
        // tag 22, as the next line expects.
        PeerSend(peer, {5, 20, 255, 255, 2, 1});
        EXPECT_EQ(PeerRead(peer, 8), (Wire{7, 22, 255, 255, 0, 0, 2, 1}));
        // Two packets, one byte at a time, so the client has to piece them together. The first
        // uses the long length form for only five bytes and holds the int 7; the second is the
        // response "a" with code 3 and no data.
        for (uint8_t byte : Wire{254, 5, 0, 7, 7, 0, 0, 0, /**/ 6, 21, 1, 'a', 3, 0, 1}) {
            PeerSend(peer, {byte});
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // The first connection ends with the event "b"; the second ends with Disconnect, and then
        // nothing is read.
        Wire bye = PeerRead(peer, 5);
        EXPECT_TRUE(bye.empty() || bye == (Wire{4, 19, 1, 'b', 1}));
    });
    auto client = AddWithSettings<EventServerClient>([&](EventServerClient& made) {
        made.port = server.Port;
        made.pingInterval = 1000;
    });
    std::string heard;
    for (std::string name : {"connect", "disconnect"}) client->On(name, [&, name](auto&) { heard += name + " "; });
    // Subscribed ahead of the listener that records the number, so that 7 is heard only if an
    // exception in one listener does not stop the next.
    client->On("message", [](auto&) { throw Error("a listener's fault"); });
    client->On("message", [&](const NodeValue& data) { heard += std::to_string(data.As<int32_t>()) + " "; });
    client->OnResponse("a", [&](auto&, uint16_t error) { heard += "a" + std::to_string(error) + " "; });

    client->Connect();
    EXPECT_TRUE(app.Until([&] { return heard == "connect 7 a3 "; }, Patience)) << heard;
    // The answered ping carries the time -1, so the result is the present time plus 1. That gives
    // both bounds: at least 1, and at most the current time plus 1.
    EXPECT_GE(client->Ping(), 1);
    EXPECT_LE(client->Ping(), engine::Time::Real + 1);
    client->Emit("b", nullptr); // the peer hangs up
    EXPECT_TRUE(app.Until([&] { return heard.ends_with("disconnect "); }, Patience)) << heard;

    heard.clear();
    client->Connect();
    EXPECT_TRUE(app.Until([&] { return heard == "connect 7 a3 "; }, Patience)) << heard;
    client->Disconnect();
    // Disconnect reports at once, before another frame runs. The frames after it must not report
    // the same end again.
    EXPECT_EQ(heard, "connect 7 a3 disconnect ");
    app.Frames(2);
    EXPECT_EQ(heard, "connect 7 a3 disconnect ");
}

}} // namespace NodeNet
