/*
 * Follows a command from the call to the server's answer: it changes the state in the host at
 * once, the store gets the result at the end of a frame, and batches go to a server whose answer
 * decides what stays in the log. Player wraps a TestClient and reads both ends, Money() from the
 * running host, Stored() and StoredMoney() from the store. The tests make the Headless app first,
 * then a Player, then call Start(), because commands throw while there is no profile. The login is
 * a command too, so serial numbers and log counts include it.
 */
#include "engine/core/Headless.h"
#include "engine/platform/Files.h"
#include "game/services/gameserver/RequestQueueEventProcessor.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/SharedLogicException.h"
#include "sharedlogic/modules/MyTestModuleLogic.h"
#include "tests/ExpectError.h"
#include "tests/game/services/ScriptedServer.h"
#include "tests/game/services/TestClient.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <gtest/gtest.h>

namespace Commands = SharedLogicCommand::MyTestModuleLogic;

namespace {

// The first two each switch on one setting of the config. Direct switches on neither, so commands
// go out from memory and the log stays empty.
enum class Mode { LocalState, LogFirst, Direct };

// A player who is logged in; nobody answers unless a server is given.
struct Player {
    explicit Player(Mode mode, const String& url = "http://127.0.0.1:1/api",
                    const std::function<void(VelkarisConfig&)>& more = {})
        : client([&](VelkarisConfig& config) {
              config.UseLocalState = mode == Mode::LocalState;
              config.EnableOfflineSharedLogic = mode == Mode::LogFirst;
              config.DynamicURL = url;
              config.SharedConfig = New<SharedConfig>();
              if (more) more(config);
          }) {}
    // The default argument is evaluated anew at each call, so every Start() without a profile
    // makes a player with a new id.
    void Start(const Ref<UserProfile>& profile = DefaultStateFactory::MakeDefaultState(Guid::NewGuid())) {
        client.UseHost(profile);
    }
    int Money() const { return client.Host->GetModule<MyTestModuleLogic>()->Ingame(); }
    int Stored() const { return client.Services->Resolve<IStorage>()->GetCommands(INT32_MIN, INT32_MAX).Count(); }
    // Builds a second logic core from the stored bytes, so it tells what a restart would find and
    // not what the running host holds. -1 means that no profile is stored, which differs from a
    // stored one with 0.
    int StoredMoney() const {
        Bytes profile = client.Services->Resolve<IStorage>()->UserProfile();
        if (profile.IsNull()) return -1;
        return SharedLogicCore(MessagePack::Read<Ref<UserProfile>>(profile), TestClient::Tables())
            .GetModule<MyTestModuleLogic>()
            ->Ingame();
    }
    TestClient client;
};

TEST(CommandProcessor, RunsCommandsOneAfterAnother) {
    engine::Headless app;
    Log::SetConsole(false);
    Player player(Mode::LocalState);
    EXPECT_THROW(Commands::IncrementMoney(), std::exception) << "there is no profile yet";
    player.Start();
    int moneyWhenTold = 0;
    // Runs within the first command, when its 100 are already added. The exchange gives the old
    // value: 0 at the first call, so the nested command is tried, and 100 at the second, so it
    // returns without trying again.
    player.client.Processor->OnCommandProcessed.Subscribe([&] {
        if (std::exchange(moneyWhenTold, player.Money()) > 0) return;
        EXPECT_THROW(Commands::IncrementMoney(), Error) << "inside of another command";
    });
    Commands::IncrementMoney();
    EXPECT_EQ(moneyWhenTold, 100);
    CommandProcessor::Process(S::MyTestModuleLogic_AnotherTestCommand());
    EXPECT_EQ(player.Money(), 155);
    // The login took 1, the two commands that ran took 2 and 3, and the calls that threw took no
    // number.
    EXPECT_EQ(player.client.Host->CommandSerialNumber(), 3);
    EXPECT_NEAR((DateTime::UtcNow() - player.client.Host->CommandTimestamp()).TotalSeconds(), 0, 5);
}

// What the store holds after a frame, with and without leave to save, and when the game ends.
TEST(CommandProcessor, SavesAtTheEndOfTheFrame) {
    for (Mode mode : {Mode::LocalState, Mode::LogFirst}) {
        engine::Headless app;
        Log::SetConsole(false);
        Player player(mode);
        player.Start();
        app.Frames(2);
        int before = player.Stored();
        player.client.Processor->SetSyncAllowed(false);
        Commands::IncrementMoney();
        Commands::IncrementMoney();
        app.Frames(2);
        EXPECT_EQ(player.StoredMoney(), 0);
        player.client.Processor->SetSyncAllowed(true); // saves at once
        EXPECT_EQ(player.StoredMoney(), 200);
        EXPECT_EQ(player.Stored() - before, mode == Mode::LogFirst ? 2 : 0);
        Commands::IncrementMoney();
        app.Frames();
        EXPECT_EQ(player.StoredMoney(), 300);
        if (mode == Mode::LogFirst) {
            auto commands = player.client.Services->Resolve<IStorage>()->GetCommands(INT32_MIN, INT32_MAX);
            EXPECT_EQ(commands.Last().Hash, player.client.Host->GetStateControlHash());
            // The two commands that were held back went into one write, the third into another.
            // Counted from the end, Count() - 3 is the first of that pair, so it has no hash.
            EXPECT_EQ(commands[commands.Count() - 3].Hash, std::nullopt); // only the last of each write has one
        }
        Commands::IncrementMoney();
        // No frame runs from here on, so quitting itself has to write the 400.
        engine::Tell::Quit();
        EXPECT_EQ(player.StoredMoney(), 400);
        Commands::IncrementMoney(); // others save their things while the game ends
        EXPECT_EQ(player.StoredMoney(), 500);
    }
}

TEST(CommandProcessor, KeepsTheLastGoodStateWhenACommandFails) {
    ExpectError("CRITICAL EXCEPTION");
    for (Mode mode : {Mode::LocalState, Mode::LogFirst}) {
        engine::Headless app;
        Log::SetConsole(false);
        Ref<UserProfile> profile;
        {
            Player player(mode);
            engine::Object::Create("Failures")->Add<RequestQueueEventProcessor>();
            app.Frames();
            player.Start();
            Commands::IncrementMoney();
            Commands::AnotherTestCommand();
            EXPECT_THROW(Commands::AddByDefinition("no such row"), CommandException);
            ASSERT_EQ(player.client.Boxes->Shown.size(), 1u);
            EXPECT_EQ(player.client.Boxes->Shown[0].Caption, "SystemErrorException");
            EXPECT_TRUE(player.client.Queue->IsFrozen());
            Commands::IncrementMoney(); // refused without a word
            app.Frames(3);
            EXPECT_EQ(player.Money(), 155);
            EXPECT_EQ(player.StoredMoney(), 155);
            EXPECT_EQ(player.Stored(), mode == Mode::LogFirst ? 3 : 0);
            EXPECT_EQ(player.client.Boxes->Shown.size(), 1u);
            profile = MessagePack::Read<Ref<UserProfile>>(player.client.Services->Resolve<IStorage>()->UserProfile());
        }
        Player player(mode);
        // With a log the player starts from a fresh profile with the same user id, so the 155 can
        // only come from replaying the log. Without one the stored profile itself has to hold
        // them.
        player.Start(mode == Mode::LogFirst ? DefaultStateFactory::MakeDefaultState(Guid(profile->UserId)) : profile);
        EXPECT_EQ(player.Money(), 155);
        EXPECT_EQ(player.client.Host->CommandSerialNumber(), 4); // the number of the failed one went to the login
    }
}

// The log of the last run against the profile that the server gives.
struct Leftover {
    const char* name;
    int32_t serverHas; // serial number of its profile
    int missing;       // a command that the log lacks
    int money;         // afterwards
    int stored;
};
void PrintTo(const Leftover& one, std::ostream* out) { *out << one.name; }
class LeftoverLog : public testing::TestWithParam<Leftover> {};

// The first player fills the log, and its state is copied at the moment when its serial number
// equals serverHas. That copy serves as the server's profile for the second player, who finds the
// log of the first because both live in the same app.
TEST_P(LeftoverLog, IsAppliedToAFreshProfile) {
    ExpectError("don't fit the profile");
    engine::Headless app;
    Log::SetConsole(false);
    const Leftover& given = GetParam();
    Ref<UserProfile> serverProfile;
    {
        Player player(Mode::LogFirst);
        player.Start();
        // Six looks but five commands: the last pass only takes the copy for serverHas 6.
        for (int i = 0; i <= 5; i++) { // the login is the first command, then five that earn
            if (player.client.Host->CommandSerialNumber() == given.serverHas)
                serverProfile = MessagePack::Read<Ref<UserProfile>>(player.client.Host->SerializedState());
            if (i < 5) Commands::IncrementMoney();
        }
        app.Frames();
        ASSERT_EQ(player.Stored(), 6);
        if (given.missing)
            player.client.Services->Resolve<IStorage>()->RemoveCommandsRange(given.missing, given.missing);
    }
    Player player(Mode::LogFirst);
    player.Start(serverProfile);
    EXPECT_EQ(player.Money(), given.money);
    // Asked before a frame has run, so the second player's own login isn't in the count.
    EXPECT_EQ(player.Stored(), given.stored);
}

// Commands up to serverHas leave the log, later ones are replayed and stay. With serverHas 3 the
// profile holds 200 from commands 2 and 3, and 4 to 6 add 300. Without command 5 there is a gap,
// so 4 isn't applied either: the money stays at 200 and the log ends up empty.
INSTANTIATE_TEST_SUITE_P(, LeftoverLog,
                         testing::Values(Leftover{"AllIsCovered", 6, 0, 500, 0}, Leftover{"TheEndIsNew", 3, 0, 500, 3},
                                         Leftover{"AllIsNewButTheLogin", 1, 0, 500, 5},
                                         Leftover{"ACommandIsMissing", 3, 5, 200, 0}),
                         [](const auto& info) { return info.param.name; });

// What a batch's answer does to the log, to the stored profile and to later commands.
TEST(CommandProcessor, ObeysTheServer) {
    ExpectError("bad server response code");
    struct Case {
        ResponseCode code;
        bool sendsProfile;
        bool isFatal;
    };
    // Three kinds of outcome: OK empties the log and play goes on, the fatal codes empty it too
    // but block the processor, and SERVER_EXCEPTION leaves the login and the command in the log
    // without blocking.
    for (const Case& one :
         {Case{ResponseCode::OK, false, false}, Case{ResponseCode::HASH_CHECK_FAILED, true, true},
          Case{ResponseCode::LOST_COMMANDS, false, true}, Case{ResponseCode::WRONG_SESSION, false, true},
          Case{ResponseCode::UNSUPPORTED_COMMANDS, true, true}, Case{ResponseCode::SERVER_EXCEPTION, false, false}}) {
        SCOPED_TRACE(EnumText(one.code));
        Bytes serversProfile = MessagePack::Write(DefaultStateFactory::MakeDefaultState(Guid::NewGuid()));
        std::atomic<int> batches = 0;
        ScriptedServer server([&](const ScriptedServer::Call& call, httplib::Response& response) {
            if (call.name != "ProcessCommandsBatchRequest") return ScriptedServer::Reply(response, ResponseCode::OK);
            batches++;
            ScriptedServer::Reply(response,
                                  S::Response{.ResponseCode = one.code,
                                              .ActualUserProfile = one.sendsProfile ? serversProfile : Bytes(nullptr)});
        });
        engine::Headless app;
        Log::SetConsole(false);
        Player player(Mode::LogFirst, server.Url());
        engine::Object::Create("Failures")->Add<RequestQueueEventProcessor>();
        app.Frames();
        player.Start();
        Commands::IncrementMoney();
        bool isAnswered = false;
        player.client.Queue->OnFailed.Subscribe([&](const auto&, const auto&) { isAnswered = true; });
        // Other requests complete as well, so a completion counts only once a batch has reached
        // the server.
        player.client.Queue->OnComplete.Subscribe([&](const auto&, const auto&) { isAnswered = batches > 0; });
        ASSERT_TRUE(app.Until([&] { return isAnswered; }, 10));
        app.Frames();

        EXPECT_EQ(player.client.Processor->BlockedUntilGameRestart, one.isFatal);
        EXPECT_EQ(player.Stored(), one.code == ResponseCode::SERVER_EXCEPTION ? 2 : 0);
        Bytes stored = player.client.Services->Resolve<IStorage>()->UserProfile();
        EXPECT_FALSE(stored.IsNullOrEmpty());
        EXPECT_EQ(stored == serversProfile, one.sendsProfile);
    }
}

TEST(CommandProcessor, SendsNothingTwiceWhenTheLogCannotBeEmptied) {
    ExpectError("database is locked");
    std::atomic<int> batches = 0;
    // Declared before the server, whose handler uses it, so that it is destroyed after the server.
    std::unique_ptr<SQLite::Database> blocker;
    ScriptedServer server([&](const ScriptedServer::Call& call, httplib::Response& response) {
        // Takes the write lock through a second connection before the first batch is answered, so
        // the client learns that its commands arrived but can't delete them from the log. The &&
        // keeps other calls out of the count.
        if (call.name == "ProcessCommandsBatchRequest" && batches++ == 0) blocker->exec("begin immediate");
        ScriptedServer::Reply(response, ResponseCode::OK);
    });
    engine::Headless app;
    Log::SetConsole(false);
    Player player(Mode::LogFirst, server.Url());
    // Without OPEN_CREATE the file has to exist, so this comes after the Player, and before
    // Start(), which brings the first command to send.
    blocker = std::make_unique<SQLite::Database>(engine::Files::Path("database.sqlite").CStr(), SQLite::OPEN_READWRITE);
    player.Start();
    int32_t serial = player.client.Processor->LastSerialNumber();
    EXPECT_FALSE(player.client.Processor->IsSettled(serial));
    ASSERT_TRUE(app.Until([&] { return player.client.Processor->IsSettled(serial); }, 10));
    // A second with the lock still held: the commands are still in the log, but they must not go
    // out again.
    app.Run(1);
    EXPECT_EQ(batches, 1);
    EXPECT_GT(player.Stored(), 0);
    blocker->exec("rollback");
    Commands::IncrementMoney();
    ASSERT_TRUE(app.Until([&] { return player.Stored() == 0; }, 10));
}

TEST(CommandProcessor, SendsStraightFromMemoryWhenToldSo) {
    std::mutex mutex;
    std::vector<CommandBatch> batches;
    ScriptedServer server([&](const ScriptedServer::Call& call, httplib::Response& response) {
        if (call.name == "ProcessCommandsBatchRequest") {
            // The handler runs on a thread of the server and the checks at the end on the test's
            // own, hence the lock.
            std::lock_guard lock(mutex);
            batches.push_back(MessagePack::Read<CommandBatch>(call.body.Data));
            EXPECT_EQ(call.header.ProcessCommandsBatchRequest->hashCode, batches.back().controlHash);
            EXPECT_EQ(call.header.ProcessCommandsBatchRequest->CommandCount, batches.back().commandsList.Count());
            EXPECT_FALSE(call.body.State.IsNullOrEmpty());
        }
        ScriptedServer::Reply(response, ResponseCode::OK);
    });
    engine::Headless app;
    Log::SetConsole(false);
    // With a batch size of 3, the login and one command make 2, so nothing is sent during the ten
    // frames. The next command fills the batch.
    Player player(Mode::Direct, server.Url(), [](VelkarisConfig& config) { config.CommandsBatchSize = 3; });
    player.Start();
    Commands::IncrementMoney();
    app.Frames(10);
    EXPECT_EQ(player.client.Processor->RAMBuffer.commandsList.Count(), 2); // not worth a call yet
    Commands::IncrementMoney();
    int syncs = 0;
    player.client.Processor->OnSyncFinished.Subscribe([&] { syncs++; });
    ASSERT_TRUE(app.Until([&] { return syncs == 1; }, 10));
    std::lock_guard lock(mutex);
    ASSERT_EQ(batches.size(), 1u);
    EXPECT_EQ(batches[0].commandsList.Count(), 3);
    EXPECT_EQ(batches[0].controlHash, player.client.Host->GetStateControlHash());
    EXPECT_EQ(player.Stored(), 0);
}

} // namespace
