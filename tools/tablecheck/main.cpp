// tablecheck [ASSETS]          prints what is wrong in the design tables, a line each, and fails when there is anything
// tablecheck [ASSETS] --raise  gives changed tables a version of their own
#include "tools/tablecheck/ShippedAssets.h"

#include <cstdio>

int main(int argc, char** argv) {
    const std::filesystem::path assets = argc > 1 && argv[1][0] != '-' ? argv[1] : "assets";
    if (std::string_view(argv[argc - 1]) == "--raise") {
        RaiseVersion(assets);
        return 0;
    }
    size_t count = 0;
    if (!HasVersionOfItsOwn(assets)) {
        std::printf("The tables have changed, but not their version: run tablecheck assets --raise\n");
        count++;
    }
    for (const TableFinding& finding : CheckTables(ReadTableTexts(assets), ReadAssetNames(assets))) {
        std::printf("%s\n", finding.ToString().c_str());
        count++;
    }
    std::printf("%zu findings\n", count);
    return count ? 1 : 0;
}
