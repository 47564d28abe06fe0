/*
 * Sets up the services of a client by hand and gives them a player. The constructor registers what
 * the game registers, lets the test change the settings, and then puts the test's own message
 * boxes, tables and request queue on top. LogIn finds the profile and UseHost builds the shared
 * logic on it. ContainerHolder is process-wide, so one client at a time holds it, and the
 * destructor gives back the container that stood there before.
 */
#include "tests/game/services/TestClient.h"

#include "base/MessagePack.h"
#include "engine/core/App.h"
#include "engine/core/Scenes.h"
#include "game/core/ContainerExtensions.h"
#include "game/services/Services.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/DefaultStateFactory.h"

#include <fstream>

Ref<Definitions> TestClient::Tables() {
    // Read once a process and shared by its clients, so a change to it would reach later tests.
    static Ref<Definitions> tables = [] {
        Map<String, String> pages;
        for (std::string_view page : Definitions::PageNames()) {
            std::ifstream file(engine::App::AssetFolder() / "tables" / fmt::format("{}.json", page));
            pages.Set(String(page), String(std::string(std::istreambuf_iterator<char>(file), {})));
        }
        auto read = New<Definitions>();
        read->ReadPages(pages);
        return read;
    }();
    return tables;
}

TestClient::TestClient(const std::function<void(VelkarisConfig&)>& configure) {
    Services->IgnoreResolveErrors = true;
    ContainerHolder::Set(Services);
    services::RegisterServices(*Services);
    // Has to come before BuildUp, which takes the settings.
    if (configure) configure(*Settings);
    Services->BuildUp(*Settings);
    Services->RegisterInstance<VelkarisConfig>(Settings);
    Services->RegisterInstance<IMessageBoxes>(Boxes);
    Services->RegisterInstance<IGameDefinitions>(Tables());
    RegisterEngineSingleton<UpdateProvider>(*Services, "", true);
    Services->RegisterSingleton<RequestQueue>(); // one a client, not one a process
    Queue = Services->Resolve<RequestQueue>();
    Processor = Services->Resolve<CommandProcessor>();
}

TestClient::~TestClient() {
    // The objects go first, while ContainerHolder still has this client's services for them.
    for (const Ref<engine::Object>& root : engine::Scenes::Roots()) root->DestroyNow();
    ContainerHolder::Set(_before);
}

void TestClient::UseHost(const Ref<UserProfile>& profile) {
    Host = New<SharedLogicCore>(profile, Tables());
    Services->RegisterInstance<ISharedLogic>(Host);
    SharedLogicCommand::MigrationModule::OnUserLogin();
}

bool TestClient::LogIn(const std::function<void()>& oneFrame) {
    if (Settings->UseLocalState) {
        auto storage = Services->Resolve<IStorage>();
        UseHost(storage->IsStorageEmpty() ? DefaultStateFactory::MakeDefaultState(Guid::NewGuid())
                                          : Serializer::Deserialize<Ref<UserProfile>>(storage->UserProfile()));
        return true;
    }
    auto header = New<S::Request>();
    header->InitRequest = New<S::InitRequest>();
    Queue->SendRequest("InitRequest", header, [this](const Ref<S::Response>&, const Ref<DataCollection>& data) {
        UseHost(MessagePack::Read<Ref<UserProfile>>(data->Data));
    });
    // Frames bring the answer, whose callback sets Host; after 5000 without one it gives up.
    for (int frame = 0; frame < 5000 && !Host; frame++) oneFrame();
    return !!Host;
}
