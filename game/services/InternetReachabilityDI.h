// Tells whether the internet can be reached by what an address answers, so that a login page in between does not count.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/core/IInternetReachability.h"
#include "game/services/Config.h"
#include "game/services/ReachabilitySignal.h"

class InternetReachabilityDI : public engine::Behaviour, public IInternetReachability {
public:
    enum Status { Offline, PendingVerification, Error, Mismatch, NetVerified };

    bool HasInternet() const override { return _status == NetVerified; }
    bool WaitInternet(int timeoutMs) override { return _signal.Wait(timeoutMs); }

    String Address = "";    // empty: the game server
    int ExpectedStatus = 0; // 0: any answer will do
    float CheckPeriod = 10;
    float Timeout = 5;

protected:
    void OnStarted() override;

private:
    engine::Routine Verify();
    void SetStatus(Status status);

    Service<Config> _config;
    std::atomic<Status> _status = PendingVerification;
    ReachabilitySignal _signal;
};
