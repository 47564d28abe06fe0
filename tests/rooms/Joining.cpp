// Finding and making rooms, and the plug-in that rules one.
#include "base/Clock.h"
#include "rooms/LobbyFilter.h"
#include "tests/ExpectError.h"
#include "tests/rooms/World.h"

namespace rooms {

using Lines = std::vector<std::string>;

TEST(LobbyFilter, Table) {
    // 1 << 40 does not fit 32 bits, so the comparison of "far" with 2000000000 fails if values are
    // narrowed.
    PropertyTable room{{"C0", 3}, {"C1", 12}, {"C4", "say \"1.0\""}, {"far", int64_t(1) << 40}};
    struct Case {
        const char* filter;
        bool fits;
    };
    // An empty filter fits any room, spaces around operators are optional, and a doubled quote
    // stands for one inside a string. A value of another type or a missing key means no fit, not
    // an error.
    for (auto [filter, fits] : {
             Case{"", true},
             {"C0 >= 2 AND C0 <= 4 AND C1 >= 7 AND C1 <= 17 AND C4 = \"say \"\"1.0\"\"\"", true},
             {"C0>=3 AND C0<=3 AND C0=3", true},
             {"C0 > 3", false},
             {"C0 < 3", false},
             {"far > 2000000000", true},
             {"C0 > -1", true},
             {"C0 = \"3\"", false}, // another type
             {"C4 = 1", false},
             {"C2 <= 5", false}, // not listed
             {"C4 = \"say \"", false},
         })
        EXPECT_EQ(LobbyFilter(filter).Fits(room), fits) << filter;
    // The whole text must parse, so leftovers, unfinished terms and unknown operators throw. The
    // twenty-digit number is beyond 64 bits.
    for (const char* filter : {"C0", "C0 =", "C0 == 3", "C0 = 3 OR C1 = 2", "C0 = 3 AND", "= 3", "C0 = 3C1 = 2",
                               "C0 = \"open", "C0 = \"a\"b", "C0 = 99999999999999999999", "C0 = 3; DROP TABLE rooms"})
        EXPECT_THROW(LobbyFilter{filter}, FormatError) << filter;
    // Spaces alone would otherwise be an empty filter, so it is the length of 1001 that is refused
    // here.
    EXPECT_THROW(LobbyFilter(std::string(1'001, ' ')), FormatError);
}

TEST(Doorkeeper, TurnsOutStrangersAndNobodyElse) {
    // From here time moves only through Clock::Step, so the ages of the entrants are exact.
    Clock::BeginSteps(DateTime(2030, 1, 1));
    Doorkeeper door(8);
    int people[12]; // somebody, each of them
    // Turns the returned pointers back into indices, in the order given, oldest first.
    auto turnedOut = [&] {
        std::string all;
        for (void* one : door.TurnOut()) all += fmt::format("{} ", static_cast<int*>(one) - people);
        return all;
    };
    for (int i : {0, 1}) {
        door.Enter(&people[i], "10.0.0.1");
        door.LogIn(&people[i]);
    }
    // A quarter of 8 places is 2, so of these four the two oldest leave, and 4 and 5 stay.
    for (int i : {2, 3, 4, 5}) door.Enter(&people[i], "10.0.0.2");
    EXPECT_EQ(turnedOut(), "2 3 ") << "a quarter of the places for one address";
    // 0 and 1 already fill the share of this address. They are logged in and may stay, so the
    // newcomer goes.
    door.Enter(&people[6], "10.0.0.1");
    EXPECT_EQ(turnedOut(), "6 ");
    // Now 0, 1, 4, 5 and these five make nine for 8 places. The oldest one not logged in is 4.
    for (int i : {7, 8, 9, 10, 11}) door.Enter(&people[i], Format("10.0.1.{}", i));
    EXPECT_EQ(turnedOut(), "4 ") << "it is full, and the oldest goes";
    // Six seconds are more than a newcomer gets for logging in, so all but 0 and 1 leave.
    Clock::Step(6);
    EXPECT_EQ(turnedOut(), "5 7 8 9 10 11 ");
    for (int i : {2, 3, 4}) door.Enter(&people[i], Format("10.0.2.{}", i));
    // Ten are inside, five of them from one address. Cutting those to two leaves seven, which
    // fits, so the older 2, 3 and 4 keep their places.
    for (int i : {5, 6, 7, 8, 9}) door.Enter(&people[i], "10.0.0.3");
    EXPECT_EQ(turnedOut(), "5 6 7 ") << "a crowd of one address makes room before others do";
    Clock::Step(6);
    turnedOut();
    // However long they stay, 0 and 1 are not turned out, because they have logged in.
    Clock::Step(600);
    EXPECT_EQ(turnedOut(), "");
    Clock::EndSteps();
}

TEST_F(World, RoomsAreFoundInTurnAndRefuseWithAReason) {
    // Waits until the client has joined before returning, so rooms come into being in the order of
    // the calls. Later checks index the list by that order.
    auto create = [&](const char* name, int tier, int places, bool open = true) {
        TestClient& client = Connected();
        client.Create({.name = name,
                       .lobby = "SubLobby",
                       .maxPlayers = places,
                       .properties = {{"C0", tier}, {"level", "Reef"}},
                       .listedKeys = {"C0"}});
        EXPECT_TRUE(Until([&] { return client.Saw("joined"); }));
        EXPECT_EQ(client.log, (Lines{"connected", "created", "joined"}));
        if (!open) client.CurrentRoom()->SetFlags(false, true);
    };
    create("first", 1, 8);
    create("second", 1, 8);
    create("other tier", 5, 8);
    create("full", 1, 1);
    create("closed", 1, 8, false);

    // The filter leaves out tier 5, and the full and closed rooms cannot be entered. The two that
    // remain are filled in turn, so the third client lands in the first again.
    Lines found;
    for (int i = 0; i < 3; i++) {
        TestClient& client = Connected();
        client.JoinRandom("SubLobby", "C0 <= 2", 8);
        ASSERT_TRUE(Until([&] { return client.CurrentRoom(); }));
        found.push_back(client.CurrentRoom()->Name().Std());
    }
    EXPECT_EQ(found, (Lines{"first", "second", "first"}));

    TestClient& client = Connected();
    struct Case {
        const char* reason;
        std::function<void()> ask;
    };
    // A valid filter that finds nothing gives "no_match", while one that does not parse gives
    // "refused". The empty lobby name finds nothing either, because the rooms are in SubLobby.
    for (auto& [reason, ask] : {
             Case{"no_match", [&] { client.JoinRandom("SubLobby", "C0 = 9", 8); }},
             {"no_match", [&] { client.JoinRandom("", "", 8); }},
             {"refused", [&] { client.JoinRandom("SubLobby", "C0 is 9", 8); }},
             {"no_room", [&] { client.Join("none"); }},
             {"full", [&] { client.Join("full"); }},
             {"closed", [&] { client.Join("closed"); }},
             {"name_taken", [&] { client.Create({.name = "first"}); }},
             {"no_plugin", [&] { client.Create({.plugin = "Unknown:1"}); }},
         }) {
        // Clears the log so that the next entry can only be the answer to this request.
        client.TakeLog();
        ask();
        EXPECT_TRUE(Until([&] { return !client.log.empty(); }));
        EXPECT_EQ(client.log, Lines{std::string("join failed ") + reason});
    }
    List<RoomInfo> rooms;
    client.OnRoomList.Subscribe([&](const List<RoomInfo>& list) { rooms = list; });
    client.WatchLobby("SubLobby");
    ASSERT_TRUE(Until([&] { return rooms.Count() == 5; }));
    // The maker and two of the searchers. Of the properties only C0 is shown, because "level" is
    // not among the listed keys.
    EXPECT_EQ(rooms[0].players, 3);
    EXPECT_EQ(rooms[0].properties, (PropertyTable{{"C0", 1}}));
    EXPECT_FALSE(rooms[4].open);

    admits = false;
    TestClient& stranger = *clients.emplace_back(std::make_unique<TestClient>());
    stranger.Connect("127.0.0.1", host.Port(), "1.0", "someone");
    EXPECT_TRUE(Until([&] { return stranger.Saw("connect failed refused"); }));
}

// Nobody waits for a room that does not fit.
TEST_F(World, OfThoseWhoSearchAtTheSameMomentOneMakesTheRoom) {
    TestClient &one = Connected(), &two = Connected(), &other = Connected();
    for (TestClient* searcher : {&one, &two, &other}) {
        searcher->TakeLog();
        searcher->JoinRandom("SubLobby", searcher == &other ? "C0 = 8" : "C0 = 9", 8);
    }
    // Their packets may come in any order.
    ASSERT_TRUE(Until([&] { return !one.log.empty() || !two.log.empty(); }));
    // The first searcher to get an answer is told that nothing matches and becomes the maker. The
    // other has an empty log because the host keeps it waiting for that room.
    auto [maker, guest] = one.log.empty() ? std::pair(&two, &one) : std::pair(&one, &two);
    // C0 must be 9 to fit the waiting guest, who is then let in without asking again. The third
    // searcher wants 8, so it gets its refusal instead of waiting.
    maker->Create({.name = "new", .lobby = "SubLobby", .properties = {{"C0", 9}}, .listedKeys = {"C0"}});
    ASSERT_TRUE(Until([&] { return guest->CurrentRoom() && !other.log.empty(); }));
    EXPECT_EQ(guest->CurrentRoom()->Name(), "new");
    EXPECT_EQ(other.log, Lines{"join failed no_match"});
}

// Refuses some of the clients' actions, answers events of code 11 itself and sets up each player
// who joins. Its own changes do not pass through Allows, so it can set "team" although clients
// cannot.
struct Rules : Plugin {
    explicit Rules(HostRoom& room) : room(room) {}
    // A change that touches "team" is refused as a whole, including the other keys in it.
    bool Allows(const Action& action) override {
        if (action.kind == Kind::SetProperties) return !action.changes.Has("team");
        return action.kind != Kind::SetOwner && action.kind != Kind::DestroyView && action.name != "Cheat";
    }
    // Returning false lets the event go on to its receivers; true means it has been dealt with
    // here and the others do not see it.
    bool OnEvent(Player& from, uint8_t code, const Value& content) override {
        if (code != 11) return false;
        if (content == "throw me out")
            room.Remove(from);
        else if (content == "fail")
            throw Error("failed");
        else
            room.RaiseTo(from, 10, content);
        return true;
    }
    // Actor 1 gets team 1 and actor 2 gets team 0. The view is made when the second player joins
    // and belongs to the room, not to a player.
    void OnPlayer(Player& player, PlayerChange change) override {
        if (change != PlayerChange::Joined) return;
        player.SetProperties({{"team", player.Actor() % 2}});
        if (player.Actor() == 2) room.CreateView(101, "PlayerVK", {}, {1, 0, "bot"});
    }
    void OnTick(double seconds) override { played += seconds; }

    HostRoom& room;
    double played = 0;
};

// What a plug-in refuses is undone at whoever tried, so that all copies stay equal.
TEST_F(World, APluginRulesItsRoom) {
    ExpectError("the plug-in failed");
    Rules* rules = nullptr;
    host.AddPlugin("Rules:", [&](HostRoom& room) {
        auto made = std::make_unique<Rules>(room);
        // The plain pointer is taken before ownership passes to the host. It stays usable while
        // the room lives, and the first client remains in it to the end.
        rules = made.get();
        return made;
    });
    TestClient& first = InRoom({.name = "R", .plugin = "Rules:2.1"});
    TestClient& second = InRoom();
    ASSERT_TRUE(Until([&] { return first.Saw("view 101 created") && second.Saw("view 101 created"); }));
    Room& room = *second.CurrentRoom();
    EXPECT_EQ(room.FindPlayer(1)->Properties().At("team"), 1);
    // Owner 0 means no player. The master acts for such a view, so it counts as the first client's
    // own.
    EXPECT_EQ(room.FindView(101)->OwnerId(), 0);
    EXPECT_EQ(room.FindView(101)->OwnerPlayer().Actor(), 1); // the master
    EXPECT_TRUE(first.CurrentRoom()->IsMine(101));

    second.TakeLog();
    room.Me().SetProperties({{"team", 1}, {"spare", 1}});
    room.SetOwner(101, 2);
    room.DestroyView(101);
    room.Call(101, "Cheat", {}, Receivers::Others);
    room.Raise(11, "fail", Receivers::Others);
    room.Raise(11, 5, Receivers::Others);
    // The answer to the last event shows that the host has dealt with the earlier requests too,
    // including the one that made the plug-in throw. The undone changes can then be checked
    // without further waiting.
    ASSERT_TRUE(Until([&] { return second.Saw("event 10 5 from 0"); }));
    // "spare" is gone as well, because it came in the same refused change as "team".
    EXPECT_EQ(room.Me().Properties(), (PropertyTable{{"team", 0}}));
    ASSERT_TRUE(room.FindView(101));
    EXPECT_EQ(room.FindView(101)->OwnerId(), 0);

    room.Raise(11, "throw me out", Receivers::Others);
    ASSERT_TRUE(Until([&] { return second.Saw("left") && first.Saw("player 2 left"); }));
    // Removal ends the stay in the room but leaves the connection open.
    EXPECT_EQ(second.GetState(), State::Connected);
    // Checked only after the first client has seen the second leave, so anything passed on earlier
    // would have arrived by now.
    EXPECT_FALSE(first.Saw("call 101 Cheat from 2") || first.Saw("event 11 5 from 2"));
    EXPECT_TRUE(Until([&] { return rules->played > 0.1; }));
}

} // namespace rooms
