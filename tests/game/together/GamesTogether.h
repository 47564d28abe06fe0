// Several whole games on one server, in stepped time: each runs a frame in turn, so a battle of minutes takes seconds
// and goes the same way each time. The last game runs the servers, and must not go.
#pragma once

#include "engine/core/TemporaryFolder.h"
#include "tests/game/GameProcess.h"

#include <memory>
#include <vector>

class GamesTogether {
public:
    explicit GamesTogether(int people); // returns when all are in the hangar

    int Count() const { return static_cast<int>(_games.size()); }
    GameProcess& operator[](int who) const { return *_games[static_cast<size_t>(who)].game; }
    bool Runs(int who) const { return _games[static_cast<size_t>(who)].runs; }
    double Seconds() const { return _seconds; }

    void Frame();
    void Run(double seconds);
    bool Until(const std::function<bool()>& test, double seconds);

    void Freeze(int who) { _games[static_cast<size_t>(who)].runs = false; }
    void Thaw(int who); // its first frame is as long as it was away
    void Kill(int who);
    void Close(int who);

private:
    struct Seat {
        std::unique_ptr<GameProcess> game;
        bool runs = true;
        double at = 0; // its own clock
    };
    void StartGame(int who);
    void FrameOfOthers(int who);
    void FrameOf(Seat& seat);

    engine::TemporaryFolder _home;
    std::vector<Seat> _games;
    double _seconds = 0;
};
