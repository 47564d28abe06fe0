// A game server over a data folder of its own, which can be started anew.
#pragma once

#include "server/game/GameServer.h"

#include <unistd.h>

class ServerGround {
public:
    ServerGround()
        : options{.data = std::filesystem::temp_directory_path() /
                          fmt::format("keldrath-server-{}-{}", getpid(), ++_count)} {
        Restart();
    }
    ~ServerGround() {
        game.reset();
        database.reset();
        std::filesystem::remove_all(options.data);
    }
    void Restart() {
        game.reset();
        database = std::make_unique<server::Database>(options.data);
        game = std::make_unique<server::GameServer>(*database, options);
    }
    Guid NewPlayer() {
        Guid id = Guid::NewGuid();
        game->Known().Create(id, "device");
        return id;
    }

    server::Options options;
    std::unique_ptr<server::Database> database;
    std::unique_ptr<server::GameServer> game;

private:
    static inline int _count = 0;
};
