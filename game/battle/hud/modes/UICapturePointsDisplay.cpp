/*
 * Copies each zone's progress, team, conflict and id to its icon, while PointMarkers makes, places
 * and hides the icons.
 */
#include "game/battle/hud/modes/UICapturePointsDisplay.h"

#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(UICapturePointsDisplay, FIELD(_capturePointIconPrefab))

void UICapturePointsDisplay::OnLateFrame() {
    if (!PlayerController::GlobalPlayer) return;
    // Returning true wants an icon whatever the zone's state, which leaves hiding to PointMarkers.
    _markers.Update(_capturePointIconPrefab, Owner(), [](const CapturePoint& zone, const UICapturePointIcon& icon) {
        icon.SetCaptureProgress(zone.CaptureProgress());
        icon.SetTeam(zone.ShownTeam(), zone.IsConflicting(), zone.PointID());
        return true;
    });
}
