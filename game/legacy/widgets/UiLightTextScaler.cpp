/*
 * Once at start, gives the target the preferred width of the text found from the parent and keeps
 * its height; later text changes don't resize it.
 */
#include "game/legacy/widgets/UiLightTextScaler.h"

#include "engine/ui/widgets/Text.h"

COMPONENT(UiLightTextScaler, FIELD(_targetTransform), FIELD(_parent))

void UiLightTextScaler::OnStarted() {
    if (!_targetTransform) return;
    if (!_parent) _parent = _targetTransform->ParentRect();
    if (Ref<engine::Text> text = _parent ? _parent->Find<engine::Text>() : nullptr)
        _targetTransform->SetSizeDelta({text->PreferredWidth(), _targetTransform->Height()});
}
