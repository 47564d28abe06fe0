// A whole game in a battle, and a hand that decides it: the tests of the modes sink vessels and carry the player's
// about, through the real hit path and the real triggers, instead of waiting for somebody to win.
//
//     Referee battle("c1_m0_easy");
//     battle.PlayUntil([&] { return battle.IsOver(); }, [&] { battle.SinkEnemies(); });
#pragma once

#include "game/battle/player/PlayerController.h"
#include "game/start/SteppedGame.h"

class Referee : public Referable {
public:
    explicit Referee(const String& what, const String& level = ""); // returns when the player has spawned
    Referee(SteppedGame::Options options, const std::function<void(SteppedGame&)>& start); // by the player's own means

    // Takes a turn four times a second, and keeps the player's side whole meanwhile. Throws when the time is up.
    void PlayUntil(const std::function<bool()>& done, const std::function<void()>& turn = {}, float seconds = 700);
    void Play(float seconds, const std::function<void()>& turn = {});
    bool IsOver() const { return !!Finish; }
    S::MatchResult ResultInInbox();
    bool ReturnsToHangar();

    static PlayerController& Player() { return *PlayerController::GlobalPlayer; }
    static Ref<PlayerController> SpecialShip() { return PlayerController::FindPlayerController(50); }
    static List<Ref<PlayerController>> Living(int team); // without the player
    static void Hurt(PlayerController& vessel, float damage);
    static void Sink(PlayerController& vessel) { Hurt(vessel, 1e6f); }
    static void SinkEnemies();
    static void Put(PlayerController& vessel, Vec3 position);
    static void ClearTheField(); // all other boats go back to their teams' spawns

    SteppedGame Game;
    Ref<VelkarisPlugin::DataTypes::FinishMatch> Finish;
    bool Heals = true;
};
