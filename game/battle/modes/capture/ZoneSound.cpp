#include "game/battle/modes/capture/ZoneSound.h"

#include "engine/sound/Sound.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(ZoneSound, FIELD(_zone))

// A late report can take a predicted capture back for a moment, which must not sound twice.
void ZoneSound::OnFrame() {
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    int owner = _zone->OwnerTeam();
    if (owner == NoTeam && _zone->CaptureProgress() < 0.5f) _announcedOwner.reset();
    if (!player || _zone->CaptureProgress() < 1 || std::exchange(_announcedOwner, owner) == owner) return;
    engine::Sound::Play(owner == player->GetTeam() ? "point_captured" : "point_lost");
}
