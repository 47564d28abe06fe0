// The distances of a rectangle from the edges that it is anchored to, positive inwards on every side.
#pragma once

#include "engine/ui/layout/UiTransform.h"

namespace UIUtils {

inline float GetLeft(const engine::UiTransform& place) { return place.LowerLeftOffset().x; }
inline float GetBottom(const engine::UiTransform& place) { return place.LowerLeftOffset().y; }
inline float GetRight(const engine::UiTransform& place) { return -place.UpperRightOffset().x; }
inline float GetTop(const engine::UiTransform& place) { return -place.UpperRightOffset().y; }

// These return the same place, so that calls can be chained.
engine::UiTransform& Left(engine::UiTransform& place, float x);
engine::UiTransform& Bottom(engine::UiTransform& place, float y);
engine::UiTransform& Right(engine::UiTransform& place, float x);
engine::UiTransform& Top(engine::UiTransform& place, float y);

} // namespace UIUtils
