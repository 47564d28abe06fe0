/*
 * Keeps the latest text, so that ProcessWidget can write it again once the element with the label
 * exists.
 */
#include "game/legacy/widgets/Text3dSpawner.h"

namespace TavrinLib::UI {

COMPONENT(Text3dSpawner, BASE(Widget3dSpawner), FIELD(textToSet), HANDLER(SetText))

void Text3dSpawner::SetText(const String& text) {
    textToSet = text;
    if (Ref<engine::Text> label = widgetGameObj ? widgetGameObj->Find<engine::Text>() : nullptr) label->SetText(text);
}

} // namespace TavrinLib::UI
