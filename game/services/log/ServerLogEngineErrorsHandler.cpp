/*
 * Gathers the texts of errors and exceptions from the local log and posts them as one JSON pack. A
 * log listener fills the list and SendLoop empties it, once a second at most.
 */
#include "game/services/log/ServerLogEngineErrorsHandler.h"

#include "base/Json.h"
#include "engine/platform/Device.h"
#include "engine/platform/LogMessages.h"

COMPONENT(ServerLogEngineErrorsHandler)

void ServerLogEngineErrorsHandler::OnStarted() {
    // Copied once, so ServerLog::GameName has to be set before this runs.
    _logMessagesGroup.Game = ServerLog::GameName;
    Log::OnMessage.Subscribe(this, [this](const String& text, const String&, LogKind kind) {
        if (kind == LogKind::Error || kind == LogKind::Exception) _logMessagesGroup.Errors.Add(text);
    });
    if (!engine::Device::IsEditor) StartRoutine(SendLoop());
}

engine::Routine ServerLogEngineErrorsHandler::SendLoop() {
    while (true) {
        co_await engine::Seconds(1);
        if (_logMessagesGroup.Errors.IsEmpty()) continue;
        auto request = engine::WebRequest::Post(_config->LogServer + "CountLogError.ashx",
                                                Bytes(Json::Write(_logMessagesGroup).View()));
        // The request already has its JSON, so the next pack starts with new errors alone. A
        // failed post is not repeated.
        _logMessagesGroup.Errors.Clear();
        request->Timeout = ServerLog::Timeout;
        request->Send(); // nobody waits for the answer
    }
}
