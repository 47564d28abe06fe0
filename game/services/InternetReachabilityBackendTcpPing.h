// Tells whether the internet can be reached by asking the game server's host for an answer every ten seconds.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/core/IInternetReachability.h"
#include "game/services/Config.h"
#include "game/services/ReachabilitySignal.h"

class InternetReachabilityBackendTcpPing : public engine::Behaviour, public IInternetReachability {
public:
    bool HasInternet() const override { return _signal.IsSet(); }
    bool WaitInternet(int timeoutMs) override { return _signal.Wait(timeoutMs); }

    float CheckPeriod = 10;
    float Timeout = 3; // a host that is merely slower than this counts as reachable

protected:
    void OnStarted() override { StartRoutine(Probe()); }

private:
    engine::Routine Probe();

    Service<Config> _config;
    ReachabilitySignal _signal;
};
