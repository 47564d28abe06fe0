/*
 * Copies the target into a working texture, sends that down to a half-size one and up again once
 * per pass, and writes the result back. Both textures are taken anew at each call.
 */
#include "game/scenery/lights/KawaseDualBlur.h"

#include "engine/render/Draw.h"
#include "engine/render/Shader.h"

KawaseDualBlur::KawaseDualBlur() : _material(New<engine::Material>(engine::Shader::Find("Hidden/KawaseDualBlur"))) {}

void KawaseDualBlur::Blur(const engine::TargetRef& target, float baseDownscaleFactor, int passCount) {
    constexpr int DownPass = 0, UpPass = 1;
    auto take = [&](int width, int height) {
        // Keeps the target's depth and format; halving a side of 1 would otherwise give 0.
        return engine::Targets::Take({std::max(1, width), std::max(1, height), target->Depth(), target->Format()});
    };
    const Vec2 size = target->Size() * baseDownscaleFactor;
    engine::TargetRef large = take(static_cast<int>(size.x), static_cast<int>(size.y));
    // With factor 1, a target of 960 by 540 is blurred through 480 by 270.
    engine::TargetRef small = take(large->Width() / 2, large->Height() / 2);
    engine::Draw::Copy(target, large);
    // More passes widen the blur at the same two sizes; with none, the picture is only copied
    // there and back.
    for (int i = 0; i < passCount; i++) {
        engine::Draw::Copy(large, small, _material, DownPass);
        engine::Draw::Copy(small, large, _material, UpPass);
    }
    engine::Draw::Copy(large, target);
}
