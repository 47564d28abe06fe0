/*
 * Draws one mission step in three layers: shape by its position in the row, colour by its status
 * and scale by selection. SetData comes first, since it sets the position that the scale depends
 * on and passes id and callback to the base.
 */
#include "game/ui/campaign/UiMapStepItem.h"

#include "engine/ui/layout/UiTransform.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(UiMapStepItem, BASE(UiMapItem), FIELD(_number), FIELD(_marker), FIELD(_firstSprite), FIELD(_defaultSprite),
          FIELD(_lastSprite), FIELD(_firstWidth), FIELD(_defaultWidth), FIELD(_lastWidth), FIELD(_activeColor),
          FIELD(_doneColor), FIELD(_inactiveColor), FIELD(_defaultTextColor), FIELD(_inactiveTextColor))

void UiMapStepItem::SetData(const String& id, int number, MissionsViewPosition position, Callback onSelected) {
    using enum MissionsViewPosition;
    _number->SetText(number == 0 ? _localization->Get("StepTutorial") : Format("{}", number));
    _pos = position;
    _bg->SetSprite(_pos == FIRST ? _firstSprite : _pos == LAST ? _lastSprite : _defaultSprite);
    engine::UiTransform::Of(*this).SetWidth(_pos == FIRST ? _firstWidth : _pos == LAST ? _lastWidth : _defaultWidth);
    // Last, because deselecting may call ShowSelected, which reads _pos.
    Reuse(id, std::move(onSelected));
}

void UiMapStepItem::SetColor(MissionsViewStatus status) {
    using enum MissionsViewStatus;
    _bg->SetColour(status == NEXT ? _inactiveColor : status == ACTIVE ? _activeColor : _doneColor);
    _number->SetColour(status == NEXT ? _inactiveTextColor : _defaultTextColor);
}

void UiMapStepItem::SetMarkerActive(bool active) { _marker->Owner().SetActive(active); }

void UiMapStepItem::ShowSelected(bool selected, bool animated) {
    // The wide first arrow gets the smaller factor, so that the growth stays similar: with the
    // default widths 400 grows by 60 and 185 by 55.5.
    float widened = _pos == MissionsViewPosition::FIRST ? 1.15f : 1.3f;
    Scale(*_number, Vec3(selected ? 1.4f : 1.f), animated);
    Scale(*_bg, {selected ? widened : 1.f, 1, 1}, animated);
}
