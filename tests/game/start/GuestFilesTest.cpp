// Addresses change from one evening to the next; who a host is does not.
#include "game/start/GuestFiles.h"
#include "base/LoggedErrors.h"
#include "engine/core/TemporaryFolder.h"
#include "server/LocalServers.h"
#include "tests/server/Device.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {

struct HostOfGuests {
    HostOfGuests() {
        player = ground.NewPlayer(); // from "device"
        ground.game.reset();
        ground.database.reset();
        ground.options.UseFreePorts();
        servers.emplace(ground.options);
        ground.options.gamePort = servers->Start().gamePort;
    }
    ServerGround ground;
    Guid player;
    std::optional<server::LocalServers> servers;
};

} // namespace

TEST(GuestFiles, LieUnderTheHostThatKnowsTheirPlayer) {
    engine::TemporaryFolder home;
    const std::filesystem::path joined = home.Path() / "joined";
    HostOfGuests host, other;
    auto keep = [&](const char* folder, const Guid& player, const char* device) {
        std::filesystem::create_directories(joined / folder);
        std::ofstream(joined / folder / "preferences.json")
            << fmt::format(R"({{"PlayerId": "{}", "DeviceId": "{}"}})", player.ToString(), device);
    };
    auto find = [&](const char* address, const HostOfGuests& at) {
        auto found = GuestFiles::Find(joined, address, at.ground.options);
        return found ? found->filename().string() : "silent";
    };
    EXPECT_EQ(find("127.0.0.1", host), "127.0.0.1");
    keep("192.168.7.7", host.player, "device");
    EXPECT_EQ(find("127.0.0.1", host), "192.168.7.7");
    EXPECT_EQ(find("localhost", host), "192.168.7.7");

    keep("127.0.0.1", other.player, "device");
    EXPECT_EQ(find("127.0.0.1", other), "127.0.0.1");
    EXPECT_EQ(find("127.0.0.1", host), "192.168.7.7") << "it has the other one's address now";
    keep("127.0.0.1", other.player, "another device"); // which only the true host could name
    EXPECT_EQ(find("127.0.0.1", other), "127.0.0.1-2");

    keep("..", other.player, "device"); // as earlier games did
    EXPECT_EQ(find("127.0.0.1", other), "127.0.0.1-2");
    EXPECT_TRUE(std::filesystem::exists(joined / "127.0.0.1-2/preferences.json")) << "the same player, set apart";
    EXPECT_EQ(find("127.0.0.1", other), "127.0.0.1-2");
    other.servers.reset();
    EXPECT_EQ(find("127.0.0.1", other), "silent");
}
