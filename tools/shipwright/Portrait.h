#pragma once

#include "Mesh.h"

#include <filesystem>

// Draws a model's picture for the cards and lists of the interface: from the side, slightly from above and ahead,
// lit like in the water: from above, with a cool rim.
namespace shipwright {

void WritePortrait(const std::filesystem::path& png, const Mesh& mesh, int width, int height);

} // namespace shipwright
