#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <regex>
#include <stdexcept>
#include <string>
#include <vector>

#include "Save.h"

// noisesmith SOURCE.svg OUTPUT.svg: rsvg-convert does not know stitchTiles="stitch" of feTurbulence, so a texture made
// of such noise would show a seam wherever it repeats. This copies a drawing with each noise of that kind replaced by
// a finished picture of it, which is put beside the copy. It is the noise of the SVG standard, but opaque: its alpha
// channel would only cost the colours their precision.
namespace fs = std::filesystem;

namespace {

using Sums = std::array<double, 3>; // red, green, blue

double Between(double a, double b, double share) { return a + (b - a) * share; }

class Noise {
public:
    explicit Noise(int seed) : _random(seed <= 0 ? 1 - seed : seed) {
        for (auto& channel : _slopes)
            for (Slope& slope : channel) {
                slope = {Next() % 512 / 256.0 - 1, Next() % 512 / 256.0 - 1};
                const double length = std::max(std::hypot(slope.x, slope.y), 1e-9);
                slope = {slope.x / length, slope.y / length};
            }
        std::iota(_shuffled.begin(), _shuffled.end(), 0);
        for (int i = 255; i > 0; --i) std::swap(_shuffled[i], _shuffled[Next() % 256]);
    }

    // Adds one octave at a point that is measured in cells; after so many cells the noise begins anew.
    void Add(double x, double y, int columns, int rows, double strength, bool folded, Sums& sum) const {
        const int column = int(x), row = int(y);
        const int left = _shuffled[column % columns % 256], right = _shuffled[(column + 1) % columns % 256];
        const int top = row % rows, bottom = (row + 1) % rows;
        const int corners[] = {At(left + top), At(right + top), At(left + bottom), At(right + bottom)};
        x -= column;
        y -= row;
        const double across = x * x * (3 - 2 * x), down = y * y * (3 - 2 * y);
        for (size_t c = 0; c < sum.size(); ++c) {
            const auto from = [&](int i) {
                const Slope slope = _slopes[c][corners[i]];
                return (x - i % 2) * slope.x + (y - i / 2) * slope.y;
            };
            const double height = Between(Between(from(0), from(1), across), Between(from(2), from(3), across), down);
            sum[c] += strength * (folded ? std::abs(height) : height);
        }
    }

private:
    struct Slope {
        double x, y;
    };

    int Next() { return int(_random = _random * 16807 % 2147483647); }
    int At(int place) const { return _shuffled[place % 256]; }

    int64_t _random;
    std::array<std::array<Slope, 256>, 4> _slopes; // the standard draws four, also when fewer are wanted
    std::array<int, 256> _shuffled;
};

std::string Attribute(const std::string& tag, const std::string& name, const std::string& fallback) {
    std::smatch found;
    return std::regex_search(tag, found, std::regex("\\s" + name + "=\"([^\"]*)\"")) ? found[1].str() : fallback;
}

void DrawNoise(const std::string& tag, int width, int height, const fs::path& picture) {
    const Noise noise(std::stoi(Attribute(tag, "seed", "0")));
    const bool folded = Attribute(tag, "type", "turbulence") == "turbulence";
    const double frequency = std::stod(Attribute(tag, "baseFrequency", "0"));
    const int octaves = std::stoi(Attribute(tag, "numOctaves", "1"));
    const int columns = std::max(1, int(std::lround(width * frequency)));
    const int rows = std::max(1, int(std::lround(height * frequency)));

    std::vector<uint8_t> pixels;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            Sums sum{};
            for (int octave = 0; octave < octaves; ++octave) {
                const int w = columns << octave, h = rows << octave;
                noise.Add(double(x) * w / width, double(y) * h / height, w, h, std::ldexp(1, -octave), folded, sum);
            }
            for (const double value : sum)
                pixels.push_back(uint8_t(std::lround(255 * std::clamp(folded ? value : value / 2 + 0.5, 0.0, 1.0))));
        }
    art::SavePng(picture, width, height, 3, pixels.data(), width * 3);
}

void ReplaceNoise(const fs::path& source, const fs::path& output) {
    std::ifstream in(source, std::ios::binary);
    if (!in) throw std::runtime_error("cannot be read");
    std::string svg{std::istreambuf_iterator<char>(in), {}};
    const std::string root = svg.substr(0, svg.find('>', svg.find("<svg")));
    const std::string width = Attribute(root, "width", "0"), height = Attribute(root, "height", "0");
    const std::regex stitched("<feTurbulence[^>]*stitchTiles=\"stitch\"[^>]*/>");
    int count = 0;
    for (std::smatch found; std::regex_search(svg, found, stitched);) {
        const std::string tag = found.str();
        const fs::path picture = output.stem().string() + "_noise_" + std::to_string(++count) + ".png";
        DrawNoise(tag, std::stoi(width), std::stoi(height), output.parent_path() / picture);
        const std::string result = Attribute(tag, "result", "");
        svg.replace(found.position(), tag.size(),
                    "<feImage href=\"" + picture.string() + "\" x=\"0\" y=\"0\" width=\"" + width + "\" height=\"" +
                        height + (result.empty() ? "" : "\" result=\"" + result) + "\"/>");
    }
    art::Save(output, svg);
}

} // namespace

int main(int count, char** args) {
    if (count != 3) {
        std::fprintf(stderr, "usage: noisesmith SOURCE.svg OUTPUT.svg\n");
        return 2;
    }
    try {
        ReplaceNoise(args[1], args[2]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s:1: %s\n", args[1], error.what());
        return 1;
    }
}
