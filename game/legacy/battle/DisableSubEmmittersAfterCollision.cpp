/*
 * Exchanges the particle system's three sub-emitters with three slots that start out empty. The
 * first hit thus removes them, and EnableSubEmitters puts them back for another round.
 */
#include "game/legacy/battle/DisableSubEmmittersAfterCollision.h"

#include "engine/render/ParticleSystem.h"

COMPONENT(DisableSubEmmittersAfterCollision, FIELD(_particleSystem), HANDLER(EnableSubEmitters))

void DisableSubEmmittersAfterCollision::OnParticleHit(engine::Object&) {
    if (!_disabled) SwapSubEmitters();
}

void DisableSubEmmittersAfterCollision::EnableSubEmitters() {
    if (_disabled) SwapSubEmitters();
}

// One exchange serves both directions. The callers test the flag first, because a second exchange
// would undo the first.
void DisableSubEmmittersAfterCollision::SwapSubEmitters() {
    _disabled = !_disabled;
    std::swap(_particleSystem->atBirth, _atBirth);
    std::swap(_particleSystem->atDeath, _atDeath);
    std::swap(_particleSystem->atHit, _atHit);
}
