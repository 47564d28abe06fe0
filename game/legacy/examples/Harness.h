// What the features' examples share. Each starts its feature without the game, `keldrath --dev --scene NAME`, in two
// steps: a fresh global container, then a state engine over a small set of tables. Their player lives in memory, so the
// game's own saves stay untouched.
#pragma once

#include "game/core/ContainerExtensions.h"
#include "game/core/Task.h"
#include "game/legacy/examples/TestDefinitions.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/SharedLogicDefault.h"

namespace Harness {

// Runs the two steps. A failure is logged, and `onComplete` is then never called.
void Start(Ref<Task> services, Ref<Task> scene, std::function<void()> onComplete = {});

// A fresh global container with texts, pictures, screens and the command processor, which sends nothing.
Container& InstallServices();

// The same, with the tables of an example's definitions container.
template <class Tables> Container& InstallServices() {
    Container& container = InstallServices();
    RegisterEngineSingleton<Tables>(container, "", true);
    container.Resolve<Tables>()->SharedLogicDefs->RegisterOwn(container);
    return container;
}

void UseSharedLogic(const Ref<SharedLogicHost>& logic); // from now on the container hands out its modules

// A state engine over the set of an example's definitions container.
template <class Tables> void InstallPlayer(Ref<UserProfile> profile = DefaultStateFactory::MakeDefaultState(Guid()),
                                           const std::vector<const ModuleType*>& modules = AllModuleTypes()) {
    auto set = ContainerHolder::Get().Resolve<Tables>()->SharedLogicDefs;
    using Set = std::remove_reference_t<decltype(*set)>;
    UseSharedLogic(New<SharedLogicDefault<Set>>(std::move(profile), set, nullptr, modules));
}

// The start-up of an example whose scene carries it. Only the first of its class lives, and it survives scene loads.
class Driver : public engine::Behaviour {
public:
    Event<> OnInitComplete;
    bool InitCompleted = false;

protected:
    template <class Self> void Run(Ref<Self>& instance, Ref<Task> services, Ref<Task> scene) {
        if (instance) return Owner().Destroy();
        instance = static_cast<Self*>(this);
        Run(std::move(services), std::move(scene));
    }

private:
    void Run(Ref<Task> services, Ref<Task> scene);
};

} // namespace Harness
