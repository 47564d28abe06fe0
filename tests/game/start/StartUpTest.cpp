// The whole road from launch to the hangar, in process and without a window. Each run is a start of the game of its own
// over the same player's folder.
#include "base/Container.h"
#include "engine/core/Frame.h"
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/ui/widgets/Button.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/TutorialManager.h"
#include "game/core/Utilities.h"
#include "game/services/storage/IStorage.h"
#include "game/start/Initializer.h"
#include "game/start/TaskInitUserProfile.h"
#include "game/tutorial/graph/SavePoint.h"
#include "game/tutorial/training/Mission_Tutorial.h"
#include "server/LocalServers.h"
#include "sharedlogic/engine/SharedLogicCore.h"
#include "tests/ExpectError.h"

#include <chrono>
#include <fstream>
#include <gtest/gtest.h>
#include <thread>

using Keldrath::Initializer;

namespace {

// Begin is a launch and End its finish. Launches within a test share _folder, so the second meets
// what the first has stored, while container and app are new each time.
class StartUp : public testing::Test {
protected:
    void SetUp() override {
        std::string folder = (std::filesystem::temp_directory_path() / "keldrath-start-XXXXXX").string();
        // mkdtemp writes the final name over the six X in place, so it needs a buffer of its own
        // that it may change.
        ASSERT_TRUE(mkdtemp(folder.data()));
        _folder = folder;
        Log::SetConsole(false);
    }
    void TearDown() override {
        // The app stops while its container is still the current one and its folder still exists.
        End();
        ContainerHolder::Set(_containerBefore);
        Initializer::ConfigOverrides = nullptr;
        std::filesystem::remove_all(_folder);
        Log::SetConsole(true);
    }

    // One launch of the game.
    void Begin(const String& scene = "initScene") {
        // A test restarts the game by calling Begin again.
        End();
        // A fresh container keeps services of the launch before from being found by this one.
        ContainerHolder::Set(New<Container>());
        engine::AppOptions options;
        options.mode = engine::AppMode::Headless;
        options.userFolder = _folder;
        engine::App::Start(options);
        // Read at each start, so a test sets _server or _failure before Begin. Without a server
        // the state is local and the address leads to port 1 of this computer.
        Initializer::ConfigOverrides = [this](VelkarisConfig& config) {
            if (!_failure.empty()) throw Error(_failure);
            config.FriendsServerEnabled = false;
            config.UseLocalState = _server.IsNull();
            config.DynamicURL = _server.IsNull() ? String("http://127.0.0.1:1/api") : _server;
        };
        // The overrides are in place before this, and the listening starts before the scene loads.
        Initializer::Listen();
        engine::Scenes::LoadNow(scene);
    }
    void End() {
        if (engine::App::IsStarted()) engine::App::Stop();
    }
    // The limit is 30 real seconds, but each round plays a thirtieth of a game second and sleeps
    // about a millisecond, so game time can run well ahead of the clock. The test is asked before
    // each frame: what is already true costs none.
    bool Until(const std::function<bool()>& test) {
        using Clock = std::chrono::steady_clock; // answers of servers take real time
        for (auto end = Clock::now() + std::chrono::seconds(30); Clock::now() < end;) {
            if (test()) return true;
            engine::Frame::Run(1.0 / 30);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
    // The condition also acts: on its way it ends the training and accepts the agreement,
    // whichever turns up. A known player who meets neither passes straight through.
    bool ReachesHangar() { // a new player by way of the training, which is cut short
        bool hasTrained = false;
        return Until([&] {
            // The exchange is reached only once the bubbles exist, and lets the training be ended
            // a single time though they may be found for many frames.
            if (engine::Scenes::FindNamed("Warp/Bubbles") && !std::exchange(hasTrained, true)) {
                engine::Scenes::Find<SavePoint>()->WriteTutorialDone();
                Mission_Tutorial::instance->EndTutorial();
            }
            if (auto accept = engine::Scenes::FindNamed("AgreementPopup/Panel/Accept"))
                accept->Find<engine::Button>()->Press();
            // The main menu alone is not enough: UiEmpty has to be gone as well.
            return Utilities::IsMainMenu && !engine::Scenes::FindNamed("UiEmpty");
        });
    }
    static Ref<SharedLogicCore> Player() { return ContainerHolder::Get().Resolve<SharedLogicCore>(); }

    std::filesystem::path _folder;
    String _server;       // null: none
    std::string _failure; // of the start-up
    // Taken at construction, before the first Begin replaces the container.
    Ref<Container> _containerBefore{&ContainerHolder::Get()};
};

} // namespace

TEST_F(StartUp, ANewPlayerBecomesAKnownOne) {
    Begin();
    ASSERT_TRUE(Until([] { return !!engine::Scenes::FindNamed("AgreementPopup"); }));
    // While the agreement is open the start-up has to wait.
    EXPECT_FALSE(Initializer::InitCompleted);
    ASSERT_TRUE(ReachesHangar());
    Guid id = Player()->PlayerId();
    PlayerPrefsExtended::SetInt("FIGHTS_COUNT", 7);

    Begin();
    // Nobody presses Accept during this wait, so it succeeds only if the start-up does not wait
    // for the agreement a second time.
    ASSERT_TRUE(Until([] { return Initializer::InitCompleted; })); // nobody asks again
    ASSERT_TRUE(ReachesHangar());
    EXPECT_EQ(Player()->PlayerId(), id);
    EXPECT_EQ(PlayerPrefsExtended::GetInt("FIGHTS_COUNT"), 7);
}

TEST_F(StartUp, TakesTheProfileFromTheGameServer) {
    server::LocalServers servers({.data = _folder / "server",
                                  .assets = engine::App::AssetFolder(),
                                  .gamePort = 0,
                                  .friendsPort = 0,
                                  .chatPort = 0,
                                  .roomsPort = 0});
    // Port 0 lets the system choose free ports, so the address is known only from what Start
    // returns.
    _server = servers.Start().game;
    Begin();
    ASSERT_TRUE(ReachesHangar());
    Guid id = Player()->PlayerId();
    PlayerPrefsExtended::SetInt("FIGHTS_COUNT", 7);

    Begin(); // what was not sent yet is in the local store
    ASSERT_TRUE(ReachesHangar());
    EXPECT_EQ(Player()->PlayerId(), id);
    EXPECT_EQ(PlayerPrefsExtended::GetInt("FIGHTS_COUNT"), 7);
    End(); // before the servers, which wait for open connections
}

TEST_F(StartUp, AForeignServerThatKnowsLessDoesNotWipeTheDevicesProfile) {
    ExpectError("don't fit the profile");
    // The first round makes a profile and brings it to the first server. The second round meets a
    // server with a data folder of its own, which has never heard of that player.
    for (const char* data : {"server", "another server"}) {
        server::Options options{.data = _folder / data, .assets = engine::App::AssetFolder()};
        options.UseFreePorts();
        server::LocalServers servers(options);
        _server = servers.Start().game;
        Begin();
        ASSERT_TRUE(ReachesHangar());
        auto storage = ContainerHolder::Get().Resolve<IStorage>();
        // The message is expected in the second round and must be absent in the first. The
        // std::string makes this a comparison of texts, not of pointers.
        EXPECT_EQ(!!engine::Scenes::FindNamed("GenericMessageBoxScreen"), data == std::string("another server"));
        // The round ends only when the commands have left the local store.
        ASSERT_TRUE(Until([&] { return !storage->IsHaveAnyCommands(); }));
        End();
    }
    // Counted over both launches: one file with this prefix, neither none nor one for each launch.
    EXPECT_EQ(
        std::ranges::count_if(std::filesystem::directory_iterator(_folder),
                              [](const auto& file) { return file.path().filename().string().starts_with("profile-"); }),
        1);
}

TEST_F(StartUp, ProgressAtHomeOutlastsAVisitElsewhereAndATimeWithoutServers) {
    ExpectError("don't fit the profile");
    int fights = 0;
    // One visit: servers over the given data folder, a launch, count fights more, then a wait
    // until the commands are sent. End comes before the servers go out of scope. Afterwards fights
    // holds the last number this launch had.
    auto play = [&](const char* data, int count, bool isOldGame = false) {
        server::Options options{.data = _folder / data, .assets = engine::App::AssetFolder()};
        options.UseFreePorts();
        server::LocalServers servers(options);
        _server = servers.Start().game;
        // Static, so it outlasts the launch. Only the folder "server" counts as home.
        Hasquell::TaskInitUserProfile::HasOwnServers = data == std::string("server");
        Begin();
        ASSERT_TRUE(ReachesHangar());
        fights = PlayerPrefsExtended::GetInt("FIGHTS_COUNT");
        for (int i = 0; i < count; i++, engine::Frame::Run(1.0 / 30)) // each in a command of its own
            PlayerPrefsExtended::SetInt("FIGHTS_COUNT", ++fights);
        auto storage = ContainerHolder::Get().Resolve<IStorage>();
        ASSERT_TRUE(Until([&] { return !storage->IsHaveAnyCommands(); }));
        if (isOldGame) storage->SetString("ProfileServer", "own"); // it did not note whose player it stores
        End();
    };
    Begin(); // without servers
    ASSERT_TRUE(ReachesHangar());
    PlayerPrefsExtended::SetInt("FIGHTS_COUNT", 7);
    // The condition counts its own calls and a frame follows each refusal, so it is true at the
    // 31st call, after 30 frames.
    ASSERT_TRUE(Until([frames = 0]() mutable { return ++frames > 30; }));
    End();

    play("server", 1);
    play("another server", 100); // which then knows more commands of the same player
    play("server", 1);
    // The 7 from the time without servers and one fight in each of the two visits at home make 9.
    // The 100 fights elsewhere do not count here.
    EXPECT_EQ(fights, 9);
    play("another server", 100, true);
    play("server", 1);
    // One more than the 9 before, although the storage was marked "own" after the visit elsewhere.
    EXPECT_EQ(fights, 10);
    // Other tests in this process would otherwise start with the value of the last visit.
    Hasquell::TaskInitUserProfile::HasOwnServers = false;
}

TEST_F(StartUp, DamagedFilesDoNotStopIt) {
    ExpectError("damaged");
    ExpectError("SaveSystem");
    const char* files[] = {"database.sqlite",    "preferences.json", "settings.data",
                           "definitions_mp.bin", "saveRealtime.bin", "commands.bin"};
    for (const char* name : files) {
        // The running app has to let go of the folder before it is emptied.
        End();
        std::filesystem::remove_all(_folder);
        // The folder holds nothing but the one damaged file, so a failure points to the name it is
        // reported with.
        std::filesystem::create_directories(_folder);
        std::ofstream(_folder / name) << "This was something else once.";
        Begin();
        EXPECT_TRUE(ReachesHangar()) << name;
    }
}

TEST_F(StartUp, AFailureIsToldToThePlayer) {
    ExpectError("port 9001 is taken");
    // Thrown from ConfigOverrides, so the start-up breaks off while it makes its config.
    _failure = "port 9001 is taken";
    Begin();
    EXPECT_TRUE(Until([] { return !!engine::Scenes::FindNamed("GenericMessageBoxScreen"); }));
    EXPECT_FALSE(Initializer::InitCompleted);
}

TEST_F(StartUp, OtherScenesGetNothing) {
    Begin("demo");
    EXPECT_FALSE(ContainerHolder::Get().IsRegistred<Config>());
}

TEST_F(StartUp, LevelsLoadWhateverTheCaseAndUnknownOnesLeadBack) {
    ExpectError("cannot be loaded");
    Begin();
    ASSERT_TRUE(ReachesHangar());
    // Asked for in capitals, and known as "demo" afterwards.
    Utilities::LoadScene("DEMO", "Demo");
    ASSERT_TRUE(Until([] { return Utilities::IsBattleScene; }));
    EXPECT_EQ(Utilities::GetLoadSceneName(), "demo");
    EXPECT_EQ(engine::Scenes::All().size(), 3u); // kept objects, level, mission

    int told = 0;
    Utilities::OnLevelNotLoaded.Subscribe([&] { told++; });
    TutorialManager::NeedTutorial = true;
    // An unknown name, a path that leads to a scene by a detour, and no name at all.
    for (const char* foreign : {"no_such_level", "../scenes/demo", ""}) {
        Utilities::LoadScene(foreign);
        // The hangar has to be left first, or ReachesHangar would be content with the one that is
        // still there.
        ASSERT_TRUE(Until([] { return !Utilities::IsMainMenu; })) << foreign;
        ASSERT_TRUE(ReachesHangar()) << foreign;
    }
    // Once for each of the three names.
    EXPECT_EQ(told, 3);
    EXPECT_FALSE(TutorialManager::NeedTutorial);
    // The handler refers to the local told, which ends with this test.
    Utilities::OnLevelNotLoaded.Clear();
}
