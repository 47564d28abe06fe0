// Gives a container exactly so many active children, and returns them in order: those that it has are used again, more
// are copied from the template, and the rest is switched off.
#pragma once

#include "engine/core/Behaviour.h"

inline std::vector<Ref<engine::Object>> ReusedChildren(engine::Object& container, const engine::Object& prefab,
                                                       size_t count) {
    std::vector<Ref<engine::Object>> children;
    for (engine::Transform* child : container.Place().Children()) children.push_back(&child->Owner());
    while (children.size() < count) children.push_back(prefab.Copy({.parent = &container}));
    for (size_t i = 0; i < children.size(); i++) children[i]->SetActive(i < count);
    children.resize(count);
    return children;
}
