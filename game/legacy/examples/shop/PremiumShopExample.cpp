/*
 * Sets up just enough services and shared logic to buy something, in two ways that share the two
 * helpers at the top. The Initializer runs two tasks, then switches its scene on and starts a
 * timed purchase. SuperSimpleInapp does the same work in one routine, without a shop or any items,
 * and waits for the purchaser itself.
 */
#include "game/legacy/examples/shop/PremiumShopExample.h"

#include "game/core/UpdateProvider.h"
#include "game/kit/framework/Gui.h"
#include "game/legacy/examples/shop/PremiumShopDefinitionsContainer.h"
#include "game/shop/Purchaser.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/PremiumShopModule.h"

namespace TavrinLib::PremiumShop {

COMPONENT(Initializer, FIELD(_scene))
COMPONENT(SuperSimpleInapp, FIELD(_productId))

static Container& InstallPurchaseServices(bool keepScreens) {
    Container& container = Harness::InstallServices();
    RegisterEngineSingleton<Gui>(container, "", keepScreens);
    RegisterEngineSingleton<Purchaser>(container, "", true);
    return container;
}

static void InstallShopPlayer(const Guid& id, const Ref<PremiumShopTestDefinitions>& definitions) {
    // Static because the shared logic is given its address, which must stay valid after this
    // function returns.
    static const ModuleType shopModule{"PremiumShopModule", &record::TypeOf<Ref<PremiumShopModule::StateRecord>>,
                                       &ModuleRegistration<PremiumShopModule>::Provide};
    Harness::UseSharedLogic(New<SharedLogicDefault<PremiumShopTestDefinitions>>(
        DefaultStateFactory::MakeDefaultState(id), definitions, nullptr, std::vector{&shopModule}));
}

// ---- the example with a scene

struct TaskInitDependencyInjection : Task {
    void Run() override {
        Container& container = InstallPurchaseServices(true);
        RegisterEngineSingleton<PremiumShopDefinitionsContainer>(container, "", true);
        // The list is looked up when somebody asks for it, not here, so the definitions container
        // need not be filled yet.
        container.RegisterCustom<List<Ref<PremiumShopItemDef>>>([&container] {
            return container.Resolve<PremiumShopDefinitionsContainer>()->SharedLogicDefs->PremiumShopDefs;
        });
        OnComplete(*this);
    }
};

struct TaskInitScene : Task {
    void Run() override {
        InstallShopPlayer(Guid(), ContainerHolder::Get().Resolve<PremiumShopDefinitionsContainer>()->SharedLogicDefs);
        OnComplete(*this);
    }
};

void Initializer::OnCreated() {
    if (engine::Scenes::Active().Name() != "PremiumShopExample") return;
    // Subscribed before Run, so that the end of the tasks is not missed even if they finish within
    // that call.
    OnInitComplete.Subscribe(this, &Initializer::OnComplete);
    Run(Instance, New<TaskInitDependencyInjection>(), New<TaskInitScene>());
}

void Initializer::OnComplete() {
    _scene->SetActive(true);
    // The routine runs on the UpdateProvider and is static, so it needs nothing of this object.
    ContainerHolder::Get().Resolve<UpdateProvider>()->StartRoutine(BuySomething());
}

engine::Routine Initializer::BuySomething() {
    co_await engine::Seconds(5);
    ContainerHolder::Get().Resolve<Purchaser>()->BuyProductID("hard_100");
}

// ---- the shortest way

engine::Routine SuperSimpleInapp::Buy() {
    Ref<Purchaser> purchaser = InstallPurchaseServices(false).Resolve<Purchaser>();
    // A new id for each run, and definitions without items: the product to buy comes from
    // _productId alone.
    InstallShopPlayer(Guid::NewGuid(), New<PremiumShopTestDefinitions>());
    while (!purchaser->IsInitialized()) co_await engine::NextFrame();
    purchaser->BuyProductID(_productId);
}

} // namespace TavrinLib::PremiumShop
