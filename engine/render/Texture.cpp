/*
 * Reads and writes pictures and brings them to the device as textures. A texture first collects
 * its bytes in `_pending`; DeviceName creates the device texture and uploads them when somebody
 * needs its number. Texture::Named reads a file on the spot, while Assets::LoadTexture reads it on
 * a thread and finishes on the main thread. Both enter the result in the same table of names.
 * Without drawing, sizes are still checked and kept, but no bytes are.
 */
#include "engine/render/Texture.h"

#include "base/Log.h"
#include "engine/core/MainThread.h"
#include "engine/platform/Device.h"
#include "engine/render/Gl.h"
#include "engine/render/NamedAssets.h"
#include "engine/render/Target.h"
#include "engine/render/TextureLoad.h"

#include <condition_variable>
#include <deque>
#include <fstream>
#include <mutex>
#include <thread>

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_ONLY_TGA
// A picture with a longer side is refused by the library, and Decode reports it as unreadable.
#define STBI_MAX_DIMENSIONS 8192
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace engine {

namespace {

struct DeviceFormat {
    // `inner` is how the device stores a pixel; `order` and `type` describe the bytes handed over.
    GLenum inner, order, type;
    // For one pixel. Write checks the length of its input against it.
    int bytes;
};
// The value of the format is the index, so the rows must stand in the order of TextureFormat, and
// a new format needs its row at the same place.
const DeviceFormat& DeviceFormatOf(TextureFormat format) {
    static constexpr DeviceFormat formats[] = {
        {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, 4}, {GL_R8, GL_RED, GL_UNSIGNED_BYTE, 1},
        {GL_RGBA16F, GL_RGBA, GL_HALF_FLOAT, 8},  {GL_R32F, GL_RED, GL_FLOAT, 4},
        {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, 4}, {GL_DEPTH_COMPONENT16, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT, 2},
    };
    return formats[static_cast<size_t>(format)];
}

std::string TextureFile(std::string_view name) {
    return (App::AssetFolder() / "art/textures" / (std::string(name) + ".png")).string();
}
// Names become paths below the texture folder, and those that could lead out of it are turned
// down. Folders inside are allowed: "ui/button" passes, "../button" and "/button" don't.
bool IsPlainName(std::string_view name) {
    return !name.empty() && name.find("..") == name.npos && name.front() != '/' && name.find('\\') == name.npos;
}

Ref<Texture> MakeOnePixel(uint8_t grey) {
    Pixels pixels{1, 1, {grey, grey, grey, 255}};
    return New<Texture>(std::move(pixels), grey ? "white" : "black");
}

// Reads pictures one after the other, away from the main thread.
class PictureReader {
public:
    void Read(std::function<void()> job) {
        std::lock_guard lock(_lock);
        _jobs.push_back(std::move(job));
        // The thread starts with the first job, and again with the first one after Stop. It can't
        // look at the queue before this function lets go of the lock.
        if (!_thread.joinable()) _thread = std::jthread([this](std::stop_token stop) { Work(stop); });
        _news.notify_one();
    }
    void Stop() {
        _thread = std::jthread(); // waits for the picture under way
        // No lock is needed, because the thread has ended by now. Jobs that had not begun are
        // dropped.
        _jobs.clear();
    }

private:
    void Work(std::stop_token stop) {
        while (true) {
            std::function<void()> job;
            {
                std::unique_lock lock(_lock);
                // A stop ends the wait as well. The second test makes the thread leave even when
                // jobs are still queued.
                if (!_news.wait(lock, stop, [this] { return !_jobs.empty(); }) || stop.stop_requested()) return;
                job = std::move(_jobs.front());
                _jobs.pop_front();
            }
            // Runs without the lock, or Read would hold up its caller until the present picture is
            // unpacked.
            job();
        }
    }
    std::mutex _lock;
    std::condition_variable_any _news;
    std::deque<std::function<void()>> _jobs;
    // Declared last and so destroyed first: the thread is joined while the lock and the queue
    // still exist.
    std::jthread _thread;
};
PictureReader pictureReader;

const AppPart texturesPart(
    "textures", &NamedAssets<Texture>::Start,
    [] {
        // The reader ends before the table goes, so no picture is being read while the textures
        // are let go.
        pictureReader.Stop();
        NamedAssets<Texture>::Stop();
    },
    -5);

} // namespace

Pixels Pixels::Decode(std::span<const uint8_t> file, const std::string& name) {
    int width = 0, height = 0, channels = 0;
    // Rows are to start at the lower edge, as the device counts them. The setting holds for one
    // thread only, and pictures are decoded on several, so each call makes it.
    stbi_set_flip_vertically_on_load_thread(1);
    // The 4 asks for red, green, blue and opacity whatever the file has; `channels` only tells
    // what that was. 100 × 50 pixels thus give 20000 bytes.
    uint8_t* bytes = stbi_load_from_memory(file.data(), static_cast<int>(file.size()), &width, &height, &channels, 4);
    if (!bytes) throw FormatError(fmt::format("{}: not a picture that can be read: {}", name, stbi_failure_reason()));
    Pixels pixels{width, height,
                  std::vector<uint8_t>(bytes, bytes + static_cast<size_t>(width) * static_cast<size_t>(height) * 4)};
    // The library owns its memory, and the pixels have been copied out of it above.
    stbi_image_free(bytes);
    return pixels;
}

Pixels Pixels::Read(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw FormatError(path + ": no such picture");
    std::vector<uint8_t> bytes((std::istreambuf_iterator<char>(file)), {});
    return Decode(bytes, path);
}

void Pixels::WritePng(const std::string& path) const {
    // In memory the lowest row comes first, in a PNG the uppermost, so the rows are turned round
    // again.
    stbi_flip_vertically_on_write(1);
    if (!stbi_write_png(path.c_str(), width, height, 4, rgba.data(), width * 4))
        throw Error(path + ": cannot be written");
}

Ref<Texture> Texture::Named(std::string_view name) {
    if (name.empty()) return {};
    if (name == "white") return White();
    if (name == "black") return Black();
    // An @ marks a target to draw into, for which there is no file.
    if (name.find('@') != name.npos) return Target::Named(name);
    // The entry is made before the file is read. If that fails it stays empty, so the name is
    // tried and logged once and gives none from then on.
    auto [at, isNew] = NamedAssets<Texture>::All().try_emplace(String(name));
    if (!isNew) return at->second;
    try {
        // Thrown only to reach the log below, like a file that can't be read.
        if (!IsPlainName(name)) throw FormatError(fmt::format("\"{}\" is no name of a texture", name));
        at->second = New<Texture>(Pixels::Read(TextureFile(name)), String(name));
        at->second->SetFilter(TextureFilter::Trilinear);
    } catch (const Error& error) {
        Log::Error("{}", error.what());
    }
    return at->second;
}

Ref<Texture> Texture::White() {
    // The pixel sits in the common table, so all users share one texture and it goes when the
    // table does.
    Ref<Texture>& white = NamedAssets<Texture>::All()["white"];
    if (!white) white = MakeOnePixel(255);
    return white;
}
Ref<Texture> Texture::Black() {
    Ref<Texture>& black = NamedAssets<Texture>::All()["black"];
    if (!black) black = MakeOnePixel(0);
    return black;
}

// Only notes size and format. The device texture comes with the first DeviceName, so a texture can
// be made before it is needed for drawing.
Texture::Texture(int width, int height, TextureFormat format) : _width(width), _height(height), _format(format) {
    if (width <= 0 || height <= 0 || width > 16384 || height > 16384)
        throw RangeError(fmt::format("A texture cannot be {} × {} pixels large", width, height));
}

Texture::Texture(Pixels pixels, String name) : Texture(pixels.width, pixels.height) {
    _name = std::move(name);
    // The whole picture waits as a single part. Without drawing the pixels are let go at once.
    if (Gl::Draws) _pending.push_back({0, 0, _width, _height, std::move(pixels.rgba)});
}

Texture::~Texture() {
    // The number is 0 if nobody asked for it, or if a Target has kept the texture for its pool.
    if (!_device || !Gl::Ready) return;
    Gl::ForgetTexture(_device);
    glDeleteTextures(1, &_device);
}

void Texture::SetFilter(TextureFilter filter) {
    if (_filter == filter) return;
    _filter = filter;
    // Without a device texture the wish is only noted; DeviceName applies it after creating one.
    if (_device && Gl::Ready) ApplySampling();
}
void Texture::SetWrap(TextureWrap wrap) {
    if (_wrap == wrap) return;
    _wrap = wrap;
    if (_device && Gl::Ready) ApplySampling();
}

void Texture::ApplySampling() const {
    static constexpr GLint wraps[] = {GL_REPEAT, GL_CLAMP_TO_EDGE, GL_MIRRORED_REPEAT};
    GLint large = _filter == TextureFilter::Point ? GL_NEAREST : GL_LINEAR;
    // Blending between two sizes costs a software renderer as much as the picture itself.
    GLint blended = Device::SoftwareRenderer ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR;
    // Only Trilinear reads the smaller sizes. The other filters keep to the full picture, so their
    // textures need no mipmaps to be complete.
    GLint small = _filter == TextureFilter::Trilinear ? blended : large;
    Gl::EditTexture(GL_TEXTURE_2D, _device);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, large);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, small);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wraps[static_cast<int>(_wrap)]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wraps[static_cast<int>(_wrap)]);
    // The smaller sizes are computed from the full picture as it is now, so this has to follow the
    // uploads.
    if (_filter == TextureFilter::Trilinear) glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::Write(int x, int y, int width, int height, std::span<const uint8_t> bytes) {
    if (x < 0 || y < 0 || width <= 0 || height <= 0 || x + width > _width || y + height > _height)
        throw RangeError(fmt::format("{} × {} pixels at {}, {} do not fit into a texture of {} × {}", width, height, x,
                                     y, _width, _height));
    // The length must fit exactly: 10 × 4 pixels in a format of 8 bytes take 320.
    size_t size =
        static_cast<size_t>(width) * static_cast<size_t>(height) * static_cast<size_t>(DeviceFormatOf(_format).bytes);
    if (bytes.size() != size)
        throw RangeError(fmt::format("{} × {} pixels take {} bytes, not {}", width, height, size, bytes.size()));
    if (!Gl::Draws) return;
    // Goes to the device directly only when nothing is waiting; otherwise an older part, uploaded
    // later, would cover this one. With Trilinear, writes are collected so that the smaller sizes
    // are computed once for all of them.
    if (!_device || !_pending.empty() || _filter == TextureFilter::Trilinear) {
        // Copied, since the caller's bytes need not last beyond this call.
        _pending.push_back({x, y, width, height, std::vector<uint8_t>(bytes.begin(), bytes.end())});
        return;
    }
    Gl::EditTexture(GL_TEXTURE_2D, _device);
    Upload(x, y, width, height, bytes.data());
}

// Works on the texture bound at the moment, so the callers go through Gl::EditTexture first.
void Texture::Upload(int x, int y, int width, int height, const uint8_t* bytes) const {
    const DeviceFormat& format = DeviceFormatOf(_format);
    // Rows follow each other without gaps. By default the device expects each to start at a
    // multiple of 4, which would shift a picture 5 wide with one byte per pixel.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, format.order, format.type, bytes);
    Gl::Uploads++;
}

// Whoever needs the texture on the device asks here, and this is where waiting parts are sent. It
// returns at once when there are none, and gives 0 without drawing if no texture was made.
unsigned Texture::DeviceName() const {
    if (!Gl::Draws || (_device && _pending.empty())) return _device;
    const DeviceFormat& format = DeviceFormatOf(_format);
    bool isNew = !_device;
    if (isNew) {
        glGenTextures(1, &_device);
        Gl::EditTexture(GL_TEXTURE_2D, _device);
        // Only reserves the memory; without data its contents are undefined.
        glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format.inner), _width, _height, 0, format.order, format.type,
                     nullptr);
        if (_format == TextureFormat::Coverage) {
            // The single stored byte is read as opacity, with white as the colour: 255 gives 1, 1,
            // 1, 1 and 0 gives 1, 1, 1, 0.
            static constexpr GLint asOpacity[] = {GL_ONE, GL_ONE, GL_ONE, GL_RED};
            glTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_RGBA, asOpacity);
            // Places that nobody has written yet must be see-through, so the whole area starts at
            // zero.
            std::vector<uint8_t> empty(static_cast<size_t>(_width) * static_cast<size_t>(_height));
            glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, _width, _height, format.order, format.type, empty.data());
        }
    }
    Gl::EditTexture(GL_TEXTURE_2D, _device);
    // In the order they were written, so where parts overlap the latest wins.
    for (const Part& part : _pending) Upload(part.x, part.y, part.width, part.height, part.bytes.data());
    _pending.clear();
    // A new texture needs its filter and wrap, as the device's default filter expects mipmaps. One
    // with Trilinear needs its smaller sizes renewed after the upload.
    if (isNew || _filter == TextureFilter::Trilinear) ApplySampling();
    return _device;
}

Pixels Texture::Read() const {
    Pixels pixels{_width, _height,
                  std::vector<uint8_t>(static_cast<size_t>(_width) * static_cast<size_t>(_height) * 4)};
    // Without drawing the result has the right size and is all zeros.
    if (!Gl::Draws) return pixels;
    // DeviceName sends the waiting parts first, so the picture read back contains them.
    Gl::EditTexture(GL_TEXTURE_2D, DeviceName());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glGetTexImage(GL_TEXTURE_2D, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data());
    return pixels;
}

Ref<TextureLoad> Assets::LoadTexture(const String& name) {
    Ref<TextureLoad> load = New<TextureLoad>();
    // A name in the table is answered at once, even one that failed before. Names that are not
    // plain go to Named too, which logs them and starts no thread.
    if (auto known = NamedAssets<Texture>::All().find(name);
        known != NamedAssets<Texture>::All().end() || !IsPlainName(name.View())) {
        load->texture = Texture::Named(name.View());
        load->End();
        return load;
    }
    // Everything is captured by value, because the job may run long after this function has
    // returned. The load is kept alive by it.
    auto read = [load, name, path = TextureFile(name.View())] {
        Pixels pixels;
        std::string error;
        try {
            pixels = Pixels::Read(path);
        } catch (const std::exception& e) {
            // Kept as text and carried along, since an exception can't leave the thread by itself.
            error = e.what();
        }
        MainThread::Post([load, name, pixels = std::move(pixels), error]() mutable {
            // The table is touched only here, on the main thread. Named or a second load may have
            // entered the name in the meantime; then that entry is used and these pixels are
            // dropped.
            auto [at, isNew] = NamedAssets<Texture>::All().try_emplace(name);
            if (isNew && error.empty()) {
                at->second = New<Texture>(std::move(pixels), name);
                at->second->SetFilter(TextureFilter::Trilinear);
            }
            if (isNew && !error.empty()) Log::Error("{}", error);
            // After a failure this is none. The load ends all the same, so whoever waits for it
            // goes on.
            load->texture = at->second;
            load->End();
        });
    };
    // In stepped mode the file is read right here, without the thread. The end is still posted to
    // the main thread.
    if (App::Options().stepped)
        read();
    else
        pictureReader.Read(read);
    return load;
}

} // namespace engine
