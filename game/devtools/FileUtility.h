// Paths below the folder of the game's assets, for developers' tools.
#pragma once

#include "engine/core/App.h"

#include <filesystem>
#include <vector>

namespace FileUtility {

bool PathIsDirectory(const std::filesystem::path& absolutePath);
// "Assets" and the rest of the path. Throws std::invalid_argument for one that lies elsewhere.
std::string AssetsRelativePath(const std::string& absolutePath,
                               const std::string& dataPath = engine::App::AssetFolder().string());
// All folders named "Resources", each after those above it.
std::vector<std::filesystem::path>
GetResourcesDirectories(const std::filesystem::path& dataPath = engine::App::AssetFolder());

} // namespace FileUtility
