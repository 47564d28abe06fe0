#pragma once

#include <filesystem>

// The whole way from a recipe to the files that the game loads.
namespace shipwright {

// Writes the model and, where a folder for portraits is given, NAME.png and NAME_full.png into it. Throws
// art::RecipeError for a recipe that cannot be built.
void BuildModel(const std::filesystem::path& recipe, const std::filesystem::path& model,
                const std::filesystem::path& portraits = {});

} // namespace shipwright
