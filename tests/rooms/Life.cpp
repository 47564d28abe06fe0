// What players in a room may rely on: one order, equal copies, a place that is kept.
#include "tests/rooms/BadLine.h"
#include "tests/rooms/World.h"

namespace rooms {

using Lines = std::vector<std::string>;

// Three players on lines that lose a fifth of everything write the same keys, raise events, create bots after their
// properties and pass a vessel around, all at once. One of them holds its queue in the middle, as for loading a level.
TEST_F(World, HoldsOverABadLine) {
    // Held by pointer, so that the reference taken to each line stays good while the vector grows.
    std::vector<std::unique_ptr<BadLine>> lines;
    for (int i = 0; i < 3; i++) {
        auto& line = *lines.emplace_back(std::make_unique<BadLine>(host.Port()));
        // Each client joins while its line is still faultless. Loss, delay and spread are set only
        // afterwards, so entering the room takes no part in the trouble.
        InRoom({.name = "R"}, line.Port);
        line.LossPercent = 20;
        line.DelayMs = 80;
        line.SpreadMs = 40;
    }
    int wrongBots = 0;
    for (auto& client : clients) {
        // Two kinds of messages must keep their order here: when a bot appears, the property that
        // describes it has to be in the room already. The client's pointer is captured by value
        // because the loop variable ends with its pass, while the counter is shared by all three
        // listeners.
        client->OnViewCreated.Subscribe([&, c = client.get()](View& view) {
            if (view.Template() == "Bot" && !c->CurrentRoom()->Properties().Has(Format("BOT{}", view.Id())))
                ++wrongBots;
        });
    }
    TestClient& loading = *clients[2];
    loading.OnEvent.Subscribe([&](uint8_t code, const Value&, int) {
        // The queue is stopped from inside a listener, thus in the middle of a dispatch. Messages
        // that have already arrived behind this one must wait too, which is checked below.
        if (code == 2) loading.RunQueue(false);
    });
    // This takes player 1's first view number, which is why the bots' numbers below start one
    // higher.
    ViewId vessel = clients[0]->CurrentRoom()->CreateView("Vessel", {});
    ASSERT_TRUE(Until([&] { return loading.CurrentRoom()->FindView(vessel); }));

    constexpr int Rounds = 20;
    for (int round = 1; round <= Rounds; round++) {
        for (auto& client : clients) {
            Room& room = *client->CurrentRoom();
            int me = room.Me().Actor();
            // Only player N writes the key PN, and it adds one to what its own copy holds. The
            // count comes to 20 only if each write shows in the writer's copy at once and no older
            // value from the host replaces it in between.
            String mine = Format("P{}", me); // counted up without waiting for the host
            // All three write "score" and each value tells who wrote it and when: 305 is player 3
            // in round 5. Whichever write comes last for the host has to be the last in every
            // copy.
            room.SetProperties({{"score", me * 100 + round}, {mine, room.Properties().GetOr(mine, 0).As<int>() + 1}});
            // Goes through the first client whoever's turn it is, so "last" of player 1 is written
            // three times a round and ends with 3 * 100 + 20 = 320.
            clients[0]->CurrentRoom()->Me().SetProperties({{"last", me * 100 + round}});
            // The last argument keeps the event for those who join later. The events with codes 2
            // and 3 go without it, and the late player at the end must not get them.
            room.Raise(1, round, Receivers::All, true);
            if (me == 1) {
                // A player numbers its views itself, one after the other, so the number is known
                // before the view exists and the property can be sent first. In round 1 this is
                // ViewsPerPlayer + 2, as the vessel has number 1.
                ViewId bot = room.Me().Actor() * ViewsPerPlayer + round + 1;
                room.SetProperties({{Format("BOT{}", bot), "ready"}});
                EXPECT_EQ(room.CreateView("Bot", {}), bot);
            }
            // In each round the three ask for three different owners. In round 1 players 1, 2 and
            // 3 name 3, 1 and 2, so the copies agree only if all of them follow one order.
            room.SetOwner(vessel, 1 + (me + round) % 3);
        }
        if (round == Rounds / 2) clients[0]->CurrentRoom()->Raise(2, round, Receivers::All);
        Run(25);
    }
    // Works on a copy, leaving the log whole, and keeps only the lines of raised events, as views
    // and owners are compared by their state.
    auto events = [](const TestClient& client) {
        Lines lines = client.log;
        std::erase_if(lines, [](auto& line) { return !line.starts_with("event"); });
        return lines;
    };
    // There are 3 * 20 events of code 1 and the one of code 2, so 61. Waiting until the first
    // client has them all makes sure that there was plenty for the third one to hold back.
    ASSERT_TRUE(Until([&] { return loading.Saw("event 2 10 from 1") && events(*clients[0]).size() == 3 * Rounds + 1; },
                      10'000));
    EXPECT_EQ(events(loading).back(), "event 2 10 from 1"); // nothing after the message that held the queue
    loading.RunQueue(true);
    // Once released, the third client has to catch up without a gap: what it held back is handed
    // out, not dropped.
    ASSERT_TRUE(
        Until([&] { return events(loading).size() == 3 * Rounds + 1 && events(*clients[1]).size() == 3 * Rounds + 1; },
              10'000));
    for (auto& client : clients)
        client->CurrentRoom()->Raise(3, 0, Receivers::All); // whatever came before has arrived with these
    // Receivers::All includes the sender, so each log needs three of these lines. As each sender's
    // messages keep their order, its last event shows that its property and owner changes have
    // come through as well.
    ASSERT_TRUE(Until(
        [&] {
            return std::ranges::all_of(clients, [](auto& c) {
                return std::ranges::count_if(c->log, [](auto& l) { return l.starts_with("event 3"); }) == 3;
            });
        },
        10'000));

    Room& first = *clients[0]->CurrentRoom();
    // Twenty bots and the vessel.
    EXPECT_EQ(first.Views().size(), size_t(Rounds + 1));
    EXPECT_EQ(wrongBots, 0);
    for (int i = 1; i < 3; i++) {
        Room& room = *clients[i]->CurrentRoom();
        // The events a player raises itself take their place in the common order too, otherwise
        // the logs would differ from one player to the next.
        EXPECT_EQ(events(*clients[i]), events(*clients[0]));
        EXPECT_EQ(room.Views().size(), first.Views().size());
        EXPECT_EQ(room.FindView(vessel)->OwnerId(), first.FindView(vessel)->OwnerId());
        // Clients join one after the other, so the client at index i is player i + 1.
        EXPECT_EQ(room.Properties().At(Format("P{}", i + 1)), Rounds);
        EXPECT_EQ(room.FindPlayer(1)->Properties().At("last"), first.Me().Properties().At("last"));
        // Compares every key, the contested "score" among them. The key is printed on failure,
        // since the values alone would not tell which one differs.
        for (auto& [key, value] : first.Properties())
            EXPECT_EQ(room.Properties().GetOr(key, nullptr), value) << key.View();
    }
    // The late player connects over a clean line, but joins over a bad one, so the kept events
    // themselves have to get through the loss.
    BadLine line(host.Port());
    TestClient& late = Connected(line.Port);
    line.LossPercent = 20;
    line.DelayMs = 80;
    late.Join("R");
    Lines cached = events(*clients[0]);
    std::erase_if(cached, [](auto& event) { return !event.starts_with("event 1 "); });
    // Waits for at least as many events, not for exactly as many, so that one too many shows up in
    // the comparison below and not as a timeout.
    ASSERT_TRUE(Until([&] { return events(late).size() >= cached.size(); }, 10'000));
    EXPECT_EQ(events(late), cached);
}

// Only the line counts: a main thread that loads for longer than the limit keeps its place, a cut cable does not.
TEST_F(World, SilenceIsOfTheLineNotOfTheGame) {
    // The players are 1, 2 and 3 in the order of these calls. Only the third goes over a line that
    // can be cut.
    TestClient& watcher = InRoom();
    TestClient& loading = InRoom();
    BadLine line(host.Port());
    TestClient& cut = InRoom({.name = "R"}, line.Port);
    ASSERT_TRUE(Until([&] { return loading.Saw("player 3 joined"); }));
    // Drops the lines about joining, so that the whole log can be compared at the end.
    loading.TakeLog();
    // From here on Until passes this client over, so nothing is dispatched to it while the host is
    // still served.
    loading.busy = true;
    line.LossPercent = 100;
    // Something for the busy client to find when it comes back. It must be kept and reported
    // before the news about player 3.
    watcher.CurrentRoom()->Raise(1, 7, Receivers::Others);
    // Both ends have to notice the cut for themselves: the host tells the watcher, while the
    // client that was cut off can be told by nobody.
    ASSERT_TRUE(Until([&] { return watcher.Saw("player 3 inactive") && cut.Saw("disconnected"); }, 7'000));
    EXPECT_GT(cut.SilenceMs(), 4'000);
    // The busy client has not dispatched for as long as the cut one was silent, yet its silence is
    // short. It is measured by what the line brings, not by when the game last looked.
    EXPECT_LT(loading.SilenceMs(), 2'000);
    Run(500);
    loading.busy = false;
    ASSERT_TRUE(Until([&] { return loading.Saw("player 3 inactive"); }));
    // The log has no "disconnected" and nothing twice: the pause was only a delay.
    EXPECT_EQ(loading.log, (Lines{"event 1 7 from 1", "player 3 inactive"}));
    line.LossPercent = 0;
    // True says only that the attempt has begun. Whether the place was still there shows in the
    // next line.
    EXPECT_TRUE(cut.ReconnectAndRejoin());
    EXPECT_TRUE(Until([&] { return watcher.Saw("player 3 active") && cut.CurrentRoom(); }));
}

TEST_F(World, ALostPlayerComesBackToItsPlace) {
    TestClient& master = InRoom();
    TestClient& other = InRoom();
    Room& room = *other.CurrentRoom();
    // The position and the data are given so that the other client's copy can be checked for them.
    // The second view is made to be destroyed while its owner is away.
    ViewId mine = master.CurrentRoom()->CreateView("PlayerVK", {{1, 2, 3}, {}}, {0, "bot"});
    ViewId given = master.CurrentRoom()->CreateView("PlayerVK", {});
    master.CurrentRoom()->Raise(3, 5, Receivers::Others, true);
    master.CurrentRoom()->Me().SetProperties({{"TEAM", 1}});
    // Waits for the later of the two views and for the property sent last. The first view was
    // created before them, so it is there as well.
    ASSERT_TRUE(Until([&] { return room.FindView(given) && room.FindPlayer(1)->Properties().Has("TEAM"); }));
    EXPECT_EQ(room.FindView(mine)->Start().position, Vec3(1, 2, 3));
    EXPECT_EQ(room.FindView(mine)->Data(), (List<Value>{0, "bot"}));
    EXPECT_FALSE(room.IsMine(mine));
    EXPECT_FALSE(room.IsMine(50)); // an object that the level made: the master's
    other.TakeLog();

    // A copy, taken while the player is still connected. It is used further down to write
    // properties for the player who is away.
    Player lost = *room.FindPlayer(1);
    master.Disconnect();
    EXPECT_EQ(master.CurrentRoom(), nullptr);
    ASSERT_TRUE(Until([&] { return other.Saw("master 2"); }));
    // The order matters to listeners: the player is reported inactive before another one becomes
    // master.
    EXPECT_EQ(other.TakeLog(), (Lines{"player 1 inactive", "master 2"}));
    // While the owner is away the master acts for it. The owner's number stays 1, which is how the
    // view can go back later.
    EXPECT_TRUE(room.IsMine(mine) && room.IsMine(50));
    EXPECT_EQ(room.FindView(mine)->OwnerId(), 1);

    // These four changes happen while player 1 is away: a view destroyed, a room property set, a
    // view created and a player property set. The wait lets the host take them in before the
    // return.
    room.DestroyView(given);
    room.SetProperties({{"score", 3}});
    ViewId fresh = room.CreateView("Mine", {});
    lost.SetProperties({{"SLOT", 9}}); // others may write for who is away
    Run(50);
    // Clears the log of the time before, so that it shows just what the return reports.
    master.TakeLog();
    ASSERT_TRUE(master.ReconnectAndRejoin());
    ASSERT_TRUE(Until([&] { return other.Saw("player 1 active") && master.Saw("event 3 5 from 1"); }));
    // The client keeps its old copy of the room and reports the differences: the new view and the
    // destroyed one, but not the view that it still knew. Its own kept event comes last, although
    // it was raised for the others.
    EXPECT_EQ(master.log, (Lines{"joined", "master 2", Format("view {} created", fresh).Std(),
                                 Format("view {} destroyed", given).Std(), "event 3 5 from 1"}));
    EXPECT_EQ(master.CurrentRoom()->Me().Actor(), 1);
    EXPECT_EQ(master.CurrentRoom()->Me().Properties(), (PropertyTable{{"TEAM", 1}, {"SLOT", 9}}));
    EXPECT_EQ(master.CurrentRoom()->Properties().At("score"), 3);
    // Player 2 stays master, yet the view belongs to its returned owner again, so the master no
    // longer counts it as its own.
    EXPECT_TRUE(master.CurrentRoom()->IsMine(mine) && !room.IsMine(mine));
}

TEST_F(World, APlaceIsKeptOnlyForItsTime) {
    TestClient& stays = InRoom({.name = "R", .playerTimeToLive = 200});
    TestClient& goes = InRoom();
    // These are the views 20001 and 20002. One stays with the player and the other is passed on,
    // to tell what goes with a lost place.
    ViewId own = goes.CurrentRoom()->CreateView("PlayerVK", {}), passedOn = goes.CurrentRoom()->CreateView("Bot", {});
    goes.CurrentRoom()->SetOwner(passedOn, 1);
    ASSERT_TRUE(Until([&] { return stays.Saw("view 20002 owner 1 was 2"); }));
    stays.TakeLog();
    goes.Disconnect();
    ASSERT_TRUE(Until([&] { return stays.Saw("player 2 left"); }));
    // First the player is only inactive. When its time is up, the views that it owns are destroyed
    // before it is reported as gone, so listeners can still look the owner up by then.
    EXPECT_EQ(stays.TakeLog(), (Lines{"player 2 inactive", Format("view {} destroyed", own).Std(), "player 2 left"}));
    EXPECT_TRUE(stays.CurrentRoom()->FindView(passedOn));
    // The client still believes in its place and tries. Only the host can tell that it is lost,
    // and after that answer there is nothing left to return to, so the second attempt is refused
    // at once.
    EXPECT_TRUE(goes.ReconnectAndRejoin());
    EXPECT_TRUE(Until([&] { return goes.Saw("join failed place_lost"); }));
    EXPECT_FALSE(goes.ReconnectAndRejoin());
}

TEST_F(World, CallsToAllRunAtOnceAndStreamsComeFromTheHolder) {
    TestClient& owner = InRoom();
    TestClient& other = InRoom();
    ViewId view = owner.CurrentRoom()->CreateView("PlayerVK", {});
    ASSERT_TRUE(Until([&] { return other.CurrentRoom()->FindView(view); }));
    owner.TakeLog();
    // There and back, so the view ends with its first owner, who may then stream it. Both changes
    // are reported to the caller at once.
    owner.CurrentRoom()->SetOwner(view, 2);
    owner.CurrentRoom()->SetOwner(view, 1);
    owner.CurrentRoom()->Call(view, "Hurt", {List<Value>{NAN}}, Receivers::Others); // nothing to reckon with
    owner.CurrentRoom()->Call(view, "Fire", {1}, Receivers::All);
    Lines own{"view 10001 owner 2 was 1", "view 10001 owner 1 was 2", "call 10001 Fire from 1"};
    // Compared before the host has been served: owner changes and calls to all take effect at the
    // caller without the way there and back.
    EXPECT_EQ(owner.log, own);
    EXPECT_TRUE(Until([&] { return other.Saw("call 10001 Fire from 1"); }));
    // The call to "Hurt" was made before "Fire". Messages keep their order, so once "Fire" has
    // arrived, "Hurt" can no longer be on its way.
    EXPECT_FALSE(other.Saw("call 10001 Hurt from 1"));
    Run(30);
    EXPECT_EQ(owner.log, own); // what the host repeats changes nothing here

    std::vector<float> got;
    for (TestClient* client : {&owner, &other}) {
        // Both clients add to the same list, so a stream that came back to its sender would show
        // as extra values.
        client->OnStream.Subscribe([&](ViewId, StreamReader& state) {
            state.NextSegment();
            got.push_back(state.Read<Vec3>().y);
            // Must give 0 and not run on into the next part, where the 4 is waiting. A component
            // that reads too much thus cannot disturb the one after it.
            got.push_back(state.Read<float>()); // past the end of the first component's part
            state.NextSegment();
            got.push_back(state.Read<float>());
        });
    }
    auto stream = [&](TestClient& from, float last) {
        StreamWriter state;
        state.Write(Vec3(1, 2, 3));
        state.EndSegment();
        state.Write(last);
        state.EndSegment();
        from.CurrentRoom()->Stream(view, state);
    };
    stream(other, 5);   // not whom it belongs to
    stream(owner, NAN); // nothing that a body could be set to
    stream(owner, 4);
    EXPECT_TRUE(Until([&] { return !got.empty(); }));
    // Leaves time for the two refused streams to turn up, had they been passed on.
    Run(50);
    // One stream arrived: 2 is the y of the vector, 0 the read past the end, 4 the second part.
    // Neither 5 nor NaN is among them.
    EXPECT_EQ(got, (std::vector<float>{2, 0, 4}));
}

TEST(Offline, PlaysWithoutAHost) {
    TestClient client;
    client.SetOffline(true);
    EXPECT_EQ(client.GetState(), State::Connected);
    client.Create({.properties = {{"C2", 7}}});
    // The room is there as soon as Create returns, while the reports wait for the next Dispatch.
    Room& room = *client.CurrentRoom();
    EXPECT_TRUE(client.log.empty()); // some listeners register only after asking
    client.Dispatch();
    EXPECT_EQ(client.TakeLog(), (Lines{"connected", "created", "joined"}));
    // Setting a property to null removes it, so "C2" is missing from the table below and not
    // merely null.
    room.SetProperties({{"C2", nullptr}, {"level", "Reef"}});
    room.Raise(11, 1, Receivers::All);
    room.Call(300, "Hit", {}, Receivers::All);
    client.Dispatch();
    EXPECT_EQ(client.log, Lines{"call 300 Hit from 1"});
    EXPECT_EQ(room.Properties(), (PropertyTable{{"level", "Reef"}}));

    client.Disconnect();
    client.SetOffline(true); // a second battle
    EXPECT_EQ(client.GetState(), State::Connected);
    EXPECT_TRUE(room.IsMine(300) && room.IsMine(room.CreateView("PlayerVK", {})));
    EXPECT_EQ(client.SilenceMs(), 0);
}

} // namespace rooms
