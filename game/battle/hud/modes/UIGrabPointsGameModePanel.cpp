/*
 * Hands the marker list a callback that fills in each icon and answers whether its point is partly
 * grabbed.
 */
#include "game/battle/hud/modes/UIGrabPointsGameModePanel.h"

#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(UIGrabPointsGameModePanel, FIELD(_grabPointIconPrefab))

void UIGrabPointsGameModePanel::OnLateFrame() {
    // SetTeam compares with the local player's team, so there has to be one.
    if (!PlayerController::GlobalPlayer) return;
    _markers.Update(_grabPointIconPrefab, Owner(), [](const PointForGrab& point, const UIGrabPointIcon& icon) {
        icon.SetGrabProgress(point.GrabProgress());
        icon.SetTeam(point.ShownTeam(), point.IsConflicting());
        // Both ends are excluded: 0.5 gives true, 0 and 1 give false.
        return point.GrabProgress() > 0 && point.GrabProgress() < 1;
    });
}
