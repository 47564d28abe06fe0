#include "game/start/Launch.h"

#include "engine/core/App.h"
#include "engine/platform/Files.h"
#include "engine/platform/WindowEvents.h"
#include "engine/templates/Assets.h"
#include "game/core/Company.h"
#include "game/legacy/examples/leagues/LeaguesExample.h"
#include "game/services/gameserver/DefinitionsUpdater.h"
#include "game/services/texts/ILocalization.h"
#include "game/start/GuestFiles.h"
#include "game/start/Initializer.h"
#include "game/start/RunLog.h"
#include "game/start/TaskInitUserProfile.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"

#include <thread>

// It becomes part of addresses and of a folder's name.
static String CheckedHost(const std::string& host) {
    auto isPlain = [](unsigned char letter) { return std::isalnum(letter) || letter == '.' || letter == '-'; };
    if (host.empty() || host[0] == '.' || host[0] == '-' || !std::ranges::all_of(host, isPlain))
        throw FormatError("--join needs a machine's name or IPv4 address, not \"" + host + "\"");
    return host;
}

static bool IsGroupB(const std::string& group) {
    if (group != "A" && group != "B") throw FormatError("--group is A or B, not \"" + group + "\"");
    return group == "B";
}

static PresetPlayer ReadPlayer(const std::string& name) {
    if (name != "trained" && name != "veteran") throw FormatError("--as is trained or veteran, not \"" + name + "\"");
    return engine::TextForm<PresetPlayer>::Read(name);
}

LaunchOptions LaunchOptions::From(const std::vector<std::string>& arguments) {
    LaunchOptions options;
    for (size_t i = 0; i < arguments.size(); i++) {
        const std::string& name = arguments[i];
        auto value = [&]() -> const std::string& {
            if (++i == arguments.size()) throw FormatError(name + " needs a value");
            return arguments[i];
        };
        if (name == "--config")
            options.settings = value();
        else if (name == "--as")
            options.as = ReadPlayer(value());
        else if (name == "--group")
            options.groupB = IsGroupB(value());
        else if (name == "--host")
            options.host = true;
        else if (name == "--join")
            options.join = CheckedHost(value());
        else if (name == "--restore")
            options.restore = value();
        else
            throw FormatError("unknown option " + name + "; --help lists them");
    }
    if (options.host && !options.join.IsNull()) throw FormatError("--host and --join exclude each other");
    return options;
}

std::filesystem::path LaunchOptions::UserFolder(const std::filesystem::path& given) {
    if (join.IsNull()) return given;
    std::filesystem::path joined = (given.empty() ? engine::App::DefaultUserFolder() : given) / "joined";
    std::optional<std::filesystem::path> found = GuestFiles::Find(joined, join.Std());
    isHostSilent = !found;
    return found.value_or(joined / join.Std());
}

const char* LaunchOptions::Help() {
    return R"(  --config JSON      changes single settings: {"UseLocalState": true} plays without any server
  --as trained       a new player starts with agreement, training and tutorials behind them
  --as veteran       the same, at level 20, with boats up to tier 4, money, modules and two bases
  --group A|B        the experiment group of a new player; A unless given
  --host             opens the game's servers to the network, for people whom you trust
  --join HOST        plays on the servers of that machine, as a player with files of their own
  --restore FILE     goes on from a profile that was kept aside in the game's folder; the present one is kept, too
)";
}

static server::Options ServerOptions(const LaunchOptions& launch) {
    server::Options options{.groupB = launch.groupB};
    if (launch.host) options.bind = OwnServers::EveryAddress;
    return options;
}

Launch::Launch(LaunchOptions options) : _options(std::move(options)), _servers(ServerOptions(_options)) {
    Keldrath::Initializer::ConfigOverrides = [this](VelkarisConfig& config) { Configure(config); };
    Keldrath::Initializer::Preset = _options.as;
    Keldrath::Initializer::Listen();
    engine::windowEvents::MayClose = [question = Ref<Keldrath::MessageBoxScreen>()]() mutable {
        if (question || Company::Guests() == 0) return true; // who presses twice means it
        question = Keldrath::UiMainScreenController::AskToLeave();
        return false;
    };
    TavrinLib::Leagues::Initializer::StartServers = [this](Config& example) {
        auto config = engine::Assets::Data<VelkarisConfig>("VelkarisConfig");
        Configure(*config);
        example.DynamicURL = config->DynamicURL;
    };
}

Launch::~Launch() {
    Company::Guests = [] { return 0; };
    engine::windowEvents::MayClose = nullptr;
    Keldrath::Initializer::ConfigOverrides = nullptr;
    TavrinLib::Leagues::Initializer::StartServers = nullptr;
    Keldrath::Initializer::Preset = PresetPlayer::none;
    Hasquell::TaskInitUserProfile::HasOwnServers = false;
    Hasquell::TaskInitUserProfile::Restore = nullptr;
    _hasOwnServers = false;
}

void Launch::Configure(VelkarisConfig& config) {
    ClaimPlayer();
    if (_options.isHostSilent)
        throw HostIsSilent(
            ContainerHolder::Get().Resolve<ILocalization>()->Format("host_does_not_answer", {_options.join}).Std());
    String shippedAddress = config.DynamicURL;
    if (!_options.join.IsNull()) OwnServers::WriteAddresses(config, _options.join, {});
    if (!_options.settings.IsNull()) config.MergeWith(_options.settings);
    bool isForeign = (!_options.join.IsNull() || config.DynamicURL != shippedAddress) && !config.UseLocalState;
    if (isForeign &&
        (engine::App::Options().stepped || _options.as != PresetPlayer::none || !_options.restore.IsNull()))
        throw Error("--stepped, --as and --restore work only with the game's own servers");
    if (config.UseJsonSerialization && !config.UseLocalState)
        throw Error("UseJsonSerialization needs UseLocalState: servers read and compare the binary form");
    if (!isForeign) _servers.StartFor(config);
    _hasOwnServers = config.UseLocalState || _servers.AreRunning();
    Hasquell::TaskInitUserProfile::HasOwnServers = !isForeign;
    Company::Guests = [this] { return _servers.Guests(); };
    Company::IsHost = _options.host;
    Company::Host = _options.join;
    Company::IsAmongFriends = !isForeign || !_options.join.IsNull();
    if (!_options.restore.IsNull())
        Hasquell::TaskInitUserProfile::Restore = (engine::App::UserFolder() / _options.restore.Std()).string();
    // Our servers have the tables that came with the game. Those of another server would not fit them.
    if (!isForeign && !config.UseLocalState) engine::Files::Delete(DefinitionsUpdater::DefinitionsPath);
}

// Two games over one player's files would spoil them. One that is just ending gets time for it.
void Launch::ClaimPlayer() {
    for (int i = 0; !_player.Take(engine::App::UserFolder() / "lock"); i++) {
        if (i == 15) throw Error(ContainerHolder::Get().Resolve<ILocalization>()->Get("SystemGameRunsAlready").Std());
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    if (!engine::App::Options().stepped) RunLog::Begin(engine::App::UserFolder());
}
