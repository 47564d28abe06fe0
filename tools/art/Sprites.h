#pragma once

#include <filesystem>
#include <string>
#include <vector>

// Turns the SVG sources of the interface into atlases: expands the families that share one drawing, has
// rsvg-convert draw each picture once, and packs all of them. Drawn pictures are kept in a cache folder under the
// hash of their text, so a build after a small change takes a moment.
namespace art {

struct SpriteFolders {
    std::filesystem::path sources;   // *.svg; a leading underscore marks drawings that only others use
    std::filesystem::path list;      // sprites.json: borders, inline sprites, families
    std::filesystem::path portraits; // finished pictures from other tools
    std::filesystem::path output;    // gets atlas_N.png and atlases.json
    std::filesystem::path cache;
};

struct Drawing {
    std::string name;
    std::string file; // for messages
    std::string svg;
};

// All drawings of the folder with every family member written out, in name order.
std::vector<Drawing> CollectDrawings(const SpriteFolders& folders);

void BuildAtlases(const SpriteFolders& folders);

} // namespace art
