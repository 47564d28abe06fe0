// Kills the client again and again while a player issues commands. After each start everything that had been reported
// as saved must be there, once.
#include "engine/core/Frame.h"
#include "engine/core/Headless.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MyTestModuleLogic.h"
#include "tests/game/services/PlayerServer.h"
#include "tests/game/services/TestClient.h"

#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

enum class Play { LocalState, WithServer };

// What the player did, by serial number, and how much of it was reported as saved.
struct Diary {
    // Keyed by serial number, so a number that is used again after a loss replaces its old entry.
    std::map<int32_t, int32_t> gains;
    int32_t saved = 0;

    // The state as found after a start; what came behind it was never saved.
    void Check(int32_t serial, int32_t money) {
        EXPECT_GE(serial, saved) << "saved commands are gone";
        // Commands behind the found state are lost, and their numbers will be given out again, so
        // they must not count any longer. If 40 was saved, 45 issued and 42 found, then 43 to 45
        // go, and the money has to be the sum up to 42.
        gains.erase(gains.upper_bound(serial), gains.end());
        int32_t expected = 0;
        for (auto [number, gain] : gains) expected += gain;
        EXPECT_EQ(money, expected) << "a command is missing or was applied twice";
    }
};

std::function<void(VelkarisConfig&)> SettingsFor(Play play, const String& url) {
    // Captures by value, because the function is used after this call has returned and its
    // arguments are gone.
    return [=](VelkarisConfig& config) {
        config.UseLocalState = play == Play::LocalState;
        config.EnableOfflineSharedLogic = play == Play::WithServer;
        config.DynamicURL = url;
    };
}

void FailOnRefusal(TestClient& client) {
    client.Queue->OnFailed.Subscribe(
        [](const Ref<S::Response>&, const std::exception& error) { ADD_FAILURE() << error.what(); });
}

// One command; gives what it earned.
int32_t IssueOne(engine::Random& random) {
    // The returned amounts have to match what the commands really add, since Diary checks the
    // money against their sum.
    if (random.Range(0, 2)) {
        SharedLogicCommand::MyTestModuleLogic::IncrementMoney();
        return 100;
    }
    SharedLogicCommand::MyTestModuleLogic::AnotherTestCommand();
    return 55;
}

class NothingIsLost : public testing::TestWithParam<Play> {};

TEST_P(NothingIsLost, WhenTheClientIsKilledAHundredTimes) {
    engine::Headless app;
    Log::SetConsole(false);
    PlayerServer server(TestClient::Tables());
    engine::Random random;
    // A fixed seed, so each run issues the same commands in the same lives.
    random.Seed(7);
    Diary diary;
    // Frames alone would pass faster than the server can answer, so with a server each one waits a
    // little.
    auto oneFrame = [&] {
        app.Frames();
        if (GetParam() == Play::WithServer) std::this_thread::sleep_for(std::chrono::microseconds(500));
    };
    for (int life = 0; life < 100 && !HasFailure(); life++) {
        SCOPED_TRACE(life);
        // Dies at the end of each pass without the game being told to quit, while the server and
        // the app's files live on.
        TestClient client(SettingsFor(GetParam(), server.Url()));
        FailOnRefusal(client);
        server.LoseOneIn(life % 3 == 0 ? 0 : 5);
        ASSERT_TRUE(client.LogIn(oneFrame));
        diary.Check(client.Host->CommandSerialNumber() - 1,
                    client.Host->GetModule<MyTestModuleLogic>()->Ingame()); // without the login's own command
        // Commands still in the RAMBuffer aren't saved yet, though the host's serial number
        // already includes them. Only with an empty buffer does that number say what is saved.
        client.Processor->OnSyncFinished.Subscribe([&] {
            if (client.Processor->RAMBuffer.commandsList.IsEmpty()) diary.saved = client.Host->CommandSerialNumber();
        });
        for (int frames = random.Range(0, 40); frames > 0; frames--) {
            // The right side of an assignment is evaluated first, so the number is read after the
            // command has run and is the command's own.
            for (int commands = random.Range(0, 3); commands > 0; commands--)
                diary.gains[client.Host->CommandSerialNumber()] = IssueOne(random);
            if (frames > 1 || random.Range(0, 2)) oneFrame(); // the last ones may die before the frame ends
        }
    }
    // Makes sure that the lives were long enough to prove something.
    ASSERT_GT(diary.gains.size(), 500u);

    TestClient client(SettingsFor(GetParam(), server.Url()));
    FailOnRefusal(client);
    server.LoseOneIn(0);
    ASSERT_TRUE(client.LogIn(oneFrame));
    diary.Check(client.Host->CommandSerialNumber() - 1, client.Host->GetModule<MyTestModuleLogic>()->Ingame());
    if (GetParam() == Play::WithServer) {
        auto storage = client.Services->Resolve<IStorage>();
        // Runs ten frames at least, since a log that is empty at the start may only mean that
        // nothing has been written yet, and gives up after 2000.
        for (int i = 0; i < 2000 && (i < 10 || storage->IsHaveAnyCommands()); i++) oneFrame();
        EXPECT_FALSE(storage->IsHaveAnyCommands());
        EXPECT_EQ(server.Host().CommandSerialNumber(), client.Host->CommandSerialNumber());
        EXPECT_EQ(server.Host().GetStateControlHash(), client.Host->GetStateControlHash());
        EXPECT_EQ(server.Refusals(), 0);
    }
}

// ---- the same with a process of its own, which dies in the middle of anything

constexpr const char* PlayerFolder = "KELDRATH_TEST_PLAYER";
constexpr const char* PlayerServerUrl = "KELDRATH_TEST_SERVER";
// The first descriptor after the three standard ones; the test puts the pipe there before it
// starts the player.
constexpr int PlayerPipe = 3;

// Runs in that process and tells the test what it does.
TEST(NothingIsLostPlayer, PlaysUntilKilled) {
    // The variable is set only while the test below runs, so in an ordinary run there is nothing
    // to do here.
    const char* folder = std::getenv(PlayerFolder);
    if (!folder) GTEST_SKIP() << "started by the test below";
    String url = std::getenv(PlayerServerUrl);
    engine::AppOptions options;
    options.mode = engine::AppMode::Headless;
    options.userFolder = folder;
    engine::App::Start(options);
    Log::SetConsole(false);
    // Writes straight to the pipe, with no buffer that would die with the process. Twelve bytes
    // are few enough for a pipe to take them in one piece, so the reader never gets half a
    // message.
    auto tell = [](char what, int32_t a, int32_t b = 0) {
        int32_t message[] = {what, a, b};
        ASSERT_EQ(write(PlayerPipe, message, sizeof message), ssize_t(sizeof message));
    };
    auto oneFrame = [] {
        engine::Frame::Run(1.0 / 30);
        std::this_thread::sleep_for(std::chrono::microseconds(300));
    };
    TestClient client(SettingsFor(url.IsNullOrEmpty() ? Play::LocalState : Play::WithServer, url));
    ASSERT_TRUE(client.LogIn(oneFrame));
    tell('s', client.Host->CommandSerialNumber() - 1, client.Host->GetModule<MyTestModuleLogic>()->Ingame());
    client.Processor->OnSyncFinished.Subscribe([&] {
        if (client.Processor->RAMBuffer.commandsList.IsEmpty()) tell('a', client.Host->CommandSerialNumber());
    });
    engine::Random random;
    random.Seed(getpid());
    while (true) {
        int32_t gain = IssueOne(random);
        // Told before the frame that saves the command. The other way round, a kill in between
        // would leave a saved command that the diary doesn't know.
        tell('i', client.Host->CommandSerialNumber(), gain);
        oneFrame();
    }
}

TEST_P(NothingIsLost, WhenTheProcessIsKilled) {
    std::string folder = (std::filesystem::temp_directory_path() / "keldrath-killed-XXXXXX").string();
    ASSERT_TRUE(mkdtemp(folder.data()));
    PlayerServer server(TestClient::Tables());
    String url = GetParam() == Play::WithServer ? server.Url() : String("");
    setenv(PlayerFolder, folder.c_str(), 1);
    setenv(PlayerServerUrl, url.CStr(), 1);
    engine::Random random;
    random.Seed(11);
    Diary diary;
    for (int life = 0; life < 8 && !HasFailure(); life++) {
        SCOPED_TRACE(life);
        int fromPlayer[2];
        ASSERT_EQ(pipe(fromPlayer), 0);
        // The child only moves the pipe to its place and starts this same program again with the
        // one test. If that fails, _exit leaves without running the parent's cleanup a second
        // time.
        pid_t player = fork();
        if (player == 0) {
            if (fromPlayer[1] != PlayerPipe) dup2(fromPlayer[1], PlayerPipe);
            execl("/proc/self/exe", "test-game", "--gtest_filter=NothingIsLostPlayer.*", "--gtest_brief=1", nullptr);
            _exit(1);
        }
        // As long as this end stayed open here, read would wait forever after the player's death.
        close(fromPlayer[1]);
        int32_t message[3], left = random.Range(5, 400); // messages until it dies
        while (read(fromPlayer[0], message, sizeof message) == sizeof message) {
            if (message[0] == 's')
                diary.Check(message[1], message[2]);
            else if (message[0] == 'i')
                diary.gains[message[1]] = message[2];
            else if (message[0] == 'a')
                diary.saved = message[1];
            else
                ADD_FAILURE() << "the player says something else";
            // Happens once, as left goes on below zero. The loop keeps reading until the pipe is
            // empty, so the diary also gets the messages sent just before the kill.
            if (--left == 0) kill(player, SIGKILL); // what it had written still comes
        }
        close(fromPlayer[0]);
        int status = 0;
        waitpid(player, &status, 0);
        // A player that fails a check or can't be started exits instead of dying by the signal,
        // and this shows it.
        EXPECT_TRUE(WIFSIGNALED(status)) << "the player ended by itself";
    }
    unsetenv(PlayerFolder);
    // Without enough progress over the eight lives the checks above would prove little.
    EXPECT_GT(diary.saved, 100);
    EXPECT_EQ(server.Refusals(), 0);
    std::filesystem::remove_all(folder);
}

INSTANTIATE_TEST_SUITE_P(, NothingIsLost, testing::Values(Play::LocalState, Play::WithServer),
                         [](const auto& info) { return info.param == Play::LocalState ? "LocalState" : "WithServer"; });

} // namespace
