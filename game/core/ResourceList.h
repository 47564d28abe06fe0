// Finds the templates of one kind by their names: those of `ShipSubsystemBase` and of `Projectile`. The list of a kind
// is assets/config/ResourceLists/KINDResourceList.xml and holds the paths of its templates.
#pragma once

#include "engine/core/Object.h"

class ResourceListBase {
public:
    explicit ResourceListBase(std::string_view kind);

protected:
    Ref<engine::Object> Find(const String& name) const; // none, with a log line, for an unknown one

private:
    Map<String, String> _paths; // by name
};

template <class T> class ResourceList : ResourceListBase {
public:
    static const ResourceList& Instance() {
        static const ResourceList list;
        return list;
    }
    Ref<T> GetAssetByName(const String& name) const {
        Ref<engine::Object> stored = Find(name);
        return stored ? stored->Find<T>() : Ref<T>();
    }

private:
    ResourceList() : ResourceListBase(detail::TypeName<T>()) {}
};
