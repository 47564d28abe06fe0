// Objects by tag, in the order in which they were registered, which happens at creation. Inactive objects stay until
// destroyed; templates are never found.
#pragma once

#include "engine/core/Object.h"

namespace engine {

class Tags {
public:
    static Ref<Object> First(std::string_view tag); // or none
    static std::vector<Ref<Object>> All(std::string_view tag);
    static bool IsKnown(std::string_view tag); // some object has or had it
    static void Add(Object& object, const String& tag);
    static void Remove(Object& object, std::string_view tag);

private:
    friend class App;
    friend class Copier;
    friend class Life;
    friend class Scenes;
    static void EnterTree(Object& root); // under all of their tags
    static void Leave(Object& object);
    static void Reset();
};

} // namespace engine
