// The game server's clock: the time of its last answer, plus what has passed on this device since. Commands, offers and
// countdowns go by it. A battle suspends it, so that no call disturbs.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/services/gameserver/ITimeProvider.h"
#include "game/services/gameserver/RequestQueue.h"

class NetworkState;

class SharedTime : public engine::Behaviour, public ITimeProvider {
public:
    Event<> OnTimeDesync; // the clock lost its server
    Event<> OnTimeSync;   // and has it back

    static constexpr TimeSpan timeSinceLastSyncThreshold{0, 30, 0};
    static constexpr float syncTime = 60; // seconds from an answer to the next "SyncTime"

    DateTime Now() const override;
    bool IsSynced() const override { return !_isDesynced; }
    DateTime LastSyncDateTime() const;
    void SetSuspend(bool suspend) { _isSuspended = suspend; }
    void RequestSync();
    void DebugPrint() const;

    bool Inited = false; // an answer has come

protected:
    void OnStarted() override;
    void OnPaused(bool paused) override;

private:
    void SyncTime(const Ref<S::Response>& response, const Ref<DataCollection>&);
    void Desync() const;
    TimeSpan TimeSinceLastSync() const;

    Service<NetworkState> _networkState;
    Service<RequestQueue> _requestQueue;
    Service<Config> _config;
    int64_t _lastSyncTimeStamp = 0; // ticks
    TimeSpan _skippedAtSync;        // see Clock::Skip
    float _syncedAt = 0;            // real time
    mutable bool _isDesynced = true;
    bool _isSuspended = false;
    Ref<RequestQueueItem> _syncRequest;
    engine::Running _nextSync;
};
