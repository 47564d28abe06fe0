// uses: game server start
// What a battle costs, in stepped time and on autopilot. `battle_minute_s`: one minute of a team battle of eight with
// its interface, without drawing. `battle_load_s`: from the room's word to load to the level's first picture.
// `battle_growth_mb`: the memory that a process gains from its second battle to its twentieth.
#include "battlerules/PhotonServerMessageHandler.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/core/Utilities.h"
#include "game/start/SteppedGame.h"
#include "game/ui/play/QuickBattle.h"

#include <chrono>
#include <malloc.h>

static const char* const Levels[] = {"LevelCTP01", "LevelCTP02", "LevelCTP03", "levelCTP04", "levelCTP05"};

static double Seconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

static double MegabytesInUse() {
    struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20);
}

// From the moment in which the teams meet; the middle one of three matches.
static double Minute() {
    std::vector<double> times;
    for (int32_t seed = 1; seed <= 3; seed++) {
        SteppedGame game({.seed = seed});
        game.Play("battle team tier=3\nautopilot on\nadvance 20");
        double start = Seconds();
        game.App().Run(60);
        times.push_back(Seconds() - start);
    }
    std::ranges::sort(times);
    return times[1];
}

// A player's first battle of a session, on the slowest level.
static double Load() {
    double slowest = 0;
    for (const char* level : Levels) {
        SteppedGame game({.mode = engine::AppMode::Offscreen});
        struct Stopwatch : Referable {
            double start = 0;
            void Hear(const PhotonServerMessageHandler::Message& message) {
                if (message.LoadLevel) start = Seconds();
            }
        } watch;
        game.Get<PhotonServerMessageHandler>()->OnServerMessage.Subscribe(&watch, &Stopwatch::Hear);
        QuickBattle::Start({.level = level});
        if (!game.Until([] { return Utilities::IsBattleScene; }, 60)) throw Error("the level did not load");
        game.App().Frames();
        slowest = std::max(slowest, Seconds() - watch.start);
    }
    return slowest;
}

// On one level, so that what is kept for good is there after the first two.
static double Growth() {
    SteppedGame game;
    double afterSecond = 0;
    for (int battle = 1; battle <= 20; battle++) {
        game.Play("battle team\nautopilot on\nadvance 60");
        MultiplayerUtilities::BackToHangar();
        game.Play("wait screen UiMainScreenController 30\nadvance 1");
        if (battle == 2) afterSecond = MegabytesInUse();
    }
    return MegabytesInUse() - afterSecond;
}

int main() {
    fmt::print("battle_minute_s {:.3f} s\n", Minute());
    fmt::print("battle_growth_mb {:.1f} MB\n", Growth());
    fmt::print("battle_load_s {:.3f} s\n", Load());
}
