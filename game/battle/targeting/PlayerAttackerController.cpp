/*
 * Keeps one entry per attacker with the time of the latest hit; the timeout filters what
 * GetAttackers returns but erases nothing, so HasAttacker still finds older hits.
 */
#include "game/battle/targeting/PlayerAttackerController.h"

#include "engine/core/Time.h"
#include "game/battle/player/PlayerController.h"

void PlayerAttackerController::AddAttacker(const Ref<PlayerController>& attacker) {
    std::erase_if(_hits, [&](const LastHit& hit) { return hit.attacker == attacker; });
    _hits.push_back({attacker, engine::Time::Game});
}

bool PlayerAttackerController::HasAttacker(const Ref<PlayerController>& attacker) const {
    return attacker && std::ranges::any_of(_hits, [&](const LastHit& hit) { return hit.attacker == attacker; });
}

const std::vector<Ref<PlayerController>>& PlayerAttackerController::GetAttackers() {
    _attackersBuffer.clear();
    // A hit at 100 counts until just before 110. Null entries are dropped here because the sort
    // below calls ViewId on each one.
    for (const LastHit& hit : _hits)
        if (hit.attacker && engine::Time::Game - hit.time < AttackerTimeout) _attackersBuffer.push_back(hit.attacker);
    std::ranges::sort(_attackersBuffer, {}, [](const Ref<PlayerController>& attacker) { return attacker->ViewId(); });
    return _attackersBuffer;
}
