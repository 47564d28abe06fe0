// All servers together, by the real clock.
#include "server/LocalServers.h"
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
