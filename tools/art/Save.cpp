#include "Save.h"

#include <cerrno>
#include <cstring>
#include <fstream>
#include <stdexcept>

#include <stb/stb_image_write.h>

namespace art {

void Save(const std::filesystem::path& path, const std::string& content) {
    std::ofstream out(path, std::ios::binary);
    out << content;
    out.close();
    if (!out) throw std::runtime_error(path.string() + ": cannot be written: " + std::strerror(errno));
}

void SavePng(const std::filesystem::path& path, int width, int height, int channels, const uint8_t* pixels,
             int stride) {
    std::string content;
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<char*>(data), size);
    };
    if (!stbi_write_png_to_func(append, &content, width, height, channels, pixels, stride))
        throw std::runtime_error(path.string() + ": cannot be encoded");
    Save(path, content);
}

} // namespace art
