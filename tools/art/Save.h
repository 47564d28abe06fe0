#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

// Write a whole file, or throw: on a full disk the beginning of one would pass for built, and stay.
namespace art {

void Save(const std::filesystem::path& path, const std::string& content);
void SavePng(const std::filesystem::path& path, int width, int height, int channels, const uint8_t* pixels, int stride);

} // namespace art
