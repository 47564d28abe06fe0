/*
 * Moves a zone's progress by a speed that is worked out anew before every step from who is inside,
 * who owns the zone and who was capturing last. Update first lets UpdateTeamAndTimer choose the
 * speed, then applies it and hands the zone over once it is full. A foreign hold first falls to 0,
 * which clears the owner, and only then does the bar rise for the newcomers.
 */
#include "battlerules/CapturePointLogic.h"

#include <algorithm>

void CapturePointLogic::SetProgress(int ownerTeam, int capturingTeam, float progress) {
    CaptureProgress = progress;
    OwnerTeam = ownerTeam;
    CapturingTeam = capturingTeam;
    UpdateTeamAndTimer();
}

void CapturePointLogic::UpdateTeamAndTimer() {
    IsConflicting = HasBothTeams();
    if (IsConflicting) {
        _captureSpeed = 0;
        return;
    }
    if (IsEmpty()) {
        if (CaptureProgress >= 1) return;
        if (OwnerTeam >= 0) CapturingTeam = OwnerTeam;
        _captureSpeed = OwnerTeam >= 0 ? _parameters.CaptureSpeed : -_parameters.ReleaseSpeed;
        return;
    }
    int team = TeamInside();
    if (CapturingTeam != team) {
        CapturingTeam = team;
        // Progress below 1 belonged to the other team and is lost; a full bar stays, since it is
        // the hold that must be worn down.
        if (CaptureProgress < 1) CaptureProgress = 0;
    }
    if (CaptureProgress == 0) OwnerTeam = NoTeam;
    bool isForeign = OwnerTeam != NoTeam && OwnerTeam != team;
    _captureSpeed = (isForeign ? -_parameters.RecaptureSpeed : _parameters.CaptureSpeed) * SpeedScale(team);
}

// The first vessel of the list counts in full, those behind it by half.
float CapturePointLogic::SpeedScale(int team) const {
    // With two vessels of multiplier 1 the scale is 1.5, so a speed of 10 becomes 15 percent a
    // second. The team check also keeps unannounced vessels away from GetPlayerCaptureSpeed, which
    // throws for them.
    float scale = 0;
    for (size_t i = 0; i < _players.size(); ++i)
        if (TeamOf(_players[i]) == team)
            scale += _playerInfoContainer->GetPlayerCaptureSpeed(_players[i]) * (i == 0 ? 1.0f : 0.5f);
    return scale;
}

void CapturePointLogic::Update(float deltaTime) {
    UpdateTeamAndTimer();
    CaptureProgress = std::clamp(CaptureProgress + _captureSpeed * deltaTime / 100, 0.0f, 1.0f);
    // A foreign hold still has to be worn down, and whoever left has taken nothing.
    bool isFilled = CaptureProgress == 1 && _captureSpeed > 0 && !IsEmpty();
    if (!isFilled || OwnerTeam == CapturingTeam) return;
    // Walks a copy, so a subscriber may change the list meanwhile; during the calls OwnerTeam is
    // still the previous one.
    for (int playerId : std::vector(_players)) OnCaptured(playerId);
    OwnerTeam = CapturingTeam;
}
