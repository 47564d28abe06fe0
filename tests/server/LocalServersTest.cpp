// All servers together, by the real clock.
#include "server/LocalServers.h"
#include "rooms/LocalAddresses.h"
#include "server/game/HttpFront.h"
#include "tests/server/Device.h"
#include "tests/server/battle/BattleWorld.h"

#include <httplib.h>

using namespace server;

TEST(LocalServers, ABattleIsPaidThroughTheInbox) {
    ServerGround ground; // its folder
    ground.game.reset();
    ground.database.reset();
    ground.options.gamePort = ground.options.friendsPort = ground.options.chatPort = ground.options.roomsPort = 0;
    LocalServers servers(ground.options);
    Addresses at = servers.Start();

    httplib::Client http(at.game.substr(0, at.game.rfind('/')));
    Device device([&](const char* call, std::span<const uint8_t> body) {
        auto answer = http.Post(fmt::format("/api/{}", call), reinterpret_cast<const char*>(body.data()), body.size(),
                                "application/octet-stream");
        if (!answer) throw Error("the game server does not answer");
        return Bytes(std::span(reinterpret_cast<const uint8_t*>(answer->body.data()), answer->body.size()));
    });
    device.Login();

    RegisterBattleTypes();
    battle::Captain captain;
    captain.account = device.player;
    auto until = [&](auto done) {
        for (int ms = 0; ms < 20'000 && !done(); ++ms) {
            captain.Dispatch();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return done();
    };
    captain.Connect(at.roomsHost.c_str(), at.roomsPort, "1.0", device.player.ToString());
    ASSERT_TRUE(until([&] { return captain.GetState() == rooms::State::Connected; }));
    captain.Create({.properties = {{"matchmakingTime", 1}, {"level", "LevelCTP05"}, {"botsDisabled", true}},
                    .plugin = "TavrinTdmPlugin:1.0"});
    ASSERT_TRUE(until([&] { return captain.Count("LoadLevel") == 1; }));
    captain.Load(1);
    captain.Say(&battle::ClientMessage::StartMatch, {});
    captain.Sail();
    ASSERT_TRUE(until([&] { return captain.Count("FinishMatch") == 1; }));

    S::Request poll{.GetServerMessagesInbox =
                        New<S::GetServerMessagesInbox>({.GetBroadcasts = false, .StateBirthday = 1000})};
    auto ask = [&] { return device.Ask("GetServerInbox", poll); };
    ASSERT_TRUE(until([&] { return ask().data && ask().data.Size() > 0; })); // the last figures are waited for
    auto inbox = ask().Read<S::ServerMessagesInbox>();
    ASSERT_EQ(inbox.Messages.Count(), 1);
    EXPECT_EQ(inbox.Messages[0]->MessageType, "MatchEnd");
}

TEST(HttpFront, IdleConnectionsAndHugeBodiesStopNobody) {
    size_t largest = 0;
    HttpFront front("127.0.0.1", 0, [&](const std::string&, std::span<const uint8_t> body, const std::string&) {
        largest = std::max(largest, body.size());
        return std::string("answer");
    });
    std::deque<httplib::Client> lingering;
    for (int i = 0; i < 40; i++) {
        lingering.emplace_back("127.0.0.1", front.Port()).set_keep_alive(true);
        auto answer = lingering.back().Post("/api/SyncTime", "call", "application/octet-stream");
        ASSERT_TRUE(answer);
        EXPECT_EQ(answer->get_header_value("Connection"), "close");
    }
    httplib::Client packing("127.0.0.1", front.Port());
    packing.set_compress(true);
    auto answer = packing.Post("/api/SyncTime", std::string(20 << 20, 'x'), "text/plain");
    EXPECT_TRUE(!answer || answer->status == 413);
    EXPECT_EQ(largest, 4u);
}

TEST(HttpFront, AnswersNoWebPage) {
    HttpFront front("127.0.0.1", 0,
                    [](const std::string&, std::span<const uint8_t>, const std::string&) { return std::string(); });
    httplib::Client browser("127.0.0.1", front.Port());
    auto answer = browser.Post("/api/SyncTime", {{"Origin", "http://example.com"}}, "call", "text/plain");
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->status, 404);
}

// After a restart of the server, all its players ask at the same moment, and many may share an address.
TEST(HttpFront, AnswersACrowdBehindOneAddress) {
    std::vector<String> addresses = rooms::LocalAddresses();
    if (addresses.empty()) GTEST_SKIP() << "this machine has no address but its loopback";
    HttpFront front("0.0.0.0", 0, [](const std::string&, std::span<const uint8_t>, const std::string&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        return std::string("answer");
    });
    std::atomic<int> answered = 0;
    std::vector<std::jthread> players(150);
    for (std::jthread& player : players)
        player = std::jthread([&] {
            httplib::Client client(addresses[0].Std(), front.Port());
            for (int i = 0; i < 2; i++)
                if (client.Post("/api/SyncTime", "call", "application/octet-stream")) ++answered;
        });
    players.clear();
    EXPECT_EQ(answered, 300);
}
