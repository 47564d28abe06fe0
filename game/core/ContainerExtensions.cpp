/*
 * Creates the component behind a singleton service, from its template or on a new object, and
 * prepares it for the provider. `Make` passes the component to the provider's `keep`, which stores
 * it and calls `Keep` for the name and the life span.
 */
#include "game/core/ContainerExtensions.h"

#include "engine/templates/Templates.h"

using engine::Object;

void singletons::Make(const engine::Class& type, const std::function<void(engine::Component&)>& keep) {
    // Only the exact class counts, not one derived from it. Inactive children are searched as
    // well.
    auto find = [&type](Object& object) -> engine::Component* {
        for (const Ref<engine::Component>& component :
             object.All<engine::Component>(engine::Down, engine::AlsoInactive))
            if (&component->Described() == &type) return component.Get();
        return nullptr;
    };
    String templateName = Format("Singleton/{}", type.Name());
    if (engine::Templates::Exists(templateName)) {
        // When the template cannot be loaded, control falls through to the new object below.
        if (Ref<Object> stored = engine::Templates::Load(templateName)) {
            // Checked on the stored object, because the `before` step dereferences what `find`
            // returns for the copy.
            if (!find(*stored)) throw Error(fmt::format("the template {} has no {}", templateName, type.Name()));
            stored->Copy({.before = [&](Object& copy) { keep(*find(copy)); }});
            return;
        }
    }
    Ref<Object> object = Object::Create(type.FullName());
    object->SetActive(false); // nothing runs before the component is kept
    keep(*object->AddComponent(type));
    object->SetActive(true);
}

void singletons::Keep(engine::Component& component, bool persistent) {
    Object& object = component.Owner();
    object.SetName(component.Described().FullName());
    if (persistent) object.KeepAcrossScenes();
}

// Only logs; the provider then goes on with the first component it found.
void singletons::ReportSeveral(const engine::Class& type) {
    Log::Error("[Singleton] Something went really wrong  - there should never be more than 1 singleton with type {} "
               "Reopenning "
               "the scene might fix it.",
               type.Name());
}
