// kills: whole games buy, fight and claim until SIGKILL ends them at a random moment. The next one must go on from
// exactly the state that was there after the last command, or after an earlier one that came after all that the game
// took for saved, and have each purchase once. With --results they are killed between a battle's last seconds and its
// claimed reward, and each battle that was won must count and be offered once.
#include "base/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Types.h"
#include "engine/platform/Store.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/start/SteppedGame.h"
#include "sharedlogic/layouts/ProfileRecords.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/PremiumShopModule.h"
#include "tests/game/battle/modes/Referee.h"
#include "tools/kills/Journal.h"

#include <csignal>
#include <fcntl.h>
#include <fstream>
#include <random>
#include <sys/mount.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>

namespace {

namespace fs = std::filesystem;

constexpr const char* Usage =
    R"(usage: kills [--count 20] [--seed 1] [--results] [--full] [--log]
  --results  kills on the way from a battle to its reward
  --full     on a disk of 24 MB, of which 300 to 600 KB are free while they play, for battles 5 MB; only root can
             mount it
  --log      the games' logs, too
)";

struct Deed {
    const char* name;
    unsigned longest; // ms
    const char* steps;
};
const Deed deeds[] = {
    {"buys", 2000, R"(if Sheet/Confirm tap Sheet/Confirm
        advance 0.3
        if hard_100/Buy tap hard_100/Buy
        if Corner/Battle tap Money/Hard
        advance 0.3)"},
    {"fights", 15'000, R"(autopilot on
        if Corner/Battle tap Corner/Battle
        if Rail/Team tap Rail/Team
        if Content/Fight tap Content/Fight
        if Plain/Take tap Plain/Take
        if Level/Button tap Level/Button
        if Left/Close tap Left/Close
        if Buttons/A tap Buttons/A
        advance 1)"},
    {"wanders", 4000, "wander 60"},
    {"wanders and fights", 8000, "autopilot on\nwander 60"},
};

const Deed results{"comes home", 1000, nullptr};

class Watch : public Referable {
public:
    Watch() { engine::Frame::OnIncoming.Subscribe(this, &Watch::OnFrame); }

    void Check() const {
        if (_commands.IsEmpty()) throw Error("no command has run");
        int32_t loaded = _commands[0]->SerialNumber - 1;
        if (loaded < _savedBefore) throw Error(fmt::format("saved up to {}, and back at {}", _savedBefore, loaded));
        if (_savedBefore == 0) return;
        if (_loaded.IsNull()) throw Error(fmt::format("back at {}, where no game had been", loaded));
        auto present = ContainerHolder::Get().Resolve<ISharedLogic>();
        Ref<ISharedLogic> expected = present->Fork(_loaded);
        expected->ApplyCommands(_commands);
        if (expected->GetStateControlHash() != present->GetStateControlHash())
            throw Error("lost or changed in" + Differences(*expected, *present));
        int granted = ContainerHolder::Get().Resolve<PremiumShopModule>()->PurchasesCount();
        if (int paid = Journal::Shared().purchases; granted != paid)
            throw Error(fmt::format("{} purchases were paid, and {} granted", paid, granted));
    }

private:
    // The first command comes as soon as there is a profile, long before the hangar.
    void OnFrame() {
        Journal::Shared().time = Clock::UtcNow().Ticks();
        auto commands = _isWatching ? nullptr : ContainerHolder::Get().Resolve<CommandProcessor>();
        if (!commands) return;
        _isWatching = true;
        _savedBefore = Journal::Shared().saved;
        CommandProcessor* processor = commands.Get();
        processor->OnCommandProcessed.Subscribe(this,
                                                [=, this] { OnCommand(processor->RAMBuffer.commandsList.Last()); });
        processor->OnSyncFinished.Subscribe(this, [=] {
            if (processor->RAMBuffer.commandsList.IsEmpty()) Journal::Shared().saved = processor->LastSerialNumber();
        });
        engine::Store::Instance().Bought.Subscribe(
            this, [](const Ref<engine::Product>& product) { Journal::Shared().KeepPurchase(product->TransactionId); });
    }
    void OnCommand(const Ref<Command>& command) {
        if (_commands.IsEmpty()) _loaded = Journal::Shared().StateAt(command->SerialNumber - 1);
        _commands.Add(command);
        Journal::Shared().KeepState(command->SerialNumber,
                                    ContainerHolder::Get().Resolve<ISharedLogic>()->SerializedState());
    }
    static std::string Differences(ISharedLogic& expected, ISharedLogic& present) {
        auto modules = [](ISharedLogic& logic) {
            return logic.Serializer().Deserialize<S::UserProfile>(logic.SerializedState()).ModulesDict;
        };
        std::string names;
        auto now = modules(present);
        for (const auto& [name, state] : modules(expected))
            if (now.GetOr(name, nullptr) != state) names += " " + name.Std();
        return names;
    }

    bool _isWatching = false;
    int32_t _savedBefore = 0;
    Bytes _loaded = nullptr;      // as the journal has it
    List<Ref<Command>> _commands; // since then
};

fs::path BallastOf(const fs::path& folder) { return folder / "ballast"; }

void FillDisk(const fs::path& folder, int kilobytes) {
    auto left = static_cast<uintmax_t>(kilobytes) << 10, room = fs::space(folder).available;
    int file = open(BallastOf(folder).c_str(), O_CREAT | O_WRONLY | O_CLOEXEC, 0600);
    if (room > left) posix_fallocate(file, 0, static_cast<off_t>(room - left));
    close(file);
}

// What the last game won is there, and the server has told all about it.
void CheckResults(SteppedGame& game) {
    auto results = game.Get<BattleResultsModule>();
    int counted = results->BattlesCount(), won = Journal::Shared().battles;
    if (counted != won) throw Error(fmt::format("{} battles were won, and {} count", won, counted));
    auto isOpen = [](const Ref<S::BattleResult>& result) { return !result->RoomClosed; };
    auto areClosed = [&] { return !results->Results() || !results->Results().Any(isOpen); };
    if (!game.Until(areClosed, 40)) throw Error("a battle's result stays open");
}

// Wins one battle after the other, and takes what it brings.
void WinBattles(SteppedGame& game, int seed) {
    struct Watcher : Referable {};
    Ref<Watcher> watcher = New<Watcher>();
    game.Get<PhotonServerMessageHandler>()->OnServerMessage.Subscribe(watcher.Get(), [](const auto& message) {
        if (!message.FinishMatch) return;
        ++Journal::Shared().battles;
        Journal::Shared().moment = ", has won";
    });
    for (int round = seed;; ++round) {
        game.Play("repeat\nif Plain/Take tap Plain/Take\nif Level/Button tap Level/Button\nif Left/Close tap "
                  "Left/Close\nif Buttons/A tap Buttons/A\nadvance 1\nuntil Corner/Battle");
        game.Play(round % 2 ? "battle team" : "battle c1_m0_easy");
        Journal::Shared().moment = ", fights";
        Journal::Shared().isChecked = true;
        while (!Utilities::IsMainMenu) {
            if (PlayerController::GlobalPlayer && PlayerController::GlobalPlayer->IsSpawned()) {
                Referee::Player().Ship()->Fireable()->ResetHealth();
                Referee::SinkEnemies();
            }
            game.App().Run(0.25f);
        }
        Journal::Shared().moment = ", is home";
        game.Play("wait Plain/Take 60\nadvance 0.5\ntap Plain/Take");
        Journal::Shared().moment = ", has taken the reward";
        game.Play("advance 1");
    }
}

[[noreturn]] void Play(const fs::path& folder, const Deed& deed, int seed, bool onFullDisk) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (!std::freopen("/dev/null", "w", stdout)) _exit(1); // what the driver prints
    Journal& journal = Journal::Shared();
    try {
        Ref<Watch> watch = New<Watch>();
        SteppedGame game({.seed = seed, .as = PresetPlayer::veteran, .folder = folder});
        game.App().Run(5); // what the store brings again is claimed meanwhile
        watch->Check();
        if (deed.steps == nullptr) CheckResults(game);
        if (onFullDisk) FillDisk(folder, deed.steps == nullptr ? 5000 : 300 + seed * 37 % 300);
        if (deed.steps == nullptr) WinBattles(game, seed);
        journal.isChecked = true;
        for (;;) try {
                game.Play(deed.steps);
            } catch (const std::exception& error) {
                Log::Info("It stopped there: {}", error.what()); // `tools/wander` looks for such faults
                game.App().Frames();
            }
    } catch (const std::exception& error) {
        fmt::format_to_n(journal.failure, sizeof(journal.failure) - 1, "{}", error.what());
    }
    _exit(1);
}

} // namespace

int main(int count, char** words) try {
    int kills = 20, seed = 1;
    bool onFullDisk = false, forResults = false;
    Log::SetConsole(false);
    for (int i = 1; i < count; i++) {
        std::string_view option = words[i];
        if (option == "--full")
            onFullDisk = true;
        else if (option == "--results")
            forResults = true;
        else if (option == "--log")
            Log::SetConsole(true);
        else if ((option == "--count" || option == "--seed") && i + 1 < count)
            (option == "--count" ? kills : seed) = engine::TextForm<int>::Read(words[++i]);
        else
            throw FormatError(Usage);
    }

    std::string folder = (fs::temp_directory_path() / "keldrath-kills-XXXXXX").string();
    if (!mkdtemp(folder.data())) throw Error("no folder can be made at " + folder);
    if (onFullDisk && mount("kills", folder.c_str(), "tmpfs", 0, "size=24m") != 0) throw Error("the disk needs root");
    Journal& journal = Journal::Shared();
    std::mt19937 random(static_cast<unsigned>(seed));
    auto pause = [&](unsigned most) { std::this_thread::sleep_for(std::chrono::milliseconds(random() % most)); };
    for (int i = 0; i <= kills; i++) { // the last one is only looked at
        const Deed& deed = forResults ? results : deeds[random() % std::size(deeds)];
        bool isKilledEarly = i > 0 && i < kills && random() % 5 == 0;
        journal.isChecked = false;
        journal.moment = "";
        pid_t game = fork();
        if (game == 0) Play(folder, deed, seed * 1000 + i, onFullDisk);
        if (isKilledEarly) {
            pause(1500);
        } else {
            while (!journal.isChecked && waitpid(game, nullptr, WNOHANG) == 0)
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
            if (journal.isChecked && i < kills) pause(deed.longest);
        }
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        bool isWell = !*journal.failure && (journal.isChecked || isKilledEarly);
        fmt::print("{} {}{}: {} commands, {} purchases, {} battles{}{}\n", i, isKilledEarly ? "starts" : deed.name,
                   journal.moment.load(), journal.saved.load(), journal.purchases.load(), journal.battles.load(),
                   isWell ? "" : ". FAILED: ", journal.failure);
        std::fflush(stdout);
        if (!isWell) {
            fmt::print("The files are in {}\n", folder);
            return 1;
        }
        fs::remove(BallastOf(folder));
        std::ofstream(fs::path(folder) / "stepped-date") << journal.time + TimeSpan::TicksPerSecond; // it only goes on
    }
    if (onFullDisk) umount(folder.c_str());
    fs::remove_all(folder);
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
}
