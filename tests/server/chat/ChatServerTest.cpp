/*
 * Checks the chat's encryption, then runs a real server and real ENet clients over loopback in one
 * thread. Nothing moves by itself: a packet travels only while both sides are served in turn,
 * which the client's Serve does. Heard serves, empties the list of received records and turns it
 * into one text, so each call tells only what is new. The server takes its time from the fixture,
 * and tests move that clock by hand to get past flood limits.
 */
#include "server/chat/ChatServer.h"
#include "base/Json.h"
#include "tests/rooms/Fuzz.h"
#include "tests/server/ServerGround.h"

#include <gtest/gtest.h>

using namespace TavrinLib::ChatCommon;

TEST(ChatCipher, ExtendsToWholeBlocksAndBack) {
    ChatCipher cipher;
    std::string text = "nine char";
    Bytes payload{std::string_view(text)};
    Bytes message = cipher.Encrypt(payload.Span());
    ASSERT_EQ(message.Size(), 20u);
    // The nine characters fill one block of 16, and four bytes behind it give the true length in
    // bits, lowest byte first: 9 * 8 = 72.
    EXPECT_EQ(message[16], 72);
    EXPECT_EQ(message[17], 0);
    EXPECT_EQ(cipher.Decrypt(message.Span()), payload);
    EXPECT_THROW(cipher.Decrypt(message.Span().first(19)), FormatError);
    // This byte counts for 65536 bits a unit, so the length claims some two million bytes where
    // there are 16.
    message.Std()[18] = 255; // says that it is longer than it is
    EXPECT_THROW(cipher.Decrypt(message.Span()), FormatError);
}

namespace {

class ChatServerTest : public testing::Test {
protected:
    class Client {
    public:
        Client(ChatServerTest& test, const Guid& player, const char* name)
            : _test(test), _socket(enet_host_create(nullptr, 1, 1, 0, 0)) {
            ENetAddress address{};
            enet_address_set_host_ip(&address, "127.0.0.1");
            address.port = test.server.Port();
            _peer = enet_host_connect(_socket, &address, 1, 1);
            // The connection has to be made before the login goes out, and that takes several
            // rounds on both sides.
            Serve();
            Send({.CommandType = CommandType::ClientLoginInform,
                  .ChannelName = "world",
                  .ClientInfo = New<ClientInfo>({.Name = name, .AuthData = player.ToByteArray()})});
        }
        // Closes the socket without a goodbye, so the server learns of it only by silence.
        ~Client() { enet_host_destroy(_socket); }
        void Send(const ChatProtocol& record) {
            SendRaw(ChatCipher().Pack(record));
            Serve();
        }
        void SendRaw(const Bytes& packet) {
            // ENet copies the bytes, so the packet may be gone afterwards. This only queues; the
            // next service of the socket sends it.
            enet_peer_send(_peer, 0, enet_packet_create(packet.Data(), packet.Size(), ENET_PACKET_FLAG_RELIABLE));
        }
        // "Marlin: hello", with other records by their command.
        std::string Heard() {
            Serve();
            std::string all;
            for (const auto& record : std::exchange(_heard, {})) {
                // These come whenever somebody else arrives or leaves and would make the expected
                // texts depend on that.
                if (record->CommandType == CommandType::ClientsChanged) continue;
                if (!all.empty()) all += ", ";
                all += record->CommandType == CommandType::Message
                           ? record->ClientInfo->Name.Std() + ": " + record->Body.Std()
                           : std::string(EnumText(record->CommandType));
                last = record;
            }
            return all;
        }
        void Serve() {
            // Each round lets the server work, then waits up to a millisecond for an event, so
            // question and answer fit into one call.
            for (int i = 0; i < 10; i++) {
                _test.server.Serve();
                ENetEvent event;
                while (enet_host_service(_socket, &event, 1) > 0) {
                    if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
                    _heard.push_back(ChatCipher().Unpack({event.packet->data, event.packet->dataLength}));
                    // Whoever receives a packet from ENet has to free it.
                    enet_packet_destroy(event.packet);
                }
            }
        }
        Ref<ChatProtocol> last;

    private:
        ChatServerTest& _test;
        ENetHost* _socket;
        ENetPeer* _peer;
        std::vector<Ref<ChatProtocol>> _heard;
    };

    ChatServerTest() {
        server.Now = [this] { return now; };
    }

    // Members are built in this order: the server needs ground, and its clock reads now.
    DateTime now = DateTime::UtcNow();
    ServerGround ground;
    // With port 0 the system picks a free one, which clients learn through Port().
    server::ChatServer server{ground.game->Known(), "127.0.0.1", 0, "", 64};
};

} // namespace

TEST_F(ChatServerTest, ChannelsAndPrivateLinesReachWhomTheyShould) {
    Client unknown(*this, Guid::NewGuid(), "Ghost");
    unknown.Heard();
    EXPECT_EQ(unknown.last->Body, "false");

    Client a(*this, ground.NewPlayer(), "Marlin"), b(*this, ground.NewPlayer(), "Otter"),
        c(*this, ground.NewPlayer(), "Heron");
    EXPECT_EQ(a.Heard(), "LoginResult");
    EXPECT_EQ(a.last->Body, "true");
    b.Heard();
    String tokenOfB = b.last->ClientInfo->Token;
    c.Heard();
    // 300 characters go in and 220 come out, for the sender as well as for others.
    a.Send({.ChannelName = "world", .Body = std::string(300, 'x').c_str()});
    EXPECT_EQ(a.Heard(), "Marlin: " + std::string(220, 'x'));
    EXPECT_EQ(b.Heard(), "Marlin: " + std::string(220, 'x'));
    c.Heard();
    a.Send({.Body = "psst", .SendTo = tokenOfB});
    EXPECT_EQ(b.Heard(), "Marlin: psst");
    EXPECT_EQ(c.Heard(), "");
    c.Send({.CommandType = CommandType::SendHistory, .ChannelName = "world"});
    c.Heard();
    EXPECT_EQ(c.last->MessageHistory.Count(), 1);
    b.Send({.CommandType = CommandType::SendPrivateHistory});
    b.Heard();
    EXPECT_EQ(b.last->MessageHistory.Count(), 1);

    // All 61 fall into one instant, because the test's clock stands still. That is enough to be
    // stopped; 11 seconds later the player may write again.
    for (int i = 0; i < 61; i++) c.Send({.ChannelName = "world", .Body = "spam"});
    EXPECT_TRUE(c.Heard().ends_with("spam, StopFlood"));
    now = now.AddSeconds(11);
    for (const char* line : {"sorry", "really"}) c.Send({.ChannelName = "world", .Body = line});
    EXPECT_EQ(c.Heard(), "Heron: sorry, Heron: really");
}

TEST_F(ChatServerTest, NobodyWritesTheChannelsLinesAway) {
    Client a(*this, ground.NewPlayer(), "Marlin");
    a.Send({.ChannelName = "world", .Body = "hello"});
    for (int name = 0; name < 600; name++) {
        // Every 50 lines the clock moves on by two minutes, which stays below the 61 that count as
        // a flood. Heard also sends what SendRaw has only queued.
        if (name % 50 == 0) now = now.AddMinutes(2), a.Heard();
        a.SendRaw(ChatCipher().Pack({.Body = "psst", .SendTo = Format("made up {}", name)}));
    }
    a.Heard();
    a.Send({.CommandType = CommandType::SendHistory, .ChannelName = "world"});
    a.Heard();
    // 600 private lines to names that do not exist must not push the one public line out of the
    // history.
    ASSERT_EQ(a.last->MessageHistory.Count(), 1);
    EXPECT_EQ(a.last->MessageHistory[0]->Body, "hello");
}

TEST_F(ChatServerTest, DamagedPacketsEndOnlyTheirOwnConnection) {
    Client good(*this, ground.NewPlayer(), "Marlin");
    good.Heard();
    Log::SetConsole(false);
    Guid forger = ground.NewPlayer();
    for (Fuzz fuzz(40); fuzz.GoesOn();) {
        Client bad(*this, forger, "Ghost");
        for (int i = 0; i < 20; i++) {
            // Takes in numbers that may belong to no command at all.
            ChatProtocol record{.CommandType = static_cast<CommandType>(fuzz.Below(25)),
                                .ChannelName = "reef",
                                .Body = "text",
                                .ClientInfo = New<ClientInfo>({.Name = "Ghost"}),
                                .Tag = 1};
            if (fuzz.Below(2)) record.SendTo = "7";
            String text = Json::Write(record);
            std::vector<uint8_t> json =
                fuzz.Damaged({reinterpret_cast<const uint8_t*>(text.View().data()), text.Size()});
            // Writes the length of the damaged text, so the packet is sound up to the JSON and the
            // damage reaches the parser. Seven bits go into each byte, the first with its high bit
            // set: 300 becomes 0xAC 0x02.
            json.insert(json.begin(),
                        {static_cast<uint8_t>(json.size() | 0x80), static_cast<uint8_t>(json.size() >> 7)});
            Bytes packet = ChatCipher().Encrypt(json);
            // About one packet in four is damaged once more after encryption, which tries the
            // cipher and its length as well.
            bad.SendRaw(fuzz.Below(4) ? packet : Bytes(fuzz.Damaged(packet.Span())));
        }
        bad.Serve();
        good.Heard(); // or its connection would be silent for too long
    }
    Log::SetConsole(true);
    good.Heard();
    good.Send({.ChannelName = "world", .Body = "still here"});
    EXPECT_EQ(good.Heard(), "Marlin: still here");
}
