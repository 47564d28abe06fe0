#include "game/start/TaskInitUserProfile.h"

#include "engine/platform/Device.h"
#include "game/core/Services.h"
#include "game/core/UpdateProvider.h"
#include "game/devtools/DebugProbes.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/gameserver/SessionContext.h"
#include "game/services/log/ServerLog.h"
#include "game/services/storage/IStorage.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/SharedLogicCore.h"

namespace Hasquell {

void TaskInitUserProfile::Run() {
    Log::Info("MY DEVICE ID: {}", engine::Device::Id);
    Container& container = ContainerHolder::Get();
    container.Resolve<RequestQueue>(); // opens the local store
    container.Resolve<Keldrath::DebugDrawPlayerProfile>();
    if (container.Resolve<Config>()->UseLocalState) {
        auto storage = container.Resolve<IStorage>();
        UseProfile(storage->IsStorageEmpty() ? DefaultStateFactory::MakeDefaultState(Guid::NewGuid())
                                             : Serializer::Deserialize<Ref<UserProfile>>(storage->UserProfile()));
    } else {
        AskServer();
    }
    ServerLog::LogDebug("SaveSystem", "init");
}

void TaskInitUserProfile::AskServer() {
    auto header = New<S::Request>();
    header->InitRequest = New<S::InitRequest>();
    auto onAnswer = [self = Ref<TaskInitUserProfile>(this)](const Ref<S::Response>& response,
                                                            const Ref<DataCollection>& data) {
        try {
            Keldrath::SessionContext::Token = response->Token;
            self->UseProfile(Serializer::Deserialize<Ref<UserProfile>>(data->Data));
        } catch (const std::exception& error) {
            self->OnFailed(*self, error);
        }
    };
    ContainerHolder::Get().Resolve<RequestQueue>()->SendRequest("InitRequest", header, onAnswer);
}

void TaskInitUserProfile::UseProfile(const Ref<UserProfile>& profile) {
    constexpr float TimeToSettle = 0.1f; // seconds
    Container& container = ContainerHolder::Get();
    if (!profile) throw FormatError("the player's profile is empty");
    auto logic = New<SharedLogicCore>(profile, container.Resolve<Definitions>());
    logic->OnLogMessage.Subscribe([](const String& message) { Log::Info("SL: {}", message); });
    container.RegisterInstance<SharedLogicCore>(logic);
    core::UseSharedLogic(container, logic);
    SharedLogicCommand::MigrationModule::OnUserLogin();
    Log::Info("PlayerID: {}", logic->PlayerId());
    container.Resolve<UpdateProvider>()->CallLater(
        TimeToSettle, [self = Ref<TaskInitUserProfile>(this)] { self->OnComplete(*self); });
}

} // namespace Hasquell
