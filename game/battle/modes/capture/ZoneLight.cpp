#include "game/battle/modes/capture/ZoneLight.h"

#include "engine/maths/Maths.h"
#include "engine/render/Renderer.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(ZoneLight, FIELD(_zone), FIELD(_lights), FIELD(_neutral), FIELD(_own), FIELD(_other))

void ZoneLight::OnFrame() {
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    bool isOwn = player && _zone->ShownTeam() == player->GetTeam();
    Colour colour = engine::Lerp(_neutral, isOwn ? _own : _other, _zone->CaptureProgress());
    if (std::exchange(_shown, colour) == colour) return;
    for (const Ref<engine::Renderer>& light : _lights) light->Properties.Set("_Color", colour);
}
