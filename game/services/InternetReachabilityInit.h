// Chooses, in the first scene, who tells whether the internet can be reached.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/core/IInternetReachability.h"

class InternetReachabilityInit : public engine::Behaviour {
public:
    bool UseStub = false; // set in the scene; else the game server's host is asked

protected:
    void OnStarted() override;
};

// Always reachable: for servers on this machine or in the local network.
class InternetReachabilityStub : public Referable, public IInternetReachability {
public:
    bool HasInternet() const override { return true; }
    bool WaitInternet(int) override { return true; }
};
