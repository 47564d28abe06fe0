// The mission in which the player brings the special ship to the end of its route; see EscortObject.
#pragma once

#include "game/battle/modes/missions/ObjectiveGameMode.h"

class EscortGameMode : public ObjectiveGameMode {
public:
    void CallRegisterPlayerLoaded() override;

protected:
    void OnStarted() override;
    void OnBotsWaveRequest(int wave) override;
    bool IsVictory(const String& battleEndType) const override { return battleEndType == "BY_SUCCESS"; }
    int SpecialObjectViewId() const override { return _fathershipPhotonViewId; }

private:
    static constexpr int _fathershipPhotonViewId = SPECIAL_SHIP_PHOTON_VIEWID;
};
