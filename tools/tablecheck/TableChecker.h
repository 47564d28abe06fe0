// Says which row of the design tables breaks which rule. The tests demand an empty list for the shipped tables; the
// program tools/tablecheck prints it for designers.
#pragma once

#include "base/Map.h"

#include <map>
#include <set>
#include <string>
#include <vector>

struct TableFinding {
    std::string page;
    std::string row; // the row's id, or its place
    std::string column;
    std::string problem;

    std::string ToString() const { return page + " " + row + (column.empty() ? "" : "." + column) + ": " + problem; }
};

// What rows may name besides other rows. A kind that is left empty is not checked.
struct AssetNames {
    std::set<std::string, std::less<>> texts; // keys of the English texts
    std::set<std::string, std::less<>> sprites;
    std::set<std::string, std::less<>> scenes;
    std::map<std::string, double, std::less<>> products; // of the store, with their prices
    std::set<std::string, std::less<>> speedCurves;
    std::map<std::string, std::string> boatLists; // templates that name each boat that one can own, with their texts
    std::vector<std::string> publishedWeapons, publishedProjectiles; // in the order in which messages count them
};

// The texts of all pages by name, "Ships", "Projectiles" and "Weapons" among them.
std::vector<TableFinding> CheckTables(const Map<String, String>& pages, const AssetNames& assets);
