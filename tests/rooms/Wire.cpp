// Values on the wire, and what happens to those who send broken packets.
#include "rooms/Link.h"
#include "tests/ExpectError.h"
#include "tests/rooms/Fuzz.h"
#include "tests/rooms/World.h"

namespace rooms {

// Stands for a type of the game's own that is registered for the wire. The comparison is needed to
// check values that hold it.
struct Score {
    int16_t kills = 0;
    bool operator==(const Score&) const = default;
};

// High byte first: 300 becomes 1 and 44, and ReadScore puts together 1 * 256 + 44. A negative
// count survives too, as -1 becomes 255 and 255 and the cast makes it -1 again.
Bytes WriteScore(const Score& score) { return Bytes{uint8_t(score.kills >> 8), uint8_t(score.kills)}; }
Score ReadScore(std::span<const uint8_t> bytes) {
    // Without this check a shorter extension would be read past its end.
    if (bytes.size() != 2) throw FormatError("A score has 2 bytes");
    return {int16_t(bytes[0] << 8 | bytes[1])};
}

// Writes the value and reads it back from the bytes. Reading must also use up all of them, as a
// leftover would be taken for the next value in a packet.
Value OverTheWire(const Value& value) {
    MessagePack::Writer writer;
    value.Write(writer);
    MessagePack::Reader reader(writer.Written());
    Value read = Value::Read(reader);
    EXPECT_TRUE(reader.AtEnd());
    return read;
}

TEST(Value, TravelsAndConverts) {
    RegisterType('B', WriteScore, ReadScore);
    RegisterType('X', WriteScore, ReadScore); // changes nothing
    // One entry for each kind of value, with numbers and text as keys in the same table. The last
    // number does not fit into 32 bits.
    Value::Table all{{1, true},
                     {2, -5},
                     {3, 0.5f},
                     {4, "text"},
                     {5, Bytes{1, 2}},
                     {6, Vec3(1, 2, 3)},
                     {7, Quat(1, 2, 3, 4)},
                     {8, List<Value>{1, nullptr}},
                     {"nine", Value::Table{{"a", 1}}},
                     {10, Score{300}},
                     {11, int64_t(-1) << 40}};
    Value read = OverTheWire(all);
    EXPECT_EQ(read, Value(all));
    EXPECT_EQ(read.As<Value::Table>().At(10).As<Score>(), Score{300});

    auto names = OverTheWire(Map<int, String>{{101, "Nemo"}}).As<Map<int, String>>();
    EXPECT_EQ(names.At(101), "Nemo");
    EXPECT_EQ(OverTheWire(List<int32_t>{7, -1}).As<List<int32_t>>(), (List<int32_t>{7, -1}));
    // The largest int16_t is 32'767. Or gives its fallback in such a case, where As throws.
    EXPECT_EQ(Value(40'000).Or<int16_t>(-1), -1); // does not fit
    // Text is not turned into a number, even if it looks like one. A whole number does become a
    // float, as the next line shows.
    EXPECT_THROW(Value("5").As<int>(), FormatError);
    EXPECT_EQ(Value(3).As<float>(), 3);
    EXPECT_TRUE(Value().As<String>().IsNull());
    MessagePack::Writer forged;
    // Three bytes under the tag of Score, which has two. The value can still be read from the
    // packet, and only asking for the Score fails, so here the fallback comes out.
    forged.Extension('B', std::vector<uint8_t>{1, 2, 3});
    MessagePack::Reader reader(forged.Written());
    EXPECT_EQ(Value::Read(reader).Or(Score{-1}), Score{-1});

    Value deep = 1;
    // The number 1 inside MaxDepth lists still gets through, and one list more must be refused.
    // The limit keeps nested lists from using up the stack.
    for (int i = 0; i < Value::MaxDepth; i++) deep = List<Value>{deep};
    EXPECT_EQ(OverTheWire(deep), deep);
    EXPECT_THROW(OverTheWire(List<Value>{deep}), FormatError);
}

// Sends whatever bytes it likes, and connects again when the host has had enough.
class Forger {
public:
    // Uses ENet directly and not Client, so that nothing checks or puts in order what is sent. The
    // socket belongs to this object.
    explicit Forger(uint16_t port) : _port(port), _socket(OpenSocket(nullptr, 1)) {}
    ~Forger() { enet_host_destroy(_socket); }

    bool IsConnected() const { return _connected; }
    // Counts ended connections. The tests wait for it to see that the host has acted.
    int Ended = 0;
    // Has to be called again and again, in turn with the host. The peer is set as soon as
    // connecting begins, but only the connect event makes IsConnected true. After a disconnect the
    // peer is null, so the next step starts a new connection.
    void Step() {
        if (!_peer) {
            ENetAddress address{.host = ENET_HOST_TO_NET_32(INADDR_LOOPBACK), .port = _port};
            _peer = enet_host_connect(_socket, &address, 2, ProtocolNumber);
        }
        ENetEvent event;
        // A timeout of 0 only takes what is there. Waiting would block the host, which runs in the
        // same thread.
        while (enet_host_service(_socket, &event, 0) > 0) {
            // ENet leaves a received packet to the receiver, who has to free it.
            if (event.type == ENET_EVENT_TYPE_RECEIVE) enet_packet_destroy(event.packet);
            if (event.type == ENET_EVENT_TYPE_CONNECT) {
                _connected = true;
                // An intact greeting and join come first, so that the damaged packets come from a
                // player inside the room. Each connection brings a new user id and is thus a
                // stranger to the host.
                Send(Packet(Kind::Hello, "1.0", Guid::NewGuid().ToString()).Bytes());
                Send(Packet(Kind::Join, "R").Bytes());
            }
            if (event.type == ENET_EVENT_TYPE_DISCONNECT) {
                _connected = false;
                _peer = nullptr;
                ++Ended;
            }
        }
    }
    // Needs a peer, so callers make sure of the connection first. ENet copies the bytes, which may
    // therefore belong to a temporary packet. Reliable packets on one channel arrive in the order
    // sent.
    void Send(std::span<const uint8_t> bytes) {
        enet_peer_send(_peer, 0, enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE));
    }

private:
    uint16_t _port;
    ENetHost* _socket;
    ENetPeer* _peer = nullptr;
    bool _connected = false;
};

// Packets of every kind that a client sends, most of them damaged.
std::vector<uint8_t> Damaged(Fuzz& fuzz) {
    PropertyTable table{{"score", List<Value>{1, Vec3(1, 2, 3)}}, {"names", Map<int, String>{{101, "Nemo"}}}};
    StreamWriter state;
    state.Write(Vec3(1, 2, 3));
    state.EndSegment();
    std::vector<uint8_t> bytes;
    // The packets are temporaries, so their bytes are copied before the statement ends.
    auto copy = [&](const Packet& packet) { bytes.assign(packet.Bytes().begin(), packet.Bytes().end()); };
    // One of 20'001 to 20'003, so few that packets of different kinds often mean the same view.
    ViewId view = 20'001 + fuzz.Below(3);
    // Gives 0 to 13. Another case needs a higher bound as well, or it is never chosen.
    switch (fuzz.Below(14)) {
    case 0: copy(Packet(Kind::SetProperties, fuzz.Below(3), table)); break;
    case 1: copy(Packet(Kind::SetFlags, true, true)); break;
    case 2: copy(Packet(Kind::Event, 1, table, true, true)); break;
    case 3: copy(Packet(Kind::Call, view, "Fire", List<Value>{1, "x"})); break;
    case 4: copy(Packet(Kind::CreateView, view, "PlayerVK", Vec3(), Quat(), List<Value>{1})); break;
    case 5: copy(Packet(Kind::DestroyView, view)); break;
    case 6: copy(Packet(Kind::SetOwner, view, fuzz.Below(3))); break;
    case 7: copy(Packet(Kind::Stream, view, state)); break;
    case 8: copy(Packet(Kind::Create, nullptr, "", 8, 1, 1, nullptr, table, List<String>{"score"})); break;
    case 9: copy(Packet(Kind::JoinRandom, "", "C0 = \"x\"", 8)); break;
    case 10: copy(Packet(Kind::Rejoin, "R")); break;
    case 11: copy(Packet(Kind::Leave)); break;
    case 12: copy(Packet(Kind::SetName, "Nemo")); break;
    case 13: copy(Packet(Kind::WatchLobby, "")); break;
    }
    return fuzz.Damaged(bytes);
}

TEST_F(World, BrokenPacketsEndOnlyTheirOwnConnection) {
    Log::SetConsole(false);
    for (Fuzz fuzz(50'000); fuzz.GoesOn();) { // the decoder alone is quick
        std::vector<uint8_t> bytes = Damaged(fuzz);
        try {
            // The same bytes are read in both ways that a receiver may use: field by field as
            // values, and as a view number followed by a stream. The second way needs a message of
            // its own, since taking fields uses them up.
            Message message(bytes);
            for (size_t field = message.Count(); field > 0; --field) message.Take<Value>();
            Message stream(bytes);
            stream.Take<ViewId>();
            StreamReader(stream.Reader()).IsSound();
        } catch (const FormatError&) {
        }
    }
    TestClient& first = InRoom();
    TestClient& second = InRoom();
    Forger forger(host.Port());
    // Goes on until more than 50 connections have ended and the fuzzing is done as well, so the
    // host has had to clean up after many players.
    for (Fuzz fuzz(3'000); forger.Ended <= 50 || fuzz.GoesOn();) {
        forger.Step();
        for (int burst = 0; burst < 5 && forger.IsConnected(); burst++) forger.Send(Damaged(fuzz));
        host.Serve();
        // The loop serves the host and the clients itself, as Until knows nothing of the forger
        // and would sleep between steps.
        for (auto& client : clients) client->Dispatch();
    }
    // After all that, the two honest players must still be connected and reach each other.
    second.CurrentRoom()->Raise(9, 99, Receivers::Others);
    EXPECT_TRUE(Until([&] { return first.Saw("event 9 99 from 2"); }));
    EXPECT_FALSE(first.Saw("disconnected") || second.Saw("disconnected"));
    Log::SetConsole(true);
}

// The other way round: what a broken host sends ends the client's connection and nothing else.
TEST(Client, OutlivesABrokenHost) {
    ExpectError("broken packet");
    ExpectError("A room report failed");
    Log::SetConsole(false);
    // Port 0 lets the system choose a free one. The client is given the port that the socket then
    // reports.
    ENetAddress address{.host = ENET_HOST_TO_NET_32(INADDR_LOOPBACK), .port = 0};
    ENetHost* socket = OpenSocket(&address, 32);
    ENetPeer* peer = nullptr;
    auto send = [&](std::span<const uint8_t> bytes) {
        enet_peer_send(peer, 0, enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE));
    };
    PropertyTable table{{"score", List<Value>{1, Vec3(1, 2, 3)}}, {"names", Map<int, String>{{101, "Nemo"}}}};
    Value::Items players{Value::Items{1, "Nemo", true, table}, Value::Items{2, "Ned", true, table}};
    Value::Items views{Value::Items{10'001, "PlayerVK", Vec3(), Quat(), List<Value>{1}, 1},
                       Value::Items{101, "PlayerVK", Vec3(), Quat(), List<Value>{1}, 0}};
    Value::Items events{Value::Items{2, 4, table}};
    StreamWriter state;
    state.Write(Vec3(1, 2, 3));
    state.EndSegment();
    // Joined has to stay first, as it is sent intact on every connection. The others refer to what
    // it sets up, such as player 2 and the views 10'001 and 101, so that lightly damaged ones get
    // far into the client.
    const Packet packets[] = {
        Packet(Kind::Joined, "R", 1, 2, true, true, true, 8, table, players, views, events),
        Packet(Kind::PlayerChanged, 2, PlayerChange::Left, "Ned", table),
        Packet(Kind::PlayerChanged, 3, PlayerChange::Joined, "Conseil", table),
        Packet(Kind::PlayerChanged, 2, PlayerChange::Inactive, "Ned", table),
        Packet(Kind::Master, 1),
        Packet(Kind::Failed, Kind::Rejoin, "place_lost"),
        Packet(Kind::Rooms, Value::Items{Value::Items{"R", true, 2, table}}),
        Packet(Kind::SetName, 2, "Ned"),
        Packet(Kind::SetProperties, 2, 1, table),
        Packet(Kind::SetFlags, 2, true, true),
        Packet(Kind::Event, 2, 1, table, true, true),
        Packet(Kind::Call, 2, 10'001, "Fire", List<Value>{1, "x"}),
        Packet(Kind::CreateView, 2, 20'001, "PlayerVK", Vec3(), Quat(), List<Value>{1}),
        Packet(Kind::DestroyView, 2, 10'001),
        Packet(Kind::SetOwner, 2, 101, 2),
        Packet(Kind::Stream, 2, 20'001, state),
    };
    TestClient client;
    // Reads a vector from each segment whatever its length, so damaged streams are also read past
    // their end.
    client.OnStream.Subscribe([](ViewId, StreamReader& read) {
        while (read.NextSegment()) read.Read<Vec3>();
    });
    int lost = 0;
    // Nothing is compared here: the test passes if the client has lost its connection again and
    // again, has come back each time, and no exception has left it.
    for (Fuzz fuzz(2'000); lost < 20 || fuzz.GoesOn();) {
        // The first pass comes in here too, as the client has yet to connect. Later it tries to
        // return to its place, and connects anew only when there is none, so both ways in are
        // used.
        if (client.GetState() == State::Disconnected) {
            ++lost;
            client.TakeLog();
            if (!client.ReconnectAndRejoin()) client.Connect("127.0.0.1", socket->address.port, "1.0", "me");
        }
        for (ENetEvent event; enet_host_service(socket, &event, 0) > 0;) {
            if (event.type == ENET_EVENT_TYPE_RECEIVE) enet_packet_destroy(event.packet);
            // The end of an older connection can be reported after a new one has begun. It must
            // not clear the peer that is now in use.
            if (event.type == ENET_EVENT_TYPE_DISCONNECT && event.peer == peer) peer = nullptr;
            if (event.type != ENET_EVENT_TYPE_CONNECT) continue;
            peer = event.peer;
            // Each connection starts with an intact welcome and room, otherwise most of the damage
            // would meet a client that is in no room.
            send(Packet(Kind::Welcome, true, "").Bytes());
            send(packets[0].Bytes());
        }
        for (int burst = 0; burst < 5 && peer; burst++)
            send(fuzz.Damaged(packets[fuzz.Below(std::size(packets))].Bytes()));
        client.Dispatch();
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    enet_host_destroy(socket);
    Log::SetConsole(true);
}

// Some questions cost the host much more than the client, and a packet can be made so that its keys are hard to tell
// apart. Neither may keep the others waiting.
TEST_F(World, FloodsDelayNobody) {
    Log::SetConsole(false);
    TestClient& first = InRoom();
    TestClient& second = InRoom();
    Value::Table table;
    // The keys differ only in their upper bits, as the lower 50 are all zero. The largest number,
    // 5'999, is below 2 to the 13th, so the shifted keys stay below 2 to the 63rd and positive.
    for (int64_t i = 0; i < 6'000; i++) table.Add(i << 50, nullptr);
    Packet event(Kind::Event, 1, table, false, false);
    Forger forger(host.Port());
    // The comma lets the forger take a step before each check, because Until serves only the host
    // and the clients.
    ASSERT_TRUE(Until([&] { return forger.Step(), forger.IsConnected(); }));
    // All twenty are under way before the honest player's event, which therefore has to hold its
    // own against them.
    for (int i = 0; i < 20; i++) forger.Send(event.Bytes());
    auto begin = std::chrono::steady_clock::now();
    second.CurrentRoom()->Raise(9, 99, Receivers::Others);
    EXPECT_TRUE(Until([&] { return forger.Step(), first.Saw("event 9 99 from 2"); }));
    // The content is a table and not a number, so the log shows it as 0. All twenty must arrive:
    // they are costly, but allowed.
    EXPECT_TRUE(Until([&] { return forger.Step(), std::ranges::count(first.log, "event 1 0 from 3") == 20; }));
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(3));
    // Questions about the lobby are another matter: so many at once end the connection of whoever
    // asks. The wait stops at the first end, before the next step would connect again.
    for (int i = 0; i < 100; i++) forger.Send(Packet(Kind::WatchLobby, "").Bytes());
    EXPECT_TRUE(Until([&] { return forger.Step(), forger.Ended == 1; }));
    Log::SetConsole(true);
}

} // namespace rooms
