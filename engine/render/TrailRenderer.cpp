/*
 * Samples each enabled trail's position in the Step::Particles hook and turns the samples into a
 * ribbon mesh when a draw list asks for them. OnEnabled and OnDisabled keep the list that
 * AdvanceAll walks, and disabling also empties the track, so a trail that is enabled again starts
 * afresh. AddTo rebuilds `_ribbon` and `_mesh` at each call, because the ribbon's shape depends on
 * the view.
 */
#include "engine/render/TrailRenderer.h"

#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/render/EnabledOf.h"

namespace engine {

namespace {
const Frame::Hook advanceTrails(Step::Particles, &TrailRenderer::AdvanceAll);
} // namespace

void TrailRenderer::OnEnabled() {
    Renderer::OnEnabled();
    EnabledOf<TrailRenderer>().push_back(this);
}
void TrailRenderer::OnDisabled() {
    std::erase(EnabledOf<TrailRenderer>(), this);
    Clear();
    Renderer::OnDisabled();
}
void TrailRenderer::AdvanceAll() {
    for (TrailRenderer* trail : EnabledOf<TrailRenderer>()) trail->Advance();
}

void TrailRenderer::Advance() {
    // Points lie in order of birth, so counting stops at the first young one: with `seconds` 2 at
    // time 10, births 7.5, 7.9 and 8.5 give 2.
    size_t old = 0;
    while (old < _track.size() && Time::Game - _track[old].born > seconds) old++;
    _track.erase(_track.begin(), _track.begin() + static_cast<ptrdiff_t>(old));
    Vec3 now = Place().Position();
    if (emits && (_track.empty() || Distance(_track.back().position, now) >= step)) _track.push_back({now, Time::Game});
}

Bounds TrailRenderer::WorldBounds() const {
    Vec3 low = Place().Position(), high = low;
    for (const Point& point : _track) {
        low = Min(low, point.position);
        high = Max(high, point.position);
    }
    Vec3 margin(std::max(startWidth, endWidth) / 2);
    return Bounds::Between(low - margin, high + margin);
}

void TrailRenderer::AddTo(DrawList& list) {
    if (_track.empty()) return;
    _ribbon.clear();
    float length = 0;
    // Expects points from newest to oldest, since `length` adds up the way back from the head.
    auto add = [&](Vec3 at, float born) {
        float age = std::clamp((Time::Game - born) / std::max(seconds, 0.001f), 0.f, 1.f);
        if (!_ribbon.empty()) length += Distance(at, _ribbon.back().position);
        _ribbon.push_back(
            {at, startWidth + (endWidth - startWidth) * age, startColour * (1 - age) + endColour * age, length});
    };
    if (emits) add(Place().Position(), Time::Game);
    for (size_t i = _track.size(); i-- > 0;) add(_track[i].position, _track[i].born);
    // With `tiling` 4, a trail of 10 metres ends at 2.5; with 0 it ends at 1.
    for (RibbonPoint& point : _ribbon) point.along /= tiling > 0 ? tiling : std::max(length, 0.001f);
    if (!_mesh) _mesh = New<engine::Mesh>();
    BuildRibbon(_ribbon, *list.view, *_mesh);
    list.Add(*_mesh, SharedMaterial, Mat4(), Block(), 0, OrderShift);
}

COMPONENT(TrailRenderer, BASE(Renderer), FIELD(seconds), FIELD(step), FIELD(startWidth), FIELD(endWidth),
          FIELD(startColour), FIELD(endColour), FIELD(emits), FIELD(tiling), HANDLER(Clear))

} // namespace engine
