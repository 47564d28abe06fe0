/*
 * Checks how PingServers chooses between the configured servers by trying to connect to each. The
 * choice and its ping are static, while the component switches itself off when it has finished,
 * which is what the tests wait for. One test has a server that answers and one that does not; the
 * other begins with no servers and repeats the search from the dialog.
 */
#include "game/legacy/net/PingServers.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/framework/Services.h"
#include "tests/game/core/GameWorld.h"
#include "tests/game/legacy/net/Peers.h"

TEST(PingServers, ChoosesTheServerThatAnswers) {
    engine::Headless app;
    // The handler does nothing, since an accepted connection already counts as an answer.
    TcpServer server([](int) {});
    auto deaf = New<PhotonServerDescription>(), listening = New<PhotonServerDescription>();
    deaf->Uri = "127.0.0.2";
    listening->Uri = "127.0.0.1";
    auto config = New<Config>();
    config->PhotonServers = {deaf, listening};
    ContainerHolder::Get().RegisterInstance<Config>(config);
    auto ping = AddWithSettings<PingServers>([&](PingServers& made) { made.Port = server.Port; });
    app.Frames();
    // Until the measurements are in, the first server in the list is used with a ping of 1000.
    EXPECT_TRUE(PingServers::PhotonServerDescription == deaf);
    EXPECT_EQ(PingServers::CurrentPing(), 1000);

    ASSERT_TRUE(app.Until([&] { return !ping->Enabled(); }, Patience));
    EXPECT_TRUE(PingServers::PhotonServerDescription == listening);
    // A server that does not answer is given 5000, so one that does is preferred.
    EXPECT_EQ(ping->GetServerResponseTime(deaf), 5000);
}

TEST(PingServers, GetsByWithoutServersAndTriesAgainFromItsDialog) {
    GameWorld world;
    framework::RegisterServices(ContainerHolder::Get());
    auto config = New<Config>();
    // The list is empty but not null, and the search must still end with a usable default.
    config->PhotonServers = List<Ref<PhotonServerDescription>>();
    ContainerHolder::Get().RegisterInstance<Config>(config);
    auto ping = AddWithSettings<PingServers>([](PingServers&) {});
    ASSERT_TRUE(world.App.Until([&] { return !ping->Enabled(); }, Patience));
    EXPECT_EQ(PingServers::PhotonServerDescription->Uri, "127.0.0.1");

    // The port must be set before the dialog's button is tapped, because that tap starts the new
    // search.
    config->PhotonServers = {PingServers::PhotonServerDescription};
    TcpServer server([](int) {});
    ping->Port = server.Port;
    ping->ShowConnectionProblem();
    world.App.Frames();
    world.App.Tap("GenericMessageBoxScreen/Panel/Buttons/A");
    EXPECT_TRUE(world.App.Until([&] { return PingServers::CurrentPing() != PingServers::NotMeasured; }, Patience));
    EXPECT_TRUE(world.App.Until([&] { return !world.App.Visible("GenericMessageBoxScreen"); }, Patience));
}
