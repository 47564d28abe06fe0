/*
 * Switches its object off on creation when the developer option is not set.
 */
#include "game/kit/widgets/DeveloperOnly.h"

#include "engine/core/App.h"

COMPONENT(DeveloperOnly)

void DeveloperOnly::OnCreated() {
    if (!engine::App::Options().developer) Owner().SetActive(false);
}
