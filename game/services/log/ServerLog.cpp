/*
 * Turns messages into numbered records in a list and posts that list as JSON from a routine that
 * wakes once a second. LogMessage adds at the end, while UploadLoop, StartUpload, SendAgain and
 * OnDelivered carry one request at a time and cut what was delivered from the front. That cut is
 * right because the list grows only at its end while a request is open. SaveLogs puts the same
 * JSON into a file when an upload starts and on pause, change of focus and quit, and the routine
 * reads the file back before its first upload.
 */
#include "game/services/log/ServerLog.h"

#include "base/Json.h"
#include "engine/core/Time.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "game/core/ContainerExtensions.h"
#include "game/services/log/ServerLogEngineErrorsHandler.h"

namespace ServerLogProtocol = TavrinLib::ServerLogProtocol;

COMPONENT(ServerLog)

ServerLog* ServerLog::Find() {
    Container& container = ContainerHolder::Get();
    // Registering makes this test fail on later calls, so the handler of engine errors is also set
    // up once at most for a container.
    if (!container.IsRegistred<ServerLog>()) {
        RegisterEngineSingleton<ServerLog>(container, "", true);
        if (auto config = container.Resolve<Config>(); config && config->LogCollectEngineErrors) {
            RegisterEngineSingleton<ServerLogEngineErrorsHandler>(container, "", true);
            container.Resolve<ServerLogEngineErrorsHandler>();
        }
    }
    _instance = container.Resolve<ServerLog>();
    return _instance.TryGet();
}

void ServerLog::Log(LogLevel level, const String& tag, const String& text) {
    // Relies on the order of LogLevel: Error and Exception pass, Log and Debug don't. It stands
    // before the guard, so an error logged from within LogMessage still reaches the local log.
    if (level >= LogLevel::Error) ::Log::Error("{}: {}", tag, text);
    if (_isLogging) return;
    _isLogging = true;
    // A destructor clears the flag on every way out, an exception included. A flag left set would
    // keep later messages from the server for the rest of the run.
    struct Done {
        ~Done() { _isLogging = false; }
    } done;
    if (ServerLog* log = _instance ? _instance.TryGet() : Find()) log->LogMessage(level, tag, text);
}

// LogMessage and UploadLoop both ask this, so without one of the services no message is collected
// and no request made.
bool ServerLog::Works() const { return _config && _config->LogServerEnabled && _sharedTime && _requestQueue; }

void ServerLog::LogMessage(LogLevel level, const String& tag, const String& text) {
    if (!Works()) return;
    if (GameName == "Undefined") ::Log::Info("Please set ServerLogClient.GameName to appropriate value");
    // The count lives in the preferences and so goes on from run to run. With 41 stored, the text
    // "joined" goes out as "42 joined".
    int number = engine::Preferences::Int("ServerLogMessageNumber") + 1;
    engine::Preferences::SetInt("ServerLogMessageNumber", number);
    Guid player = _requestQueue->PlayerId();
    using ServerLogProtocol::Platform;
    Platform platform = engine::Device::IsEditor   ? Platform::Editor
                        : engine::Device::IsMobile ? Platform::Android
                                                   : Platform::Standalone;
    _messages.Messages.Add(New<ServerLogProtocol::LogMessage>({.Time = _sharedTime->Now(),
                                                               .Message = Format("{} {}", number, text),
                                                               .Tag = tag,
                                                               .Type = level,
                                                               .PlayerId = player,
                                                               .PlayerIdString = player.ToString(),
                                                               .Game = GameName,
                                                               .BuildVersion = engine::Device::Version,
                                                               .Platform = platform}));
    ::Log::Info("ServerLog: {} {}", tag, text);
}

void ServerLog::OnCreated() {
    // These lines report what is absent but switch nothing off; that is left to Works.
    if (!_config) return ::Log::Info("Config is null! ServerLogClient will not work");
    if (!_config->LogServerEnabled) return;
    if (!_sharedTime)
        ::Log::Info("ITimeProvider is null! ServerLogClient will not work. You can register it in container: "
                    "container.RegisterCustom<ITimeProvider>(() => container.Resolve<SharedTime>());");
    if (!_requestQueue)
        ::Log::Info("IPlayerIdProvider is null!  ServerLogClient will not work. You can register it in container: "
                    "container.RegisterCustom<IPlayerIdProvider>(() => container.Resolve<RequestQueue>());");
}

engine::Routine ServerLog::UploadLoop() {
    if (!Works()) {
        SetEnabled(false);
        co_return;
    }
    // Has to come before the first StartUpload, whose SaveLogs overwrites the file with the list
    // in memory.
    TryToRestoreMessagesFromPrevSession();
    while (true) {
        co_await engine::RealSeconds(1);
        // Three cases at each wake: no request, so one may start; a finished one, which is
        // delivered, sent again or given up; one still under way, which is left alone until the
        // next second.
        if (!_request) {
            if (engine::Time::Real > MaxSyncDelay && !_messages.Messages.IsEmpty()) StartUpload();
        } else if (_request->IsDone()) {
            // Any status from 200 to 299 counts as delivered: 204 / 100 is 2, while 302 / 100 is 3
            // and leads to another attempt.
            if (_request->State() == engine::WebState::Finished && _request->Status() / 100 == 2)
                OnDelivered();
            else if (_resendAttemp < MaxResendAttemps) {
                // The pause grows by a second each time: 1, 2, 3 and so on up to 15, which makes
                // 120 seconds of pauses before giving up.
                co_await engine::RealSeconds(static_cast<float>(++_resendAttemp));
                SendAgain();
            } else {
                ::Log::Error("Unable to send log to server {}", _config->LogServer);
                _request = nullptr; // the messages stay, and the next round starts afresh
            }
        }
    }
}

void ServerLog::StartUpload() {
    // Count and bytes are taken together, with no co_await between them, so the count tells
    // exactly how many messages the request holds.
    _messagesToSendCount = _messages.Messages.Count();
    _serializedMessagesBytes = SaveLogs();
    _resendAttemp = 0;
    SendAgain();
}

void ServerLog::SendAgain() {
    // Posts the bytes kept from StartUpload rather than the present list, so a repeated request
    // still matches _messagesToSendCount.
    _request = engine::WebRequest::Post(_config->LogServer + "WriteLog.ashx", _serializedMessagesBytes);
    _request->Timeout = Timeout;
    _request->Send();
}

void ServerLog::OnDelivered() {
    auto& messages = _messages.Messages.Std(); // those that came meanwhile stay
    // With 5 sent and 2 added since, the first 5 of 7 go and 2 wait for the next upload.
    messages.erase(messages.begin(), messages.begin() + std::min(_messagesToSendCount, _messages.Messages.Count()));
    _request = nullptr;
    try {
        // A file left here would be restored by the next run, and its messages sent a second time.
        engine::Files::Delete(File);
    } catch (const Error& error) {
        ::Log::Warning("{}", error.what());
    }
}

Bytes ServerLog::SaveLogs() {
    Bytes bytes(Json::Write(_messages).View());
    // An empty list leaves the file alone, so a pause before the restore doesn't wipe out what the
    // previous run saved.
    if (_messages.Messages.IsEmpty()) return bytes;
    try {
        engine::Files::Write(File, bytes.Span(), false);
    } catch (const Error& error) {
        ::Log::Warning("{}", error.what());
    }
    return bytes;
}

void ServerLog::TryToRestoreMessagesFromPrevSession() {
    try {
        Bytes file = engine::Files::Read(File);
        if (file.IsNull()) return;
        if (file.Size() > LongestFile) {
            ::Log::Info("Server log is too big. Destroying server log");
            engine::Files::Delete(File);
            return;
        }
        auto before = Json::Read<ServerLogProtocol::LogMessagesGroup>(file.Text()).Messages;
        if (before.IsNull()) return;
        // The old messages go first and those logged since the start behind them, which keeps the
        // list oldest first.
        before.AddRange(_messages.Messages);
        _messages.Messages = before;
    } catch (const Error& error) {
        // The list is assigned as the last step above, so a file that can't be read leaves the
        // messages of this run as they were.
        engine::Files::KeepAside(File, error.what());
    }
}
