// What a client may not do, beside who may; and messages that are none.
#include "tests/rooms/Fuzz.h"
#include "tests/server/battle/BattleWorld.h"

namespace server::battle {

using rooms::Receivers;

// Each is tried by the second player, then by the master or whoever else may.
struct Deed {
    // Also the last part of the test's name, so it must be unique in the table and hold only
    // letters and digits.
    const char* name;
    // Called twice in one test: first with the second player as doer, then with the master as both
    // doer and master.
    std::function<void(Captain& doer, Captain& master)> attempt;
    // Looks at the server's own room, not at a client's copy, since a client may show a change
    // which the server has refused.
    std::function<bool(const rooms::HostRoom& room)> happened;
    enum { Master, Nobody } allowed;
};
// GoogleTest finds this by argument-dependent lookup and prints the name; without it a failure
// would show the raw bytes of the struct.
void PrintTo(const Deed& deed, std::ostream* out) { *out << deed.name; }

class Forgery : public BattleWorld, public testing::WithParamInterface<Deed> {};

// 9 is a mark. A key that is missing or holds something else gives false, so a property the room
// has from the start does not count as a forgery.
static auto Has(const char* key) {
    return [key](const rooms::HostRoom& room) { return room.Properties().GetOr(key, nullptr) == rooms::Value(9); };
}
static auto FirstHas(const char* key) {
    return [key](const rooms::HostRoom& room) {
        return room.Players()[0].Properties().GetOr(key, nullptr) == rooms::Value(9);
    };
}
static std::function<void(Captain&, Captain&)> Write(const char* key) {
    return [key](Captain& doer, Captain&) { doer.Room().SetProperties({{key, 9}}); };
}
// The same write is foreign or own depending on the doer: player 1 is the master, who enters
// first.
static std::function<void(Captain&, Captain&)> WriteFirst(const char* key) {
    return [key](Captain& doer, Captain&) { doer.Room().FindPlayer(1)->SetProperties({{key, 9}}); };
}

// The two DestroyView rows ask whether a view is gone, so views 102 and 10'001 must exist once the
// match runs; otherwise the first check fails before anybody has done harm. The 10'001 has to
// equal master.vessel, because the predicate is given nothing but the room.
const Deed Deeds[] = {
    {"BotTable", Write("BOT_SCORES"), Has("BOT_SCORES"), Deed::Master},
    {"CreationProperty", Write("level"), Has("level"), Deed::Nobody},
    {"ForeignProperty", WriteFirst("FRAG_SCORE"), FirstHas("FRAG_SCORE"), Deed::Master},
    {"Team", WriteFirst("team"), FirstHas("team"), Deed::Nobody},
    {"Reopening", [](Captain& doer, Captain&) { doer.Room().SetFlags(true, true); },
     [](const rooms::HostRoom& room) { return room.IsOpen(); }, Deed::Nobody},
    {"DestroyedBot", [](Captain& doer, Captain&) { doer.Room().DestroyView(102); },
     [](const rooms::HostRoom& room) { return !room.FindView(102); }, Deed::Master},
    {"DestroyedVessel", [](Captain& doer, Captain& master) { doer.Room().DestroyView(master.vessel); },
     [](const rooms::HostRoom& room) { return !room.FindView(10'001); }, Deed::Master},
};
INSTANTIATE_TEST_SUITE_P(Deeds, Forgery, testing::ValuesIn(Deeds), [](auto& info) { return info.param.name; });

// The forger must go first. Once the master has succeeded, the predicate stays true and would say
// nothing about the forger. For BotTable it reads false, then true; for Team it reads false both
// times.
TEST_P(Forgery, IsRefused) {
    Captain& master = Enter("TavrinTdmPlugin:");
    Captain& forger = Enter("");
    StartMatch(480);
    GetParam().attempt(forger, master);
    Settle();
    EXPECT_FALSE(GetParam().happened(*room));
    GetParam().attempt(master, master);
    Settle();
    EXPECT_EQ(GetParam().happened(*room), GetParam().allowed == Deed::Master);
}

TEST_F(BattleWorld, EventsAndCallsComeOnlyFromWhomTheyMay) {
    Captain& master = Enter("TavrinTdmPlugin:");
    Captain& forger = Enter("");
    Captain& witness = Enter("");
    StartMatch(480);
    std::vector<std::string> seen;
    witness.OnEvent.Subscribe([&](uint8_t code, const rooms::Value&, int sender) {
        // Events with sender 0 are left out, so the list holds only what came under a player's
        // number.
        if (sender) seen.push_back(fmt::format("event {} from {}", code, sender));
    });
    witness.OnCall.Subscribe([&](rooms::ViewId, const String& method, const List<rooms::Value>&, int sender) {
        seen.push_back(fmt::format("{} from {}", method, sender));
    });
    rooms::PropertyTable death{{"sid", master.vessel}};
    // Settling after each captain keeps the list in order: all that passed from the forger, then
    // all that passed from the master.
    for (Captain* captain : {&forger, &master}) {
        for (uint8_t code : {4, 5, 8, 9, 10, 77}) captain->Room().Raise(code, death, Receivers::Others, true);
        for (const char* method : {"SetHp", "SetPlayerLevelForBots", "Hit", "ShowResults", "Anything"})
            captain->Room().Call(master.vessel, method, {}, Receivers::Others);
        Settle();
    }
    // From the forger only Hit gets through. From the master codes 5, 10 and 77 are dropped too,
    // as are ShowResults while the match runs and the method Anything.
    EXPECT_EQ(seen, (std::vector<std::string>{"Hit from 2", "event 4 from 1", "event 8 from 1", "event 9 from 1",
                                              "SetHp from 1", "SetPlayerLevelForBots from 1", "Hit from 1"}));
    // Runs out the 480 seconds of the match. The same ShowResults that was dropped before now
    // passes, even from the forger.
    Pass(480);
    seen.clear();
    forger.Room().Call(master.vessel, "ShowResults", {}, Receivers::Others);
    Settle();
    EXPECT_EQ(seen, std::vector<std::string>{"ShowResults from 2"});
}

TEST_F(BattleWorld, ReportsCountOnceAndOnlyForOnesOwnVessel) {
    Captain& master = Enter("TavrinTdmPlugin:");
    Captain& forger = Enter("");
    forger.account = master.account; // claims to be the other
    StartMatch(480, 0, 2);
    forger.Die(master.vessel, 0);
    forger.Say(&ClientMessage::ReportLivesCount, {forger.vessel, 1, 100});
    forger.Say(&ClientMessage::ReportKill, {forger.vessel});
    master.Die(Bots(0)[0], 0);
    master.Die(Bots(0)[0], 0);
    // A kill in the first half is worth 10, and team 1 ends this stretch with 10. So the death of
    // one bot, told twice, paid for one kill, and the forger's own earlier claim for none.
    master.Say(&ClientMessage::ReportKill, {forger.vessel});
    for (int i = 0; i < 3; ++i) forger.Die(forger.vessel, 1); // one death, until there is a new ship
    master.Say(&ClientMessage::ReportKill, {master.vessel});
    master.Say(&ClientMessage::ReportKill, {master.vessel});
    KillTeam(1);
    Pass(1);
    // The first 43 characters end right after the second score, which leaves the fields behind it
    // out of the comparison.
    EXPECT_EQ(master.last["UpdateMatchTimer"].substr(0, 43), R"({"Time":479,"Team0Score":20,"Team1Score":10)");
    // Team 1's bots are dead by now, yet the match still runs after three reports of the forger's
    // death. This message stands between those and the next one, which does count and eliminates
    // the team.
    forger.Say(&ClientMessage::PlayerInfo, {forger.vessel, 0, 1});
    forger.Die(forger.vessel, 1);
    Pass(0.2);
    EXPECT_THAT(Finish(), testing::HasSubstr("BY_ELIMINATION"));
    Pass(1.1);
    EXPECT_EQ(results.size(), 1u);
    EXPECT_EQ(results.count(master.account), 1u);
}

TEST_F(BattleWorld, AnAccountCountsOnlyFromItsPlayersAddress) {
    Guid absent = Guid::NewGuid();
    ashore.isFrom = [&](const Guid& player, const String& address) {
        return address == "127.0.0.1" && player != absent;
    };
    Captain& honest = Enter("TavrinTdmPlugin:");
    // This player takes part in the whole match, but isFrom denies his account, so only the honest
    // one gets a result.
    Enter("").account = absent;
    StartMatch(480);
    Pass(482);
    EXPECT_EQ(results.size(), 1u);
    EXPECT_EQ(results.count(honest.account), 1u);
}

TEST_F(BattleWorld, NobodyCutsTheMatchOfOthersShort) {
    Captain& forger = Enter("TavrinTdmPlugin:", {{"botsDisabled", true}});
    Enter("");
    Enter("");
    Pass(4.2);
    // The forger reports first, with a round of 1 second and 900 points a kill. The two others
    // then report 480, and the match begins with 480 and the usual 10, 20, 30: the first report
    // alone does not decide.
    forger.Load(1, 0, {900, 900, 900});
    Settle();
    for (Captain* captain : {captains[1].get(), captains[2].get()}) captain->Load(480);
    Pass(0.2);
    EXPECT_EQ(forger.last["BeginMatch"], R"({"PointsPerKill":[10,20,30],"RoundDuration":480})");
}

// Damaged messages of every kind: decoding ends in a message or a FormatError, and the match goes on.
TEST_F(BattleWorld, DamagedMessagesEndNothing) {
    std::vector<Bytes> sound;
    // Payload is deduced from the member pointer alone, since a braced list takes no part in
    // deduction; that is why the calls below need not name the type. Each message has one field
    // set.
    auto add = [&]<class Payload>(Ref<Payload> ClientMessage::*key, Payload payload) {
        ClientMessage message;
        message.*key = New<Payload>(std::move(payload));
        sound.push_back(MessagePack::Write(message));
    };
    add(&ClientMessage::LevelLoaded, {480, {1, 2, 3}, 100});
    add(&ClientMessage::ReportShipSlots, {10'001, 0, 1, Guid::NewGuid().ToByteArray()});
    add(&ClientMessage::ReportDeath, {101, 1});
    add(&ClientMessage::RequestBots, {{New<BotClientData>(BotClientData{"Bot", 1, "p", "s", 1, 1, Guid::NewGuid()})}});
    add(&ClientMessage::CapturePointPlayerEvent, {1, 10'001, true});
    add(&ClientMessage::PlayerInfo, {10'001, 0, 1.5f});
    add(&ClientMessage::ReportLivesCount, {10'001, 0, 3});
    add(&ClientMessage::CapturePointParameters, {80, 250, 500, 5});
    add(&ClientMessage::WaveSpawned, {2, {1, 1}, {500, 501}});
    add(&ClientMessage::Reconnected, {-1});
    add(&ClientMessage::CampaignMissionInfo, {50, {0.25f, 0.5f}});
    add(&ClientMessage::GrabPointObjectAdd, {1, 10, 10});
    add(&ClientMessage::GrabPointPlayerEvent, {1, 10'001, true});
    add(&ClientMessage::GrabPointsSpawnTime, {{1, 2}, {3, 3}, {2, 2}, {2, 2}, {1, 1}});

    Log::SetConsole(false);
    int round = 0, read = 0;
    for (const BattleMode& mode : BattleModes) {
        captains.clear();
        Captain& captain = Connected();
        captain.Create({.name = Format("R{}", ++round),
                        .properties = {{"matchmakingTime", 4}, {"botsDisabled", true}},
                        .plugin = mode.plugin});
        ASSERT_TRUE(Until([&] { return captain.CurrentRoom() != nullptr; }));
        StartMatch(480);
        rooms::Player& player = room->Players()[0];
        for (Fuzz fuzz(4'000); fuzz.GoesOn();) {
            std::vector<uint8_t> bytes = fuzz.Damaged(sound[size_t(fuzz.Below(sound.size()))].Span());
            // Decoded here only to count what survives; the plugin gets the bytes in either case.
            // Anything thrown other than FormatError fails the test.
            try {
                MessagePack::Read<ClientMessage>(bytes);
                ++read;
            } catch (const FormatError&) {
            }
            EXPECT_TRUE(plugin->OnEvent(player, ClientMessageCode, Bytes(std::move(bytes))));
            // Only a 0 goes on from here, so about one message in a hundred is followed by a tick
            // and a round of the network.
            if (fuzz.Below(100)) continue;
            plugin->OnTick(0.1);
            host.Serve();
            captain.Dispatch();
        }
        Pass(1);
    }
    Log::SetConsole(true);
    // Guards the test itself: if the damage were so coarse that nearly all was refused by the
    // decoder, the code behind it would hardly be tried.
    EXPECT_GT(read, 5'000);
}

} // namespace server::battle
