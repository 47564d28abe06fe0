/*
 * Sets one margin by replacing one coordinate of an offset and keeping the other. Right and Top
 * change the sign, as the upper right offset is negative inwards: Right with 10 stores -10, which
 * GetRight returns as 10.
 */
#include "game/kit/widgets/UIUtils.h"

engine::UiTransform& UIUtils::Left(engine::UiTransform& place, float x) {
    place.SetLowerLeftOffset({x, place.LowerLeftOffset().y});
    return place;
}

engine::UiTransform& UIUtils::Bottom(engine::UiTransform& place, float y) {
    place.SetLowerLeftOffset({place.LowerLeftOffset().x, y});
    return place;
}

engine::UiTransform& UIUtils::Right(engine::UiTransform& place, float x) {
    place.SetUpperRightOffset({-x, place.UpperRightOffset().y});
    return place;
}

engine::UiTransform& UIUtils::Top(engine::UiTransform& place, float y) {
    place.SetUpperRightOffset({place.UpperRightOffset().x, -y});
    return place;
}
