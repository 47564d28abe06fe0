// Shows how far the player is towards an event's next box. All three event panels draw it alike.
#pragma once

#include "base/Ref.h"
#include "base/String.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace EventProgress {
void ShowPoints(const String& eventId, engine::Image& fill, engine::Text& text, const char* colour = "#0AAEEC");
void ShowBox(const String& eventId, engine::Image& picture); // stays as it is when the event has no box
} // namespace EventProgress
