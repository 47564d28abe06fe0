/*
 * Finds a curve in a table that is loaded at the first call and then kept, so the pointers it
 * gives out stay valid.
 */
#include "game/core/ProjectileSpeedCurvesHolder.h"

#include "engine/templates/Assets.h"

DATA(ProjectileSpeedCurvesHolder, FIELD(Curves, "curves"))

const engine::Curve* ProjectileSpeedCurvesHolder::GetSpeedCurveById(const String& id) {
    static const Ref<ProjectileSpeedCurvesHolder> holder =
        engine::Assets::Data<ProjectileSpeedCurvesHolder>("ProjectileSpeedCurvesHolder");
    return holder && !id.IsNull() ? holder->Curves.Find(id) : nullptr;
}
