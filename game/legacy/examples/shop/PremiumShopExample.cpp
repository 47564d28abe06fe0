#include "game/legacy/examples/shop/PremiumShopExample.h"

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "game/core/ContainerExtensions.h"
#include "game/core/Services.h"
#include "game/core/UpdateProvider.h"
#include "game/legacy/examples/shop/PremiumShopDefinitionsContainer.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/storage/SQLiteStorage.h"
#include "game/services/texts/LocalizationData.h"
#include "game/shop/Purchaser.h"
#include "game/ui/widgets/SpritesDatabase.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/engine/SharedLogicDefault.h"
#include "sharedlogic/modules/PremiumShopModule.h"

namespace TavrinLib::PremiumShop {

COMPONENT(Initializer, FIELD(_scene))
COMPONENT(SuperSimpleInapp, FIELD(_productId))

// A fresh global container with what a purchase needs. Nothing is sent, and the game's own saves stay untouched.
static Container& InstallPurchaseServices(bool keepScreens) {
    ContainerHolder::Set(New<Container>());
    Container& container = ContainerHolder::Get();
    container.IgnoreResolveErrors = true;
    core::RegisterServices(container); // the update provider, and the texts
    RegisterEngineSingleton<Gui>(container, "", keepScreens);
    RegisterEngineSingleton<Purchaser>(container, "", true);
    RegisterEngineSingleton<CommandProcessor>(container, "", true);
    AnswerWith<ICommandRunner, CommandProcessor>(container);
    container.RegisterSingleton<LocalizationData>();
    AnswerWith<ILocalization, LocalizationData>(container);

    auto config = New<Config>();
    config->UseLocalState = true;
    container.RegisterInstance<Config>(config);
    container.RegisterInstance<IStorage>(New<SQLiteStorage::Storage>(":memory:"));
    return container;
}

static void InstallShopPlayer(const Guid& id, const Ref<PremiumShopTestDefinitions>& definitions) {
    static const ModuleType shopModule{"PremiumShopModule", &record::TypeOf<Ref<PremiumShopModule::StateRecord>>,
                                       &ModuleRegistration<PremiumShopModule>::Provide};
    auto logic = New<SharedLogicDefault<PremiumShopTestDefinitions>>(DefaultStateFactory::MakeDefaultState(id),
                                                                     definitions, nullptr, std::vector{&shopModule});
    logic->OnLogMessage.Subscribe([](const String& message) { Log::Info("SL: {}", message); });
    core::UseSharedLogic(ContainerHolder::Get(), logic);
}

// ---- the example with a scene

void TaskInitDependencyInjection::Run() {
    Container& container = InstallPurchaseServices(true);
    RegisterEngineSingleton<SpritesDatabase>(container, "", true);
    RegisterEngineSingleton<PremiumShopDefinitionsContainer>(container, "", true);
    container.RegisterCustom<List<Ref<PremiumShopItemDef>>>([&container] {
        return container.Resolve<PremiumShopDefinitionsContainer>()->SharedLogicDefs->PremiumShopDefs;
    });
    OnComplete(*this);
}

void TaskInitScene::Run() {
    InstallShopPlayer(Guid(), ContainerHolder::Get().Resolve<PremiumShopDefinitionsContainer>()->SharedLogicDefs);
    OnComplete(*this);
}

void Initializer::OnCreated() {
    InitCompleted = false;
    if (engine::Scenes::Active().Name() != "PremiumShopExample") return;
    engine::App::KeepAwake = true;
    engine::Time::TargetRate = 30;
    _taskQueue->OnQueueComplete.Subscribe(this, &Initializer::OnComplete);
    _taskQueue->OnQueueFailed.Subscribe(
        this, [](Task&, const std::exception& error) { Log::Error("Initialization failed: {}", error.what()); });
    _taskQueue->AddTask(New<TaskInitDependencyInjection>());
    _taskQueue->AddTask(New<TaskInitScene>());
    _taskQueue->RunQueue();
}

void Initializer::OnComplete() {
    InitCompleted = true;
    _scene->SetActive(true);
    ContainerHolder::Get().Resolve<UpdateProvider>()->StartRoutine(BuySomething());
}

engine::Routine Initializer::BuySomething() {
    co_await engine::Seconds(5);
    ContainerHolder::Get().Resolve<Purchaser>()->BuyProductID("hard_100");
}

// ---- the shortest way

engine::Routine SuperSimpleInapp::Buy() {
    Ref<Purchaser> purchaser = InstallPurchaseServices(false).Resolve<Purchaser>();
    InstallShopPlayer(Guid::NewGuid(), New<PremiumShopTestDefinitions>());
    while (!purchaser->IsInitialized()) co_await engine::NextFrame();
    purchaser->BuyProductID(_productId);
}

} // namespace TavrinLib::PremiumShop
