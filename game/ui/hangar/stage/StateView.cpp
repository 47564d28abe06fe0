#include "game/ui/hangar/stage/StateView.h"

COMPONENT(StateView, FIELD(gameObjects), FIELD(components))

void StateView::SetFlag(bool on) {
    for (const Ref<engine::Object>& object : gameObjects) {
        if (!object) continue;
        object->SetActive(on);
        Log::Info("{}: {}", on, object->Name());
    }
    for (const Ref<engine::Component>& component : components)
        if (auto* switchable = dynamic_cast<engine::Switchable*>(component.TryGet())) switchable->SetEnabled(on);
}
