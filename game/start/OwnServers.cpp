#include "game/start/OwnServers.h"

#include "base/MessagePack.h"
#include "engine/core/App.h"
#include "game/core/UpdateProvider.h"
#include "sharedlogic/layouts/ServerRecords.h"

#include <httplib.h>
#include <thread>

namespace MessageCoder = TavrinLib::ServerShared::MessageCoder;

// Somebody listens at the game server's port. This tells whether it is one that takes our calls.
static bool AnswersAsGameServer(const server::Options& options) {
    S::Request question{.DefsVersion = INT32_MAX};
    Bytes body = MessagePack::Write(S::DataCollection{.Request = MessagePack::Write(question)});
    std::string call(MessageCoder::AddSignature(body, options.key).Text());
    httplib::Client client(options.bind, options.gamePort);
    client.set_connection_timeout(1);
    client.set_read_timeout(1);
    auto answer = client.Post("/api/SyncTime", call, "application/octet-stream");
    if (!answer || answer->status != 200) return false;
    try {
        auto data = MessagePack::Read<S::DataCollection>(Bytes(std::string_view(answer->body)));
        return MessagePack::Read<S::Response>(data.Response).ResponseCode == S::ResponseCode::OK;
    } catch (const FormatError&) {
        return false;
    }
}

// Beside the default player's files, also for players whose files lie elsewhere.
static std::filesystem::path DataFolder() {
    std::filesystem::path shared = engine::App::DefaultUserFolder() / "server";
    std::error_code error;
    std::filesystem::create_directories(shared, error);
    return access(shared.c_str(), W_OK) == 0 ? shared : engine::App::UserFolder() / "server";
}

void OwnServers::StartFor(VelkarisConfig& config) {
    if (config.UseLocalState) return;
    _options.data = DataFolder();
    _options.assets = engine::App::AssetFolder();
    _options.key = config.AuthKey.Std();
    std::filesystem::create_directories(_options.data);
    bool isFirst = _data.Take(_options.data / "lock");
    using Clock = std::chrono::steady_clock; // the first one may have just begun
    for (auto end = Clock::now() + std::chrono::seconds(3); !isFirst && Clock::now() < end;) {
        if (AnswersAsGameServer(_options)) break;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }

    server::Addresses at = Start();
    config.DynamicURL = at.game;
    config.FriendsServerUrl = Format("tcp://{}:{}", at.friendsHost, at.friendsPort);
    config.ChatServerAddress = at.chatHost;
    config.ChatServerPort = at.chatPort;
    config.PhotonServerAddress = at.roomsHost;
    config.PhotonServerPort = at.roomsPort;
    Log::Info("{} at {}", at.areOurs ? "The game's own servers run" : "Servers that ran already are used", at.game);
    if (!at.areOurs && !isFirst)
        ContainerHolder::Get().Resolve<UpdateProvider>()->StartRoutine(TakeOver(Ref<VelkarisConfig>(&config)));
}

server::Addresses OwnServers::Start() {
    try {
        server::Addresses at = _servers.emplace(_options).Start();
        if (at.areOurs || AnswersAsGameServer(_options)) return at;
        Log::Warning("Another program uses port {}; the game's servers take free ones", _options.gamePort);
    } catch (const std::exception& error) {
        Log::Warning("{}; the game's servers take free ports", error.what());
    }
    server::Options free = _options;
    free.gamePort = free.friendsPort = free.chatPort = free.roomsPort = 0;
    return _servers.emplace(free).Start();
}

engine::Routine OwnServers::TakeOver(Ref<VelkarisConfig> config) {
    while (!_data.Take(_options.data / "lock")) co_await engine::RealSeconds(0.5f);
    StartFor(*config);
}
