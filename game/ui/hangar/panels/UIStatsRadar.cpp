/*
 * Draws a boat's four ratings as a filled four-cornered shape and redraws it when the held
 * StatsPointClass changes.
 */
#include "game/ui/hangar/panels/UIStatsRadar.h"

namespace Keldrath {

COMPONENT(UIStatsRadar, BASE(engine::Graphic), FIELD(_centreColour))

void UIStatsRadar::SetStats(const Ref<StatsPointClass>& shown) {
    // Without this, the ratings shown before would go on causing redraws.
    if (stats) stats->OnStatsChanged.Unsubscribe(this);
    stats = shown;
    stats->OnStatsChanged.Subscribe(this, [this] { Redraw(); });
    Redraw();
}

void UIStatsRadar::Build(engine::Mesh2D& mesh) {
    if (!stats) return;
    using Type = StatsPointClass::Type;
    // A rating of 3 gives 115 * 0.5 = 57.5 units; a rating of 0 puts the corner on the centre.
    auto point = [&](Vec2 direction, Type type) { return direction * (Reach * stats->GetStatAmountNormalized(type)); };
    const Vec2 corners[] = {point({0, 1}, Type::Health), point({1, 0}, Type::Mobility), point({0, -1}, Type::DPM),
                            point({-1, 0}, Type::Radius)};
    engine::Colour32 edge, centre(_centreColour);
    mesh.vertices.push_back({{}, {}, centre});
    for (Vec2 corner : corners) mesh.vertices.push_back({corner, {1, 1}, edge});
    // Vertex 0 is the centre. The remainder closes the fan: i = 3 gives the triangle 0, 4, 1.
    for (uint16_t i = 0; i < 4; i++)
        mesh.Triangle(0, static_cast<uint16_t>(i + 1), static_cast<uint16_t>((i + 1) % 4 + 1));
}

} // namespace Keldrath
