#include "tests/game/services/PlayerServer.h"

#include "sharedlogic/commands/Command.h"
#include "sharedlogic/engine/DefaultStateFactory.h"

PlayerServer::PlayerServer(Ref<Definitions> tables)
    : _tables(std::move(tables)),
      _host(New<SharedLogicCore>(DefaultStateFactory::MakeDefaultState(Guid::NewGuid()), _tables)),
      _server([this](const auto& call, auto& response) { Answer(call, response); }) {}

void PlayerServer::Answer(const ScriptedServer::Call& call, httplib::Response& response) {
    auto loses = [this] { return _loseOneIn > 0 && _random.Range(0, _loseOneIn) == 0; };
    if (loses()) return ScriptedServer::Cut(response); // it never arrived

    S::Response head{.ResponseCode = ResponseCode::OK,
                     .PlayerId = _host->PlayerId().ToByteArray(),
                     .Timestamp = DateTime::UtcNow().Ticks()};
    Bytes data = nullptr;
    if (call.name == "InitRequest") {
        // Both sides load their host from the same bytes.
        data = _host->SerializedState();
        _host = New<SharedLogicCore>(MessagePack::Read<Ref<UserProfile>>(data), _tables);
        _sessionStart = head.Timestamp;
        _session++;
    } else if (call.header.SessionId != _session)
        head.ResponseCode = ResponseCode::WRONG_SESSION;
    else if (call.name == "ProcessCommandsBatchRequest")
        head.ResponseCode =
            Replay(MessagePack::Read<CommandBatch>(call.body.Data), call.header.ProcessCommandsBatchRequest->hashCode);
    head.SessionId = _session;
    // The late call of a killed client is rightly turned away.
    if (head.ResponseCode != ResponseCode::OK && head.ResponseCode != ResponseCode::WRONG_SESSION) _refusals++;
    if (loses()) return ScriptedServer::Cut(response); // done, but the client does not hear of it
    ScriptedServer::Reply(response, head, data);
}

ResponseCode PlayerServer::Replay(const CommandBatch& batch, int32_t hash) {
    List<Ref<Command>> fresh;
    for (const Ref<Command>& command : batch.commandsList)
        if (command->SerialNumber > _host->CommandSerialNumber()) fresh.Add(command);
    try {
        _host->ApplyCommands(fresh);
        _host->OnExecuteScheduled();
    } catch (const std::exception& error) {
        Log::Error("The server refuses a batch: {}", error.what());
        return ResponseCode::LOST_COMMANDS;
    }
    // A hash from before the login was taken of a state that the client has loaded anew since.
    const Command& last = *batch.commandsList.Last();
    bool isComparable = last.SerialNumber == _host->CommandSerialNumber() && last.Timestamp >= _sessionStart;
    return isComparable && _host->GetStateControlHash() != hash ? ResponseCode::HASH_CHECK_FAILED : ResponseCode::OK;
}
