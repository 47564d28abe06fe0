// A host and its clients in one thread: each step serves the host and dispatches every client.
#pragma once

#include "rooms/Client.h"
#include "rooms/Host.h"
#include "rooms/HostRoom.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

namespace rooms {

// Turns what the client reports into lines of text, so that a test can compare a whole course of
// events, order included, with a list.
struct TestClient : Client {
    std::vector<std::string> log; // what was reported, in order
    bool busy = false;            // its main thread is blocked

    // The listeners hold a pointer to this object, so it must stay where it is. World therefore
    // keeps its clients by pointer.
    TestClient() {
        OnConnected.Subscribe([this] { log.push_back("connected"); });
        OnConnectFailed.Subscribe([this](const String& cause) { log.push_back("connect failed " + cause.Std()); });
        OnDisconnected.Subscribe([this] { log.push_back("disconnected"); });
        OnRoomCreated.Subscribe([this] { log.push_back("created"); });
        OnJoined.Subscribe([this] { log.push_back("joined"); });
        OnJoinFailed.Subscribe(
            [this](JoinRequest, const String& reason) { log.push_back("join failed " + reason.Std()); });
        OnLeft.Subscribe([this] { log.push_back("left"); });
        OnPlayerJoined.Subscribe([this](Player& p) { log.push_back(fmt::format("player {} joined", p.Actor())); });
        OnPlayerLeft.Subscribe([this](Player& p) { log.push_back(fmt::format("player {} left", p.Actor())); });
        OnActivityChanged.Subscribe([this](Player& p) {
            log.push_back(fmt::format("player {} {}", p.Actor(), p.IsActive() ? "active" : "inactive"));
        });
        OnMasterChanged.Subscribe([this](Player& p) { log.push_back(fmt::format("master {}", p.Actor())); });
        // Content that is not a number is logged as 0, so tests that tell events apart by content
        // send numbers.
        OnEvent.Subscribe([this](uint8_t code, const Value& content, int sender) {
            log.push_back(fmt::format("event {} {} from {}", code, content.Or(0), sender));
        });
        OnViewCreated.Subscribe([this](View& v) { log.push_back(fmt::format("view {} created", v.Id())); });
        OnViewDestroyed.Subscribe([this](View& v) { log.push_back(fmt::format("view {} destroyed", v.Id())); });
        OnOwnerChanged.Subscribe([this](View& v, int now, int old) {
            log.push_back(fmt::format("view {} owner {} was {}", v.Id(), now, old));
        });
        // The arguments are left out, so a line tells only that the call ran and who made it.
        OnCall.Subscribe([this](ViewId v, const String& method, const List<Value>&, int sender) {
            log.push_back(fmt::format("call {} {} from {}", v, method, sender));
        });
    }
    // Compares whole lines, and looks back only to the last TakeLog.
    bool Saw(std::string_view line) const { return std::ranges::find(log, line) != log.end(); }
    std::vector<std::string> TakeLog() { return std::exchange(log, {}); }
};

class World : public testing::Test {
protected:
    bool admits = true;
    // Port 0 takes any free port, so tests can run side by side. The host is declared before the
    // clients and thus outlives them.
    Host host{{.port = 0, .admits = [this](const String&) { return admits; }}};
    std::vector<std::unique_ptr<TestClient>> clients;

    // Drives everything while it waits, since nothing else serves the host. The condition is
    // checked before the clock, so one that already holds costs no step, and the last step still
    // counts. It returns false when the time is up, and busy clients are left out.
    template <class Done> bool Until(Done done, int ms = 3'000) {
        auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(ms);
        while (!done()) {
            if (std::chrono::steady_clock::now() > end) return false;
            host.Serve();
            for (auto& client : clients)
                if (!client->busy) client->Dispatch();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }
    void Run(int ms) {
        // A condition that never holds makes Until work on for the whole time.
        Until([] { return false; }, ms);
    }
    // Port 0 stands for the host's own, and another one leads through a BadLine. Each client gets
    // a new user id. The check is an EXPECT because ASSERT needs a function that returns nothing.
    TestClient& Connected(uint16_t port = 0) {
        TestClient& client = *clients.emplace_back(std::make_unique<TestClient>());
        client.Connect("127.0.0.1", port ? port : host.Port(), "1.0", Guid::NewGuid().ToString());
        EXPECT_TRUE(Until([&] { return client.GetState() == State::Connected; }));
        return client;
    }
    // The first one creates the room "R", the others join it.
    TestClient& InRoom(const RoomOptions& options = {.name = "R"}, uint16_t port = 0) {
        TestClient& client = Connected(port);
        // Connected has already added this client, so 1 means that it is the first. For the others
        // only the room's name counts, and the remaining options are passed over.
        if (clients.size() == 1)
            client.Create(options);
        else
            client.Join(options.name);
        // The room can exist before it is reported. Waiting for both keeps a late "joined" out of
        // what the test does next.
        EXPECT_TRUE(Until([&] { return client.CurrentRoom() != nullptr && client.Saw("joined"); }));
        return client;
    }
};

} // namespace rooms
