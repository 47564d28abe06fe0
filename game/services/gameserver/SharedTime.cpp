/*
 * Keeps an estimate of the server's time from the timestamp of completed calls plus the real time
 * passed since. Each completed call of the queue sets the clock, and a "SyncTime" call is sent
 * only when none has done so for a while. If the last answer gets too old, `Now` stops the clock
 * and raises `OnTimeDesync`, and the next answer raises `OnTimeSync`.
 */
#include "game/services/gameserver/SharedTime.h"

#include "base/Clock.h"
#include "engine/core/Time.h"
#include "game/services/gameserver/NetworkState.h"

COMPONENT(SharedTime)

void SharedTime::OnStarted() {
    if (!_requestQueue) return;
    _requestQueue->OnComplete.Subscribe(this, &SharedTime::SyncTime);
    RequestSync();
}

void SharedTime::RequestSync() {
    // One sync call at a time: a second is not queued while the first is unfinished.
    if (_isSuspended || !_requestQueue || (_syncRequest && !_syncRequest->Finished)) return;
    auto header = New<S::Request>();
    header->SyncTime = New<S::SyncTime>();
    _syncRequest = _requestQueue->SendRequest("SyncTime", header);
}

void SharedTime::SyncTime(const Ref<S::Response>& response, const Ref<DataCollection>&) {
    static const int64_t latest = DateTime(9000, 1, 1).Ticks(); // the game goes on reckoning from it
    // Zero also means that no server time is known, so a negative timestamp, raised to 0, makes
    // `Now` use the device's clock.
    _lastSyncTimeStamp = std::clamp<int64_t>(response->Timestamp, 0, latest);
    _skippedAtSync = Clock::Skipped();
    _syncedAt = engine::Time::Real;
    _nextSync.Stop();
    // Started anew by each answer, so regular traffic keeps pushing the extra call back.
    _nextSync = CallLater(syncTime, [this] { RequestSync(); });
    Inited = true;
    // The flag starts as true, so the very first answer raises `OnTimeSync` too.
    if (!_isDesynced) return;
    _isDesynced = false;
    OnTimeSync();
}

DateTime SharedTime::LastSyncDateTime() const {
    // Only what was skipped after the sync is added: with 1 hour skipped at the sync and 3 hours
    // now, the result moves by 2 hours.
    return DateTime(_lastSyncTimeStamp + Clock::Skipped().Ticks - _skippedAtSync.Ticks, DateTime::Zone::Utc);
}

TimeSpan SharedTime::TimeSinceLastSync() const {
    return TimeSpan(
        static_cast<int64_t>(static_cast<double>(engine::Time::Real - _syncedAt) * TimeSpan::TicksPerSecond));
}

DateTime SharedTime::Now() const {
    bool isOffline = _networkState && _networkState->OfflineMode();
    bool hasServer = _config && !_config->UseLocalState;
    if (_lastSyncTimeStamp == 0 || (!isOffline && !hasServer)) return DateTime::UtcNow();
    // With an answer stamped 12:00, ten minutes later gives 12:10. After 31 minutes online the
    // clock falls back to 12:00 and stays there until an answer comes. Offline or suspended, it
    // runs on without limit.
    if (isOffline || _isSuspended || TimeSinceLastSync() <= timeSinceLastSyncThreshold)
        return LastSyncDateTime() + TimeSinceLastSync();
    if (!_isDesynced) Desync();
    return LastSyncDateTime();
}

void SharedTime::Desync() const {
    _isDesynced = true;
    OnTimeDesync();
}

void SharedTime::OnPaused(bool paused) {
    if (paused)
        Desync();
    else
        RequestSync();
}

void SharedTime::DebugPrint() const {
    auto clock = [](DateTime time) { return Format("{:02}:{:02}:{:02}:", time.Hour(), time.Minute(), time.Second()); };
    Log::Info("Time since last sync {}", TimeSinceLastSync().Ticks);
    Log::Info("LocalTime: {}", clock(DateTime::UtcNow()));
    Log::Info("ServerTime: {}", clock(LastSyncDateTime() + TimeSinceLastSync()));
}
