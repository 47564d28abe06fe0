// Gathers what the table checker needs from an assets folder: the tables' texts and the names of texts, sprites and
// products that rows may use.
#pragma once

#include "tools/tablecheck/TableChecker.h"

#include <filesystem>

Map<String, String> ReadTableTexts(const std::filesystem::path& assets);
AssetNames ReadAssetNames(const std::filesystem::path& assets);

// Games with other tables must tell by their version, so it belongs to exactly one state of them: config/tables.sum
// holds the version and a checksum. Changed tables do not fit them until RaiseVersion was called.
bool HasVersionOfItsOwn(const std::filesystem::path& assets);
void RaiseVersion(const std::filesystem::path& assets);
