/*
 * Checks helpers that need no game world: a pool of arrays, collection and stream utilities,
 * colour parsing, stats clients and the older analytics components. The Graphite case listens on a
 * real loopback socket, where a timed gatherer asks a provider for a value and passes it to a
 * client that connects, queues and reconnects by itself. Expected results there depend on the
 * order of sending, not on exact times.
 */
#include "engine/core/Headless.h"
#include "engine/templates/Templates.h"
#include "game/legacy/analytics/AnalyticsBehaviour.h"
#include "game/legacy/toolkit/BufferManager.h"
#include "game/legacy/toolkit/CommonUtilities.h"
#include "game/legacy/toolkit/GraphiteClient.h"
#include "game/legacy/toolkit/SharedUtilities.h"
#include "game/legacy/toolkit/StatsGathererBase.h"
#include "tests/ExpectError.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sstream>
#include <unistd.h>

namespace toolkitTest {

TEST(BufferManager, BuffersComeBackClearedAndAreNeverShared) {
    BufferManager<int> pool(100);
    // Sizes are rounded up to the next power of two less one: 4 gives 7, 7 fits exactly, and 8
    // needs 15.
    for (auto [asked, given] : {std::pair(0, 1), {2, 3}, {4, 7}, {7, 7}, {8, 15}, {100, 127}})
        EXPECT_EQ(pool.AllocBufferGuard(asked).Obj().Count(), given);
    // The limit applies to the size asked for, so 101 is refused even though 100 was given a
    // buffer of 127.
    EXPECT_THROW(pool.AllocBuffer(101), Error);
    // Each guard gave its buffer back at the end of its statement. The two requests for 7 used the
    // same one, and 1 + 3 + 7 + 15 = 26. The buffer of 127 is not held in reserve.
    EXPECT_EQ(pool.ToString(), "BufferManager reserved(26):\n1: 1\n3: 1\n7: 1\n15: 1");

    List<int> buffer = nullptr;
    pool.AllocExchange(buffer, 3);
    buffer[2] = 5;
    // Growing from 3 to 4 moves to a larger buffer, and the contents must come along.
    EXPECT_EQ(pool.Resize(buffer, 4)[2], 5);
    // Finding 0 shows that a returned buffer was cleared. Finding the own mark after yielding
    // shows that the other thread was not given the same buffer meanwhile.
    auto borrow = [&pool](int mark) {
        for (int i = 0; i < 2000; i++) {
            auto guard = pool.AllocBufferGuard(3);
            ASSERT_EQ(std::exchange(guard.Obj()[2], mark), 0);
            std::this_thread::yield();
            ASSERT_EQ(guard.Obj()[2], mark);
            guard.Dispose();
        }
    };
    // These threads join when they go out of scope, which is before the pool they use is
    // destroyed.
    std::jthread one(borrow, 1), other(borrow, 2);
}

// Abyss repeats the value of Deep and Unknown is negative. Values lists a repeated value once and
// puts the negative one last, so the order is 1, 2, -1.
ENUM_HERE(Depth, Unknown = -1, Deep = 2, Shallow = 1, Abyss = 2)

TEST(SharedUtilities, KeepOrderAndDropWhatIsLeftOver) {
    using namespace ServerShared;
    using Flat = Sources::DictFlattenExtensions;
    // Roughen reads pairs of key and value: 1 to 2, 3 to 4, then 1 to 5, which overwrites the 2
    // but keeps its place. The 9 has no partner and is dropped.
    EXPECT_THAT(Flat::Flatten(Flat::Roughen(List<int>{1, 2, 3, 4, 1, 5, 9})).Std(), testing::ElementsAre(1, 5, 3, 4));
    EXPECT_THAT(Sources::EnumValues<Depth>::Values(),
                testing::ElementsAre(Depth::Shallow, Depth::Deep, Depth::Unknown));
    EXPECT_EQ(ArrayExtensions::IndexOf(List<int>{4, 7, 7}, 7), 1);
    EXPECT_EQ(ArrayExtensions::IndexOf(List<int>{4, 7}, [](int n) { return n > 7; }), -1);
    std::istringstream stream(std::string(2500, 'x'));
    EXPECT_EQ(StreamExtensions::ReadAll(stream).size(), 2500u);
    UniversalAssert::IsTrue(false, "nothing happens");

    LimitedQueue<int> newest(2);
    // The third number pushes out the oldest, so 2 is now at the front.
    for (int n : {1, 2, 3}) newest.Enqueue(n);
    EXPECT_EQ(newest.front(), 2);
    EXPECT_THROW(LimitedQueue<int>(0), Error);
}

TEST(CommonUtilities, ReadColours) {
    // Brackets and the hash sign are optional, and a fourth pair of digits is the alpha. Channels
    // that are not given stay at 1, so 00 clears only red. Text that is no colour returns false
    // and yields white.
    struct {
        const char* text;
        bool isColour;
        Colour colour;
    } cases[] = {{"#FF0000", true, {1, 0, 0, 1}},
                 {"[0000FF00]", true, {0, 0, 1, 0}},
                 {"00", true, {0, 1, 1, 1}},
                 {"red", false, {1, 1, 1, 1}}};
    for (auto& [text, isColour, expected] : cases) {
        Colour colour;
        EXPECT_EQ(ColorUnitls::HexToColor(text, colour), isColour) << text;
        EXPECT_EQ(colour, expected) << text;
    }
}

// Counts up before answering, so the first tick throws at 0 and the first value sent is 1.
struct Counter : IStatsProvider<int> {
    int count = -1;
    int GetStats() override {
        if (++count == 0) throw Error("not ready yet"); // costs this tick only
        return count;
    }
};
struct Gatherer : StatsGathererBase<int> {
    using StatsGathererBase::StatsGathererBase;
    // Stops the ticking while this class is still whole. Left to the base destructor, a tick could
    // call PrepareAndSend after the override is gone.
    ~Gatherer() override { Dispose(); }
    void PrepareAndSend(StatsClient& client, const int& stat) override { client.SendStat("ticks", stat, 7); }
};

TEST(GraphiteClient, KeepsLinesForAHostThatIsAwayAndComesBackToIt) {
    engine::Headless app;
    int door = socket(AF_INET, SOCK_STREAM, 0);
    // No port is given, so the system picks a free one. getsockname reads it back for the client.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    const timeval patience{.tv_sec = 60};
    setsockopt(door, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience); // the accepted socket's too
    ASSERT_EQ(bind(door, reinterpret_cast<sockaddr*>(&address), size), 0);
    listen(door, 1);
    getsockname(door, reinterpret_cast<sockaddr*>(&address), &size);

    GraphiteClient client("127.0.0.1", ntohs(address.sin_port), TimeSpan::FromMilliseconds(50));
    client.SendStat("load", 0.5f, 6);
    Counter counter;
    Gatherer gatherer(TimeSpan::FromMilliseconds(20), client, counter);
    const std::string expected = "load 0.5 6\nticks 1 7\nticks 2 7\n";
    // Sized in advance because recv writes straight into it. MSG_WAITALL then waits until the full
    // text has arrived, however it was split up.
    std::string heard(expected.size(), ' ');
    int host = accept(door, nullptr, nullptr);
    recv(host, heard.data(), heard.size(), MSG_WAITALL);
    EXPECT_EQ(heard, expected);

    close(host); // the next ticks find that out, and connect again
    host = accept(door, nullptr, nullptr);
    heard.resize(6);
    recv(host, heard.data(), heard.size(), MSG_WAITALL);
    // Only the name is compared, since the ticks lost while the connection was down make the
    // number unpredictable.
    EXPECT_EQ(heard, "ticks ");
    client.Dispose();
    // Sending after Dispose must simply return.
    client.SendStat("late", 1);
    close(host);
    close(door);
}

TEST(ConsoleStatsClient, PrintsALine) {
    testing::internal::CaptureStdout();
    ConsoleStatsClient().SendStat("load", 0.5f, 6);
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "'load': '0.5' (6)\n");
}

TEST(OlderAnalytics, ThereIsOneAndAControlNeedsAName) {
    engine::Headless app;
    auto root = engine::Templates::FromText(R"(<object name="Ui"><Canvas/><CanvasScaler/><Raycaster/>
        <object name="Named" rect="left 200x80"><Image/><Button/><AnalyticsButton/><object rect="stretch"><Text text="Go"/></object></object>
        <object name="Bare" rect="right 200x80"><Image/><Button/><AnalyticsButton/></object></object>)")
                    ->Copy();
    auto first = engine::Object::Create("First")->Add<AnalyticsBehaviour>();
    // The second component removes itself when it finds an Instance, which leaves its reference
    // empty.
    auto second = engine::Object::Create("Second")->Add<AnalyticsBehaviour>();
    app.Tap("Ui/Named");
    EXPECT_EQ(AnalyticsBehaviour::Instance, first);
    EXPECT_FALSE(second);
    ExpectError("No analytics name for button");
    engine::PointerEvent click;
    // Bare has no text to take a name from. The handler is called directly, so the error comes
    // from the analytics button itself.
    root->Place().Child(1).Find<AnalyticsButton>()->OnPointerClick(click);
}

} // namespace toolkitTest
