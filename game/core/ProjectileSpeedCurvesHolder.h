// How fast projectiles are right after their launch: a share of their speed over seconds, by the id in the projectile's
// row. The curves are assets/config/ProjectileSpeedCurvesHolder.xml.
#pragma once

#include "base/Map.h"
#include "engine/maths/Curve.h"

class ProjectileSpeedCurvesHolder : public Referable {
public:
    // Valid for as long as the game runs; none for an unknown id.
    static const engine::Curve* GetSpeedCurveById(const String& id);

    Map<String, engine::Curve> Curves;
};
