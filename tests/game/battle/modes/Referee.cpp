/*
 * Runs a whole battle from a test and steers how it goes. The constructor starts the game and
 * blocks until the player has spawned; PlayUntil then alternates quarter-second runs of the game
 * with the caller's turn. Turns usually call the static helpers, which work on the global player
 * and vessel list and so need a running battle. A server message that carries FinishMatch is kept
 * in Finish, and from then on PlayUntil neither heals nor takes turns. ResultInInbox and
 * ReturnsToHangar are meant for the time after that end.
 */
#include "tests/game/battle/modes/Referee.h"

#include "base/MessagePack.h"
#include "engine/core/Time.h"
#include "engine/physics/Body.h"
#include "game/battle/spawns/JX_SpawnSystem.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/ui/play/QuickBattle.h"
#include "sharedlogic/layouts/BattleRecords.h"

namespace {
constexpr float RefereesPatience = 90; // seconds
}

Referee::Referee(const String& what, const String& level)
    : Referee({}, [&](SteppedGame& game) {
          QuickBattle::Start({.what = what, .level = level});
          // A name such as "c1_m0_easy" has a card whose start button must be tapped first; "team"
          // or "survival" has no such step.
          if (what.Contains("_m")) game.Play("wait Card/Panel/Start 90\ntap Card/Panel/Start");
      }) {}

Referee::Referee(SteppedGame::Options options, const std::function<void(SteppedGame&)>& start) : Game(options) {
    // Subscribed before the start, so that a message arriving during it is not lost. Messages
    // without FinishMatch leave an earlier one in place.
    Game.Get<PhotonServerMessageHandler>()->OnServerMessage.Subscribe(
        this, [this](const PhotonServerMessageHandler::Message& message) {
            if (message.FinishMatch) Finish = message.FinishMatch;
        });
    start(Game);
    // GlobalPlayer is tested first because Player() dereferences it.
    if (!Game.Until([] { return PlayerController::GlobalPlayer && Player().IsSpawned(); }, RefereesPatience))
        throw Error("the player did not spawn");
}

void Referee::PlayUntil(const std::function<bool()>& done, const std::function<void()>& turn, float seconds) {
    // The condition is tested before the first run, so one that already holds costs no game time.
    // The `continue` below still passes through Run, which keeps the clock moving.
    for (float since = engine::Time::Real; !done(); Game.App().Run(0.25f)) {
        if (engine::Time::Real - since > seconds) throw Error("the referee waited in vain");
        if (IsOver() || !PlayerController::GlobalPlayer) continue;
        for (const Ref<PlayerController>& vessel : {PlayerController::GlobalPlayer, SpecialShip()})
            if (Heals && vessel && !vessel->IsDead() && vessel->GetTeam() == Player().GetTeam())
                vessel->Ship()->Fireable()->ResetHealth();
        if (turn) turn();
    }
}

void Referee::Play(float seconds, const std::function<void()>& turn) {
    // The end is fixed once, when the lambda is made. The default limit of PlayUntil still
    // applies, so a span above 700 seconds throws.
    PlayUntil([end = engine::Time::Real + seconds] { return engine::Time::Real >= end; }, turn);
}

S::MatchResult Referee::ResultInInbox() {
    S::MatchResult result = S::MatchResult::None;
    auto read = [&](const Ref<S::Response>&, const Ref<DataCollection>& data) {
        if (data->Data.IsNullOrEmpty()) return;
        // With several MatchEnd letters the last one read decides; with none the result stays
        // None.
        for (const Ref<S::ServerMessage>& letter : MessagePack::Read<S::ServerMessagesInbox>(data->Data).Messages)
            if (letter->MessageType == "MatchEnd") result = MessagePack::Read<S::MatchEnd>(letter->Data).Result;
    };
    Game.App().Run(1.5f); // the room sends results a second after the end
    Ref<S::Request> request = New<S::Request>();
    request->GetServerMessagesInbox = New<S::GetServerMessagesInbox>();
    Game.Get<RequestQueue>()->SendRequest("GetServerInbox", request, read);
    Game.Until([&] { return result != S::MatchResult::None; }, 10);
    return result;
}

bool Referee::ReturnsToHangar() {
    return Game.Until([] { return Utilities::IsMainMenu; }, RefereesPatience);
}

List<Ref<PlayerController>> Referee::Living(int team) {
    // A copy, so that the filter leaves the shared list alone and callers may sink vessels while
    // they loop.
    List<Ref<PlayerController>> vessels = PlayerController::PlayerList.Copy();
    vessels.RemoveAll([team](const auto& one) { return one->IsDead() || one->GetTeam() != team || !one->IsBot(); });
    return vessels;
}

void Referee::Hurt(PlayerController& vessel, float damage) {
    if (vessel.IsDead()) return;
    List<Ref<PlayerController>> foes = Living(1 - vessel.GetTeam());
    // The player shoots at the other team. A vessel of the player's own team is hit by the first
    // living bot opposite, or, if there is none, by itself with the shooter id -1.
    Ref<PlayerController> shooter = vessel.GetTeam() != Player().GetTeam() ? &Player()
                                    : foes.IsEmpty()                       ? &vessel
                                                                           : foes.First().Get();
    int shooterId = shooter.Get() == &vessel ? -1 : shooter->ViewId();
    ProjectileDamage hit(damage, 0, 0, shooter, 0, 0, shooterId, vessel.Place().Position());
    vessel.Ship()->Fireable()->Damage(hit, true, true);
}

void Referee::SinkEnemies() {
    for (const Ref<PlayerController>& enemy : Living(1 - Player().GetTeam())) Sink(*enemy);
}

void Referee::Put(PlayerController& vessel, Vec3 position) {
    vessel.Rigidbody()->Teleport(position, vessel.Place().Rotation());
    vessel.Rigidbody()->SetVelocity({});
}

void Referee::ClearTheField() {
    for (int team : {0, 1}) {
        // Ids restart at 0 for each team, so three living mates take points 0, 1 and 2.
        int place = 0;
        for (const Ref<PlayerController>& bot : Living(team))
            Put(*bot, JX_SpawnSystem::Instance->GetSpawnPointById(team, place++, 0)->Position());
    }
}
