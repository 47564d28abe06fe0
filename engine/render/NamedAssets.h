// The assets of one kind that were asked for by name. Missing ones are listed too, as none, so that each is looked for
// and logged once. `Assets::UnloadUnused` drops those that nothing else refers to; the end of the application all.
//
//     const AppPart modelsPart("models", &NamedAssets<Model>::Start, &NamedAssets<Model>::Stop, -5);
#pragma once

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/templates/Assets.h"

#include <unordered_map>

namespace engine {

template <class T> class NamedAssets {
public:
    static std::unordered_map<String, Ref<T>>& All() {
        static std::unordered_map<String, Ref<T>> named;
        return named;
    }
    static void Start() { _subscription = Assets::OnUnload.Subscribe(&ForgetUnused); }
    static void Stop() {
        Assets::OnUnload.Unsubscribe(_subscription);
        All().clear();
    }

private:
    static void ForgetUnused() {
        std::erase_if(All(),
                      [](const auto& entry) { return entry.second && entry.second.Block()->strong.load() == 1; });
    }
    static inline int _subscription = 0;
};

} // namespace engine
