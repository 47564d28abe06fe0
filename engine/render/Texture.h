// A picture on the graphics device: a file of assets/art/textures/, pixels made at run time, a font's glyph page, or a
// target that cameras draw into. (0, 0) is the lower left corner. Without graphics it keeps its size and nothing else.
#pragma once

#include "base/Enum.h"
#include "base/Ref.h"
#include "base/String.h"
#include "base/Vec.h"

#include <cstdint>
#include <span>
#include <vector>

namespace engine {

// `Coverage` has one byte a pixel and reads as white of that opacity: glyphs draw like any picture.
ENUM_HERE(TextureFormat, RGBA8, Coverage, RGBA16F, R32F, SRGBA8, DepthOnly)
ENUM_HERE(TextureFilter, Point, Bilinear, Trilinear)
ENUM_HERE(TextureWrap, Repeat, Clamp, Mirror)

// Pixels in memory, rows from the bottom up.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;

    // Reads a PNG, JPEG or TGA file. Throws FormatError that names the file. Any thread.
    static Pixels Read(const std::string& path);
    static Pixels Decode(std::span<const uint8_t> file, const std::string& name);
    void WritePng(const std::string& path) const;
};

class Texture : public Referable {
public:
    // By its name in assets/art/textures/, read once. A missing one gives none and a log line.
    static Ref<Texture> Named(std::string_view name);
    static Ref<Texture> White();
    static Ref<Texture> Black();

    Texture(int width, int height, TextureFormat format = TextureFormat::RGBA8);
    explicit Texture(Pixels pixels, String name = "");
    virtual ~Texture();

    int Width() const { return _width; }
    int Height() const { return _height; }
    Vec2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }
    TextureFormat Format() const { return _format; }
    const String& Name() const { return _name; }
    void SetName(String name) { _name = std::move(name); }
    TextureFilter Filter() const { return _filter; }
    void SetFilter(TextureFilter filter);
    TextureWrap Wrap() const { return _wrap; }
    void SetWrap(TextureWrap wrap);

    // Replaces a part: rows from the bottom up, four bytes a pixel, or one for `Coverage`. What was never
    // drawn, or has smaller copies, is uploaded when next drawn.
    void Write(int x, int y, int width, int height, std::span<const uint8_t> bytes);
    Pixels Read() const; // waits for the device; black without graphics

    // The device's number for it, after pending writes. Only for code in this folder.
    unsigned DeviceName() const;

protected:
    struct TargetTag {};
    Texture(TargetTag, int width, int height, TextureFormat format) : _width(width), _height(height), _format(format) {}

    int _width = 0, _height = 0;
    TextureFormat _format = TextureFormat::RGBA8;
    TextureFilter _filter = TextureFilter::Bilinear;
    TextureWrap _wrap = TextureWrap::Repeat;
    mutable unsigned _device = 0;

private:
    struct Part {
        int x, y, width, height;
        std::vector<uint8_t> bytes;
    };
    void ApplySampling() const;
    void Upload(int x, int y, int width, int height, const uint8_t* bytes) const; // once it is bound

    String _name = "";
    mutable std::vector<Part> _pending; // not uploaded yet
};

} // namespace engine
