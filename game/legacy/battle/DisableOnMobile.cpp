/*
 * Checks the platform once, on creation, and either destroys the object or deactivates it.
 */
#include "game/legacy/battle/DisableOnMobile.h"

#include "game/core/Utilities.h"

COMPONENT(DisableOnMobile, FIELD(DestroyGameObject, "destroyGameObject"))

void DisableOnMobile::OnCreated() {
    if (Utilities::IsMobilePlatform()) DestroyGameObject ? Owner().Destroy() : Owner().SetActive(false);
}
