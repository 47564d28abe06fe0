// A texture that can be drawn into. Targets come from a pool and go back to it with their last Ref, so taking one every
// frame costs nothing:
//
//     TargetRef t = Targets::Take({w, h, Depth16, RGBA8});
#pragma once

#include "engine/render/Texture.h"

namespace engine {

enum TargetDepth : uint8_t { NoDepth, Depth16, Depth24 };
using TextureFormat::RGBA8;

struct TargetForm {
    int width = 0, height = 0;
    TargetDepth depth = NoDepth;
    TextureFormat format = RGBA8; // `DepthOnly`: no colours, and shaders read the depth
    int samples = 1;              // more: cameras draw with smooth edges
    bool operator==(const TargetForm&) const = default;
};

class Target : public Texture {
public:
    // For templates: all that name "Sector@256x256", as a camera's target or as a texture, share one of that size.
    static Ref<Target> Named(std::string_view name);

    explicit Target(const TargetForm& form);
    ~Target() override;

    TargetDepth Depth() const { return _depth; }
    TargetForm Form() const { return {Width(), Height(), _depth, Format(), _samples}; }

    // Only for code in this folder. What is drawn into the fine framebuffer shows after `Resolve`.
    unsigned Framebuffer() const { return _device.framebuffer; }
    unsigned FineFramebuffer() const { return _device.fineFramebuffer; } // 0 without samples
    void Resolve() const;

    struct Parts { // on the device
        unsigned texture = 0, framebuffer = 0, depth = 0;
        unsigned fineFramebuffer = 0, fineColour = 0, fineDepth = 0;
    };

private:
    TargetDepth _depth;
    int _samples;
    Parts _device;
};
using TargetRef = Ref<Target>;

class Targets {
public:
    static TargetRef Take(const TargetForm& form); // its contents are undefined
    static int FreeCount();
    // Gives back to the device what nobody took for two seconds' worth of frames.
    static void Trim();
    static void Clear();
};

} // namespace engine
