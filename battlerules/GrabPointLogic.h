// The rules of one grab point: a team that is inside alone fills it within its grab time. Clients stretch that time a
// little, so that their bar is never full before the plug-in says so.
#pragma once

#include "battlerules/TeamPointLogic.h"

class GrabPointLogic : public TeamPointLogic {
public:
    explicit GrabPointLogic(float multiplier = 1.1f) : _multiplier(multiplier) {}

    void SetGrabParameters(int time, int points) {
        TimeGrab = time;
        PointsCount = points;
    }
    void SetProgress(int ownerTeam, int grabbingTeam, float progress);
    void UpdateTeamAndTimer() override;
    void Update(float deltaTime);
    bool IsMoving() const { return _grabSpeed != 0 && GrabProgress < 1; }

    float GrabProgress = 0; // 0 to 1
    int OwnerTeam = NoTeam;
    int GrabTeam = NoTeam;
    int TimeGrab = 0; // seconds
    int PointsCount = 0;

private:
    float _grabSpeed = 0; // percent a second
    float _multiplier;
};
