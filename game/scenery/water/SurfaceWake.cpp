/*
 * Compares the parent's height and the graphics level with the last state in each late frame, and
 * starts or stops the particles only when the outcome changes.
 */
#include "game/scenery/water/SurfaceWake.h"

#include "game/scenery/water/WaterBufferGenerator.h"

COMPONENT(SurfaceWake, FIELD(_marks), FIELD(_depth))

void SurfaceWake::OnLateFrame() {
    const Vec3 boat = Place().Parent()->Position();
    // With a depth of 60, a boat at y = -59 leaves marks and one at -60 does not.
    const bool marks = boat.y > -_depth && WaterBufferGenerator::WaterBufferEnabled();
    if (marks) Place().SetPositionAndRotation({boat.x, 0, boat.z}, Quat());
    if (std::exchange(_marking, marks) == marks) return;
    if (marks)
        _marks->Play();
    else
        _marks->Stop();
}
