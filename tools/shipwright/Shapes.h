#pragma once

#include "../art/Recipe.h"
#include "Mesh.h"

#include <functional>
#include <string>
#include <vector>

// The shapes that recipes are made of, each around the origin.
namespace shipwright {

using PaintByName = std::function<Paint(const std::string&)>;

std::vector<Face> MakeShape(const art::Step& step, const Paint& paint, const PaintByName& paints, double detail);

} // namespace shipwright
