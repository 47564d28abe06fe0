// The rules of one capture zone: a team that is inside alone wears the owner's hold down and then fills its own. The
// plug-in decides with them, and every client runs them too, so that the bar moves between the plug-in's reports.
#pragma once

#include "base/Event.h"
#include "battlerules/TeamPointLogic.h"
#include "sharedlogic/layouts/PluginRecords.h"

class CapturePointLogic : public TeamPointLogic {
public:
    void SetCaptureParameters(const VelkarisPlugin::DataTypes::CapturePointParameters& parameters) {
        _parameters = parameters;
    }
    void SetProgress(int ownerTeam, int capturingTeam, float progress);
    void UpdateTeamAndTimer() override;
    void Update(float deltaTime);
    bool IsMoving() const { return _captureSpeed != 0 && CaptureProgress > 0 && CaptureProgress < 1; }

    float CaptureProgress = 0; // 0 to 1, for CapturingTeam
    int OwnerTeam = NoTeam;
    int CapturingTeam = NoTeam;

    Event<int> OnCaptured; // for each vessel inside in the moment in which the zone gets a new owner

private:
    float SpeedScale(int team) const;

    float _captureSpeed = 0;                                       // percent a second
    VelkarisPlugin::DataTypes::CapturePointParameters _parameters; // all zero until the plug-in sends them
};
