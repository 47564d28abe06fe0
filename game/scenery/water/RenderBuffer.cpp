/*
 * Turns a share of a given size into the form of a target, and replaces the held target only when
 * the resulting width or height differs.
 */
#include "game/scenery/water/RenderBuffer.h"

engine::TargetForm RenderBuffer::FormFor(int width, int height) const {
    // Rounds down but not below one pixel: half of 1081 gives 540, half of 1 gives 1.
    auto share = [this](int size) { return std::max(1, static_cast<int>(Downsample * static_cast<float>(size))); };
    return {share(width), share(height), RequireDepth ? engine::Depth16 : engine::NoDepth, Format};
}

bool RenderBuffer::RefreshRT(int width, int height) {
    const engine::TargetForm form = FormFor(width, height);
    if (_target && _target->Width() == form.width && _target->Height() == form.height) return false;
    _target = engine::Targets::Take(form);
    _target->SetFilter(engine::TextureFilter::Bilinear);
    return true;
}
