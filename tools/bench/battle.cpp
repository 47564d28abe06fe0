// uses: game start
// The frames of a real team battle of eight on Coral Gate, with its interface, at 1280×720. At each quality the same
// battle is played on autopilot, and measured from its first frame on. `battle_qualityN_ms` is the median of the frames
// in the thick of it; `battle_worst_ms` is the worst of all frames at quality 1. `bench-battle FOLDER [QUALITY]` also
// saves a picture and says what was drawn.
#include "engine/core/Frame.h"
#include "engine/render/Draw.h"
#include "engine/render/Screen.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/GraphicsController.h"
#include "game/start/SteppedGame.h"
#include "game/ui/play/QuickBattle.h"

#include <chrono>
#include <ctime>

namespace {

constexpr int FramesASecond = 30;
constexpr int ApproachSeconds = 30, FightSeconds = 12;

struct Frames {
    std::vector<double> times; // ms
    std::vector<double> own;   // ms of work on the main thread, which other programs on the machine hardly change
    double work = 0;           // ms a frame, of all cores together
};

double Median(std::vector<double> values) {
    std::ranges::sort(values);
    return values[values.size() / 2];
}

double OwnWork() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

Frames Measure(SteppedGame& game, int seconds) {
    Frames frames;
    const std::clock_t before = std::clock();
    for (int i = 0; i < seconds * FramesASecond; i++) {
        auto start = std::chrono::steady_clock::now();
        const double ownBefore = OwnWork();
        game.App().Frames();
        engine::Screen::Finish();
        frames.own.push_back(OwnWork() - ownBefore);
        frames.times.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    frames.work = static_cast<double>(std::clock() - before) * 1000 / CLOCKS_PER_SEC / (seconds * FramesASecond);
    return frames;
}

void Describe(const Frames& approach, const Frames& fight, const std::string& picture) {
    fmt::print("  main thread {:.2f} ms; above 20 ms:", Median(fight.own));
    int frame = 0;
    for (const Frames* part : {&approach, &fight})
        for (double own : part->own)
            if (frame++; own > 20) fmt::print(" {:.0f} in frame {},", own, frame);
    fmt::print("\n");
    fmt::print("  least {:.2f} ms, work of all cores {:.2f} ms a frame\n", std::ranges::min(fight.times), fight.work);
    for (const engine::Draw::Figures& figures : engine::Draw::LastFrame())
        fmt::print("  {}: {} draws, {} triangles\n", figures.name, figures.draws, figures.triangles);
    engine::Screen::Capture().WritePng(picture);
}

void PlayAt(int quality, const char* folder) {
    using std::ranges::max;
    const bool findsWorst = quality == 1;
    SteppedGame game({.as = PresetPlayer::veteran, .mode = engine::AppMode::Offscreen});
    game.Get<GraphicsController>()->ApplyGraphicSettings(quality);
    // Not through the driver, which leaves frames undrawn: loading must ready all that it does for a player.
    QuickBattle::Start({.level = "LevelCTP01", .tier = 4});
    if (!game.Until([] { return PlayerController::GlobalPlayer && PlayerController::GlobalPlayer->IsSpawned(); }, 60))
        throw Error("the battle did not begin");
    game.Play("autopilot on");

    engine::Screen::SkipsDrawing = !findsWorst;
    const Frames approach = Measure(game, ApproachSeconds);
    engine::Screen::SkipsDrawing = false;
    const Frames fight = Measure(game, FightSeconds);

    fmt::print("battle_quality{}_ms {:.2f} ms\n", quality, Median(fight.times));
    if (findsWorst) fmt::print("battle_worst_ms {:.1f} ms\n", std::max(max(approach.times), max(fight.times)));
    if (folder) Describe(approach, fight, fmt::format("{}/battle{}.png", folder, quality));
}

} // namespace

int main(int count, char** arguments) {
    Log::SetConsole(false);
    for (int quality = 0; quality < 4; quality++)
        if (count < 3 || quality == std::atoi(arguments[2])) PlayAt(quality, count > 1 ? arguments[1] : nullptr);
}
