// Runs every change of the player's state: a command acts on this device at once, then goes to the local store, to the
// game server, or to both. Screens call the functions of SharedLogicCommand, which end here.
//
//   UseLocalState               the profile goes to the store; there is no server
//   EnableOfflineSharedLogic    commands go to the store first and are sent from there: nothing is lost
//   neither                     commands are sent straight from memory
#pragma once

#include "engine/core/Behaviour.h"
#include "game/services/Config.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/storage/IStorage.h"
#include "sharedlogic/commands/CommandRow.h"
#include "sharedlogic/engine/ISharedLogic.h"

class ILocalization;
class IMessageBoxes;

class CommandProcessor : public engine::Behaviour, public ICommandRunner {
public:
    Event<> OnCommandProcessed; // a command went through the state engine
    Event<> OnSyncFinished;     // what was done is saved, or acknowledged by the server

    // Runs a serialized CommandContainer. A refused command gives zero or null; a failed one throws, and is the last of
    // this run of the game.
    template <class T>
    T ExecuteCommand(const Bytes& commandData, const std::function<void()>& onProcessingFinished = {}) {
        T result = record::Mark<T>::First();
        Execute(commandData, CommandResult::Into(result), onProcessingFinished);
        return result;
    }
    void RunCommand(const Bytes& container, CommandResult result) override { Execute(container, result, {}); }
    // The same for a command's record, without a processor at hand.
    template <CommandRecord T> static auto Process(const T& command) { return ::RunCommand(command); }

    int64_t CommandTimestamp() const; // ticks

    // While off, nothing is saved or sent. Whoever switches it off switches it on again, also when ending early; that
    // saves at once.
    bool SyncAllowed() const { return _syncAllowed; }
    void SetSyncAllowed(bool allowed);

    bool BlockedUntilGameRestart = false; // every command is refused without a word

    int32_t LastSerialNumber() const; // of the commands that have run
    // Whether nothing can take back the commands up to that number: the game server has acknowledged them. Without one,
    // they are saved. What is only saved may still be refused.
    bool IsSettled(int32_t serialNumber) const;

    // Drops whatever the server has not acknowledged.
    void WipeCommandsLogAndRequestsInQueue();
    // Brings a fresh profile up to the stored commands, which the last run could not send.
    void ApplyCommandsFromLogToState();
    static List<Ref<Command>> CommandsAfter(const IStorage& storage, int32_t serial); // the stored ones

    CommandBatch RAMBuffer; // commands since the last sync

protected:
    void OnStarted() override { StartRoutine(SyncEveryFrame()); }
    void OnQuit() override;

private:
    void Init();
    void Execute(const Bytes& commandData, CommandResult result, const std::function<void()>& onProcessingFinished);
    void OnCommandFailed(bool wasProcessed, const std::exception& error);
    void SaveGoodState();
    void OnCriticalError(const String& message);

    engine::Routine SyncEveryFrame();
    void SyncStep();
    bool HasWork() const;
    void SaveProfile();
    void SaveBufferToLog();
    bool StoreCommands(const List<Ref<Command>>& commands, int32_t hash, const Bytes& profile);
    void OnStoreRefused();
    void BufferIsSafe(const Bytes& profile);
    void SendOldestCommands();
    CommandBatch BatchFromLog() const;
    void SendCommandsToServer(const CommandBatch& batch, bool isFromLog);
    void OnBatchAccepted(int32_t last, bool isFromLog);
    void OnFailedRequest(const Ref<S::Response>& response);

    Service<ISharedLogic> _sharedLogic;
    Service<Config> _registeredConfig;
    Service<RequestQueue> _requestQueue;
    Service<SharedTime> _sharedTime;
    Service<IStorage> _storage;
    Service<IMessageBoxes> _boxes;
    Service<ILocalization> _localization;
    Ref<Config> _config;

    Bytes _goodState = nullptr;         // the serialized profile that RAMBuffer builds on
    Ref<RequestQueueItem> _syncRequest; // the batch under way
    float _lastServerSyncTimestamp = 0;
    float _nextTry = 0;        // after the store refused
    int _refusals = 0;         // by the store, in a row
    int32_t _acknowledged = 0; // by the game server, up to this serial number
    bool _initialized = false;
    bool _commandInProgress = false;
    bool _syncAllowed = true;
    bool _logHasCommands = false; // remembered, so that no frame asks the database
    bool _isQuitting = false;
};
