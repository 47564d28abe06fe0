/*
 * Sets the values only at the start, so later changes to the fields do not reach the material.
 */
#include "game/legacy/scenery/GradientTest.h"

COMPONENT(GradientTest, FIELD(_gradientMaterial), FIELD(_color1), FIELD(_color2), FIELD(_angle), FIELD(_inverseAngle))

void GradientTest::OnStarted() {
    _gradientMaterial->Set("_Color", _color1);
    _gradientMaterial->Set("_Color2", _color2);
    _gradientMaterial->Set("_Angle", _angle);
    _gradientMaterial->Set("_InverseAngle", _inverseAngle);
}
