/*
 * Unloads the scene that its own object belongs to, by name.
 */
#include "game/battle/effects/props/SceneUnloader.h"

#include "engine/core/Scenes.h"

COMPONENT(SceneUnloader, HANDLER(UnloadScene))

void SceneUnloader::UnloadScene() { engine::Scenes::Unload(Owner().Scene()->Name()); }
