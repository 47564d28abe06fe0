/*
 * Copies a prototype under a container, points the copy at a world target and announces it.
 * Starting the component spawns the copy and destroying the component removes it. A subclass gets
 * the new element in ProcessWidget, with its Target set and before OnWidgetSpawned is raised.
 */
#include "game/legacy/widgets/Widget3dSpawner.h"

#include "game/core/Tag.h"

namespace TavrinLib::UI {

COMPONENT(Widget3dSpawner, FIELD(target), FIELD(prototype), FIELD(IsInteractive), FIELD(UseTagRegistry),
          EVENT(OnWidgetSpawned, "spawned"), EVENT(OnWidgetDestroyed, "destroyed"), HANDLER(ForceDestroy))

void Widget3dSpawner::ForceSpawn() {
    if (_widget) return;
    const char* tag = IsInteractive ? "HudLabelsInteractive" : "HudLabels";
    Ref<engine::Object> container = UseTagRegistry ? TagRegistry::GetObjectByTag(tag) : engine::Tags::First(tag);
    // With the registry a missing container is no error here: the copy is then made without a
    // parent.
    if (!container && !UseTagRegistry) return Log::Error("{} finds no object tagged {}", Owner().Path(), tag);
    ForceSpawn(container ? Ref<engine::Transform>(&container->Place()) : nullptr);
}

void Widget3dSpawner::ForceSpawn(const Ref<engine::Transform>& container) {
    if (_widget) return;
    widgetGameObj = prototype->Owner().Copy({.parent = container ? Ref<engine::Object>(&container->Owner()) : nullptr});
    _widget = widgetGameObj->Find<AlignToWorldObject>();
    _widget->Target = target;
    ProcessWidget();
    OnWidgetSpawned();
}

// OnWidgetDestroyed is raised even if nothing was spawned, so listeners must bear that.
void Widget3dSpawner::ForceDestroy() {
    if (_widget && widgetGameObj) widgetGameObj->Destroy();
    OnWidgetDestroyed();
}

} // namespace TavrinLib::UI
