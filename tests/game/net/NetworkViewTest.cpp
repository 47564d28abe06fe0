// An object of the room as the game sees it: made and moved by another client, called only as its description allows.
#include "game/net/rooms/NetworkView.h"
#include "base/Container.h"
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"
#include "game/net/rooms/Remote.h"
#include "game/net/rooms/Services.h"
#include "rooms/Host.h"

#include <fstream>
#include <gtest/gtest.h>

namespace netviewtest {

// Stands in for a game component that sends one float as its state and can be called by name. Two
// kinds of it sit on the same object, so the test can tell whose data arrived where.
class Gauge : public engine::Behaviour, public IObserved {
public:
    rooms::ViewId idAtCreation = 0;
    int hp = 0;
    float depth = 0;
    // Shared by all gauges, Rudder included, so a call that reached the wrong component would be
    // noted as well.
    static inline std::vector<std::string> calls;

    void WriteState(rooms::StreamWriter& state) override { state.Write(depth); }
    void ReadState(rooms::StreamReader& state) override { depth = state.Read<float>(); }
    void SetHp(int value, const String& why) {
        hp = value;
        calls.push_back(why.Std());
    }
    void Explode() { calls.push_back("boom"); }

protected:
    // Copies the view's id at this moment to show that it is already set when the components are
    // created.
    void OnCreated() override { idAtCreation = Find<NetworkView>()->ViewId(); }
};
// Both methods can be called by name, but just SetHp is declared REMOTE, so a call to Explode from
// another client has to be refused.
COMPONENT(Gauge, HANDLER(Explode), REMOTE(SetHp))

class Rudder : public Gauge {};
COMPONENT(Rudder, BASE(Gauge))

TEST(NetworkView, LivesOnEveryClient) {
    engine::Headless app;
    netshared::RegisterServices(ContainerHolder::Get());
    // The process id keeps test runs at the same time from sharing a folder.
    auto folder = std::filesystem::temp_directory_path() / fmt::format("keldrath-views-{}", getpid());
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "Buoy.xml")
        << R"(<object name="Buoy"><NetworkView observe="Rudder Gauge"/><Gauge/><Rudder/></object>)";
    engine::Templates::AddFolder(folder);

    // Port 0 lets the system choose a free one, which is read back through Port() below.
    rooms::Host host({.port = 0});
    rooms::Client peer;
    Service<RoomClient> client;
    // The host and the peer have no loop of their own here, so each check serves them first.
    // Waiting in any other way would stall both.
    auto until = [&](auto done) { return app.Until([&] { return host.Serve(), peer.Dispatch(), done(); }, 5); };
    // The order matters: the peer comes first and creates the room that the game's client then
    // joins, which makes the client player 2.
    for (rooms::Client* one : std::initializer_list<rooms::Client*>{&peer, client.TryGet()}) {
        one->Connect("127.0.0.1", host.Port(), "1.0", Guid::NewGuid().ToString());
        ASSERT_TRUE(until([&] { return one->GetState() == rooms::State::Connected; }));
        if (one == &peer)
            one->Create({.name = "R"});
        else
            one->Join("R");
        ASSERT_TRUE(until([&] { return one->CurrentRoom() != nullptr; }));
    }
    rooms::Room& far = *peer.CurrentRoom();
    rooms::ViewId id = far.CreateView("Buoy", {{1, 2, 3}, {}}, {7});
    ASSERT_TRUE(until([&] { return !!client->Find(id); }));
    Ref<NetworkView> view = client->Find(id);
    Ref<Gauge> gauge = view->Find<Gauge>();
    EXPECT_EQ(gauge->idAtCreation, id);
    EXPECT_EQ(view->Place().Position(), Vec3(1, 2, 3));
    EXPECT_EQ(view->Data(), List<rooms::Value>{7});
    EXPECT_FALSE(view->IsMine());

    rooms::StreamWriter state;
    state.Write(5.0f);
    // Segments keep the two components apart: this surplus value must not move into the one after
    // it. They follow the observe list, Rudder then Gauge, not the order of the components, so
    // Rudder reads 5 and Gauge 40.
    state.Write(6.0f); // more than the first reads
    state.EndSegment();
    state.Write(40.0f);
    state.EndSegment();
    far.Stream(id, state);
    ASSERT_TRUE(until([&] { return gauge->depth != 0; }));
    EXPECT_EQ(gauge->depth, 40);
    EXPECT_EQ(view->Find<Rudder>()->depth, 5);

    using rooms::Receivers;
    far.Call(id, "Explode", {}, Receivers::Others);
    far.Call(id, "SetHp", {"much", "wrong"}, Receivers::Others);
    far.Call(id, "SetHp", {1}, Receivers::Others);
    // The valid call goes last. Once it is heard, the three before it have had their turn, so a
    // list holding nothing but hit shows that they were refused: one not remote, one with wrong
    // types, one with too few values.
    far.Call(id, "SetHp", {80, "hit"}, Receivers::Others);
    ASSERT_TRUE(until([&] { return !Gauge::calls.empty(); }));
    EXPECT_EQ(Gauge::calls, std::vector<std::string>{"hit"});
    EXPECT_EQ(gauge->hp, 80);
    // With Receivers::All the caller runs the method itself without waiting for the host.
    view->Call("SetHp", Receivers::All, 60, "own");
    EXPECT_EQ(gauge->hp, 60); // at once

    // Lost players' objects belong to the master, who streams them from then on.
    std::vector<float> heard;
    peer.OnStream.Subscribe([&](rooms::ViewId, rooms::StreamReader& reader) {
        reader.NextSegment();
        heard.push_back(reader.Read<float>());
    });
    far.SetOwner(id, 2);
    // Two streams are awaited to show that the new owner keeps sending. The first segment is
    // Rudder's, hence 5.
    EXPECT_TRUE(until([&] { return heard.size() >= 2; }));
    EXPECT_EQ(heard[0], 5);
    EXPECT_TRUE(view->IsMine());
    far.DestroyView(id);
    EXPECT_TRUE(until([&] { return !view; }));
    std::filesystem::remove_all(folder);
}

} // namespace netviewtest
