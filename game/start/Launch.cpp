#include "game/start/Launch.h"

#include "engine/core/App.h"
#include "game/services/texts/ILocalization.h"
#include "game/start/Initializer.h"
#include "game/start/TaskInitUserProfile.h"

#include <thread>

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
            options.as = engine::TextForm<PresetPlayer>::Read(value());
        else if (name == "--group")
            options.groupB = value() == "B";
        else
            throw FormatError("unknown option " + name + "; --help lists them");
    }
    return options;
}

const char* LaunchOptions::Help() {
    return R"(  --config JSON      changes single settings: {"UseLocalState": true} plays without any server
  --as trained       a new player starts with agreement, training and tutorials behind them
  --as veteran       the same, at level 20, with boats up to tier 4, money, modules and two bases
  --group A|B        the experiment group of a new player; A unless given
)";
}

Launch::Launch(LaunchOptions options) : _options(std::move(options)), _servers({.groupB = _options.groupB}) {
    Keldrath::Initializer::ConfigOverrides = [this](VelkarisConfig& config) { Configure(config); };
    Keldrath::Initializer::Preset = _options.as;
    Keldrath::Initializer::Listen();
}

Launch::~Launch() {
    Keldrath::Initializer::ConfigOverrides = nullptr;
    Keldrath::Initializer::Preset = PresetPlayer::none;
    Hasquell::TaskInitUserProfile::RestoreOnServer = nullptr;
    _hasOwnServers = false;
}

void Launch::Configure(VelkarisConfig& config) {
    ClaimPlayer();
    String shippedAddress = config.DynamicURL;
    if (!_options.settings.IsNull()) config.MergeWith(_options.settings);
    bool isForeign = config.DynamicURL != shippedAddress && !config.UseLocalState;
    if (isForeign && (engine::App::Options().stepped || _options.as != PresetPlayer::none))
        throw Error("--stepped and --as work only with the game's own servers");
    if (!isForeign) _servers.StartFor(config);
    _hasOwnServers = config.UseLocalState || _servers.AreRunning();
    if (_servers.AreRunning())
        Hasquell::TaskInitUserProfile::RestoreOnServer = [this](const Bytes& state) { _servers.RestorePlayer(state); };
}

// Two games over one player's files would spoil them. One that is just ending gets time for it.
void Launch::ClaimPlayer() {
    for (int i = 0; !_player.Take(engine::App::UserFolder() / "lock"); i++) {
        if (i == 15) throw Error(ContainerHolder::Get().Resolve<ILocalization>()->Get("SystemGameRunsAlready").Std());
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
}
