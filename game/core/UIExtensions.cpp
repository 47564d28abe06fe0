/*
 * Destroys the first child until none is left, which relies on Destroy shortening the list.
 */
#include "game/core/UIExtensions.h"

void UIExtensions::DestroyChildren(engine::Transform& parent) {
    while (!parent.Children().empty()) {
        engine::Object& child = parent.Children().front()->Owner();
        child.SetActive(false);
        child.Destroy();
    }
}
