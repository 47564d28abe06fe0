// Sends chosen messages, numbered and stamped, to the log server when the configuration names one. Those that were not
// delivered wait in a file for the next run. Errors also go to the local log, whatever the configuration says.
#pragma once

#include "base/Record.h"
#include "engine/core/Behaviour.h"
#include "engine/platform/WebRequest.h"
#include "game/services/Config.h"
#include "game/services/gameserver/IPlayerIdProvider.h"
#include "game/services/gameserver/ITimeProvider.h"

ENUM(TavrinLib::ServerLogProtocol, LogLevel, Log, Debug, Error, Exception)
ENUM(TavrinLib::ServerLogProtocol, Platform, Android, iOS, Editor, Standalone, Other)

RECORD(TavrinLib::ServerLogProtocol, LogMessage, (NoKey, Time, DateTime), (NoKey, Message, String),
       (NoKey, Tag, String), (NoKey, Type, LogLevel), (NoKey, PlayerId, Guid), (NoKey, PlayerIdString, String),
       (NoKey, Game, String), (NoKey, BuildVersion, String),
       (NoKey, Platform, ::TavrinLib::ServerLogProtocol::Platform))
RECORD(TavrinLib::ServerLogProtocol, LogMessagesGroup, (NoKey, Messages, Made<List<Ref<LogMessage>>>))
RECORD(TavrinLib::ServerLogProtocol, LogErrorsPack, (NoKey, Game, String), (NoKey, Errors, Made<List<String>>))

class ServerLog : public engine::Behaviour {
public:
    using LogLevel = TavrinLib::ServerLogProtocol::LogLevel;

    static void LogInfo(const String& tag, const String& text) { Log(LogLevel::Log, tag, text); }
    static void LogDebug(const String& tag, const String& text) { Log(LogLevel::Debug, tag, text); }
    static void LogError(const String& tag, const String& text) { Log(LogLevel::Error, tag, text); }
    static void LogException(const String& tag, const String& text) { Log(LogLevel::Exception, tag, text); }
    static void Log(LogLevel level, const String& tag, const String& text);

    static inline String GameName = "Undefined"; // in every message

    static constexpr const char* File = "serverLog.bin";
    static constexpr size_t LongestFile = 1 << 20;
    static constexpr float MaxSyncDelay = 2; // seconds of the run before the first upload
    static constexpr int MaxResendAttemps = 15;
    static constexpr float Timeout = 30; // seconds for one upload

protected:
    void OnCreated() override;
    void OnStarted() override { StartRoutine(UploadLoop()); }
    void OnPaused(bool) override { SaveLogs(); }
    void OnFocus(bool) override { SaveLogs(); }
    void OnQuit() override { SaveLogs(); }

private:
    static ServerLog* Find();
    bool Works() const;
    void LogMessage(LogLevel level, const String& tag, const String& text);
    engine::Routine UploadLoop();
    void StartUpload();
    void SendAgain();
    void OnDelivered();
    Bytes SaveLogs(); // what it wrote
    void TryToRestoreMessagesFromPrevSession();

    static inline WeakRef<ServerLog> _instance;
    static inline bool _isLogging = false; // finding out who the player is may log errors of its own

    Service<ITimeProvider> _sharedTime;
    Service<Config> _config;
    Service<IPlayerIdProvider> _requestQueue;
    TavrinLib::ServerLogProtocol::LogMessagesGroup _messages; // oldest first
    Ref<engine::WebRequest> _request;
    Bytes _serializedMessagesBytes = nullptr; // what is being sent
    int _messagesToSendCount = 0;
    int _resendAttemp = 0;
};
