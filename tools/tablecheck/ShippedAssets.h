// Gathers what the table checker needs from an assets folder: the tables' texts and the names of texts, sprites and
// products that rows may use.
#pragma once

#include "tools/tablecheck/TableChecker.h"

#include <filesystem>

Map<String, String> ReadTableTexts(const std::filesystem::path& assets);
AssetNames ReadAssetNames(const std::filesystem::path& assets);
