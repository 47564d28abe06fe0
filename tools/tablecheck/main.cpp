// tablecheck [ASSETS]: prints what is wrong in the design tables, one finding a line, and fails when there is any.
#include "tools/tablecheck/ShippedAssets.h"

#include <cstdio>

int main(int argc, char** argv) {
    std::filesystem::path assets = argc > 1 ? argv[1] : "assets";
    std::vector<TableFinding> findings = CheckTables(ReadTableTexts(assets), ReadAssetNames(assets));
    for (const TableFinding& finding : findings) std::printf("%s\n", finding.ToString().c_str());
    std::printf("%zu findings\n", findings.size());
    return findings.empty() ? 0 : 1;
}
