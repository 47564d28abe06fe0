/*
 * Unloads by name the scene that owns this object.
 */
#include "game/legacy/battle/SceneUnloader.h"

#include "engine/core/Scenes.h"

COMPONENT(SceneUnloader, HANDLER(UnloadScene))

void SceneUnloader::UnloadScene() { engine::Scenes::Unload(Owner().Scene()->Name()); }
