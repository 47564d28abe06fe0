/*
 * Folds the request queue's events and the device's reachability into one flag and raises an event
 * only when that flag flips. Problems and warnings of the queue count alike.
 */
#include "game/services/gameserver/NetworkState.h"

#include "engine/core/Time.h"
#include "engine/platform/Device.h"

using engine::Time;

COMPONENT(NetworkState)

void NetworkState::OnStarted() {
    if (!_requestQueue) return;
    _requestQueue->OnConnectionProblem.Subscribe(this, &NetworkState::OnConnectionProblem);
    _requestQueue->OnConnectionWarning.Subscribe(this, &NetworkState::OnConnectionProblem);
    _requestQueue->OnComplete.Subscribe(this, &NetworkState::OnConnectionRestored);
}

int NetworkState::GetNetworkReachability() const { return engine::Device::Reachability(); }

int NetworkState::NetworkReachability() const {
    if (_askedInFrame != Time::FrameNumber) _networkReachability = GetNetworkReachability();
    _askedInFrame = Time::FrameNumber;
    return _networkReachability;
}

bool NetworkState::OfflineMode() const {
    return (_config && _config->UseLocalState) || !_requestQueueOK || NetworkReachability() == 0;
}

void NetworkState::OnFrame() {
    _currTime += Time::Delta;
    if (_currTime < _waitTime) return;
    _currTime = 0;
    // This check can only turn the flag off. When the device has a network again, the client still
    // counts as offline until the queue's next answer OK.
    if (_requestQueueOK && NetworkReachability() == 0) OnConnectionProblem();
}

void NetworkState::OnConnectionProblem() {
    // The exchange yields the old value, so a row of failures raises OnOffline once. The flag
    // starts as false, so failures before the first answer raise nothing.
    if (!std::exchange(_requestQueueOK, false)) return;
    if (engine::Device::IsEditor) Log::Info("OnConnectionProblem");
    OnOffline();
}

void NetworkState::OnConnectionRestored() {
    if (std::exchange(_requestQueueOK, true)) return;
    if (engine::Device::IsEditor) Log::Info("OnConnectionRestored");
    OnTimeToReplaceStateOnServer();
}

void NetworkState::OnPaused(bool paused) {
    if (!paused && !OfflineMode() && _requestQueue) OnTimeToSaveStateOnServer();
}
