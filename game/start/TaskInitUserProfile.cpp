#include "game/start/TaskInitUserProfile.h"

#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "game/core/Services.h"
#include "game/core/UpdateProvider.h"
#include "game/devtools/DebugProbes.h"
#include "game/services/IMessageBoxes.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/gameserver/SessionContext.h"
#include "game/services/log/ServerLog.h"
#include "game/services/storage/IStorage.h"
#include "game/services/texts/ILocalization.h"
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
            self->TakeFromServer(data->Data);
        } catch (const std::exception& error) {
            self->OnFailed(*self, error);
        }
    };
    ContainerHolder::Get().Resolve<RequestQueue>()->SendRequest("InitRequest", header, onAnswer);
}

// The device's copy of this player, when it is further on than the server's and can be read.
static Ref<ISharedLogic> NewerCopy(IStorage& storage, ISharedLogic& known) {
    if (storage.IsStorageEmpty()) return nullptr;
    try {
        Ref<ISharedLogic> copy = known.Fork(storage.UserProfile());
        bool isNewer =
            copy->PlayerId() == known.PlayerId() && copy->CommandSerialNumber() > known.CommandSerialNumber();
        return isNewer ? copy : nullptr;
    } catch (const Error& error) {
        Log::Warning("The stored profile cannot be read: {}", error.what());
        return nullptr;
    }
}

// What the server will know once it has the commands that the last run could not send; none when they don't fit.
static Ref<ISharedLogic> WithUnsentCommands(IStorage& storage, ISharedLogic& known) {
    try {
        Ref<ISharedLogic> later = known.Fork(known.SerializedState());
        later->ApplyCommands(CommandProcessor::CommandsAfter(storage, known.CommandSerialNumber()));
        return later;
    } catch (const std::exception&) {
        return nullptr;
    }
}

static void KeepAsideAndTell(const Bytes& profile) {
    Container& container = ContainerHolder::Get();
    String file = Format("profile-{}.bin", DateTime::UtcNow().UnixSeconds());
    engine::Files::Write(file.View(), profile.Span());
    auto texts = container.Resolve<ILocalization>();
    container.Resolve<IMessageBoxes>()->Show(
        {.Caption = texts->Get("SystemServerKnowsLessCaption"),
         .Description = FillText(texts->Get("SystemServerKnowsLess").View(), {file}),
         .ButtonALabel = texts->Get("OK"),
         .ButtonAAction = [] {}});
}

// The server may know less than this device: its files were lost, or an update changed what the unsent commands do.
void TaskInitUserProfile::TakeFromServer(const Bytes& state) {
    Container& container = ContainerHolder::Get();
    auto profile = Serializer::Deserialize<Ref<UserProfile>>(state);
    if (!profile) throw FormatError("the player's profile is empty");
    auto storage = container.Resolve<IStorage>();
    auto known = New<SharedLogicCore>(Clone(profile), container.Resolve<Definitions>());
    if (Ref<ISharedLogic> copy = NewerCopy(*storage, *known)) {
        Ref<ISharedLogic> later = WithUnsentCommands(*storage, *known);
        bool catchesUp = later && later->CommandSerialNumber() == copy->CommandSerialNumber();
        if (RestoreOnServer && (!catchesUp || later->GetStateControlHash() != copy->GetStateControlHash())) {
            Log::Warning("The server knows less than this device, and takes its copy of the player");
            RestoreOnServer(storage->UserProfile());
            return AskServer();
        }
        if (!catchesUp) KeepAsideAndTell(storage->UserProfile());
    }
    UseProfile(profile);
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
