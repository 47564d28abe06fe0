#include "game/battle/spawns/GameModeSpawnPoints.h"

#include "game/battle/spawns/JX_SpawnSystem.h"

COMPONENT(GameModeSpawnPoints, FIELD(SpawnPointsForgameType), FIELD(_roundType))

void GameModeSpawnPoints::OnCreated() {
    if (_roundType != S::RoundType::NONE) SpawnPointsForgameType->_gameType = _roundType;
    JX_SpawnSystem::Instance->GameTypes.Add(SpawnPointsForgameType);
}
