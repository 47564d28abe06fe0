// The device's side of the game server's protocol.
#pragma once

#include "base/MessagePack.h"
#include "sharedlogic/engine/SharedLogicCrc.h"
#include "tests/server/ServerGround.h"

// The head is decoded at once, while the data stays packed until the caller names its type, as
// that depends on the call.
struct Answered {
    S::Response head;
    Bytes data;
    template <class T> T Read() const { return MessagePack::Read<T>(data); }
};

class Device {
public:
    using Server = std::function<Bytes(const char* call, std::span<const uint8_t> body)>;
    explicit Device(Server server) : _server(std::move(server)) {}
    // Looks the game up at each call, so a device goes on working after the ground has restarted
    // its server. The ground has to outlive the device.
    explicit Device(ServerGround& ground, std::string address = "127.0.0.1")
        : Device([&ground, address = std::move(address)](const char* call, auto body) {
              return ground.game->Answer(call, body, address);
          }) {}

    // Fills in who is asking, overwriting what the caller may have set in those fields. The
    // request is packed by itself, then together with the data, and signed last, so everything
    // must be set before that.
    Answered Ask(const char* call, S::Request request = {}, const Bytes& data = nullptr) {
        request.UserId = player.ToByteArray();
        request.SessionId = session;
        request.DeviceUniqueId = id;
        request.SharedLogicVersion = static_cast<int32_t>(BuiltSharedLogicCrc);
        request.DefsVersion = tables;
        Bytes body = TavrinLib::ServerShared::MessageCoder::AddSignature(
            MessagePack::Write(S::DataCollection{.Request = MessagePack::Write(request), .Data = data}));
        auto answer = MessagePack::Read<S::DataCollection>(_server(call, body.Span()));
        auto head = MessagePack::Read<S::Response>(answer.Response);
        // Takes over the version that the server sends, so the next request names it.
        if (head.DefsData) tables = head.DefsData->Version;
        return {head, answer.Data};
    }
    // Keeps the player from an earlier login, so logging in again asks for the same one. If it
    // fails, the session stays 0.
    Bytes Login() {
        session = 0;
        Answered answer = Ask("InitRequest", {.InitRequest = New<S::InitRequest>()});
        if (answer.head.ResponseCode != S::ResponseCode::OK)
            throw Error(fmt::format("login: {}", EnumText(answer.head.ResponseCode)));
        player = Guid(answer.head.PlayerId);
        session = answer.head.SessionId;
        return answer.data;
    }
    Answered Send(const CommandBatch& batch) {
        // The head repeats the hash and the number of commands, while the commands themselves
        // travel as data.
        auto head = New<S::ProcessCommandsBatchRequest>(
            {.hashCode = batch.controlHash, .CommandCount = batch.commandsList.Count()});
        return Ask("ProcessCommandsBatchRequest", {.ProcessCommandsBatchRequest = head}, MessagePack::Write(batch));
    }

    String id = "device-1";
    Guid player;
    int64_t session = 0;
    int32_t tables = 1; // the version that it has

private:
    Server _server;
};
