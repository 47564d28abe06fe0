#include "game/battle/spawns/GameModeSpawnPoints.h"

#include "game/battle/spawns/JX_SpawnSystem.h"

COMPONENT(GameModeSpawnPoints, FIELD(SpawnPointsForgameType))

void GameModeSpawnPoints::OnCreated() { JX_SpawnSystem::Instance->GameTypes.Add(SpawnPointsForgameType); }
