// Loads a game server with requests that were recorded with the setting DebugWriteRequestsOnDisk: logs in and sends
// them all again as the player that the server gave, ten times over, and logs how long it took. For developers; it
// replaces the global container.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/services/gameserver/RequestQueue.h"

class RequestQueueBenchmark : public engine::Behaviour {
public:
    int Passes = 10;

protected:
    void OnStarted() override;

private:
    void StartPass();
    void Replay(const Bytes& playerId);
    void EndPass();

    Ref<RequestQueue> _requestQueue;
    BenchmarkRequest _allRequests;
    int _totalRequestCount = 0;
    int _currentPass = 0;
    float _startTimestamp = 0;
};
