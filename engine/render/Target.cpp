/*
 * Makes textures that can be drawn into and keeps their device parts for the next one of the same
 * form. The constructor takes parts from the pool or makes new ones, and the destructor puts them
 * back instead of deleting them. Parts belong either to one living target or to the pool, and
 * those in the pool are deleted only by Trim and Clear. With several samples, drawing goes into a
 * second, fine framebuffer, and Resolve brings the result into the texture.
 */
#include "engine/render/Target.h"

#include "engine/core/Time.h"
#include "engine/render/Gl.h"
#include "engine/render/NamedAssets.h"

#include <algorithm>

namespace engine {

namespace {

// What a target is on the device, while nobody uses it.
struct FreeTarget {
    // Compared as a whole: a target of another size, depth, format or sample count never gets
    // these parts.
    TargetForm form;
    Target::Parts parts;
    int since; // frame number
};
// Never destroyed, since targets held by static objects come back at the very end.
std::vector<FreeTarget>& freeTargets = *new std::vector<FreeTarget>;

void DeleteParts(const Target::Parts& parts) {
    if (!Gl::Ready) return;
    Gl::ForgetTexture(parts.texture);
    const GLuint framebuffers[] = {parts.framebuffer, parts.fineFramebuffer},
                 buffers[] = {parts.depth, parts.fineColour, parts.fineDepth};
    glDeleteFramebuffers(2, framebuffers);
    glDeleteRenderbuffers(3, buffers); // zeros are passed over
    glDeleteTextures(1, &parts.texture);
}

// Attaches the new buffer to the framebuffer bound at the moment, so the caller has to bind its
// own first.
GLuint MakeBuffer(const TargetForm& form, GLenum format, int samples, GLenum attachment) {
    GLuint buffer = 0;
    glGenRenderbuffers(1, &buffer);
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    if (samples > 1)
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, form.width, form.height);
    else
        glRenderbufferStorage(GL_RENDERBUFFER, format, form.width, form.height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
    return buffer;
}

Target::Parts MakeParts(const TargetForm& form, GLuint texture) {
    Target::Parts parts;
    parts.texture = texture;
    // A form without depth gets 24 bits here too, which matters for the fine framebuffer: that one
    // has a depth buffer in any case.
    GLenum depthFormat = form.depth == Depth16 ? GL_DEPTH_COMPONENT16 : GL_DEPTH_COMPONENT24;
    bool onlyDepth = form.format == TextureFormat::DepthOnly;
    glGenFramebuffers(1, &parts.framebuffer);
    Gl::UseFramebuffer(parts.framebuffer, form.width, form.height);
    glFramebufferTexture2D(GL_FRAMEBUFFER, onlyDepth ? GL_DEPTH_ATTACHMENT : GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D,
                           texture, 0);
    // With `DepthOnly` the texture itself is the depth attachment, so no buffer is needed beside
    // it.
    if (form.depth != NoDepth && !onlyDepth) parts.depth = MakeBuffer(form, depthFormat, 1, GL_DEPTH_ATTACHMENT);
    // There is no colour attachment to write or read. Some devices call the framebuffer incomplete
    // unless both are switched off, so this stands before the check.
    if (onlyDepth) {
        glDrawBuffer(GL_NONE);
        glReadBuffer(GL_NONE);
    }
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw Error(fmt::format("The graphics device offers no target of {} × {} pixels in that format", form.width,
                                form.height));
    // Targets with depth alone are never made fine; their sample count has no effect on the parts.
    if (form.samples > 1 && !onlyDepth) {
        glGenFramebuffers(1, &parts.fineFramebuffer);
        Gl::UseFramebuffer(parts.fineFramebuffer, form.width, form.height);
        parts.fineColour = MakeBuffer(form, GL_RGBA8, form.samples, GL_COLOR_ATTACHMENT0);
        parts.fineDepth = MakeBuffer(form, depthFormat, form.samples, GL_DEPTH_ATTACHMENT);
    }
    return parts;
}

} // namespace

Ref<Target> Target::Named(std::string_view name) {
    if (name.empty()) return {};
    constexpr int Largest = 4096;
    TargetForm form{.depth = Depth24};
    // The part before the @ must not be empty and is skipped without being counted, hence 2 for
    // the two sizes. "Sector@256x128" gives 256 and 128, "@256x128" fails.
    if (std::sscanf(std::string(name).c_str(), "%*[^@]@%4dx%4d", &form.width, &form.height) != 2 ||
        std::min(form.width, form.height) < 1 || std::max(form.width, form.height) > Largest)
        throw FormatError(fmt::format("\"{}\" is no target such as \"Sector@256x256\"", name));
    // The whole text is the key, in the same table as other textures. "A@64x64" and "B@64x64" are
    // therefore two targets of one size.
    Ref<Texture>& shared = NamedAssets<Texture>::All()[String(name)];
    if (!shared) shared = New<Target>(form);
    return static_cast<Target*>(&*shared);
}

Target::Target(const TargetForm& form)
    : Texture(form.width, form.height, form.format), _depth(form.depth), _samples(form.samples) {
    // Set directly, as there is no device texture to change yet; DeviceName applies it to a new
    // one. Parts from the pool have it already, since the destructor sets it back.
    _wrap = TextureWrap::Clamp;
    if (!Gl::Draws) return;
    auto free =
        std::find_if(freeTargets.begin(), freeTargets.end(), [&](const FreeTarget& f) { return f.form == form; });
    if (free != freeTargets.end()) {
        _device = free->parts;
        // The base class and `_device` hold the same texture number. Both have to be set, and the
        // entry has to leave the pool, or two targets would share the parts.
        Texture::_device = _device.texture;
        freeTargets.erase(free);
    } else {
        _device = MakeParts(form, DeviceName());
    }
}

Target::~Target() {
    if (_device.framebuffer && Gl::Ready) {
        // The next owner must not inherit the sampling of this one. Both calls need the device
        // texture, so they come before the parts are given away.
        SetWrap(TextureWrap::Clamp);
        SetFilter(TextureFilter::Bilinear);
        freeTargets.push_back({Form(), _device, Time::FrameNumber});
    }
    // The base destructor runs next and would delete the texture, which may now belong to the
    // pool. With 0 it leaves it alone.
    Texture::_device = 0;
}

void Target::Resolve() const {
    // Without samples everything was drawn into the texture directly.
    if (!_device.fineFramebuffer) return;
    Gl::UseFramebuffer(_device.framebuffer, Width(), Height());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _device.fineFramebuffer);
    // With the depth: what is laid over the picture afterwards, such as shafts of light, falls behind what is near.
    glBlitFramebuffer(0, 0, Width(), Height(), 0, 0, Width(), Height(), GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT,
                      GL_NEAREST);
    // Later reading gets the finished picture again instead of the samples.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _device.framebuffer);
}

TargetRef Targets::Take(const TargetForm& form) { return New<Target>(form); }
int Targets::FreeCount() { return static_cast<int>(freeTargets.size()); }

void Targets::Trim() {
    std::erase_if(freeTargets, [](const FreeTarget& free) {
        // Parts given back in frame 100 stay through frame 160; a Trim in frame 161 deletes them.
        bool old = Time::FrameNumber - free.since > 60;
        if (old) DeleteParts(free.parts);
        return old;
    });
}

// Touches only the pool. Targets in use keep their parts and bring them back later.
void Targets::Clear() {
    for (const FreeTarget& free : freeTargets) DeleteParts(free.parts);
    freeTargets.clear();
}

} // namespace engine
