/*
 * Sends a splash to the room when the player's vessel fires or collides, and tells whether a
 * vessel of another team is near.
 */
#include "game/battle/sonar/PlayerVisibilityController.h"

#include "engine/core/Time.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"

void PlayerVisibilityController::GenerateSplash(bool weapon) const {
    if (!_player->IsMine() || !_player->Ship()) return;
    const S::RuzivevedOtats& stats = _player->Ship()->Stats();
    float reduction = weapon ? stats.WeaponNoiseLevelReduction : stats.CollisionNoiseLevelReduction;
    // A reduction of 1 leaves the random range of 1.5 to 3 as it is; 1.5 halves it to 0.75 to 1.5,
    // before the module's multiplier. The number is drawn once and sent along, so receivers need
    // not draw their own.
    float intensity =
        Utilities::GetRandomFloat(1.5f, 3) * (2 - reduction) * _player->ModuleBuff()->UltimateNoiseMultiplier;
    _player->View()->Call("RegisterSplash", rooms::Receivers::All, _player->Place().Position(), intensity);
}

bool PlayerVisibilityController::CheckAnyoneNearby() {
    // The exchange stores the present frame and returns the one of the last check, so further
    // calls within a frame reuse the answer.
    if (std::exchange(_lastCheckFrame, engine::Time::FrameNumber) == engine::Time::FrameNumber) return _isAnyoneNearby;
    _isAnyoneNearby = false;
    // The player needs no exception in this walk, because it is on its own team.
    for (const Ref<PlayerController>& other : PlayerController::PlayerList)
        _isAnyoneNearby |= other->GetTeam() != _player->GetTeam() &&
                           Distance(other->Place().Position(), _player->Place().Position()) < MinDetectionDistance;
    return _isAnyoneNearby;
}
