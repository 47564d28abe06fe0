// Adds a spawn layout to the level's spawn system, which must exist already. The scenes of missions bring theirs so.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/battle/spawns/JX_SpawnSystemMatchType.h"

class GameModeSpawnPoints : public engine::Behaviour {
public:
    Ref<JX_SpawnSystemMatchType> SpawnPointsForgameType;

protected:
    void OnCreated() override;

private:
    S::RoundType _roundType = S::RoundType::NONE; // optional: lets templates that share a layout give it their own
};
