/*
 * Asks the first hull shadow in the list where it falls at this object's height, then moves,
 * turns, sizes and darkens the picture to match, or hides it if there is none.
 */
#include "game/scenery/terrain/DockShadow.h"

#include "engine/maths/Maths.h"
#include "engine/render/MeshRenderer.h"
#include "game/scenery/terrain/HullShadow.h"

COMPONENT(DockShadow)

void DockShadow::OnLateFrame() {
    static const engine::ShaderName colour("_Color");
    engine::MeshRenderer& picture = *Find<engine::MeshRenderer>();
    const std::span<HullShadow* const> hulls = HullShadow::Seen();
    picture.SetEnabled(!hulls.empty());
    if (hulls.empty()) return;
    const float floor = Place().Position().y;
    const HullShadow::Blot blot = hulls.front()->On(floor);
    Place().SetPosition({blot.middle.x, floor, blot.middle.y});
    // Facing straight down lays the picture flat. The boat's heading serves as its up direction,
    // so the picture's height is the hull's length.
    Place().SetRotation(engine::LookRotation({0, -1, 0}, {blot.ahead.x, 0, blot.ahead.y}));
    Place().SetLocalScale({blot.halfWidth * 2, blot.halfLength * 2, 1});
    picture.Properties.Set(colour, Colour(0, 0, 0, blot.strength));
}
