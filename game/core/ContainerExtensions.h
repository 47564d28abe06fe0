// Registers things of the engine as services: components, of which the game has one each, and data assets.
#pragma once

#include "base/Container.h"
#include "engine/core/Scenes.h"
#include "engine/templates/Assets.h"

namespace singletons {

// Makes an object named after the class from the template "Singleton/" + its name, or a new one. `keep` gets the
// component before its first callback, so that two singletons may need each other.
void Make(const engine::Class& type, const std::function<void(engine::Component&)>& keep);
void Keep(engine::Component& component, bool persistent); // names its object and lets it survive scene loads
void ReportSeveral(const engine::Class& type);

template <class T> class Provider : public Container::Provider<T> {
public:
    Provider(Container& container, bool persistent) : _container(container), _persistent(persistent) {}

    Ref<T> Get() override {
        if (_component) return _component;
        const engine::Class& type = engine::Class::Of<T>();
        std::vector<Ref<T>> found = engine::Scenes::All<T>(engine::AlsoInactive);
        if (found.size() > 1) ReportSeveral(type);
        if (!found.empty())
            Take(*found.front());
        else
            Make(type, [this](engine::Component& made) { Take(dynamic_cast<T&>(made)); });
        if (_component) _container.BuildUp(*_component);
        return _component;
    }

private:
    void Take(T& component) {
        _component = &component;
        Keep(component, _persistent);
    }

    Container& _container;
    Ref<T> _component; // empty again once it was destroyed: then the search starts anew
    bool _persistent;
};

} // namespace singletons

// The component of that class in the loaded scenes, else a copy of the template "Singleton/" + class name, else a new
// object with it. A persistent one survives scene loads.
template <class T>
void RegisterEngineSingleton(Container& container, const String& name = "", bool persistent = false) {
    container.Register<T>(std::make_shared<singletons::Provider<T>>(container, persistent), name);
}

// The data asset that is named like the class, or one with its defaults where none is shipped.
template <class T> void RegisterEngineScriptableObject(Container& container, const String& name = "") {
    container.RegisterCustom<T>(
        [&container, asset = Ref<T>()]() mutable {
            if (asset) return asset;
            asset = engine::Assets::Data<T>(String(engine::Class::Of<T>().Name()));
            if (!asset) asset = New<T>();
            container.BuildUp(*asset);
            return asset;
        },
        name);
}

// Answers one type with the service that is registered under another, at each request.
template <class Asked, class Given> void AnswerWith(Container& container) {
    container.RegisterCustom<Asked>([&container] { return Handle<Asked>(container.Resolve<Given>()); });
}
