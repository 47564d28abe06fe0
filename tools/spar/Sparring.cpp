#include "tools/spar/Sparring.h"

#include "base/MessagePack.h"
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/match/GameModeHelper.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/Utilities.h"
#include "game/services/gameserver/RequestQueue.h"
#include "sharedlogic/layouts/BattleRecords.h"

using namespace engine;

namespace {
constexpr float LongestMatch = 1800, LongestWait = 90; // seconds
constexpr float LookEvery = 0.25f;
constexpr float BothSidesHaveMet = 25; // seconds
} // namespace

Sparring::Sparring(QuickBattle battle, PresetPlayer player, int32_t seed, bool novice)
    : _battle(std::move(battle)), _seed(seed), _game({.seed = seed, .as = player}) {
    if (novice) _novice.emplace();
}

bool Sparring::Play() {
    try {
        Enter();
        Fight();
        FetchResult();
        Leave();
    } catch (const std::exception& error) {
        Log::Error("{}", error.what());
    }
    _errors = _logged.Take();
    return _errors.empty();
}

void Sparring::Await(const char* what, float seconds, const std::function<bool()>& test) {
    if (!_game.Until(test, seconds)) throw Error(fmt::format("waited {} s in vain for {}", seconds, what));
}

void Sparring::Enter() {
    _game.Get<PhotonServerMessageHandler>()->OnServerMessage.Subscribe(this, &Sparring::OnServerMessage);
    PlayerController::GlobalOnPlayerDead.Subscribe(this, [this](const Ref<PlayerController>& sunk) {
        ++_kills;
        _ownDeaths += sunk->IsGlobalPlayer();
    });
    QuickBattle::Start(_battle);
    if (!_novice) _game.Play("autopilot on");
    Await("the player's vessel", LongestWait, [] { return !!PlayerController::GlobalPlayer; });
    _game.App().Run(1);
    if (Ref<GameModeHelper> mission = Scenes::Find<GameModeHelper>()) mission->StartMission(); // skips the briefing
    Await("the start of the match", LongestWait, [this] { return _startedAt.has_value(); });
}

void Sparring::Fight() {
    while (!_finish) {
        if (_seconds > LongestMatch) throw Error("the match did not end");
        if (!Utilities::IsBattleScene) throw Error("the player left the battle before its end");
        PlayOn();
        _seconds = Time::Game - *_startedAt;
        _stuck.Look();
        if (_seconds >= BothSidesHaveMet) _movement.Look(LookEvery);
        CountCovers();
        if (!_firstShot) LookForFirstShot();
        if (!_startZ && PlayerController::GlobalPlayer->IsSpawned())
            _startZ = PlayerController::GlobalPlayer->Place().Position().z;
    }
    _ownHull = PlayerController::GlobalPlayer->GetHealthProcent();
    _ownDamage = PlayerController::GlobalPlayer->GetTotalDamageDealt();
    _ownAim = PlayerController::GlobalPlayer->GetAccuracy();
}

void Sparring::PlayOn() {
    if (!_novice) return _game.App().Run(LookEvery);
    for (float until = Time::Game + LookEvery; Time::Game < until; _game.App().Frames()) _novice->Act();
}

void Sparring::CountCovers() {
    for (const Ref<PlayerController>& vessel : PlayerController::PlayerList) {
        const BotCover& cover = vessel->CurrentBotBehaviour()->Cover();
        if (vessel->IsDead() || !cover.Cell()) continue;
        (cover.Hides() ? _secondsInCover : _secondsToCover) += LookEvery;
    }
}

void Sparring::LookForFirstShot() {
    auto hasFired = [](const Ref<PlayerController>& vessel) {
        return vessel->GetCustomProperty(CustomProperties::TOTAL_MISSLES_COUNT, nullptr, 0) > 0;
    };
    if (PlayerController::PlayerList.Any(hasFired)) _firstShot = _seconds;
}

void Sparring::OnServerMessage(const PhotonServerMessageHandler::Message& message) {
    if (message.StartMatch) _startedAt = Time::Game;
    if (message.FinishMatch) _finish = message.FinishMatch;
    if (message.GrabPointObjectPickedUp) ++_pointsGrabbed;
    if (message.GrabPointsSpawnWave) {
        const auto& slots = *message.GrabPointsSpawnWave->PointsSpawnIndexes;
        _pointsOffered +=
            slots.PointSpawnTeamA.Count() + slots.PointSpawnTeamB.Count() + slots.PointSpawnTeamNeutral.Count();
    }
    if (const auto& zone = message.CapturePointProgressUpdate; zone && zone->OwnerTeamId >= 0) {
        const int* before = _zoneOwners.Find(zone->CapturePointId);
        _zonesTaken += !before;
        _zonesRetaken += before && *before != zone->OwnerTeamId;
        _zoneOwners.Set(zone->CapturePointId, zone->OwnerTeamId);
    }
}

void Sparring::FetchResult() {
    auto read = [this](const Ref<S::Response>&, const Ref<DataCollection>& data) {
        if (data->Data.IsNullOrEmpty()) return;
        for (const Ref<S::ServerMessage>& letter : MessagePack::Read<S::ServerMessagesInbox>(data->Data).Messages) {
            if (letter->MessageType != "MatchEnd") continue;
            S::MatchEnd end = MessagePack::Read<S::MatchEnd>(letter->Data);
            _result = end.Result == S::MatchResult::Win ? "win" : end.Result == S::MatchResult::Lose ? "loss" : "draw";
            _figures = end.Extra;
        }
    };
    _game.App().Run(2); // the room sends results a second after the end
    Ref<S::Request> request = New<S::Request>();
    request->GetServerMessagesInbox = New<S::GetServerMessagesInbox>();
    _game.Get<RequestQueue>()->SendRequest("GetServerInbox", request, Bound(this, read));
    Await("the result in the inbox", LongestWait, [this] { return _result != "none"; });
}

void Sparring::Leave() {
    Await("the hangar", LongestWait, [] { return Utilities::IsMainMenu; });
    _game.App().Run(1);
}

int Sparring::Total(std::string_view figure) const {
    int total = 0;
    for (const auto& entry : _figures)
        if (entry.key.EndsWith(figure)) total += std::atoi(entry.value.CStr());
    return total;
}

String Sparring::Summary() const {
    return Format("seed={} result={} end={} seconds={:.0f} first_shot={:.0f} kills={} stuck={:.0f} errors={}", _seed,
                  _result, _finish ? _finish->BattleEndType : String("none"), _seconds, _firstShot.value_or(-1), _kills,
                  _stuck.Longest, _errors.size());
}

String Sparring::Details() const {
    return Format(
        "score={}:{} start_z={:.0f} own_deaths={} own_hull={:.0f} own_damage={:.0f}/{} own_aim={:.0f} shots={} hits={} "
        "zones_taken={} retaken={} grabbed={}/{} "
        "to_cover={:.0f} in_cover={:.0f} still={} longest={:.0f} side={} crowded={} stuck_at={} longest_at={}",
        _finish ? _finish->Team0Score : 0, _finish ? _finish->Team1Score : 0, _startZ.value_or(0), _ownDeaths,
        _ownHull * 100, _ownDamage, Total("TOTAL_DAMAGE_DEALT"), _ownAim * 100, Total("TOTAL_MISSLES_COUNT"),
        Total("MISSLES_DAMAGE_COUNT"), _zonesTaken, _zonesRetaken, _pointsGrabbed, _pointsOffered, _secondsToCover,
        _secondsInCover, _movement.Still(), _movement.Longest, _movement.Side(), _movement.Crowded(), _stuck.Worst,
        _movement.Worst);
}
