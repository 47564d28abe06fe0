// The two ways in which the catalogues of the earlier game offer their `instance`. Their entries stand in templates.
#pragma once

#include "engine/core/Behaviour.h"

// The first one stays for good; a later one destroys its own object.
template <class T> class SingleCatalogue : public engine::Behaviour {
public:
    static inline Ref<T> instance;

protected:
    void OnCreated() override {
        if (instance) return Owner().Destroy();
        instance = static_cast<T*>(this);
        Owner().KeepAcrossScenes();
    }
};

// The one made last counts, and ends with its scene.
template <class T> class LatestCatalogue : public engine::Behaviour {
public:
    static inline Ref<T> instance;

protected:
    void OnCreated() override { instance = static_cast<T*>(this); }
};

// The first entry with that `Name`, or none.
template <class Entry> Ref<Entry> FindNamedEntry(const List<Ref<Entry>>& entries, const String& name) {
    for (const Ref<Entry>& entry : entries)
        if (entry->Name == name) return entry;
    return nullptr;
}
