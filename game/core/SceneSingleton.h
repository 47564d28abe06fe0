// Base of components that are reached through `T::Instance()`: the one in the loaded scenes, else a new object. The
// object survives scene loads unless the class says otherwise.
//
//     class Socials : public SceneSingleton<Socials> { … };
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/core/Scenes.h"

template <class T> class SceneSingleton : public engine::Behaviour {
public:
    static Ref<T> Instance() {
        if (_instance) return _instance;
        std::vector<Ref<T>> found = engine::Scenes::All<T>(engine::AlsoInactive);
        std::string_view name = engine::Class::Of<T>().Name();
        if (found.size() > 1) Log::Error("Scene contains more than one instace of {}", name);
        _instance = found.empty() ? engine::Object::Create(String(name))->template Add<T>() : found.front();
        if (static_cast<SceneSingleton&>(*_instance).IsDontDestroyOnLoad() && !_instance->Owner().Parent())
            _instance->Owner().KeepAcrossScenes();
        return _instance;
    }
    static void InitInstance() { Instance(); }

protected:
    virtual bool IsDontDestroyOnLoad() const { return true; }

private:
    static inline Ref<T> _instance; // empty once destroyed
};
