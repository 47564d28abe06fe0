#include "game/start/TaskInitUserProfile.h"

#include "base/KeepAside.h"
#include "engine/core/App.h"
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
#include "game/services/storage/StorageInitializer.h"
#include "game/services/texts/ILocalization.h"
#include "game/shop/ClaimLedger.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/SharedLogicCore.h"
#include "sharedlogic/engine/SharedLogicException.h"
#include "sharedlogic/modules/SubmarineMessageInboxModule.h"

#include <fstream>

namespace Hasquell {

// The player is told, and can go on from the file with `--restore`.
static void Tell(const char* key, const String& file, const char* captionKey = "SystemServerKnowsLessCaption") {
    Container& container = ContainerHolder::Get();
    auto texts = container.Resolve<ILocalization>();
    container.Resolve<IMessageBoxes>()->Show({.Caption = texts->Get(captionKey),
                                              .Description = FillText(texts->Get(key).View(), {file}),
                                              .ButtonALabel = texts->Get("OK"),
                                              .ButtonAAction = [] {}});
}

static String KeepAside(const Bytes& profile) {
    String file = DatedPath(engine::App::UserFolder(), "profile", ".bin").filename().string();
    engine::Files::Write(file.View(), profile.Span());
    Log::Warning("A copy of the player is kept as {}", file);
    return file;
}

// Who has played without servers so far is known by the profile alone, and goes on as the same player.
static void RememberPlayer(RequestQueue& queue, const IStorage& storage) {
    if (!queue.PlayerId().IsEmpty() || storage.IsStorageEmpty()) return;
    try {
        queue.SetPlayerId(Guid(Serializer::Deserialize<Ref<UserProfile>>(storage.UserProfile())->UserId));
    } catch (const std::exception& error) {
        Log::Warning("The stored profile names no player: {}", error.what());
    }
}

// Nothing is lost when the named file is not there, so the game starts as it would without.
static void CheckRestored() {
    String file = TaskInitUserProfile::Restore;
    if (file.IsNull() || std::ifstream(file.Std())) return;
    Log::Warning("There is no {}", file);
    Tell("SystemRestoreMissing", std::filesystem::path(file.Std()).filename().string(), "attention");
    TaskInitUserProfile::Restore = nullptr;
}

void TaskInitUserProfile::Run() {
    Log::Info("MY DEVICE ID: {}", engine::Device::Id);
    Container& container = ContainerHolder::Get();
    StorageInitializer::TryInitStorage(); // here, so that its error reaches the player
    auto queue = container.Resolve<RequestQueue>();
    container.Resolve<Keldrath::DebugDrawPlayerProfile>();
    CheckRestored();
    if (container.Resolve<Config>()->UseLocalState) {
        UseProfile(StoredProfile());
    } else {
        RememberPlayer(*queue, *container.Resolve<IStorage>());
        AskServer();
    }
    ServerLog::LogDebug("SaveSystem", "init");
}

// They are part of the profile that was saved with them, and fit no other.
static void DropUnsentCommands(IStorage& storage) {
    storage.RemoveCommandsRange(storage.FirstCommandSerial(), storage.LastCommandSerial());
}

// What `--restore` names, as a profile of the present player.
static Bytes ReadRestored(const Guid& player) {
    const String& file = TaskInitUserProfile::Restore;
    std::ifstream stream(file.Std(), std::ios::binary);
    auto profile =
        Serializer::Deserialize<Ref<UserProfile>>(Bytes(std::string(std::istreambuf_iterator<char>(stream), {})));
    if (!profile) throw FormatError("there is no profile in " + file.Std());
    if (!player.IsEmpty()) profile->UserId = player.ToByteArray();
    return Serializer::Serialize(profile);
}

// Only once the server has the restored profile, so that a start that was cut off can be repeated. After that the same
// line must not go back once more. Purchases that the store still holds are claimed anew, since the profile may not have
// them.
static void FinishRestoring(IStorage& storage, const Bytes& restored) {
    storage.BeginTransaction();
    DropUnsentCommands(storage);
    storage.SetUserProfile(restored);
    if (!storage.Commit()) throw Error("the restored profile cannot be stored");
    ClaimLedger::ForgetAll();
    std::filesystem::path file = std::exchange(TaskInitUserProfile::Restore, nullptr).Std();
    std::filesystem::path taken = DatedPath(file.parent_path(), "restored", ".bin");
    std::error_code error;
    std::filesystem::rename(file, taken, error);
    Log::Warning("The game goes on from {}, which is {} now", file.string(), error ? "unchanged" : taken.string());
}

// Without a server. One that cannot be read is kept aside, and a new player begins.
Ref<UserProfile> TaskInitUserProfile::StoredProfile() {
    Container& container = ContainerHolder::Get();
    auto storage = container.Resolve<IStorage>();
    Bytes stored = storage->UserProfile();
    auto read = [&](const Bytes& bytes) {
        New<SharedLogicCore>(Serializer::Deserialize<Ref<UserProfile>>(bytes), container.Resolve<Definitions>());
        return Serializer::Deserialize<Ref<UserProfile>>(bytes);
    };
    if (!Restore.IsNull()) {
        Bytes restored = ReadRestored(Guid());
        auto profile = read(restored);
        if (!stored.IsNull()) KeepAside(stored);
        FinishRestoring(*storage, restored);
        return profile;
    }
    try {
        if (!stored.IsNull()) return read(stored);
    } catch (const NewerProfileError&) {
        throw;
    } catch (const std::exception& error) {
        Log::Warning("The stored profile cannot be read: {}", error.what());
        Tell("SystemProfileUnreadable", KeepAside(stored));
    }
    return DefaultStateFactory::MakeDefaultState(Guid::NewGuid());
}

// Own servers take the given state in place of theirs.
void TaskInitUserProfile::AskServer(const Bytes& state) {
    _hasSentState = !state.IsNull();
    auto header = New<S::Request>();
    header->InitRequest = New<S::InitRequest>({.State = state});
    auto onAnswer = [self = Ref<TaskInitUserProfile>(this)](const Ref<S::Response>& response,
                                                            const Ref<DataCollection>& data) {
        try {
            Keldrath::SessionContext::Token = response->Token;
            self->TakeFromServer(data->Data, response->DebugInfo);
        } catch (const std::exception& error) {
            self->OnFailed(*self, error);
        }
    };
    ContainerHolder::Get().Resolve<RequestQueue>()->SendRequest("InitRequest", header, onAnswer);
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

// The device's copy may come from somebody else's server, where the same id has another life. Own servers don't take
// that one, however much it has seen.
static Bytes WithoutForeign(const Bytes& stored, IStorage& storage, const Bytes& state, bool isNewHere) {
    constexpr const char* Key = "ProfileServer";
    bool isForeign = TaskInitUserProfile::HasOwnServers && storage.GetString(Key, "own") == "foreign";
    if (isForeign && !stored.IsNull()) {
        String file = KeepAside(stored);
        if (isNewHere) Tell("SystemServerKnowsLess", file);
        DropUnsentCommands(storage);
        storage.SetUserProfile(state);
    }
    storage.SetString(Key, TaskInitUserProfile::HasOwnServers ? "own" : "foreign");
    return isForeign ? state : stored;
}

// The server may know less than this device: its files were lost, or an update changed what the unsent commands do.
// `keptAside` is its file with what it could not read of the player.
void TaskInitUserProfile::TakeFromServer(const Bytes& state, const String& keptAside) {
    Container& container = ContainerHolder::Get();
    auto profile = Serializer::Deserialize<Ref<UserProfile>>(state);
    if (!profile) throw FormatError("the player's profile is empty");
    auto storage = container.Resolve<IStorage>();
    if (_hasSentState) {
        if (!Restore.IsNull()) FinishRestoring(*storage, state);
        return UseProfile(profile);
    }
    auto known = New<SharedLogicCore>(Clone(profile), container.Resolve<Definitions>());
    Bytes stored = WithoutForeign(storage->UserProfile(), *storage, state, known->CommandSerialNumber() == 0);
    if (!Restore.IsNull()) {
        Bytes restored = ReadRestored(known->PlayerId());
        known->Fork(restored); // throws when it still cannot be read
        KeepAside(stored.IsNull() ? state : stored);
        return AskServer(restored);
    }

    Ref<ISharedLogic> copy;
    try {
        if (!stored.IsNull()) copy = known->Fork(stored);
    } catch (const NewerProfileError&) {
        throw;
    } catch (const std::exception& error) {
        Log::Warning("The stored profile cannot be read: {}", error.what());
        String file = KeepAside(stored);
        bool isPlayerLost = known->CommandSerialNumber() == 0;
        if (isPlayerLost) {
            DropUnsentCommands(*storage);
            Tell("SystemProfileUnreadable", file);
        }
        return UseProfile(profile);
    }
    bool isNewer =
        copy && copy->PlayerId() == known->PlayerId() && copy->CommandSerialNumber() > known->CommandSerialNumber();
    // Games of before kept the life that a guest had at his host here, too, under the same id.
    auto birthday = [](ISharedLogic& logic) { return logic.GetModule<SubmarineMessageInboxModule>()->StateBirthday(); };
    if (isNewer && HasOwnServers && birthday(*known) != 0 && birthday(*copy) != birthday(*known)) {
        KeepAside(stored);
        DropUnsentCommands(*storage);
        storage->SetUserProfile(state);
        return UseProfile(profile);
    }
    if (isNewer) {
        Ref<ISharedLogic> later = WithUnsentCommands(*storage, *known);
        bool catchesUp = later && later->CommandSerialNumber() == copy->CommandSerialNumber();
        bool isSame = catchesUp && later->GetStateControlHash() == copy->GetStateControlHash();
        if (HasOwnServers && !isSame) {
            Log::Warning("The server knows less than this device, and takes its copy of the player");
            if (known->CommandSerialNumber() > 0) KeepAside(state);
            return AskServer(stored);
        }
        if (!catchesUp) Tell("SystemServerKnowsLess", KeepAside(stored));
    } else if (!keptAside.IsNullOrEmpty()) {
        Tell("SystemProfileUnreadable", keptAside);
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
