// What a player sees and can reach, for the driver: it treats the game as a person would.
#pragma once

#include "engine/core/Object.h"

namespace engine::Sight {

// Active, alpha above 0, inside of the picture and of all clips above. A scene object counts at its centre.
bool IsVisible(const Object& object);
// The middle of what is seen of it, in pixels from the lower left.
Vec2 Centre(const Object& object);
// A point where a press reaches it. Throws an Error that says why there is none: locked, or covered by what.
Vec2 PressPoint(const Object& object);
std::optional<Vec2> Reach(const Object& object); // the same, without the reason
// What is written on the object and below it, in drawing order, without markup.
std::vector<String> Texts(const Object& object);
String TextOn(const Object& object); // on the object itself, null when it has no text
String PathOf(const Object& object); // "/Ui/Panel/Ok"

} // namespace engine::Sight
