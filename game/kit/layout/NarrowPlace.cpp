/*
 * Remembers an object's usual placement on creation and checks the picture's shape every frame,
 * switching between that placement and the narrow one.
 */
#include "game/kit/layout/NarrowPlace.h"

#include "engine/render/Screen.h"

COMPONENT(NarrowPlace, FIELD(_rect), FIELD(_tall), FIELD(_scale))

void NarrowPlace::OnCreated() {
    const engine::UiTransform& place = engine::UiTransform::Of(*this);
    _usual = {place.AnchorMin(), place.AnchorMax(), place.Pivot(), place.AnchoredPosition(), place.SizeDelta()};
}

void NarrowPlace::Follow() {
    const Vec2 picture = engine::Screen::Size();
    // Compares with 3:2 without dividing: 1400 by 1000 is narrow, as 2800 < 3000, but 1500 by 1000
    // is not.
    bool isNarrow = _tall ? picture.x < picture.y : picture.x * 2 < picture.y * 3;
    // Placement is written only when the answer changes.
    if (std::exchange(_isNarrow, isNarrow) == isNarrow) return;
    engine::UiTransform& place = engine::UiTransform::Of(*this);
    if (_scale != 1) place.SetLocalScale(Vec3(isNarrow ? _scale : 1));
    if (isNarrow) {
        place.ReadPlacement("rect", _rect.View());
        return;
    }
    place.SetAnchors(_usual.anchorMin, _usual.anchorMax);
    place.SetPivot(_usual.pivot);
    place.SetAnchoredPosition(_usual.position);
    place.SetSizeDelta(_usual.sizeDelta);
}
