// Values on the wire, and what happens to those who send broken packets.
#include "rooms/Link.h"
#include "tests/rooms/World.h"

#include <random>

namespace rooms {

struct Score {
    int16_t kills = 0;
    bool operator==(const Score&) const = default;
};

Bytes WriteScore(const Score& score) { return Bytes{uint8_t(score.kills >> 8), uint8_t(score.kills)}; }
Score ReadScore(std::span<const uint8_t> bytes) {
    if (bytes.size() != 2) throw FormatError("A score has 2 bytes");
    return {int16_t(bytes[0] << 8 | bytes[1])};
}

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
    EXPECT_EQ(Value(40'000).Or<int16_t>(-1), -1); // does not fit
    EXPECT_THROW(Value("5").As<int>(), FormatError);
    EXPECT_EQ(Value(3).As<float>(), 3);
    EXPECT_TRUE(Value().As<String>().IsNull());
    MessagePack::Writer forged;
    forged.Extension('B', std::vector<uint8_t>{1, 2, 3});
    MessagePack::Reader reader(forged.Written());
    EXPECT_EQ(Value::Read(reader).Or(Score{-1}), Score{-1});

    Value deep = 1;
    for (int i = 0; i < Value::MaxDepth; i++) deep = List<Value>{deep};
    EXPECT_EQ(OverTheWire(deep), deep);
    EXPECT_THROW(OverTheWire(List<Value>{deep}), FormatError);
}

// Sends whatever bytes it likes, and connects again when the host has had enough.
class Forger {
public:
    explicit Forger(uint16_t port) : _port(port), _socket(OpenSocket(nullptr, 1)) {}
    ~Forger() { enet_host_destroy(_socket); }

    bool IsConnected() const { return _connected; }
    int Ended = 0;
    void Step() {
        if (!_peer) {
            ENetAddress address{.host = ENET_HOST_TO_NET_32(INADDR_LOOPBACK), .port = _port};
            _peer = enet_host_connect(_socket, &address, 2, ProtocolNumber);
        }
        ENetEvent event;
        while (enet_host_service(_socket, &event, 0) > 0) {
            if (event.type == ENET_EVENT_TYPE_RECEIVE) enet_packet_destroy(event.packet);
            if (event.type == ENET_EVENT_TYPE_CONNECT) {
                _connected = true;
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
    void Send(std::span<const uint8_t> bytes) {
        enet_peer_send(_peer, 0, enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE));
    }

private:
    uint16_t _port;
    ENetHost* _socket;
    ENetPeer* _peer = nullptr;
    bool _connected = false;
};

// Sound packets of every kind with some bytes changed, cut or added.
std::vector<uint8_t> Damaged(std::minstd_rand& random) {
    PropertyTable table{{"score", List<Value>{1, Vec3(1, 2, 3)}}, {"names", Map<int, String>{{101, "Nemo"}}}};
    StreamWriter state;
    state.Write(Vec3(1, 2, 3));
    state.EndSegment();
    std::vector<uint8_t> bytes;
    auto copy = [&](const Packet& packet) { bytes.assign(packet.Bytes().begin(), packet.Bytes().end()); };
    ViewId view = 20'001 + static_cast<int>(random() % 3);
    switch (random() % 14) {
    case 0: copy(Packet(Kind::SetProperties, random() % 3, table)); break;
    case 1: copy(Packet(Kind::SetFlags, true, true)); break;
    case 2: copy(Packet(Kind::Event, 1, table, true, true)); break;
    case 3: copy(Packet(Kind::Call, view, "Fire", List<Value>{1, "x"})); break;
    case 4: copy(Packet(Kind::CreateView, view, "PlayerVK", Vec3(), Quat(), List<Value>{1})); break;
    case 5: copy(Packet(Kind::DestroyView, view)); break;
    case 6: copy(Packet(Kind::SetOwner, view, random() % 3)); break;
    case 7: copy(Packet(Kind::Stream, view, state)); break;
    case 8: copy(Packet(Kind::Create, nullptr, "", 8, 1, 1, nullptr, table, List<String>{"score"})); break;
    case 9: copy(Packet(Kind::JoinRandom, "", "C0 = \"x\"", 8)); break;
    case 10: copy(Packet(Kind::Rejoin, "R")); break;
    case 11: copy(Packet(Kind::Leave)); break;
    case 12: copy(Packet(Kind::SetName, "Nemo")); break;
    case 13: copy(Packet(Kind::WatchLobby, "")); break;
    }
    for (int changes = static_cast<int>(random() % 4); changes > 0; --changes)
        bytes[random() % bytes.size()] = static_cast<uint8_t>(random());
    if (random() % 8 == 0) bytes.resize(random() % (bytes.size() + 4) + 1);
    return bytes;
}

TEST_F(World, BrokenPacketsEndOnlyTheirOwnConnection) {
    Log::SetConsole(false);
    std::minstd_rand random(3);
    for (int i = 0; i < 50'000; i++) { // the decoder alone is quick
        std::vector<uint8_t> bytes = Damaged(random);
        try {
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
    for (int sent = 0; sent < 3'000;) {
        forger.Step();
        for (int burst = 0; burst < 5 && forger.IsConnected(); burst++, sent++) forger.Send(Damaged(random));
        host.Serve();
        for (auto& client : clients) client->Dispatch();
    }
    EXPECT_GT(forger.Ended, 50);
    second.CurrentRoom()->Raise(9, 99, Receivers::Others);
    EXPECT_TRUE(Until([&] { return first.Saw("event 9 99 from 2"); }));
    EXPECT_FALSE(first.Saw("disconnected") || second.Saw("disconnected"));
    Log::SetConsole(true);
}

} // namespace rooms
