/*
 * Fills a grab point for the team that is alone inside, at a speed derived from the grab time and
 * chosen anew before every step. Two teams at once halt it, and a foreign team cannot wear down a
 * full point that has an owner: its speed is 0 there.
 */
#include "battlerules/GrabPointLogic.h"

#include <algorithm>

void GrabPointLogic::SetProgress(int ownerTeam, int grabbingTeam, float progress) {
    GrabProgress = progress;
    OwnerTeam = ownerTeam;
    GrabTeam = grabbingTeam;
    UpdateTeamAndTimer();
}

void GrabPointLogic::UpdateTeamAndTimer() {
    // Percent a second: a grab time of 10 with multiplier 1.1 gives about 9.09, so 11 seconds. The
    // minimum of 1 avoids a division by zero while no time is set.
    float fullSpeed = 100 / (_multiplier * static_cast<float>(std::max(TimeGrab, 1)));
    IsConflicting = HasBothTeams();
    if (IsConflicting) {
        _grabSpeed = 0;
        return;
    }
    if (IsEmpty()) {
        if (GrabProgress >= 1) return;
        if (OwnerTeam == NoTeam) {
            // Without an owner, leaving early loses everything at once; an owned point refills
            // instead.
            GrabProgress = 0;
            _grabSpeed = 0;
        } else {
            GrabTeam = OwnerTeam;
            _grabSpeed = fullSpeed;
        }
        return;
    }
    int team = TeamInside();
    if (GrabTeam != team) {
        GrabTeam = team;
        if (GrabProgress < 1) GrabProgress = 0;
    }
    if (GrabProgress == 0) OwnerTeam = NoTeam;
    _grabSpeed = OwnerTeam == NoTeam || OwnerTeam == team ? fullSpeed : 0;
}

void GrabPointLogic::Update(float deltaTime) {
    UpdateTeamAndTimer();
    GrabProgress = std::clamp(GrabProgress + _grabSpeed * deltaTime / 100, 0.0f, 1.0f);
    if (GrabProgress == 1 && OwnerTeam == NoTeam) OwnerTeam = GrabTeam;
}
