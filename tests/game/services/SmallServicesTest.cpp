// The services that others call now and then, each against a server of its own.
#include "engine/core/Frame.h"
#include "engine/core/Headless.h"
#include "engine/core/Time.h"
#include "engine/platform/Files.h"
#include "game/services/BundleManager.h"
#include "game/services/InternetReachabilityBackendTcpPing.h"
#include "game/services/InternetReachabilityDI.h"
#include "game/services/InternetReachabilityInit.h"
#include "game/services/gameserver/PlayerProfileClient.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "tests/ExpectError.h"
#include "tests/TcpServer.h"
#include "tests/game/services/ScriptedServer.h"
#include "tests/game/services/TestClient.h"

#include <gtest/gtest.h>
#include <spdlog/spdlog.h>

namespace {

// The function keeps its own copy of the address, as it runs later, inside the constructor of
// TestClient. UseLocalState has to go off along with it: LogIn asks a server only then.
std::function<void(VelkarisConfig&)> WithServer(const String& url) {
    return [=](VelkarisConfig& config) {
        config.UseLocalState = false;
        config.DynamicURL = url;
    };
}

TEST(PlayerProfileClient, AsksForSeveralPlayersAtOnce) {
    using ServerShared::PlayerProfile::ProfileDTO;
    // The client may send other requests too; those carry no PlayerProfile part and get a bare OK,
    // so that they do not fail the test.
    ScriptedServer server([](const ScriptedServer::Call& call, httplib::Response& response) {
        if (!call.header.PlayerProfile) return ScriptedServer::Reply(response, ResponseCode::OK);
        EXPECT_EQ(call.name, "PlayerProfile_Get");
        EXPECT_EQ(call.header.PlayerProfile->Type, 1);
        // The ids come as one run of bytes, 16 for a Guid and nothing between them: two ids make
        // 32 bytes, cut at 0 and 16.
        Bytes ids = MessagePack::Read<Bytes>(call.header.PlayerProfile->Data);
        List<Ref<ProfileDTO>> profiles;
        for (size_t i = 0; i < ids.Size(); i += 16)
            profiles.Add(New<ProfileDTO>({.PlayerId = Guid(ids.Span().subspan(i, 16)), .Nick = "Nemo"}));
        ScriptedServer::Reply(response, S::Response{.ResponseCode = ResponseCode::OK}, MessagePack::Write(profiles));
    });
    // Locals go in reverse order: first the client, then the engine, and last the server that the
    // client may still be talking to.
    engine::Headless app;
    Log::SetConsole(false);
    TestClient client(WithServer(server.Url()));
    auto profiles = client.Services->Resolve<IProfileStorageCallback>();
    List<Guid> ids{Guid::NewGuid(), Guid::NewGuid()};
    List<Ref<ProfileDTO>> found;
    profiles->Get(ids, [&](bool success, const auto& answer) { found = success ? answer : nullptr; });
    ASSERT_TRUE(app.Until([&] { return found.Count() == 2; }, 10));
    EXPECT_EQ(found[1]->PlayerId, ids[1]);
    bool answered = false;
    profiles->Get(ids[0], [&](bool success, const Ref<ProfileDTO>& profile) {
        answered = success && profile->PlayerId == ids[0];
    });
    EXPECT_TRUE(app.Until([&] { return answered; }, 10));
}

TEST(InternetReachability, WakesWorkersButNeverBlocksTheMainThread) {
    ExpectError("wait on main thread");
    httplib::Server server;
    // Atomic, as the server's thread reads it while the test changes it. 302 is not the 204 that
    // the verifier waits for, so it counts as no internet.
    std::atomic<int> status = 302; // a login page in between
    server.Get("/check", [&](const httplib::Request&, httplib::Response& response) { response.status = status; });
    int port = server.bind_to_any_port("127.0.0.1");
    std::jthread listening([&] { server.listen_after_bind(); });
    {
        engine::Headless app;
        Log::SetConsole(false);
        TestClient client;
        auto verifier = client.Services->Resolve<InternetReachabilityDI>();
        verifier->Address = Format("http://127.0.0.1:{}/check", port);
        verifier->ExpectedStatus = 204;
        verifier->CheckPeriod = 0.1f;
        std::atomic<int> answer = -1;
        // The capture resolves the service here, on the main thread; the worker itself never
        // touches the container. answer stays -1 while it waits, then becomes 0 or 1.
        std::jthread worker([&, reachability = client.Services->Resolve<InternetReachabilityDI>()] {
            answer = reachability->WaitInternet(20'000);
        });
        // A condition that never holds just lets frames run for 0.3 seconds, enough for checks 0.1
        // seconds apart to see the 302.
        app.Until([] { return false; }, 0.3f);
        EXPECT_EQ(answer, -1);
        // Asked from the main thread, the same call gives up at once and logs the expected error;
        // the worker is still waiting meanwhile.
        EXPECT_FALSE(client.Services->Resolve<IInternetReachability>()->WaitInternet(20'000));
        status = 204;
        EXPECT_TRUE(app.Until([&] { return answer == 1; }, 10));
        EXPECT_TRUE(client.Services->Resolve<IInternetReachability>()->HasInternet());
        worker.join();

        // UseStub is set after Add, in time because the component looks at it in the frame that
        // follows.
        engine::Object::Create("Init")->Add<InternetReachabilityInit>()->UseStub = true;
        app.Frames();
        EXPECT_TRUE(client.Services->Resolve<IInternetReachability>().As<InternetReachabilityStub>());
    }
    // Ends listen_after_bind; without it the destructor of listening would wait for its thread for
    // ever.
    server.stop();
}

// The probe knows no port but that of https, so a proxy on this machine stands in for the host.
TEST(InternetReachability, TheProbeTakesASlowHostForReachableAndABrokenLineForNot) {
    std::atomic<bool> hangsUp = false;
    TcpServer proxy([&](int socket) {
        // Takes what comes and sends no answer, like a slow host. Once hangsUp is set, the loop
        // ends before its next read, and so does the connection's handler.
        for (char byte; !hangsUp && read(socket, &byte, 1) > 0;) continue;
    });
    setenv("https_proxy", Format("http://127.0.0.1:{}", proxy.Port).CStr(), 1);
    for (const char* exceptions : {"no_proxy", "NO_PROXY"}) unsetenv(exceptions);
    {
        engine::Headless app;
        Log::SetConsole(false);
        TestClient client([](VelkarisConfig& config) { config.DynamicURL = "http://127.0.0.2:50626/api"; });
        auto probe = engine::Object::Create("Probe")->Add<InternetReachabilityBackendTcpPing>();
        probe->CheckPeriod = probe->Timeout = 0.2f;
        EXPECT_TRUE(app.Until([&] { return probe->HasInternet(); }, 60));
        hangsUp = true;
        EXPECT_TRUE(app.Until([&] { return !probe->HasInternet(); }, 60));
    }
    unsetenv("https_proxy");
}

TEST(ConfigureLogBehaviour, PassesOnWhatNamedLoggersWrite) {
    engine::Headless app;
    Log::SetConsole(false);
    TestClient client;
    std::vector<std::string> warnings;
    int sink = Log::AddSink([&](LogKind kind, const String& text, const String&) {
        if (kind == LogKind::Warning) warnings.push_back(text.Std());
    });
    // A clone shares the sinks of the default logger but has a name of its own, which must come
    // out in front of the text.
    spdlog::default_logger()->clone("ChatClient")->warn("no answer");
    Log::RemoveSink(sink);
    EXPECT_EQ(warnings, std::vector<std::string>{"ChatClient: no answer"});
}

TEST(BundleManager, FillsTheCacheFromAPack) {
    engine::Headless app;
    Log::SetConsole(false);
    engine::Pixels pixels{.width = 2, .height = 1, .rgba = std::vector<uint8_t>(8, 255)};
    pixels.WritePng(engine::Files::Path("hull_hd.png").Std());
    httplib::Server server;
    server.set_keep_alive_max_count(1); // else its end waits for the client
    std::string picture(engine::Files::Read("hull_hd.png").Text());
    server.Get("/boats.json", [](const httplib::Request&, httplib::Response& response) {
        // One good name, one with a path in it and one that the server answers with 404. Loading
        // must finish despite the last two and put just hull_hd into the cache.
        response.set_content(R"(["hull_hd", "../secret", "gone"])", "application/json");
    });
    server.Get("/boats/hull_hd.png", [&](const httplib::Request&, httplib::Response& response) {
        response.set_content(picture, "image/png");
    });
    int port = server.bind_to_any_port("127.0.0.1");
    std::jthread listening([&] { server.listen_after_bind(); });
    TestClient client([&](VelkarisConfig& config) { config.AssetBundleUrl = Format("http://127.0.0.1:{}", port); });
    auto bundles = client.Services->Resolve<BundleManager>();
    engine::Running load = bundles->Load("boats");
    EXPECT_TRUE(app.Until([&] { return load.Done(); }, 10));
    ASSERT_EQ(BundleLoaderBase::AssetsCache.Count(), 1);
    EXPECT_EQ(BundleLoaderBase::AssetsCache.At("hull_hd")->Width(), 2);
    bundles->Release("boats");
    // The cache is static and outlives the client, so releasing the bundle has to empty it.
    EXPECT_EQ(BundleLoaderBase::AssetsCache.Count(), 0);
    server.stop();
}

} // namespace
