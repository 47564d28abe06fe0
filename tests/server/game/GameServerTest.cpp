/*
 * Drives the game server and its leagues inside the test process and checks what they answer and
 * what they remember. In the server tests a Device carries requests from one address, and a Player
 * runs each command on its own copy of the state before the batch goes out, so the hash it sends
 * is a claim that the server must arrive at too. Batches therefore have to be sent in the order in
 * which they were run. The league tests leave requests out: they call Leagues on the ground's
 * database and set its clock by hand, and where several Leagues are made in turn, only that
 * database links them.
 */
#include "base/Clock.h"
#include "base/MessagePack.h"
#include "server/game/HttpFront.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "tests/rooms/Fuzz.h"
#include "tests/server/Device.h"
#include "tests/server/ServerGround.h"
#include "tools/selfplay/SelfPlayer.h"
#include "tools/tablecheck/ShippedTables.h"

#include <gtest/gtest.h>
#include <map>
#include <random>
#include <set>

using namespace server;
using S::ResponseCode;

namespace {

using Ground = ServerGround;

// Its state, and commands that run on it.
struct Player {
    // Making a Player always logs the device in, so a second Player on the same device fetches the
    // state that the server holds at that moment.
    explicit Player(Device& device) : device(device) { Load(device.Login()); }
    void Load(const Bytes& state) {
        host = New<SharedLogicCore>(MessagePack::Read<Ref<UserProfile>>(state), ShippedDefinitions());
    }
    // Runs the command here first and returns the batch that reports it. The host moves on at
    // once, whether or not the batch is ever sent: if its last serial number is 7, this command
    // gets 8 and the next call 9. A batch that is left out therefore makes a gap, which the server
    // answers with LOST_COMMANDS.
    template <CommandRecord C> CommandBatch Run(const C& command) {
        auto stamped = New<Command>({.Timestamp = DateTime::UtcNow().Ticks(),
                                     .SerialNumber = host->CommandSerialNumber() + 1,
                                     .SerializedCommandData = PackCommand(command)});
        host->Process(stamped, {});
        // Must come before the hash is taken, so that the hash also covers whatever the scheduled
        // work changes.
        host->OnExecuteScheduled();
        return {.commandsList = {stamped}, .controlHash = host->GetStateControlHash()};
    }
    // A reference, so a login through the Player also changes the session of the test's own
    // device.
    Device& device;
    Ref<SharedLogicCore> host;
};

// Answers get lost, the server restarts, and still both sides agree.
class ServerPeer : public SelfPlayer::Peer {
public:
    explicit ServerPeer(Ground& ground) : _ground(ground), _device(ground) {}
    Bytes Login(const Bytes&) override { return _device.Login(); }
    // Sends what the self player has just done. A refusal becomes an exception, since the peer has
    // no other way to stop the game.
    void Replay(const CommandBatch& batch) override {
        // Every fifth batch goes out twice, as from a client that heard nothing and tries again.
        // The server must answer OK to the repeat as well, though it has run those commands
        // already.
        for (int times = ++_batches % 5 ? 1 : 2; times > 0; times--) { // the answer got lost
            Answered answer = _device.Send(batch);
            if (answer.head.ResponseCode != ResponseCode::OK)
                throw Error(fmt::format("{} {}", EnumText(answer.head.ResponseCode), answer.head.DebugInfo));
        }
        // 17 and 5 share no factor, so restarts fall after batches that were sent once as well as
        // after repeated ones; the first to have both is number 85.
        if (_batches % 17 == 0) _ground.Restart();
    }
    // Goes to the game directly and not by a request, because a match result does not come from
    // the client.
    void OnMatchEnded(const S::MatchEnd& end) override { _ground.game->AddMatchResult(_device.player, end); }
    bool KnowsSeasons() const override { return true; }

private:
    Ground& _ground;
    Device _device;
    int _batches = 0;
};

} // namespace

// Has no EXPECT of its own: a refused batch throws out of Replay, and GoogleTest counts an
// exception that leaves the test as a failure. The ground is declared first so that it outlives
// the peer, which keeps a reference to it.
TEST(GameServer, ReplaysAWeekOfPlay) {
    Ground ground;
    SelfPlayer player(ShippedDefinitions(), 5, std::make_unique<ServerPeer>(ground));
    player.Play(4000);
}

TEST(GameServer, RefusedBatchesLeaveNoTrace) {
    Ground ground;
    Device device(ground);
    Player player(device);
    ASSERT_EQ(device.Send(player.Run(S::MigrationModule_OnUserLogin{})).head.ResponseCode, ResponseCode::OK);
    Bytes good = player.host->SerializedState();
    // Taken before the rename below runs on the host, so this is the state to which every refusal
    // must leave the server.
    int32_t hash = player.host->GetStateControlHash();

    CommandBatch next = player.Run(S::PlayerIdentity_SetPlayerName{"Marlin"});
    auto edited = [&](auto edit) {
        CommandBatch batch = next;
        // The command needs a copy of its own. A copied batch may still point to the same Command,
        // and an edit would then spoil the batch that has to be accepted at the end.
        batch.commandsList = {New<Command>(*next.commandsList[0])};
        edit(batch);
        return batch;
    };
    struct Case {
        CommandBatch batch;
        ResponseCode code;
    };
    // Each case breaks one thing in a good batch. A changed hash, or a valid command that is not
    // the one the hash was made for, fails the hash check. A serial number one too high or a null
    // command counts as lost commands. An unknown command id, or the byte 0xC1, which MessagePack
    // never uses, cannot be read as a command at all.
    const Case cases[] = {
        {edited([](CommandBatch& b) { b.controlHash++; }), ResponseCode::HASH_CHECK_FAILED},
        {edited([](CommandBatch& b) { b.commandsList[0]->SerialNumber++; }), ResponseCode::LOST_COMMANDS},
        {edited([](CommandBatch& b) {
             b.commandsList[0]->SerializedCommandData = MessagePack::Write(CommandContainer{.CommandId = 12345});
         }),
         ResponseCode::UNSUPPORTED_COMMANDS},
        {edited([](CommandBatch& b) {
             b.commandsList[0]->SerializedCommandData = PackCommand(S::RankModule_GiveRank{"admiral"});
         }),
         ResponseCode::HASH_CHECK_FAILED},
        {edited([](CommandBatch& b) { b.commandsList[0] = nullptr; }), ResponseCode::LOST_COMMANDS},
        {edited([](CommandBatch& b) { b.commandsList[0]->SerializedCommandData = Bytes{0xC1}; }),
         ResponseCode::UNSUPPORTED_COMMANDS},
    };
    for (const Case& test : cases) {
        Answered answer = device.Send(test.batch);
        EXPECT_EQ(answer.head.ResponseCode, test.code);
        // A new login shows what the server really kept; the profile that came with the refusal is
        // checked against the same hash further down.
        Player after(device);
        EXPECT_EQ(after.host->GetStateControlHash(), hash);
        device.session = after.device.session;
        auto profile = New<SharedLogicCore>(MessagePack::Read<Ref<UserProfile>>(answer.head.ActualUserProfile),
                                            ShippedDefinitions());
        EXPECT_EQ(profile->GetStateControlHash(), hash);
    }
    // The untouched batch still fits after all the refusals, which it could not if one of them had
    // used up its serial number.
    EXPECT_EQ(device.Send(next).head.ResponseCode, ResponseCode::OK);
    int64_t present = std::exchange(device.session, device.session + 2);
    EXPECT_EQ(device.Send(next).head.ResponseCode, ResponseCode::WRONG_SESSION);
    device.session = present;
}

// In words a state is hundreds of times as long.
TEST(GameServer, ARefusalDoesNotRepeatHugeCommands) {
    Ground ground;
    Device device(ground);
    Player player(device);
    // Only the hash is wrong here, so the command itself does run. With a name of 40,000
    // characters the refusal must then come without any explanation in DebugInfo.
    CommandBatch batch = player.Run(S::PlayerIdentity_SetPlayerName{std::string(40'000, 'x').c_str()});
    batch.controlHash++;
    Answered answer = device.Send(batch);
    EXPECT_EQ(answer.head.ResponseCode, ResponseCode::HASH_CHECK_FAILED);
    EXPECT_TRUE(answer.head.DebugInfo.IsNullOrEmpty());
}

// The server may be updated, or replaced by another version's, while a client plays.
TEST(GameServer, ABatchOfOtherTablesIsLeftToTheClient) {
    Ground ground;
    Device device(ground);
    Player player(device);
    CommandBatch batch = player.Run(S::PlayerIdentity_SetPlayerName{"Marlin"});
    int32_t present = device.tables;
    // A difference in either direction is refused, before the batch counts for anything: the same
    // batch goes through below once the table versions agree.
    for (int32_t other : {present + 1, present - 1}) {
        device.tables = other;
        EXPECT_EQ(device.Send(batch).head.ResponseCode, ResponseCode::WRONG_CLIENT_VERSION);
    }
    EXPECT_EQ(device.tables, present) << "the newer tables came with the answer";
    EXPECT_EQ(device.Send(batch).head.ResponseCode, ResponseCode::OK);
}

TEST(GameServer, OnlyASessionsFirstBatchMayBringAnOldHash) {
    // An hour ago, or a moment ago by a clock that was ahead.
    for (int64_t since : {TimeSpan::TicksPerHour, -3 * TimeSpan::TicksPerMinute}) {
        Ground ground;
        Device device(ground);
        Player player(device);
        ground.Restart(); // or whatever else makes it forget
        // Both batches carry a wrong hash. The first one after the restart is taken all the same,
        // and the second is refused, so the allowance is used up after one batch.
        for (ResponseCode expected : {ResponseCode::OK, ResponseCode::HASH_CHECK_FAILED}) {
            CommandBatch batch = player.Run(S::PlayerIdentity_SetPlayerName{"Marlin"});
            // Taking away a negative span moves the time forward: with -3 minutes the command is
            // stamped three minutes ahead of the clock.
            batch.commandsList[0]->Timestamp -= since;
            batch.controlHash++;
            EXPECT_EQ(device.Send(batch).head.ResponseCode, expected);
        }
    }
}

TEST(GameServer, ALoginThatIsServedLateEndsNoSession) {
    Ground ground;
    Device device(ground);
    Player player(device);
    // The copy has the same player and session. Its login stands for a request that the client
    // gave up waiting for and that the server came to only later; the session the client plays in
    // has to survive it.
    Device abandoned = device;
    abandoned.Login();
    EXPECT_EQ(device.Send(player.Run(S::PlayerIdentity_SetPlayerName{"Marlin"})).head.ResponseCode, ResponseCode::OK);
    // The server gives out a new session id for this request too. So the check above does not pass
    // merely because both logins got the same id.
    EXPECT_NE(device.Ask("InitRequest", {.InitRequest = New<S::InitRequest>()}).head.SessionId, device.session);
}

TEST(GameServer, IdlePlayersLeaveTheMemoryAndGoOnLater) {
    Ground ground;
    Device idle(ground), busy(ground);
    Player player(idle);
    idle.Send(player.Run(S::MigrationModule_OnUserLogin{}));
    Clock::Skip(TimeSpan(1, 0, 0));
    busy.Login();
    // The one state left belongs to the busy player, who has just logged in. The idle one is gone
    // from memory after an hour, yet the next batch still finds the state, serial number and hash
    // it builds on.
    EXPECT_EQ(ground.game->StatesInMemory(), 1u);
    EXPECT_EQ(idle.Send(player.Run(S::PlayerIdentity_SetPlayerName{"Marlin"})).head.ResponseCode, ResponseCode::OK);
    Clock::EndSteps();
}

TEST(GameServer, OnlyPlayersWhoHaveDoneNothingMakePlaceForNewOnes) {
    constexpr const char* Router = "192.168.1.5"; // many may call from behind it
    Ground ground;
    Device busy(ground, Router), slow(ground, Router);
    Player player(busy), late(slow);
    busy.Send(player.Run(S::PlayerIdentity_SetPlayerName{"Marlin"}));
    // Each of the 25 is a new player from the same address. Room is made by dropping those who
    // never sent a command, and slow is the earliest of them; busy has sent one and stays.
    for (int i = 0; i < 25; i++) Device(ground, Router).Login();
    EXPECT_TRUE(ground.game->Known().Exists(busy.player));
    EXPECT_FALSE(ground.game->Known().Exists(slow.player));
    // Whose first command comes only now logs in anew, and loses nothing.
    CommandBatch first = late.Run(S::PlayerIdentity_SetPlayerName{"Conger"});
    EXPECT_EQ(slow.Send(first).head.ResponseCode, ResponseCode::WRONG_SESSION);
    Guid before = slow.player;
    // Logs in the device without making a new Player, so the batch made before is sent again as it
    // is. It is accepted only if the server gives the same player id and a state that matches the
    // one the command ran on.
    slow.Login();
    EXPECT_EQ(slow.player, before);
    EXPECT_NE(slow.session, 0);
    EXPECT_EQ(slow.Send(first).head.ResponseCode, ResponseCode::OK);
}

TEST(GameServer, AnotherMachineHasItsShareOfTheDiskEachDay) {
    Ground ground;
    Device busy(ground, "192.168.1.5"), other(ground, "192.168.1.7");
    Player player(busy);
    auto sendMuch = [&] {
        CommandBatch batch;
        // One batch carries 100 names of 60,000 characters, about 6 MB. The hash is overwritten on
        // each turn because a batch has just one, which must hold after its last command.
        for (int i = 0; i < 100; i++) {
            CommandBatch next = player.Run(S::PlayerIdentity_SetPlayerName{std::string(60'000, 'x').c_str()});
            batch.commandsList.Add(next.commandsList[0]);
            batch.controlHash = next.controlHash;
        }
        return busy.Send(batch).head.ResponseCode;
    };
    EXPECT_EQ(sendMuch(), ResponseCode::OK);
    // Twenty more would be about 120 MB, and somewhere on the way the server refuses to store. The
    // host has by then run commands that the server never took, so player can send no further
    // batch in this test; what follows only asks.
    EXPECT_THROW(for (int i = 0; i < 20; i++) sendMuch(), CannotStore);
    other.Login();
    Bytes question = MessagePack::Write(List<Bytes>{Guid::NewGuid().ToByteArray()});
    EXPECT_EQ(busy.Ask("FindHost", {}, question).head.ResponseCode, ResponseCode::OK) << "or he would begin anew";
    Clock::Skip(TimeSpan::FromDays(1));
    EXPECT_EQ(busy.Ask("SyncTime").head.ResponseCode, ResponseCode::OK);
    Clock::EndSteps();
}

TEST(GameServer, VouchesForAPlayerOnlyAtThatPlayersAddress) {
    Ground ground;
    Device victim(ground, "192.168.1.5"), stranger(ground, "192.168.1.7");
    victim.Login();
    stranger.Login();
    // The stranger does have a session from that address, but it is for another player. Player and
    // address have to match together.
    EXPECT_FALSE(ground.game->Known().HasSessionFrom(victim.player, "192.168.1.7"));
    ground.Restart();
    // After a restart an ordinary request is enough to make the session known again, without a new
    // login.
    victim.Ask("SyncTime");
    EXPECT_TRUE(ground.game->Known().HasSessionFrom(victim.player, "192.168.1.5"));
}

TEST(GameServer, DamagedAndForgedRequestsAreRefused) {
    Ground ground;
    Device device(ground);
    device.Login();
    // Calls Answer with raw bytes, since a Device would sign and pack them properly. The response
    // is packed twice, as MessagePack bytes inside a DataCollection, and so is read in two steps.
    auto codeOf = [&](const char* call, const Bytes& body) {
        return MessagePack::Read<S::Response>(
                   MessagePack::Read<S::DataCollection>(ground.game->Answer(call, body.Span(), "127.0.0.1")).Response)
            .ResponseCode;
    };
    namespace Coder = TavrinLib::ServerShared::MessageCoder;
    Bytes payload = MessagePack::Write(S::DataCollection{.Request = MessagePack::Write(S::Request{})});
    EXPECT_EQ(codeOf("SyncTime", Coder::AddSignature(payload, "00000000000000000000000000000000")),
              ResponseCode::BAD_SIGNATURE);
    // Too short to hold a signature, which must give the same refusal as a wrong one and not a
    // read past the end.
    EXPECT_EQ(codeOf("SyncTime", Bytes(std::string_view("short"))), ResponseCode::BAD_SIGNATURE);
    EXPECT_EQ(codeOf("DropTables", Coder::AddSignature(payload)), ResponseCode::COMMAND_NOT_FOUND);
    EXPECT_EQ(codeOf("SyncTime", Coder::AddSignature(Bytes(std::string_view("\xC1\xFF")))),
              ResponseCode::WRONG_REQUEST_DATA);
    // The body is sound and the call exists, but the Request has no UsePromo part for it to work
    // on.
    EXPECT_EQ(codeOf("Promo", Coder::AddSignature(payload)), ResponseCode::WRONG_REQUEST_DATA);

    Device stranger(ground);
    stranger.player = Guid::NewGuid();
    EXPECT_EQ(stranger.Ask("LeagueDivisionRanksRequest").head.ResponseCode, ResponseCode::WRONG_SESSION);

    Device thief(ground, "192.168.1.7"); // another machine knows the id
    thief.id = "device-2";
    thief.player = device.player;
    // The address stays the same in both tries and only the device id changes. So the id decides:
    // knowing the player is not enough, while the right id may log in from another machine.
    EXPECT_THROW(thief.Login(), Error);
    thief.id = device.id;
    EXPECT_NO_THROW(thief.Login());
}

// Signed by someone who knows the key. Every call answers, and the state of others stays as it was.
TEST(GameServer, DamagedBodiesAreAnswered) {
    Ground ground;
    Device device(ground), other(ground);
    Player player(device), witness(other);
    Log::SetConsole(false);
    CommandBatch batch = player.Run(S::PlayerIdentity_SetPlayerName{"Marlin"});
    // One request with many parts filled in, so that the same head suits the different calls.
    // Since no Device sends it, the user, session and versions that follow must be set by hand, or
    // the calls would be turned away before they read their part.
    S::Request request{
        .InitRequest = New<S::InitRequest>(),
        .ProcessCommandsBatchRequest =
            New<S::ProcessCommandsBatchRequest>({.hashCode = batch.controlHash, .CommandCount = 1}),
        .SetFacebookIdRequest = New<S::SetFacebookIdRequest>({.FacebookId = "account"}),
        .GetProfileByFacebookIdRequest = New<S::GetProfileByFacebookIdRequest>({.FacebookId = "account"}),
        .SendFeedback = New<S::SendFeedback>(),
        .UsePromo = New<S::UsePromo>({.Promo = "WELCOME"}),
        .GetServerMessagesInbox = New<S::GetServerMessagesInbox>({.GetBroadcasts = true, .StateBirthday = 1000}),
        .LeagueRegister = New<S::LeagueRegisterRequest>({.Name = "Marlin"}),
        .LeagueTop = New<S::LeagueTopRequest>({.Amount = 10}),
        .LeagueGlobalTop = New<S::LeagueGlobalTopRequest>({.Amount = 10}),
        .PlayerProfile = New<S::TypedApiCall>({.Data = MessagePack::Write(device.player.ToByteArray())})};
    request.UserId = device.player.ToByteArray();
    request.SessionId = device.session;
    request.SharedLogicVersion = static_cast<int32_t>(BuiltSharedLogicCrc);
    request.DefsVersion = device.tables;
    Bytes head = MessagePack::Write(request), data = MessagePack::Write(batch);
    // The batch call is listed twice to be drawn twice as often, 2 times in 14, because it is the
    // one that reads the damaged data as commands.
    const char* calls[] = {"InitRequest",
                           "ProcessCommandsBatchRequest",
                           "ProcessCommandsBatchRequest",
                           "GetServerInbox",
                           "Promo",
                           "Feedback",
                           "LeagueRegisterRequest",
                           "LeagueDivisionRanksRequest",
                           "LeagueTopRequest",
                           "LeagueGlobalTopRequest",
                           "PlayerProfile_Get",
                           "PlayerProfile_Put",
                           "SetFacebookId",
                           "GetProfileByFacebookId"};
    for (Fuzz fuzz(1'000); fuzz.GoesOn();) {
        // The head stays whole half the time, so that damage in the data is reached and not hidden
        // behind a head that is refused first.
        Bytes sentHead = fuzz.Below(2) ? head : Bytes(fuzz.Damaged(head.Span())),
              sentData = Bytes(fuzz.Damaged(data.Span()));
        Bytes body = MessagePack::Write(S::DataCollection{.Request = sentHead, .Data = sentData});
        // One time in eight the envelope around both is damaged too. The signature is added only
        // afterwards, so it always fits and the damage gets past that check.
        if (fuzz.Below(8) == 0) body = Bytes(fuzz.Damaged(body.Span()));
        Bytes answer =
            ground.game->Answer(calls[fuzz.Below(std::size(calls))],
                                TavrinLib::ServerShared::MessageCoder::AddSignature(body).Span(), "127.0.0.1");
        // The result is not used: the reading is the test, for it throws if the answer is not a
        // well-formed response.
        MessagePack::Read<S::Response>(MessagePack::Read<S::DataCollection>(answer).Response);
    }
    Log::SetConsole(true);
    EXPECT_EQ(other.Send(witness.Run(S::PlayerIdentity_SetPlayerName{"Otter"})).head.ResponseCode, ResponseCode::OK);
}

TEST(GameServer, MatchResultsWaitInTheInboxUntilTheyAreApplied) {
    Ground ground;
    Device device(ground);
    Player player(device);
    S::MatchEnd end{.MatchId = "room-1", .Result = MatchResult::Win, .Extra = {}};
    // With false the result brings no MatchEnd message yet, only the text that stands in for it;
    // the later call without the argument brings the real one.
    ground.game->AddMatchResult(device.player, end, false);
    // Returns the message types in order, each followed by a space, as in "MatchEnd
    // LocalizedMessage ". An answer without data gives an empty string.
    auto poll = [&] {
        Answered answer = device.Ask("GetServerInbox", {.GetServerMessagesInbox = New<S::GetServerMessagesInbox>(
                                                            {.GetBroadcasts = true, .StateBirthday = 1000})});
        std::string types;
        if (!answer.data.IsNullOrEmpty())
            for (const auto& message : answer.Read<S::ServerMessagesInbox>().Messages)
                types += message->MessageType.Std() + " ";
        return types;
    };
    EXPECT_TRUE(poll().starts_with("LocalizedMessage")); // the last figures are on their way
    ground.game->AddMatchResult(device.player, end);
    EXPECT_TRUE(poll().starts_with("MatchEnd LocalizedMessage"));
    Clock::Skip(TimeSpan(30, 0, 0)); // the player comes back the next day
    EXPECT_TRUE(poll().starts_with("MatchEnd"));
    // The message goes away because the player has run the command that applies the result, not
    // because it was read: the polls before this one left it in place.
    device.Send(player.Run(S::BattleResultsModule_MatchEnd{New<S::MatchEnd>(end)}));
    EXPECT_FALSE(poll().starts_with("MatchEnd"));
}

TEST(GameServer, PromoCodesWorkOnceAndSurviveALostAnswer) {
    Ground ground;
    Device device(ground);
    Player player(device);
    auto use = [&](const char* code) {
        return device.Ask("Promo", {.UsePromo = New<S::UsePromo>({.Promo = code})}).Read<S::UsePromoResponse>();
    };
    using enum S::PromoCodeResponseCode;
    EXPECT_EQ(Device(ground).Ask("Promo", {.UsePromo = New<S::UsePromo>({.Promo = "WELCOME"})}).head.ResponseCode,
              ResponseCode::WRONG_SESSION)
        << "who never logged in uses up nothing";
    EXPECT_EQ(use("no such").PromoResponseCode, NO_PROMO);
    // Spaces around the code and the case of its letters do not matter: this is the same code as
    // WELCOME below.
    EXPECT_EQ(use(" welcome ").PromoResponseCode, ACTIVATED);
    // Asking again gives the code again, as the first answer may have been lost. The code is used
    // up only when the command that pays it has been accepted, after which the answer is ALREADY.
    S::UsePromoResponse given = use("WELCOME");
    EXPECT_EQ(given.PromoResponseCode, ACTIVATED);
    int before = player.host->GetModule<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal);
    EXPECT_EQ(device.Send(player.Run(S::PromoModule_UsePromo{given.PromoCode, given.Function, given.Parameter}))
                  .head.ResponseCode,
              ResponseCode::OK);
    EXPECT_EQ(player.host->GetModule<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal), before + 50);
    EXPECT_EQ(use("WELCOME").PromoResponseCode, ALREADY);
}

TEST(Leagues, ASeasonEndsWithAPlaceAndPerhapsAnotherLevel) {
    Ground ground;
    Leagues leagues(*ground.database, ground.game->Tables());
    DateTime now(2026, 12, 23, 12, 0, 0);
    leagues.Now = [&] { return now; };
    Guid best = Guid::NewGuid(), idle = Guid::NewGuid();
    EXPECT_EQ(leagues.Register(best, "Marlin", "")->CurrentSeason, leagues.SeasonAt(now));
    leagues.Register(idle, "Otter", "otter's account");
    leagues.Score(best, 100000);
    // One of the two gave an account when registering, and no row that a player gets to see may
    // show it.
    for (const auto& row : leagues.Division(best)->Ranks.Copy()) EXPECT_TRUE(row->FacebookId.IsNullOrEmpty());
    Ref<S::LeagueTopResponse> division = leagues.Division(best);
    EXPECT_EQ(division->PlayerRank, 1);
    EXPECT_EQ(division->Ranks[0]->Name, "Marlin");
    EXPECT_EQ(leagues.Top(idle, 10)->Ranks.Count(), 10);
    // Only two players have registered here, yet the top has ten rows and the one without points
    // stands below all of them.
    EXPECT_GT(leagues.Top(idle, 10)->PlayerRank, 10);

    now = now.AddDays(7);
    Ref<S::LeagueRegisterResponse> next = leagues.Register(best, "Marlin", "");
    ASSERT_EQ(next->PlayerInfo->UnclaimedRewards.Count(), 1);
    EXPECT_EQ(next->PlayerInfo->UnclaimedRewards[0]->DivisionPlace, 1);
    EXPECT_EQ(next->PlayerInfo->LeagueLevel, 1);
    EXPECT_EQ(next->PlayerInfo->Score, 0);
    // The reward belongs to the season before the current one, so that number has to be claimed.
    // Until then each Register would offer it again.
    leagues.MarkClaimed(best, next->CurrentSeason - 1);
    EXPECT_TRUE(leagues.Register(best, "Marlin", "")->PlayerInfo->UnclaimedRewards.IsEmpty());
    EXPECT_TRUE(leagues.Register(idle, "Otter", "")->PlayerInfo->UnclaimedRewards.IsEmpty()); // took no part
}

// Returns tables in which the named settings have new values. The list is copied and its entries
// are replaced, not edited, so the shipped tables that other tests use stay as they are. An id
// that the shipped settings lack is passed over silently and changes nothing.
Ref<Definitions> WithSettings(const Definitions& shipped, std::map<String, String> changed) {
    auto tables = New<Definitions>(shipped);
    tables->SettingDefs = tables->SettingDefs.Copy();
    for (Ref<S::SettingDef>& setting : tables->SettingDefs)
        if (auto found = changed.find(setting->Id); found != changed.end())
            setting = New<S::SettingDef>({found->first, found->second});
    return tables;
}

TEST(Leagues, TheSettingsSayHowLongASeasonIsAndWhoSharesADivision) {
    Ground ground;
    auto tables = WithSettings(
        *ground.game->Tables(),
        {{"LeagueCycleTime", "86400"}, {"LeagueDivisionSize", "3"}, {"LeagueDivisionReserveSlots", "0.34"}});
    Leagues leagues(*ground.database, tables);
    DateTime now(2026, 12, 23, 12, 0, 0);
    leagues.Now = [&] { return now; };
    auto come = [&] { return leagues.Register(Guid::NewGuid(), "Marlin", ""); };
    Ref<S::LeagueRegisterResponse> first = come();
    // A season of 86,400 seconds is one day, and it ends at midnight, not 24 hours after the first
    // player came.
    EXPECT_EQ(first->SeasonEnd, DateTime(2026, 12, 24));
    EXPECT_EQ(come()->PlayerInfo->DivisionId, first->PlayerInfo->DivisionId);
    // Of 3 places, a share of 0.34 is kept back, 1.02 and so one place. Two players fill the open
    // ones, and the third to come starts a new division.
    Guid second = come()->PlayerInfo->DivisionId;
    EXPECT_NE(second, first->PlayerInfo->DivisionId); // the third place is kept
    EXPECT_EQ(come()->PlayerInfo->DivisionId, second);
    // It is now 23:00, an hour before the season ends, and the kept places are given out: the
    // fifth player becomes the third in the second division.
    now = now.AddHours(11);
    EXPECT_EQ(come()->PlayerInfo->DivisionId, second);
}

// Each pays, and the number under which it was claimed is no other's.
TEST(Leagues, ANewLengthHoldsFromTheNextSeasonOn) {
    Ground ground;
    DateTime now(2026, 12, 23, 12, 0, 0);
    Guid player = Guid::NewGuid();
    std::vector<DateTime> ends;
    std::set<int> paid;
    // Each turn makes a new Leagues, like a server restarted with other settings, and the database
    // alone carries the calendar over.
    for (const char* seconds : {"604800", "1209600", "1209600", "86400", "604800", "604800"}) {
        Leagues leagues(*ground.database, WithSettings(*ground.game->Tables(), {{"LeagueCycleTime", seconds}}));
        leagues.Now = [&] { return now; };
        Ref<S::LeagueRegisterResponse> answer = leagues.Register(player, "Marlin", "");
        for (const auto& end : answer->PlayerInfo->UnclaimedRewards) {
            // insert reports false for a number that is already in the set, so a season that paid
            // twice, or two seasons with one number, would fail here.
            EXPECT_TRUE(paid.insert(end->Season).second);
            leagues.MarkClaimed(player, end->Season);
        }
        leagues.Score(player, 50);
        ends.push_back(answer->SeasonEnd);
        // The first step stops an hour before the season ends, so the second turn brings the new
        // length into a running season. Every later step goes an hour past the end, into the next
        // one.
        now = answer->SeasonEnd.AddHours(ends.size() == 1 ? -1 : 1);
    }
    // A length counts from the season after the one in which it was first seen. Two weeks, seen on
    // 27 December, leave the end on the 28th and give 11 January next. One day, seen on 11
    // January, leaves that season its two weeks, to the 25th, and makes the following one end on
    // the 26th.
    EXPECT_EQ(ends, (std::vector{DateTime(2026, 12, 28), DateTime(2026, 12, 28), DateTime(2027, 1, 11),
                                 DateTime(2027, 1, 25), DateTime(2027, 1, 26), DateTime(2027, 2, 2)}));
    // The six turns fall into five seasons, as the first two share one. The last is still running,
    // so four have paid.
    EXPECT_EQ(paid.size(), 4u);
}

TEST(Leagues, TheCalendarOutlastsAClockThatIsYearsBehindAndACallThatIsTakenBack) {
    Ground ground;
    DateTime now(2026, 12, 23, 12, 0, 0);
    Guid player = Guid::NewGuid();
    // Returns the number of the season twenty days after now, whatever clock the call itself ran
    // with. That day, 12 January, lies in the third season after the present one if weeks go on,
    // but in the sixteenth if days do, so a change to the calendar shows in the number.
    auto seasonAfter = [&](const char* seconds, DateTime clock, bool isTakenBack) {
        Leagues leagues(*ground.database, WithSettings(*ground.game->Tables(), {{"LeagueCycleTime", seconds}}));
        leagues.Now = [&] { return clock; };
        auto come = [&] { leagues.Register(player, "Marlin", ""); };
        auto fail = [&] {
            come();
            throw Error("the disk is full");
        };
        if (isTakenBack) {
            EXPECT_THROW(ground.database->Together(fail), Error);
        }
        // Uses the same Leagues as the call that was rolled back. If it still believed the new
        // length to be stored, it would not store it now, and the next Leagues would count
        // differently.
        come();
        return leagues.SeasonAt(now.AddDays(20));
    };
    seasonAfter("604800", now, false);
    int season = seasonAfter("86400", now, true);
    EXPECT_EQ(seasonAfter("86400", now.AddDays(8), false), season);
    // A clock at 1970 comes with another length. It must not rewrite the calendar that was already
    // laid down for the later years.
    seasonAfter("604800", DateTime(1970, 1, 1), false);
    EXPECT_EQ(seasonAfter("86400", now.AddDays(8), false), season);
}

// It left them in the rows of whoever was away when their season ended.
TEST(Leagues, PointsThatTheLastVersionHasCountedDoNotCountAgain) {
    Ground ground;
    DateTime now(2026, 12, 23, 12, 0, 0);
    Guid away = Guid::NewGuid(), here = Guid::NewGuid();
    auto make = [&] {
        auto leagues = std::make_unique<Leagues>(*ground.database, ground.game->Tables());
        leagues->Now = [&] { return now; };
        return leagues;
    };
    auto before = make();
    for (const Guid& player : {away, here}) before->Score(player, 500);
    now = now.AddDays(7);
    before->Register(here, "Marlin", "");
    // This registration of the other player has ended the season for both. The two statements now
    // put the database into the state in question: points already counted are back in the row, and
    // no season lengths are stored.
    ground.database->Run("update league_players set score = 500 where player = ?", away);
    ground.database->Run("delete from season_lengths");
    EXPECT_EQ(make()->Register(away, "Otter", "")->PlayerInfo->Score, 0);
}

TEST(Leagues, EverySeasonThatWasFoughtPaysOnceHoweverLongItsPlayersStayAway) {
    Ground ground;
    Leagues leagues(*ground.database, ground.game->Tables());
    DateTime now(2026, 12, 23, 12, 0, 0);
    leagues.Now = [&] { return now; };
    // A fixed seed gives the same draws on every run, so a failing day can be reached again.
    std::mt19937 chance(7);
    // For each player, the seasons in which they scored and whose reward they have not claimed
    // yet.
    std::map<Guid, std::set<int>> unpaid{{Guid::NewGuid(), {}}, {Guid::NewGuid(), {}}, {Guid::NewGuid(), {}}};
    for (int day = 0; day < 700; day++, now = now.AddDays(1))
        for (auto& [player, seasons] : unpaid) {
            // A player comes on about one day in ten, so whole seasons pass without a visit and
            // several rewards can pile up.
            if (chance() % 10) continue;
            int present = leagues.SeasonAt(now);
            std::set<int> offered;
            Ref<S::LeaguePlayerInfo> info = leagues.Register(player, "Marlin", "")->PlayerInfo;
            for (const auto& end : info->UnclaimedRewards) offered.insert(end->Season);
            std::set<int> due = seasons;
            // The present season may already have points from an earlier visit, but it pays only
            // once it is over.
            due.erase(present);
            ASSERT_EQ(offered, due) << "day " << day;
            // Half the time the rewards are left unclaimed, and the next visit must then be
            // offered all of them again.
            if (chance() % 2)
                for (int season : due) {
                    leagues.MarkClaimed(player, season);
                    seasons.erase(season);
                }
            leagues.Score(player, 30);
            seasons.insert(present);
        }
}

TEST(Leagues, ASeasonThatAWrongClockHasEndedDoesNotEndAgain) {
    Ground ground;
    Leagues leagues(*ground.database, ground.game->Tables());
    DateTime now(2026, 12, 23, 12, 0, 0);
    leagues.Now = [&] { return now; };
    Guid player = Guid::NewGuid();
    auto come = [&] { return leagues.Register(player, "Marlin", "")->PlayerInfo; };
    come();
    leagues.Score(player, 100'000);
    now = now.AddDays(7);
    EXPECT_EQ(come()->UnclaimedRewards.Count(), 1);
    leagues.MarkClaimed(player, leagues.SeasonAt(now) - 1);
    leagues.Score(player, 50);
    now = now.AddDays(-7);
    // With the clock set back, the 50 points stay with the player and count for the season that
    // the clock now shows.
    EXPECT_EQ(come()->Score, 50);
    EXPECT_EQ(come()->Season, leagues.SeasonAt(now));
    now = now.AddDays(7);
    EXPECT_TRUE(come()->UnclaimedRewards.IsEmpty());
    // The season ends a second time here, without a second reward or another rise from it: the
    // level is still the one that the 100,000 points earned.
    EXPECT_EQ(come()->LeagueLevel, 1);
    now = now.AddDays(7);
    ASSERT_EQ(come()->UnclaimedRewards.Count(), 1);
    EXPECT_EQ(come()->UnclaimedRewards[0]->Score, 50) << "what came after it counts in the next";
}
