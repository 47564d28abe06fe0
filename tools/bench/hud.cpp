// uses: game server start
// `hud_frame_ms`: all the work of the battle's interface in a frame of a fight, without drawing. The autopilot fights a
// team battle while the interface is switched off and on in turns; the figure is the difference of their frames, in
// this thread's own time.
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/player/PlayerController.h"
#include "game/start/SteppedGame.h"

#include <ctime>

static double ThreadMilliseconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Over a whole round of the vessels' turns, after the frames in which the switch is paid for.
static double FrameMilliseconds(SteppedGame& game, bool withHud) {
    constexpr int Frames = 15;
    UIPanelsBehaviour::Instance->Owner().SetActive(withHud);
    game.App().Frames(3);
    double start = ThreadMilliseconds();
    game.App().Frames(Frames);
    return (ThreadMilliseconds() - start) / Frames;
}

int main() {
    Log::SetConsole(false);
    SteppedGame game({.as = PresetPlayer::veteran});
    game.Play("battle team level=LevelCTP01\nautopilot on\nadvance 20");

    std::vector<double> differences;
    for (int turn = 0; turn < 80 && UIPanelsBehaviour::Instance; turn++) {
        double without = FrameMilliseconds(game, false), with = FrameMilliseconds(game, true);
        if (!PlayerController::GlobalPlayer->IsDead()) differences.push_back(with - without);
    }
    std::ranges::sort(differences);
    fmt::print("hud_frame_ms {:.3f} ms\n", differences.at(differences.size() / 2));
}
