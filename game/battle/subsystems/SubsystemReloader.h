// The cooldown of a subsystem. It begins complete.
#pragma once

#include "engine/core/Behaviour.h"

class SubsystemReloader : public engine::Behaviour {
public:
    float reloadTimeMax = 1; // seconds

    void StartReload();
    void ForceReload();
    bool IsReloadCompleted() const { return _reloadCompleted; }
    // Runs from 0 to 1 and is refreshed by OnFrame() or ForceReload(), not by StartReload()
    // itself.
    float GetReloadProcent() const { return _reloadTimeProcent; }

protected:
    // Replaces the incomplete initial values below, so the first use has no wait.
    void OnCreated() override { ForceReload(); }
    void OnFrame() override;

private:
    float _reloadTime = 0, _reloadTimeProcent = 0;
    bool _reloadCompleted = false;
};
