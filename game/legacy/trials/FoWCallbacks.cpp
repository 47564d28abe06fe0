/*
 * Searches the scenes until an instance turns up, then keeps it for later calls.
 */
#include "game/legacy/trials/FoWCallbacks.h"

#include "engine/core/Scenes.h"

Ref<FoWCallbacks> FoWCallbacks::FindInstance() {
    if (!_instance) _instance = engine::Scenes::Find<FoWCallbacks>();
    return _instance;
}

COMPONENT(FoWCallbacks)
