/*
 * Sets the active state of each object that the tag registry returns for an id.
 */
#include "game/legacy/widgets/GameObjectStateChanger.h"

#include "game/core/Tag.h"

COMPONENT(GameObjectStateChanger, HANDLER(EnableGameObjectsById), HANDLER(DisableGameObjectsById))

void GameObjectStateChanger::ChangeGameObjectsStatusByIndex(const String& id, bool active) {
    for (const Ref<Tag>& tag : TagRegistry::GetObjectsByTag(id)) tag->Owner().SetActive(active);
    // A known tag that no object carries passes without a warning.
    if (!engine::Tags::IsKnown(id)) Log::Warning("There is no GameObjectStateIndexHolder's with index {}", id);
}
