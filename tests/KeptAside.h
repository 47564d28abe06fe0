// The damaged file that was kept in place of the given one; an empty path when there is none.
#pragma once

#include <filesystem>

inline std::filesystem::path KeptAside(const std::filesystem::path& file) {
    for (const auto& one : std::filesystem::directory_iterator(file.parent_path()))
        if (one.path().filename().string().starts_with(file.filename().string() + ".damaged-")) return one.path();
    return {};
}
