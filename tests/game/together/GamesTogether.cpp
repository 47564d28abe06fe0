/*
 * Keeps several game processes on one shared clock, _seconds. Frame moves the clock on and gives
 * each running game a frame as long as the time since its last one; while one game plays steps of
 * its own, FrameOfOthers does the same for the rest. Each Seat remembers how far its game has
 * come, which is what keeps them together.
 */
#include "tests/game/together/GamesTogether.h"

#include "engine/core/Scenes.h"
#include "game/core/Utilities.h"

#include <csignal>

static constexpr double FrameSeconds = 1.0 / 30;

GamesTogether::GamesTogether(int people) : _games(static_cast<size_t>(people)) {
    // From the last down, since the last game runs the servers which the others need.
    for (int who = people; who-- > 0;) StartGame(who);
}

void GamesTogether::StartGame(int who) {
    Seat& seat = _games[static_cast<size_t>(who)];
    seat.at = _seconds;
    seat.game = std::make_unique<GameProcess>(_home.Path(), fmt::format("player{}", who).c_str(),
                                              [this, who] { FrameOfOthers(who); });
    GameProcess::Question isInHangar = [] {
        return String(Utilities::IsMainMenu && !engine::Scenes::FindNamed("UiEmpty") ? "yes" : "no");
    };
    // The wait runs frames for the games started earlier too. Seats that are still empty are
    // passed over by FrameOf.
    if (!Until([&] { return seat.game->Ask(isInHangar) == "yes"; }, 60)) throw Error("a game did not start");
}

void GamesTogether::FrameOf(Seat& seat) {
    if (!seat.game || !seat.runs) return;
    // Usually a thirtieth of a second. A game that was frozen for 8 seconds gets all 8 in its
    // first frame.
    seat.game->Frame(_seconds - seat.at);
    seat.at = _seconds;
}

void GamesTogether::Frame() {
    _seconds += FrameSeconds;
    for (Seat& seat : _games) FrameOf(seat);
}

// While one plays steps, its frames set the pace.
void GamesTogether::FrameOfOthers(int who) {
    _seconds += FrameSeconds;
    // The one that plays has run this frame itself, so only its clock is set. Otherwise its next
    // frame would count the same time again.
    for (Seat& seat : _games)
        if (&seat == &_games[static_cast<size_t>(who)])
            seat.at = _seconds;
        else
            FrameOf(seat);
}

void GamesTogether::Run(double seconds) {
    Until([] { return false; }, seconds);
}

bool GamesTogether::Until(const std::function<bool()>& test, double seconds) {
    // Asked before each frame, so a test that already holds takes no time.
    for (double end = _seconds + seconds; !test(); Frame())
        if (_seconds > end) return false;
    return true;
}

void GamesTogether::Thaw(int who) { _games[static_cast<size_t>(who)].runs = true; }

void GamesTogether::Kill(int who) {
    // Marked first, so that no frame is asked of a process that is gone.
    _games[static_cast<size_t>(who)].runs = false;
    (*this)[who].Signal(SIGKILL);
}

void GamesTogether::Close(int who) {
    _games[static_cast<size_t>(who)].runs = false;
    (*this)[who].Close();
}
