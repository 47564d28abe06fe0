#include "game/start/OwnServers.h"

#include "base/MessagePack.h"
#include "engine/core/App.h"
#include "game/core/UpdateProvider.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/texts/ILocalization.h"
#include "rooms/LocalAddresses.h"
#include "sharedlogic/layouts/ServerRecords.h"

#include <fstream>
#include <httplib.h>
#include <thread>

namespace MessageCoder = TavrinLib::ServerShared::MessageCoder;

static constexpr const char* OwnMachine = "127.0.0.1";

// Tells the host what to tell the others. The log may go elsewhere.
static void PrintWaysIn() {
    std::vector<String> addresses = rooms::LocalAddresses();
    if (addresses.empty()) fmt::print("This machine is in no network: nobody can join yet.\n");
    for (const String& address : addresses) fmt::print("Others can join with: ./play --join {}\n", address);
    std::fflush(stdout);
}

// Somebody listens at the game server's port. This tells whether it is one that takes our calls.
static bool AnswersAsGameServer(const server::Options& options) {
    S::Request question{.DefsVersion = INT32_MAX};
    Bytes body = MessagePack::Write(S::DataCollection{.Request = MessagePack::Write(question)});
    std::string call(MessageCoder::AddSignature(body, options.key).Text());
    httplib::Client client(OwnMachine, options.gamePort);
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

// Beside the default player's files, also for players whose files lie elsewhere. Stepped time has dates of its own,
// and so servers of its own.
static std::filesystem::path DataFolder() {
    if (engine::App::Options().stepped) return engine::App::UserFolder() / "server";
    std::filesystem::path shared = engine::App::DefaultUserFolder() / "server";
    std::error_code error;
    std::filesystem::create_directories(shared, error);
    return access(shared.c_str(), W_OK) == 0 ? shared : engine::App::UserFolder() / "server";
}

// Games of different logic or tables would come to different states.
static std::string VersionOf(const VelkarisConfig& config) {
    const Ref<SharedConfig>& shared = config.SharedConfig;
    return shared ? fmt::format("{:08x}-{}", shared->SharedLogicCrc, shared->DefinitionsVersion) : "";
}

// The game that serves notes its ports and version for the same person's other games.
static void WritePorts(const server::Options& options, const std::string& version) {
    std::ofstream(options.data / "ports") << fmt::format("{} {} {} {} {}\n", options.gamePort, options.friendsPort,
                                                         options.chatPort, options.roomsPort, version);
}

static bool ReadPorts(server::Options& options, std::string& version) {
    server::Options read = options;
    std::ifstream file(options.data / "ports");
    if (!(file >> read.gamePort >> read.friendsPort >> read.chatPort >> read.roomsPort)) return false;
    file >> version; // the oldest games wrote none
    options = read;
    return true;
}

void OwnServers::StartFor(VelkarisConfig& config) {
    if (config.UseLocalState) return;
    _options.data = DataFolder();
    _options.assets = engine::App::AssetFolder();
    _options.key = config.AuthKey.Std();
    _options.chatKey = config.ChatKey.Std();
    if (engine::App::Options().stepped) _steppedPorts.emplace().WriteTo(_options);
    std::filesystem::create_directories(_options.data);
    if (TakeDataOrJoin(VersionOf(config))) {
        Serve(config);
    } else if (IsOpen()) {
        throw Error("--host: another game of yours runs the servers already. End it first.");
    } else {
        WriteAddresses(config, OwnMachine, _options);
        Log::Info("The servers of another game of this person are used at {}", config.DynamicURL);
        ContainerHolder::Get().Resolve<UpdateProvider>()->StartRoutine(TakeOver(Ref<VelkarisConfig>(&config)));
    }
}

bool OwnServers::TakeDataOrJoin(const std::string& version) {
    using Clock = std::chrono::steady_clock; // the other one may be just beginning or ending
    for (auto start = Clock::now(); Clock::now() < start + std::chrono::seconds(10);) {
        if (_data.Take(_options.data / "lock")) return true;
        if (std::string theirs; ReadPorts(_options, theirs) && AnswersAsGameServer(_options)) {
            if (version == theirs) return false;
            if (Clock::now() > start + std::chrono::seconds(2))
                throw Error(ContainerHolder::Get().Resolve<ILocalization>()->Get("SystemOtherVersionRuns").Std());
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    return false;
}

// Whoever holds the usual ports is a stranger to this person's data, even another Keldrath: it is never joined.
void OwnServers::Serve(VelkarisConfig& config) {
    std::filesystem::remove_all(_options.data / "ports");
    server::Addresses at;
    try {
        at = _servers.emplace(_options).Start();
    } catch (const std::exception& error) {
        if (IsOpen()) throw; // those who join know only the usual ports
        Log::Warning("{}; the game's servers take free ports", error.what());
        _options.UseFreePorts();
        at = _servers.emplace(_options).Start();
    }
    _options.gamePort = at.gamePort;
    _options.friendsPort = at.friendsPort;
    _options.chatPort = at.chatPort;
    _options.roomsPort = at.roomsPort;
    WritePorts(_options, VersionOf(config));
    WriteAddresses(config, OwnMachine, _options);
    Log::Info("The game's own servers run at {}", config.DynamicURL);
    if (IsOpen()) PrintWaysIn();
}

int OwnServers::Guests() {
    auto requests = ContainerHolder::Get().Resolve<RequestQueue>();
    return _servers && requests ? _servers->PlayersBesides(requests->PlayerId()) : 0;
}

void OwnServers::WriteAddresses(VelkarisConfig& config, const String& host, const server::Options& ports) {
    config.DynamicURL = Format("http://{}:{}/api", host, ports.gamePort);
    config.FriendsServerUrl = Format("tcp://{}:{}", host, ports.friendsPort);
    config.ChatServerAddress = config.PhotonServerAddress = host;
    config.ChatServerPort = ports.chatPort;
    config.PhotonServerPort = ports.roomsPort;
}

engine::Routine OwnServers::TakeOver(Ref<VelkarisConfig> config) {
    while (!_data.Take(_options.data / "lock")) co_await engine::RealSeconds(0.5f);
    Serve(*config);
}
