// Small helpers that need no class of their own.
#pragma once

#include "base/Vec.h"
#include "engine/core/Transform.h"

namespace Utils {
// Text or collection that is missing or empty.
template <class T> bool IsNullOrEmpty(const T& value) { return value.IsNullOrEmpty(); }
} // namespace Utils

namespace ExtensionMethods {
template <class Range, class Action> void ForEach(const Range& list, Action action) {
    for (const auto& item : list) action(item);
}
} // namespace ExtensionMethods

namespace GameObjectUtils {
inline void SetActiveFast(engine::Object& object, bool active) {
    object.SetActive(active);
} // nothing when it already is so
} // namespace GameObjectUtils

namespace UIExtensions {
// The child lies at the world's origin, unturned and unscaled.
void AddChild(engine::Transform& parent, engine::Transform& child);
} // namespace UIExtensions

namespace ColorUnitls {
// Ignores "#" and brackets and fills up with "F". False and white when the text is no colour.
bool HexToColor(const String& text, Colour& colour);
} // namespace ColorUnitls
