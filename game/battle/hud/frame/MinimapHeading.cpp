#include "game/battle/hud/frame/MinimapHeading.h"

#include "game/battle/player/PlayerController.h"

COMPONENT(MinimapHeading)

void MinimapHeading::OnFrame() {
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    if (!player || !player->GetSpawnPoint()) return;
    if (player->GetSpawnPoint()->Forward().z < -0.5f) Place().SetLocalEuler({0, 0, 180});
    SetEnabled(false); // the first spawn decides
}
