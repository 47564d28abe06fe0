// Whether the game server can be reached, from what the device says and from how the last calls went. Until the first
// answer the client counts as offline.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/services/gameserver/RequestQueue.h"

class NetworkState : public engine::Behaviour {
public:
    Event<> OnTimeToReplaceStateOnServer; // calls succeed again
    Event<> OnTimeToSaveStateOnServer;    // the game was resumed while online
    Event<> OnOffline;

    bool OfflineMode() const;
    int NetworkReachability() const; // of the device, asked once a frame at most: 0 none, 1 carrier, 2 local network
    int GetNetworkReachability() const;

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnPaused(bool paused) override;

private:
    void OnConnectionProblem();
    void OnConnectionRestored();

    static constexpr float _waitTime = 2; // seconds between checks

    Service<Config> _config;
    Service<RequestQueue> _requestQueue;
    bool _requestQueueOK = false; // the last call succeeded
    float _currTime = 0;
    mutable int _askedInFrame = -1;
    mutable int _networkReachability = 0;
};
