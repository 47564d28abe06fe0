// The chat client against a scripted server, which can say what the real one never does.
#include "base/Clock.h"
#include "game/net/chat/ChatClientUdp.h"
#include "rooms/Link.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

namespace chatClient {

using namespace TavrinLib::ChatClient;
using enum CommandType;
using TavrinLib::ChatCommon::ChatCipher;

// Name and token are the same word, so the expected events can use either.
static Ref<ClientInfo> Somebody(const char* token) { return New<ClientInfo>({.Name = token, .Token = token}); }

// Puts a real client in front of a bare ENet host that the test speaks for. Run moves both sides
// on, Say sends one record and returns the events it caused, and heard keeps what the client sent,
// unpacked.
class ChatClient : public testing::Test {
protected:
    ChatClient() {
        // Time is stepped by hand from here on, so this comes before the client is made.
        Clock::BeginSteps(DateTime(2030, 1, 1));
        ENetAddress address{};
        enet_address_set_host_ip(&address, "127.0.0.1");
        // The port is left at 0, so the system picks one, and the client is given the number found
        // in the socket.
        _server = rooms::OpenSocket(&address, 8);
        client.emplace();
        client->Init("Nemo", "127.0.0.1", _server->address.port, nullptr, true);
        auto note = [this](const String& event) { _events += (_events.empty() ? "" : ", ") + event.Std(); };
        client->OnDisconnected.Subscribe([=] { note("down"); });
        client->OnReceiveMessage.Subscribe([=](String name, String text) { note(name + ": " + text); });
        client->OnReceivePrivateMessage.Subscribe([=](ChatMessage line) { note("whisper " + line.Message); });
        client->OnBanGranted.Subscribe(
            [=](auto who, auto, int seconds) { note(Format("{} muted {}", who->Token, seconds)); });
        client->OnLeaveChannel.Subscribe([=](String channel) { note("left " + channel); });
        client->OnChannelUsersUpdate.Subscribe([=](auto users) { note(Format("{} here", users.Count())); });
        client->Connect("world", Bytes(std::string_view("secret")));
    }
    ~ChatClient() override {
        // The client goes first, while the server's socket and the stepped clock are still there
        // for it.
        client.reset();
        enet_host_destroy(_server);
        Clock::EndSteps();
    }

    void Run() {
        // Twenty frames are two thirds of a second on the stepped clock, room for several trips
        // back and forth. The inner loop empties the queue on each frame, waiting at most a
        // millisecond for an event.
        for (int frame = 0; frame < 20; frame++) {
            Clock::Step(1. / 30);
            client->Update();
            for (ENetEvent event; enet_host_service(_server, &event, 1) > 0;) {
                _peer = event.peer;
                // The PacketPtr takes over the packet and frees it. Connects and disconnects carry
                // none and just leave their peer behind.
                if (rooms::PacketPtr packet{event.packet})
                    heard.push_back(ChatCipher().Unpack(rooms::BytesOf(*packet)));
            }
        }
    }
    // Needs a Run beforehand, since _peer is null until the client has connected.
    std::string Say(const Bytes& bytes) {
        // ENet owns a packet once it is queued, hence the release.
        enet_peer_send(_peer, 0, rooms::MakePacket(bytes.Span(), true).release());
        Run();
        // Empties the list as it is returned, so each call reports just what has happened since
        // the one before.
        return std::exchange(_events, {});
    }
    std::string Say(const ChatProtocol& record) { return Say(ChatCipher().Pack(record)); }
    void LogIn(const Ref<ClientInfo>& as = Somebody("me")) {
        Run();
        // The events of the login are dropped, and tests start with a clean list.
        Say({.CommandType = LoginResult, .ChannelName = "world", .Body = "TRUE", .ClientInfo = as});
    }

    std::optional<ChatClientUdp> client;
    std::vector<Ref<ChatProtocol>> heard;

private:
    ENetHost* _server;
    ENetPeer* _peer = nullptr;
    std::string _events;
};

TEST_F(ChatClient, RequestsWaitForTheLoginAndOnlyTheLoginCarriesTheSecret) {
    for (int i = 0; i < 11; i++) client->JoinChannel(Format("{}", i));
    List<String> channels;
    client->ListChannels([&](const List<String>& names) { channels = names; });
    Run();
    // The twelve requests made above are held back; before the answer just the login itself goes
    // out.
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0]->ClientInfo->AuthData.Text(), "secret");

    LogIn();
    ASSERT_EQ(heard.size(), 15u);
    // The request for the channel list was made last and so is heard[1], right after the login.
    // The joins follow from 10 down to 0, in places 2 to 12.
    EXPECT_EQ(heard[2]->ChannelName, "10"); // newest first
    EXPECT_EQ(heard[13]->CommandType, SendHistory);
    EXPECT_TRUE(heard[2]->ClientInfo->AuthData.IsNull());
    // The answer carries the tag of its request, which leads it to the callback; it must not also
    // appear as a chat message.
    EXPECT_EQ(Say({.CommandType = Message, .Body = R"(["a","b"])", .Tag = heard[1]->Tag}), "");
    EXPECT_EQ(channels, (List<String>{"a", "b"}));

    client->SendChatMessage("world", std::string(219, 'a') + "🐙");
    Run();
    // The emoji takes 4 bytes and would make 223. The text is cut in front of it, as half a
    // character would be broken UTF-8.
    EXPECT_EQ(heard.back()->Body.Size(), 219u);
}

TEST_F(ChatClient, EachRecordHasItsEffect) {
    LogIn();
    auto line = [](const char* text, int second) {
        return ChatProtocol{.Time = DateTime(2030, 1, 1, 12, 0, second, DateTime::Zone::Utc),
                            .ChannelName = "world",
                            .Body = text,
                            .ClientInfo = Somebody("Ned")};
    };
    // The steps build on each other, so their order counts. In the first history, old has the
    // sender and second of ahoy and is skipped despite its other text, while missed is shown
    // though it is older. A ban of 0 seconds still counts as one, and it ends when a line of one's
    // own comes back. A login answer other than TRUE leaves the channels and disconnects.
    struct {
        ChatProtocol record;
        const char* events;
        bool isBanned = false;
    } steps[] = {
        {line("ahoy", 5), "Ned: ahoy"},
        {{.CommandType = SendHistory,
          .ChannelName = "world",
          .MessageHistory = {New<ChatProtocol>(line("missed", 4)), New<ChatProtocol>(line("old", 5)),
                             New<ChatProtocol>(line("new", 6))}},
         "Ned: missed, Ned: new"},
        {{.CommandType = SendHistory,
          .ChannelName = "world",
          .MessageHistory = {New<ChatProtocol>(line("missed", 4)), New<ChatProtocol>(line("new", 6))}},
         ""},
        {{.Body = "psst", .SendTo = "me"}, "whisper psst"},
        {{.CommandType = SendClientList, .ChannelName = "world", .Clients = {Somebody("Ned")}}, "1 here"},
        {{.CommandType = StopFlood, .Body = "2.9"}, "me muted 2"},
        {{.CommandType = StopFlood, .Body = "nan"}, ""},
        {{.CommandType = BanGranted, .Body = "60", .ClientInfo = Somebody("Ned")}, "Ned muted 60"},
        {{.CommandType = BanGranted, .Body = "60", .ClientInfo = Somebody("me")}, "me muted 60", true},
        {{.CommandType = BanGranted, .Body = "0", .ClientInfo = Somebody("me")}, "me muted 0", true},
        {{.Body = "back", .ClientInfo = Somebody("me")}, "me: back"},
        {{.CommandType = JoinedChannel, .ChannelName = "deck"}, ""},
        {{.CommandType = LoginResult, .Body = "yes"}, "left world, left deck, down"},
    };
    for (const auto& step : steps) {
        EXPECT_EQ(Say(step.record), step.events);
        EXPECT_EQ(client->IsBanned(), step.isBanned) << step.events;
    }
}

TEST_F(ChatClient, ADamagedRecordCostsOnlyItself) {
    ExpectError("Can't decrypt message");
    ExpectError("is dropped");
    LogIn();
    // These bytes are not encrypted at all, so they fail before any record is read.
    EXPECT_EQ(Say(Bytes(std::string_view("short"))), "");
    // The samples are encrypted properly behind a byte with their length, so that decryption
    // succeeds and the fault is met in the JSON or its values. Pack could not produce them, as it
    // takes a whole record.
    for (std::string json : {"{", "null", "[1]", R"({"Time":"never"})", R"({"CommandType":77})",
                             R"({"CommandType":4,"MessageHistory":[null]})"})
        EXPECT_EQ(Say(ChatCipher().Encrypt(Bytes(std::string_view(char(json.size()) + json)).Span())), "") << json;
    // The connection has to outlive all of the damaged records.
    EXPECT_EQ(Say({.Body = "still here", .ClientInfo = Somebody("Ned")}), "Ned: still here");
}

TEST_F(ChatClient, ShowsItsOwnLinesWhereTheServerDoesNot) {
    // The login answer names no client here, and in that case the client shows its own lines
    // itself, under the name given to Init.
    LogIn(nullptr);
    client->SendChatMessage("world", "echo");
    // The service message causes no event of its own; it is sent to collect the echo.
    EXPECT_EQ(Say({.CommandType = ServiceMessage}), "Nemo: echo");
}

} // namespace chatClient
