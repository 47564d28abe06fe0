// The mission in which the player collects pickups among patrols that listen. Sinking all patrols wins too.
#pragma once

#include "game/battle/modes/missions/ObjectiveGameMode.h"

class StealthGameMode : public ObjectiveGameMode {
public:
    void CallRegisterPlayerLoaded() override;

protected:
    void OnStarted() override;
    void OnServerMessage(const ServerMessage& message) override;
    bool IsVictory(const String& battleEndType) const override {
        return battleEndType == "BY_SUCCESS" || battleEndType == "BY_ELIMINATION";
    }
    int SpecialObjectViewId() const override { return _botPhotonViewId; } // there is no special ship
};
