#pragma once

#include "Model.h"

#include <filesystem>
#include <vector>

// Writes a model as binary glTF: nodes LOD0, LOD1, … with a mesh each, the empty nodes for attachment, and a node
// Screw below each Propeller. glTF is right-handed, so z is mirrored: a bow points to -z in the file.
//
// Vertex colours hold the colour with its baked shade. The second texture coordinates say what the surface does:
// x is 1 where a player's paint covers it, y is how much it glows.
namespace shipwright {

void WriteGltf(const std::filesystem::path& path, const std::vector<Mesh>& levels, const std::vector<Mesh>& screws,
               const std::vector<Point>& points);

} // namespace shipwright
