/*
 * Runs the player's commands on the shared logic and carries their effect to the local store, the
 * server or both. Execute puts a command into RAMBuffer and processes it. SyncStep, called at the
 * end of a frame, empties the buffer in one of three ways: the whole profile is saved
 * (UseLocalState), the commands go to the log and are sent from there (EnableOfflineSharedLogic),
 * or the buffer goes straight to the server. The state in _goodState plus the buffered commands
 * gives the current one. A failed command or a refused batch sets BlockedUntilGameRestart, which
 * stops both methods.
 */
#include "game/services/gameserver/CommandProcessor.h"

#include "engine/core/Time.h"
#include "engine/platform/Device.h"
#include "game/services/IMessageBoxes.h"
#include "game/services/gameserver/RequestQueueEventProcessor.h"
#include "game/services/log/ServerLog.h"
#include "game/services/storage/StorageInitializer.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/engine/SharedLogicException.h"

using engine::Time;

COMPONENT(CommandProcessor)

static constexpr float StoreRetryDelay = 1;           // seconds
static constexpr size_t LargestBatchToSend = 4 << 20; // bytes; the server refuses bodies above 8 MiB

// ---- start

void CommandProcessor::Init() {
    // Does nothing while there is no shared logic, so Execute and SyncEveryFrame can simply call
    // it again later.
    if (_initialized || !_sharedLogic) return;
    StorageInitializer::TryInitStorage();
    if (!_sharedTime) Log::Warning("CommandProcessor: shared time is null - user can cheat with time");
    _config = _registeredConfig.Lock();
    if (!_config) {
        Log::Warning("CommandProcessor: _config is null, using default");
        _config = New<Config>();
    }
    if (!_config->SharedConfig) _config->SharedConfig = New<SharedConfig>();
    if (_requestQueue)
        _requestQueue->OnFailed.Subscribe(
            this, [this](const Ref<S::Response>& response, const std::exception&) { OnFailedRequest(response); });
    else
        Log::Warning("CommandProcessor: _requestQueue is null, user progress won't be sent to server");
    _initialized = true;

    // What the loaded profile contains counts as acknowledged; sending starts with the serial
    // number after it.
    _acknowledged = _sharedLogic->CommandSerialNumber();
    _logHasCommands = _storage->IsHaveAnyCommands();
    if (!_config->UseLocalState && _logHasCommands) ApplyCommandsFromLogToState();
    // Taken after the log has been applied, because the buffer, still empty, will hold the
    // commands that follow this state.
    _goodState = _sharedLogic->SerializedState();
}

// The command with the given number is left out: after 40, with 43 as the last one stored, come
// 41, 42 and 43.
List<Ref<Command>> CommandProcessor::CommandsAfter(const IStorage& storage, int32_t serial) {
    List<Ref<Command>> commands;
    for (const SaveSystem::Command& command : storage.GetCommands(serial + 1, storage.LastCommandSerial()))
        commands.Add(New<Command>({.Timestamp = command.Timestamp,
                                   .SerialNumber = command.SerialNumber,
                                   .SerializedCommandData = command.SerializedCommandData}));
    return commands;
}

void CommandProcessor::ApplyCommandsFromLogToState() {
    int32_t covered = _sharedLogic->CommandSerialNumber();
    int32_t first = _storage->FirstCommandSerial(), last = _storage->LastCommandSerial();
    // With a profile at 42 and a log from 40 to 45, rows 40 to 42 go and 43 to 45 are applied
    // below. The minimum covers a log that ends before the profile does.
    if (first <= covered)
        _storage->RemoveCommandsRange(first, std::min(covered, last)); // only the server's answer was lost
    List<Ref<Command>> rest = CommandsAfter(*_storage, covered);
    _logHasCommands = !rest.IsEmpty();
    if (rest.IsEmpty()) return;
    try {
        // A trial run on a copy: if a command throws here, the live state is still untouched and
        // the game goes on from the loaded profile.
        _sharedLogic->Fork(_sharedLogic->SerializedState())->ApplyCommands(rest);
        _sharedLogic->ApplyCommands(rest);
        Log::Info("CommandProcessor: {} commands of the last run are applied and will be sent", rest.Count());
    } catch (const std::exception& error) {
        ServerLog::LogError(
            "SaveSystem",
            Format("CommandProcessor: the stored commands don't fit the profile and are dropped: {}", error.what()));
        WipeCommandsLogAndRequestsInQueue();
    }
}

// ---- one command

int32_t CommandProcessor::LastSerialNumber() const { return _sharedLogic->CommandSerialNumber(); }

bool CommandProcessor::IsSettled(int32_t serialNumber) const {
    // Local play has no acknowledgements, so the serial number is ignored and an empty buffer
    // means that all is saved.
    if (_config->UseLocalState) return RAMBuffer.commandsList.IsEmpty();
    return _acknowledged >= serialNumber;
}

int64_t CommandProcessor::CommandTimestamp() const {
    return (_sharedTime ? _sharedTime->Now() : DateTime::UtcNow()).Ticks();
}

void CommandProcessor::Execute(const Bytes& commandData, CommandResult result,
                               const std::function<void()>& onProcessingFinished) {
    // The caller gets neither an exception nor a result here.
    if (BlockedUntilGameRestart) return;
    if (_initialized && _requestQueue && _requestQueue->IsFrozen())
        return OnCriticalError("CRITICAL EXCEPTION IN SHARED LOGIC: request queue is frozen");
    // A command may arrive before the first end of frame has prepared the processor.
    Init();
    if (!_initialized) throw NullError("A command came before the player's profile");
    if (_commandInProgress) throw Error("You can't call Shared Logic command during execution of another command");

    _commandInProgress = true;
    auto command = New<Command>({.Timestamp = CommandTimestamp(),
                                 .SerialNumber = _sharedLogic->CommandSerialNumber() + 1,
                                 .SerializedCommandData = commandData});
    // Tells OnCommandFailed whether the command itself threw or the work after it did; in the
    // second case the command stays in the buffer.
    bool wasProcessed = false;
    try {
        RAMBuffer.commandsList.Add(command);
        // The versions travel with the buffer, since log rows and batches must name the logic and
        // tables under which their commands ran.
        RAMBuffer.SharedLogicCrc = _config->SharedConfig->SharedLogicCrc;
        RAMBuffer.DefinitionsVersion = _config->SharedConfig->DefinitionsVersion;
        _sharedLogic->Process(command, result);
        wasProcessed = true;
        OnCommandProcessed();
    } catch (const std::exception& error) {
        OnCommandFailed(wasProcessed, error);
        throw CommandException(_sharedLogic->PlayerId().ToString().Std(), std::current_exception());
    }
    // Cleared before the calls below, because a scheduled action or the callback may issue a
    // command of its own, which would otherwise be refused as nested.
    _commandInProgress = false;

    if (auto caller = _sharedLogic->Container().Resolve<IScheduledActionCaller>()) caller->OnExecuteScheduled();
    if (onProcessingFinished) onProcessingFinished();
    if (_config->DontPackMultipleCommands || _isQuitting) SyncStep();
}

// ---- a command that fails

static String InnerTextOf(const std::exception& error) {
    auto* failed = dynamic_cast<const CommandException*>(&error);
    if (!failed || !failed->Inner) return "";
    try {
        // An exception_ptr gives access to its exception only by throwing it again.
        std::rethrow_exception(failed->Inner);
    } catch (const std::exception& inner) {
        return inner.what();
    } catch (...) {
        return "";
    }
}

void CommandProcessor::OnCommandFailed(bool wasProcessed, const std::exception& error) {
    _commandInProgress = false;
    BlockedUntilGameRestart = true;
    // The failed command is the last in the buffer, as no other can be added while it runs.
    if (!wasProcessed) RAMBuffer.commandsList.RemoveAt(RAMBuffer.commandsList.Count() - 1);
    if (_syncAllowed) SaveGoodState();
    OnCriticalError(Format("CRITICAL EXCEPTION IN SHARED LOGIC: {}\n{}\n", InnerTextOf(error), error.what()));
}

// The live state may be half changed, so the good one is built anew.
void CommandProcessor::SaveGoodState() {
    // In pure server play neither the profile nor the log is kept locally, so there is nothing to
    // save.
    if (!_config->UseLocalState && !_config->EnableOfflineSharedLogic) return;
    try {
        // If _goodState stands at 40 and the buffer holds 41 and 42 after 43 was taken out, the
        // copy ends at 42 and is what gets stored.
        Ref<ISharedLogic> good = _sharedLogic->Fork(_goodState);
        good->ApplyCommands(RAMBuffer.commandsList);
        if (_config->UseLocalState)
            _storage->SetUserProfile(good->SerializedState());
        else
            StoreCommands(RAMBuffer.commandsList, good->GetStateControlHash(), good->SerializedState());
    } catch (const std::exception& error) {
        Log::Error("CommandProcessor: the last good state can't be saved: {}", error.what());
    }
}

void CommandProcessor::OnCriticalError(const String& message) {
    RequestQueueEventProcessor::OnSharedLogicExceptionEvent(message);
    ServerLog::LogException("SaveSystem", "CommandProcessor: " + message);
}

// ---- saving and sending

engine::Routine CommandProcessor::SyncEveryFrame() {
    while (true) {
        co_await engine::EndOfFrame();
        // Caught inside the loop, so that one failed step does not end the routine and with it all
        // later saving.
        try {
            if (_initialized)
                SyncStep();
            else if (ContainerHolder::Get().IsRegistred<ISharedLogic>())
                Init();
        } catch (const std::exception& error) {
            Log::Error("CommandProcessor: {}", error.what());
        }
    }
}

// Commands that others issue while the game ends have no later end of frame.
void CommandProcessor::OnQuit() {
    _isQuitting = true;
    SyncStep();
}

void CommandProcessor::SetSyncAllowed(bool allowed) {
    _syncAllowed = allowed;
    if (allowed) SyncStep();
}

bool CommandProcessor::HasWork() const {
    int buffered = RAMBuffer.commandsList.Count();
    // With a batch size of 5, four commands wait for a fifth unless the game is quitting. Commands
    // in the log are sent whatever their number.
    return (buffered > 0 && (buffered >= _config->CommandsBatchSize || _isQuitting)) ||
           (_logHasCommands && !_config->UseLocalState);
}

void CommandProcessor::SyncStep() {
    // During a command the state may be half changed, and saving or hashing it then would record
    // something no command produced.
    if (BlockedUntilGameRestart || !_initialized || !_syncAllowed || _commandInProgress || !HasWork()) return;
    float timeout = _config->CommandsSyncTimeout;
    // After a refused save the retry delay holds even while quitting; the sync timeout does not.
    // With a timeout of 10 and the last sync at 100, the next comes after 110.
    if (Time::Real < _nextTry || (timeout > 0 && Time::Real - _lastServerSyncTimestamp <= timeout && !_isQuitting))
        return;
    if (_config->UseLocalState) return SaveProfile();
    if (_config->EnableOfflineSharedLogic && !RAMBuffer.commandsList.IsEmpty()) SaveBufferToLog();
    // One batch is under way at a time. Commands issued meanwhile gather in the buffer or the log
    // and go with a later one.
    if (!_syncRequest || _syncRequest->Finished) SendOldestCommands();
}

void CommandProcessor::SaveProfile() {
    Bytes profile = _sharedLogic->SerializedState();
    _storage->BeginTransaction();
    _storage->SetUserProfile(profile);
    // The buffer is emptied only after a successful commit. After a refusal it stays as it is, and
    // the next try covers it together with whatever has been added.
    if (_storage->Commit())
        BufferIsSafe(profile);
    else
        OnStoreRefused();
}

void CommandProcessor::SaveBufferToLog() {
    Bytes profile = _sharedLogic->SerializedState();
    if (StoreCommands(RAMBuffer.commandsList, _sharedLogic->GetStateControlHash(), profile))
        BufferIsSafe(profile);
    else
        OnStoreRefused();
}

bool CommandProcessor::StoreCommands(const List<Ref<Command>>& commands, int32_t hash, const Bytes& profile) {
    // Commands and profile share one transaction, so the stored profile cannot run ahead of the
    // log or fall behind it.
    _storage->BeginTransaction();
    for (int i = 0; i < commands.Count(); i++) {
        SaveSystem::Command row{.SerialNumber = commands[i]->SerialNumber,
                                .SerializedCommandData = commands[i]->SerializedCommandData,
                                .SharedLogicCrc = RAMBuffer.SharedLogicCrc,
                                .DefinitionsVersion = RAMBuffer.DefinitionsVersion,
                                .Timestamp = commands[i]->Timestamp};
        // The hash describes the state after all these commands, so it belongs to the last row
        // alone.
        if (i == commands.Count() - 1) row.Hash = hash;
        _storage->AddCommand(row);
    }
    _storage->SetUserProfile(profile);
    bool isStored = _storage->Commit();
    // A refused commit leaves the flag as it was, since rows from earlier commits may still wait.
    _logHasCommands |= isStored && !commands.IsEmpty();
    return isStored;
}

// The player must not go on believing that what is done is kept.
void CommandProcessor::OnStoreRefused() {
    constexpr int RefusalsBeforeWarning = 3;
    _nextTry = Time::Real + StoreRetryDelay;
    // Comparing for equality shows the box once, at the third refusal in a row, and not again at
    // the fourth. BufferIsSafe starts the count anew.
    if (++_refusals != RefusalsBeforeWarning || !_boxes || !_localization) return;
    _boxes->Show({.Caption = _localization->Get("SystemCannotSaveCaption"),
                  .Description = _localization->Get("SystemCannotSave"),
                  .ButtonALabel = _localization->Get("OK"),
                  .ButtonAAction = [] {}});
}

void CommandProcessor::BufferIsSafe(const Bytes& profile) {
    _refusals = 0;
    RAMBuffer.commandsList = {};
    // Must change together with the buffer: an older state without these commands would lose them
    // in SaveGoodState, and a newer one with them would apply them twice.
    _goodState = profile;
    _lastServerSyncTimestamp = Time::Real;
    OnSyncFinished();
}

void CommandProcessor::SendOldestCommands() {
    if (!_requestQueue || _requestQueue->IsFrozen()) return;
    // The log goes first, as its commands are older than those in the buffer and the server gets
    // them in order of their serial numbers.
    if (_logHasCommands) return SendCommandsToServer(BatchFromLog(), true);
    if (_config->EnableOfflineSharedLogic) return; // the store refused them; they are sent from there only
    RAMBuffer.controlHash = _sharedLogic->GetStateControlHash();
    _goodState = _sharedLogic->SerializedState();
    // The buffer is replaced before the request is built, so new commands start a fresh batch and
    // SendCommandsToServer finds it empty and uses _goodState.
    SendCommandsToServer(std::exchange(RAMBuffer, CommandBatch()), false);
}

// The longest run of stored commands of the same logic and tables.
CommandBatch CommandProcessor::BatchFromLog() const {
    CommandBatch batch;
    size_t size = 0;
    for (const SaveSystem::Command& command : _storage->GetCommands(_acknowledged + 1, _storage->LastCommandSerial())) {
        if (batch.commandsList.IsEmpty()) {
            batch.SharedLogicCrc = command.SharedLogicCrc;
            batch.DefinitionsVersion = command.DefinitionsVersion;
        } else if (batch.SharedLogicCrc != command.SharedLogicCrc ||
                   batch.DefinitionsVersion != command.DefinitionsVersion)
            break;
        batch.commandsList.Add(New<Command>({.Timestamp = command.Timestamp,
                                             .SerialNumber = command.SerialNumber,
                                             .SerializedCommandData = command.SerializedCommandData}));
        batch.controlHash = command.Hash.value_or(batch.controlHash);
        size += command.SerializedCommandData.Span().size();
        // A batch may end only at a row with a hash, because controlHash must fit its last
        // command. Two commits of 3 and 2 MiB therefore go together: 3 is below the limit, and the
        // check stops at 5.
        if (command.Hash && size > LargestBatchToSend) break;
    }
    return batch;
}

void CommandProcessor::SendCommandsToServer(const CommandBatch& batch, bool isFromLog) {
    if (batch.commandsList.IsEmpty()) return;
    auto header = New<S::Request>();
    header->ProcessCommandsBatchRequest =
        New<S::ProcessCommandsBatchRequest>({.hashCode = batch.controlHash,
                                             .CommandCount = batch.commandsList.Count(),
                                             .IsEditor = engine::Device::IsDebug});
    int32_t last = batch.commandsList.Last()->SerialNumber;
    _syncRequest = _requestQueue->SendRequest(
        "ProcessCommandsBatchRequest", header,
        Bound(this, [this, last, isFromLog](const Ref<S::Response>&,
                                            const Ref<DataCollection>&) { OnBatchAccepted(last, isFromLog); }),
        Serializer::Serialize(batch), RAMBuffer.commandsList.IsEmpty() ? _goodState : _sharedLogic->SerializedState());
    _lastServerSyncTimestamp = Time::Real;
}

// What a full disk keeps in the log goes with the next batch, or at the next start. It is not sent again.
void CommandProcessor::OnBatchAccepted(int32_t last, bool isFromLog) {
    _acknowledged = last;
    if (isFromLog) {
        _storage->RemoveCommandsRange(_storage->FirstCommandSerial(), last);
        // Commands may have been logged while the request was under way: if 45 is accepted and the
        // log reaches 48, then 46 to 48 are left for the next step.
        _logHasCommands = _storage->LastCommandSerial() > last;
    }
    OnSyncFinished();
}

// ---- refusals that end this run of the game

void CommandProcessor::OnFailedRequest(const Ref<S::Response>& response) {
    if (!response) return;
    switch (response->ResponseCode) {
    case ResponseCode::HASH_CHECK_FAILED:
    case ResponseCode::LOST_COMMANDS:
    case ResponseCode::WRONG_SESSION:
    case ResponseCode::UNSUPPORTED_COMMANDS: break;
    // Other codes leave log, buffer and game running as they are.
    default: return;
    }
    bool isProfileStored = _config->UseLocalState || _config->EnableOfflineSharedLogic;
    // The server's profile replaces the stored one only in the modes that keep one, and only if
    // the answer brought it.
    if (isProfileStored && !response->ActualUserProfile.IsNullOrEmpty())
        _storage->SetUserProfile(response->ActualUserProfile);
    WipeCommandsLogAndRequestsInQueue();
    // The live state still contains the refused commands, so no further command may build on it.
    BlockedUntilGameRestart = true;
}

void CommandProcessor::WipeCommandsLogAndRequestsInQueue() {
    ServerLog::LogInfo("SaveSystem", "CommandProcessor: WipeCommandsLogAndRequestsInQueue()");
    _storage->RemoveCommandsRange(_storage->FirstCommandSerial(), _storage->LastCommandSerial());
    _logHasCommands = false;
    RAMBuffer.commandsList = {};
    // The batch under way consists of commands that have just been dropped, so its request goes
    // too.
    if (_syncRequest && !_syncRequest->Finished) _requestQueue->CancelRequest(_syncRequest);
}
