/*
 * Keeps a shared list of the enabled hull shadows and works out the blot that one casts on ground
 * at a given height. The span from Seen looks into that list, so it holds only until a shadow is
 * enabled or disabled.
 */
#include "game/scenery/terrain/HullShadow.h"

#include "engine/core/Time.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Screen.h"

COMPONENT(HullShadow, FIELD(_size), FIELD(_fades))

void HullShadow::OnEnabled() {
    _all.push_back(this);
    _since = engine::Time::SinceSceneLoad;
}
void HullShadow::OnDisabled() { std::erase(_all, this); }

std::span<HullShadow* const> HullShadow::Seen() {
    if (engine::Quality::Level == 0) return {};
    return _all;
}

HullShadow::Blot HullShadow::On(float ground) const {
    constexpr float Strongest = 0.7f, Reach = 150, Spread = 0.06f; // metres down; metres wider a metre
    const Vec3 at = Place().Position(), forward = Place().Forward();
    const float high = std::max(0.f, at.y - ground);
    Vec2 half = _size * 0.5f;
    // Only an unset width brings in the mesh's bounds, scaled by x alone, which takes the scale as
    // uniform.
    if (half.x <= 0)
        if (const Ref<engine::Mesh> hull = Find<engine::MeshRenderer>()->Mesh())
            half = Vec2(hull->bounds.half.x, hull->bounds.half.z) * Place().WorldScale().x;
    // From 30 metres up this gives 0.7 * (1 - 30 / 150) = 0.56, and the half sizes below grow by
    // 30 * 0.06 = 1.8 metres.
    float strength = Strongest * std::max(0.f, 1 - high / Reach);
    if (_fades > 0) strength *= std::max(0.f, 1 - (engine::Time::SinceSceneLoad - _since) / _fades);
    return {{at.x, at.z},
            Vec2(forward.x, forward.z).Normalized(),
            half.x * 1.4f + high * Spread,
            half.y * 1.1f + high * Spread,
            strength};
}
