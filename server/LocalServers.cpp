#include "server/LocalServers.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "rooms/Host.h"
#include "server/Tasks.h"
#include "server/battle/BattlePlugins.h"
#include "server/chat/ChatServer.h"
#include "server/friends/FriendsServer.h"
#include "server/game/HttpFront.h"

#include <thread>

namespace server {

struct ServedState;

struct LocalServers::Parts {
    std::shared_ptr<std::unique_ptr<ServedState>> state;
    Tasks tasks;
    std::unique_ptr<HttpFront> http;
    std::mutex serving; // in stepped time the frames serve the sockets, and the thread only the tasks
    int polling = 0;
    std::jthread thread;
};

// What the one thread owns.
struct ServedState {
    explicit ServedState(const Options& options)
        : database(options.data), game(database, options), friends(database, game, options.bind, options.friendsPort),
          chat(game.Known(), options.bind, options.chatPort, options.chatKey, options.MostClients()),
          rooms(RoomOptions(options, game)) {
        AddBattlePlugins(rooms,
                         [this](const Guid& player, const S::MatchEnd& end, bool isLast) {
                             game.AddMatchResult(player, end, isLast);
                         },
                         {.playersOnline = [this] { return friends.PlayersOnline(); },
                          .isFrom =
                              [this](const Guid& player, const String& address) {
                                  return IsLoopback(address.View()) ||
                                         game.Known().HasSessionFrom(player, address.View());
                              }});
    }
    static rooms::HostOptions RoomOptions(const Options& options, GameServer& game) {
        return {.address = options.bind.c_str(),
                .port = options.roomsPort,
                .connections = options.MostClients(),
                .admits = [&game](const String& address) {
                    return IsLoopback(address.View()) || game.Known().HasSessionFrom(address.View());
                }};
    }
    void Serve() {
        Guarded([this] { rooms.Serve(); });
        Guarded([this] { friends.Serve(); });
        Guarded([this] { chat.Serve(); });
    }
    // What fails in one server, such as a full disk, must end neither the others nor the game around them.
    template <class Call> static void Guarded(Call call) {
        try {
            call();
        } catch (const std::exception& error) {
            Log::Error("A local server failed: {}", error.what());
        }
    }

    Database database;
    GameServer game;
    FriendsServer friends;
    ChatServer chat;
    rooms::Host rooms;
};

LocalServers::LocalServers(Options options) : _options(std::move(options)) {}
LocalServers::~LocalServers() { Stop(); }

Addresses LocalServers::Start() {
    _parts = std::make_unique<Parts>();
    Addresses addresses{.friendsHost = _options.bind,
                        .chatHost = _options.bind,
                        .roomsHost = _options.bind,
                        .friendsPort = _options.friendsPort,
                        .chatPort = _options.chatPort,
                        .roomsPort = _options.roomsPort};
    auto state = _parts->state =
        std::make_shared<std::unique_ptr<ServedState>>(); // made, used and destroyed on its thread
    _parts->http = std::make_unique<HttpFront>(
        _options.bind, _options.gamePort,
        // The last calls still come while `_parts` is being destroyed.
        [parts = _parts.get(), state](const std::string& call, std::span<const uint8_t> body,
                                      const std::string& address) {
            return parts->tasks.Ask([&] {
                if (!*state) throw Error("the servers are still starting"); // clients of an earlier run ask at once
                std::lock_guard lock(parts->serving);
                return std::string((*state)->game.Answer(call, body, address).Text());
            });
        });
    addresses.gamePort = _parts->http->Port();
    addresses.game = fmt::format("http://{}:{}/api", _options.bind, addresses.gamePort);
    _parts->thread = std::jthread([parts = _parts.get(), state, stepped = Clock::IsStepped()](std::stop_token stop) {
        while (!stop.stop_requested()) {
            parts->tasks.Run(std::chrono::milliseconds(stepped ? 1000 : 10));
            if (*state && !stepped) (*state)->Serve();
        }
        state->reset();
    });
    try {
        _parts->tasks.Ask([&] {
            *state = std::make_unique<ServedState>(_options);
            addresses.friendsPort = (*state)->friends.Port();
            addresses.chatPort = (*state)->chat.Port();
            addresses.roomsPort = (*state)->rooms.Port();
        });
    } catch (...) {
        Stop();
        throw;
    }
    if (Clock::IsStepped())
        _parts->polling = Clock::OnPoll.Subscribe([parts = _parts.get(), state] {
            std::lock_guard lock(parts->serving);
            (*state)->Serve();
        });
    return addresses;
}

int LocalServers::PlayersBesides(const Guid& player) {
    if (!_parts) return 0; // they could not start
    return _parts->tasks.Ask([&] {
        std::lock_guard lock(_parts->serving);
        return (*_parts->state)->friends.PlayersOnline(player);
    });
}

void LocalServers::Stop() {
    if (!_parts) return;
    if (_parts->polling) Clock::OnPoll.Unsubscribe(_parts->polling);
    _parts->thread.request_stop();
    _parts->tasks.Close(); // the HTTP thread gets an error if it waits
    _parts->thread = {};
    _parts.reset();
}

} // namespace server
