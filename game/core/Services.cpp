/*
 * Registers services and the ways to get at design data. The lambdas resolve DefinitionsContainer
 * or the older shell only when they are called, so registering them needs no loaded tables.
 * UseSharedLogic comes later, once there is a state engine.
 */
#include "game/core/Services.h"

#include "game/core/ContainerExtensions.h"
#include "game/core/DefinitionsContainer.h"
#include "game/core/GraphicsController.h"
#include "game/core/PseudoSharedLogic.h"
#include "game/core/RuzivevedoAddressables.h"
#include "game/core/TexturesDatabase.h"
#include "game/core/UpdateProvider.h"

void core::RegisterServices(Container& container) {
    RegisterEngineSingleton<UpdateProvider>(container, "", true);
    AnswerWith<IUpdateProvider, UpdateProvider>(container);
    RegisterEngineSingleton<DefinitionsContainer>(container, "", true);
    RegisterEngineSingleton<TexturesDatabase>(container, "", true);
    RegisterEngineSingleton<RuzivevedoAddressables>(container, "", true);
    container.RegisterSingleton<GraphicsController>();

    // Holds the container by reference, and the lambdas below hold a copy of this one, so the
    // container must outlive them all.
    auto definitions = [&container] { return container.Resolve<DefinitionsContainer>(); };
    container.RegisterCustom<Definitions>([=] { return definitions()->SharedLogicDefs; });
    AnswerWith<IGameDefinitions, Definitions>(container);
    container.RegisterCustom<PseudoDefinitions>([=] { return definitions()->Defs(); });
    container.RegisterCustom<List<Ref<LocalizationDef>>>([=] { return definitions()->_localizationDefContainer; });
    container.RegisterCustom<List<Ref<DailyRewardsDef>>>(
        [=] { return definitions()->SharedLogicDefs->DailyRewardsDefs; });
    container.RegisterCustom<List<Ref<ChestsRewardDef>>>(
        [=] { return definitions()->SharedLogicDefs->ChestsRewardDefs; });

    // The lambda itself keeps the shell, hence `mutable`. The first call makes it from the tables
    // and later calls give the same one, so its modules are shared as well.
    container.RegisterCustom<PseudoSharedLogic>([&container, shell = Ref<PseudoSharedLogic>()]() mutable {
        if (!shell) shell = New<PseudoSharedLogic>(container.Resolve<PseudoDefinitions>());
        return shell;
    });
    // Taken from the shell above rather than made anew, so it is the module that the shell's own
    // context holds.
    container.RegisterCustom<PropertyModule>(
        [&container] { return container.Resolve<PseudoSharedLogic>()->PseudoContext->PropertyModule; });
}

void core::UseSharedLogic(Container& container, const Ref<ISharedLogic>& logic) {
    container.RegisterInstance<ISharedLogic>(logic);
    // A plain pointer into the state engine, which must therefore live for as long as this
    // container resolves through it.
    container.ParentContainer = &logic->Container();
}
