// The game server's part in keeping a player's state: replays batches on its own host, checks the hash and skips what
// it has already. Now and then it loses a request or its answer.
#pragma once

#include "engine/maths/Random.h"
#include "sharedlogic/engine/SharedLogicCore.h"
#include "tests/game/services/ScriptedServer.h"

class PlayerServer {
public:
    explicit PlayerServer(Ref<Definitions> tables);

    String Url() const { return _server.Url(); }
    void LoseOneIn(int calls) { _loseOneIn = calls; } // 0: none

    // Only while no client talks to it.
    SharedLogicCore& Host() { return *_host; }
    int Refusals() const { return _refusals; }

private:
    void Answer(const ScriptedServer::Call& call, httplib::Response& response);
    ResponseCode Replay(const CommandBatch& batch, int32_t hash);

    Ref<Definitions> _tables;
    Ref<SharedLogicCore> _host;
    int64_t _session = 0;
    int64_t _sessionStart = 0;
    std::atomic<int> _loseOneIn = 0;
    std::atomic<int> _refusals = 0;
    engine::Random _random;
    ScriptedServer _server; // last: it starts answering at once
};
