// The servers that come with the game, when their ports are taken and when several games run at once.
#include "game/start/OwnServers.h"
#include "engine/core/Headless.h"
#include "game/core/ContainerExtensions.h"
#include "game/core/UpdateProvider.h"
#include "game/services/texts/GameLocalizationData.h"
#include "server/TcpListener.h"

#include <gtest/gtest.h>

namespace {

// The fixture gives each test a headless app, a set of reserved ports and an empty-handed config.
// Several OwnServers built from the same _ports stand for several games on one computer.
class OwnServersTest : public testing::Test {
protected:
    void SetUp() override {
        // The variable belongs to the whole process, so TearDown has to put back what was there
        // before.
        setenv("XDG_DATA_HOME", engine::App::UserFolder().c_str(), 1);
        _config->UseLocalState = false;
        RegisterEngineSingleton<UpdateProvider>(ContainerHolder::Get(), "", true);
        _reserved.WriteTo(_ports);
    }
    void TearDown() override {
        // Null means that the variable did not exist, which is not the same as empty, so it is
        // removed instead of set.
        if (_dataHome.IsNull())
            unsetenv("XDG_DATA_HOME");
        else
            setenv("XDG_DATA_HOME", _dataHome.CStr(), 1);
    }
    String UsualAddress() const { return Format("http://127.0.0.1:{}/api", _ports.gamePort); }

    // Read while the fixture is constructed, thus before SetUp overwrites the variable.
    String _dataHome = getenv("XDG_DATA_HOME") ? String(getenv("XDG_DATA_HOME")) : String();
    engine::Headless _app;
    server::ReservedPorts _reserved;
    server::Options _ports;
    Ref<VelkarisConfig> _config = New<VelkarisConfig>();
};

} // namespace

TEST_F(OwnServersTest, OtherProgramsMayHoldThePorts) {
    // One port is held at a time. Even when only the friends' port is taken, the address of the
    // game server is expected to move too.
    for (uint16_t taken : {_ports.gamePort, _ports.friendsPort}) {
        // Without this the second round could pass on the address left by the first.
        _config->DynamicURL = "";
        server::TcpListener other("127.0.0.1", taken);
        OwnServers servers(_ports);
        servers.StartFor(*_config);
        EXPECT_NE(_config->DynamicURL, "");
        EXPECT_NE(_config->DynamicURL, UsualAddress());
    }
}

TEST_F(OwnServersTest, AnotherPersonsGameIsNeverJoined) {
    // The same ports but another data folder make these the servers of another person.
    server::Options others = _ports;
    others.data = engine::App::UserFolder() / "somebody else";
    others.assets = engine::App::AssetFolder();
    server::LocalServers theirs(others);
    theirs.Start();
    OwnServers first(_ports), second(_ports);
    first.StartFor(*_config);
    String ours = _config->DynamicURL;
    EXPECT_NE(ours, UsualAddress());
    second.StartFor(*_config);
    EXPECT_EQ(_config->DynamicURL, ours) << "the same person's second game finds the first";
}

TEST_F(OwnServersTest, TheNextGameServesWhenTheFirstEnds) {
    // Optional, so that the first game can end in the middle of the test while the second lives
    // on.
    std::optional<OwnServers> first(_ports);
    first->StartFor(*_config);
    OwnServers second(_ports);
    second.StartFor(*_config);
    EXPECT_EQ(_config->DynamicURL, UsualAddress());

    first.reset();
    // Asks by trying to listen: if that works the port was free, and the listener closes again on
    // return. An Error means that somebody holds it.
    auto isServed = [this] {
        try {
            server::TcpListener listener("127.0.0.1", _ports.gamePort);
            return false;
        } catch (const Error&) {
            return true;
        }
    };
    // The second game takes over only while the app runs on, so the port is still free here.
    EXPECT_FALSE(isServed());
    EXPECT_TRUE(_app.Until(isServed, 10));
    // The address handed out before stays right, since the successor serves on the same port.
    EXPECT_EQ(_config->DynamicURL, UsualAddress());
}

TEST_F(OwnServersTest, AGameOfAnotherVersionIsNotJoined) {
    auto texts = New<GameLocalizationData>();
    ContainerHolder::Get().RegisterInstance<ILocalization>(texts);
    OwnServers older(_ports), newer(_ports);
    _config->SharedConfig = New<SharedConfig>({.DefinitionsVersion = 6});
    older.StartFor(*_config);
    // The older game has started with 6 by now, so only the newer one starts with 7.
    _config->SharedConfig->DefinitionsVersion = 7;
    EXPECT_THROW(newer.StartFor(*_config), Error);
}
