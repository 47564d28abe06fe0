/*
 * Holds a shared list of enabled targets and, for each team asked about, a list of its living
 * opponents that is built at most once per frame unless the last target leaves.
 */
#include "game/battle/targeting/Targetable.h"

#include "engine/core/Time.h"
#include "game/battle/player/PlayerController.h"

Targetable::FilteredTargetablesCache Targetable::TargetablesCache;

void Targetable::FilteredTargetablesCache::Remove(const Ref<Targetable>& targetable) {
    std::erase(_allTargetables, targetable);
    // Frame -1 matches no real frame, so the next query rebuilds the list and releases the old
    // targets.
    if (_allTargetables.empty()) // the battle is over
        for (auto& [team, enemies] : _enemiesOfTeam) enemies.frame = -1;
}

const Targetable::Targets& Targetable::FilteredTargetablesCache::GetLiveTargetablesExceptTeam(int team) {
    Enemies& enemies = _enemiesOfTeam[team];
    // Stores the current frame and compares the previous one in a single step; a target that dies
    // later in the frame stays listed until the next.
    if (std::exchange(enemies.frame, engine::Time::FrameNumber) == engine::Time::FrameNumber) return enemies.targets;
    enemies.targets.clear();
    for (const Ref<Targetable>& one : _allTargetables)
        if (!one->Player()->IsDead() && one->Player()->GetTeam() != team) enemies.targets.push_back(one);
    return enemies.targets;
}

const Ref<PlayerController>& Targetable::Player() const {
    if (!_player) _player = Find<PlayerController>();
    return _player;
}

void Targetable::OnEnabled() {
    if (_targetibleType == TargetibleType::ENEMY) TargetablesCache.Add(this);
}

void Targetable::OnDisabled() { TargetablesCache.Remove(this); }

COMPONENT(Targetable, FIELD(_targetibleType))
