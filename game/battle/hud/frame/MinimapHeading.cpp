/*
 * Waits frame by frame until the global player has a spawn point, turns or mirrors once if that
 * point faces towards negative z, then disables itself.
 */
#include "game/battle/hud/frame/MinimapHeading.h"

#include "engine/ui/layout/UiTransform.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(MinimapHeading, FIELD(_mirrored))

void MinimapHeading::OnFrame() {
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    if (!player || !player->GetSpawnPoint()) return;
    if (player->GetSpawnPoint()->Forward().z < -0.5f) {
        if (_mirrored.empty()) Place().SetLocalEuler({0, 0, 180});
        // Only x changes its sign: a sign at (40, 10) goes to (-40, 10).
        for (const Ref<engine::UiTransform>& place : _mirrored)
            place->SetAnchoredPosition(place->AnchoredPosition() * Vec2(-1, 1));
    }
    SetEnabled(false); // the first spawn decides
}
