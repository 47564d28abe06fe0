#include <algorithm>
#include <cstdlib>
#include <string>

#include <gtest/gtest.h>
#include <stb/stb_image.h>

namespace {

struct Picture {
    explicit Picture(const std::string& name)
        : pixels(stbi_load(("assets/art/textures/" + name + ".png").c_str(), &width, &height, nullptr, 3)) {}
    ~Picture() { stbi_image_free(pixels); }
    Picture(const Picture&) = delete;

    // How much two columns, or two rows, differ.
    double Step(bool columns, int a, int b) const {
        const int length = columns ? height : width, along = 3 * (columns ? width : 1),
                  across = 3 * (columns ? 1 : width);
        int sum = 0;
        for (int i = 0; i < length; ++i)
            for (int c = 0; c < 3; ++c)
                sum += std::abs(pixels[i * along + a * across + c] - pixels[i * along + b * across + c]);
        return double(sum) / length;
    }

    int width = 0, height = 0;
    stbi_uc* pixels;
};

// Where a tile meets its neighbour, the picture changes no more than it does elsewhere.
TEST(TexturesTest, TilesShowNoSeams) {
    for (const char* name : {"caustics", "chart", "coral", "mud", "noise", "rock", "sand", "water_normal"}) {
        const Picture picture(name);
        ASSERT_TRUE(picture.pixels) << name;
        for (const bool columns : {true, false}) {
            const int last = (columns ? picture.width : picture.height) - 1;
            double most = 0;
            for (int i = 0; i < last; ++i) most = std::max(most, picture.Step(columns, i, i + 1));
            EXPECT_LE(picture.Step(columns, last, 0), most)
                << name << (columns ? ": left and right" : ": top and bottom");
        }
    }
}

} // namespace
