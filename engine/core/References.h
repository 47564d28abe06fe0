// Inside of the engine: walks all references that the described fields of a component or record hold.
#pragma once

#include "engine/core/Component.h"

namespace engine {

using ReferenceVisitor = std::function<void(const Type& type, void* reference)>;
void EachReference(const Type& type, void* value, const ReferenceVisitor& visit); // lists, maps and records included
void EachReference(const Class& type, void* whole, const ReferenceVisitor& visit);

void ClearReferences(const Class& type, void* whole);

// Records of a template may refer to each other in circles, which would keep them for ever. Called before the component
// that holds them is deleted: takes those apart that nobody else holds.
void ReleaseCircles(Component& component);

} // namespace engine
