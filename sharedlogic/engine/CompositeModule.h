// A module that consists of named sub-modules of one kind and keeps their states inside its own. Each sub-module lives
// in a container of its own, where a subclass may register services that only this one sees; all else, such as the host
// and the design tables, it finds through the parent.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/ProfileRecords.h"

#include <map>

template <std::derived_from<ISharedLogicModule> TModule>
class CompositeModule : public SharedLogicModule<CompositeModuleState>, public IDependent {
public:
    // By name, letter case ignored first; every pass over the sub-modules runs in this order.
    struct ByName {
        bool operator()(const String& a, const String& b) const {
            auto order = a.ToLower() <=> b.ToLower();
            return order == 0 ? a < b : order < 0;
        }
    };
    std::map<String, Ref<TModule>, ByName> Modules;

    void OnInjected() final {
        _container = Container::BuildingNow();
        for (const String& name : GetModuleNames()) {
            Ref<Container> container = GetDependencyInjectionContainer(name);
            Ref<TModule> module;
            {
                Container::Building building(*container);
                module = New<TModule>();
            }
            container->BuildUp(*module);
            Modules.insert_or_assign(name, module);
            _containers.push_back(std::move(container));
        }
    }

    void MakeDefaultState() override {
        SharedLogicModule::MakeDefaultState();
        for (auto& [name, module] : Modules) module->MakeDefaultState();
    }

    void SetSerializedState(const Bytes& state) override {
        SharedLogicModule::SetSerializedState(state);
        for (auto& [name, module] : Modules) {
            if (const Bytes* stored = State->ModulesDict.Find(name))
                module->SetSerializedState(*stored);
            else
                module->MakeDefaultState();
        }
    }

    Bytes SerializedState() override {
        for (auto& [name, module] : Modules) State->ModulesDict.Set(name, module->SerializedState());
        return SharedLogicModule::SerializedState();
    }

protected:
    virtual List<String> GetModuleNames() { return {}; }
    virtual Ref<Container> GetDependencyInjectionContainer(const String& moduleName) {
        auto container = New<Container>();
        container->ParentContainer = _container.Lock();
        CustomizeDependencyInjectionContainer(moduleName, *container);
        return container;
    }
    virtual void CustomizeDependencyInjectionContainer(const String& moduleName, Container& container) {}

private:
    WeakRef<Container> _container;
    std::vector<Ref<Container>> _containers; // the sub-modules' services ask them
};
