// A component's field by its name in templates, for a part that no shipped template sets.
//
//     TemplateField<Ref<engine::Object>>(*checker, "laser") = engine::Object::Create("Laser");
#pragma once

#include "engine/core/Behaviour.h"

template <class T, class C> T& TemplateField(C& component, std::string_view name) {
    return *static_cast<T*>(engine::Class::Of<C>().FieldNamed(name)->In(static_cast<engine::Component*>(&component)));
}
