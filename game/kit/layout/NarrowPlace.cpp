#include "game/kit/layout/NarrowPlace.h"

#include "engine/render/Screen.h"

COMPONENT(NarrowPlace, FIELD(_rect))

void NarrowPlace::OnCreated() {
    const engine::UiTransform& place = engine::UiTransform::Of(*this);
    _usual = {place.AnchorMin(), place.AnchorMax(), place.Pivot(), place.AnchoredPosition(), place.SizeDelta()};
}

void NarrowPlace::Follow() {
    bool isNarrow = engine::Screen::Size().x * 2 < engine::Screen::Size().y * 3;
    if (std::exchange(_isNarrow, isNarrow) == isNarrow) return;
    engine::UiTransform& place = engine::UiTransform::Of(*this);
    if (isNarrow) {
        place.ReadPlacement("rect", _rect.View());
        return;
    }
    place.SetAnchors(_usual.anchorMin, _usual.anchorMax);
    place.SetPivot(_usual.pivot);
    place.SetAnchoredPosition(_usual.position);
    place.SetSizeDelta(_usual.sizeDelta);
}
