/*
 * Fills the line renderer on its object once, at the start, with points in local space. Later
 * changes to the radii or segments do not redraw it.
 */
#include "game/legacy/battle/Circle.h"

#include "engine/render/LineRenderer.h"

namespace Keldrath {

COMPONENT(Circle, FIELD(segments), FIELD(xradius), FIELD(yradius))

void Circle::CreatePoints() {
    engine::LineRenderer& line = *Find<engine::LineRenderer>();
    line.local = true;
    line.points.clear();
    // Runs to segments inclusive, so the last point repeats the first and closes the curve: 32
    // segments give 33 points. Zero or fewer segments leave the line empty.
    for (int i = 0; i <= segments && segments > 0; i++) {
        float angle = (20 + 360 * static_cast<float>(i) / static_cast<float>(segments)) * Radians;
        line.points.emplace_back(std::sin(angle) * xradius, std::cos(angle) * yradius, 0);
    }
}

} // namespace Keldrath
