/*
 * Turns the time that zones are held into team points. Clients report who enters and leaves, the
 * logic of each zone works out its owner on every tick, and a held zone gives its owner a point
 * each time CapturePoints seconds have passed. The master's parameters are taken only until
 * OnBegin, which gives them to the zones and tells them to the clients.
 */
#include "server/battle/CaptureRules.h"

namespace server::battle {

namespace {
constexpr int FullScore = 100;
}

void CaptureRules::OnMessage(const ClientMessage& message, const rooms::Player& sender) {
    if (message.CapturePointParameters) {
        if (sender == _match.room.Master()) TakeParameters(*message.CapturePointParameters);
    } else if (message.CapturePointPlayerEvent) {
        const auto& event = *message.CapturePointPlayerEvent;
        Zone* zone = FindZone(event.CapturePointId);
        if (zone && _match.Reported(event.PlayerId, sender)) zone->inside.Report(event.PlayerId, event.DidEnter);
    }
}

void CaptureRules::TakeParameters(const VelkarisPlugin::DataTypes::CapturePointParameters& parameters) {
    // A speed that is not a number fails both comparisons. One bad figure discards the whole set.
    auto isSpeed = [](float speed) { return speed >= 0 && speed <= 10'000; };
    bool isSound = isSpeed(parameters.CaptureSpeed) && isSpeed(parameters.RecaptureSpeed) &&
                   isSpeed(parameters.ReleaseSpeed) && parameters.CapturePoints >= 1 &&
                   parameters.CapturePoints <= MaxSeconds;
    if (isSound && !_hasBegun) _parameters = parameters;
}

void CaptureRules::OnBegin() {
    _hasBegun = true;
    for (auto& [id, zone] : _zones) zone.logic.SetCaptureParameters(_parameters);
    _match.stream.Tell(&ServerMessage::CapturePointParameters, _parameters);
}

CaptureRules::Zone* CaptureRules::FindZone(int id) {
    // An unknown id makes a new zone, so this range also limits how many a client can create.
    if (id < 0 || id >= MaxListed) return nullptr;
    auto [at, isNew] = _zones.try_emplace(id);
    if (isNew) {
        at->second.logic.SetPlayerInfoContainer(_match.infos);
        if (_hasBegun) at->second.logic.SetCaptureParameters(_parameters);
    }
    return &at->second;
}

void CaptureRules::OnPlayerInfo(const Vessel&) {
    for (auto& [id, zone] : _zones) zone.inside.Recount();
}

void CaptureRules::OnDeath(const Vessel& vessel) {
    // A vessel that dies inside is taken out here, without waiting for a client to report that it
    // left.
    for (auto& [id, zone] : _zones) zone.inside.Report(vessel.id, false);
    TeamBattleRules::OnDeath(vessel);
}

void CaptureRules::OnTick(float seconds) {
    for (auto& [id, zone] : _zones) Run(id, zone, seconds);
    // Checked after all zones have run, so points that both teams make in the same tick both
    // count.
    if (std::max(_match.scores[0], _match.scores[1]) >= FullScore) EndByScore("BY_SUCCESS");
    TeamBattleRules::OnTick(seconds);
}

void CaptureRules::Run(int id, Zone& zone, float seconds) {
    // Comes before TakeChange, so those who are gone are told in the same tick.
    zone.inside.DropMissing(_match.room);
    if (zone.inside.TakeChange()) {
        _match.stream.Tell(&ServerMessage::CapturePointPlayersChange,
                           {.CapturePointId = id, .PlayerIds = zone.inside.Ids()});
        // A contested zone stands still and isn't reported, so what the clients have foreseen until now would stay.
        _match.stream.Tell(&ServerMessage::CapturePointProgressUpdate, Progress(id, zone));
    }
    zone.logic.Update(seconds);
    if (zone.announcedOwner != zone.logic.OwnerTeam) {
        zone.announcedOwner = zone.logic.OwnerTeam;
        // Time held by the last owner doesn't pass to the next.
        zone.held = 0;
        _match.stream.Tell(&ServerMessage::CapturePointProgressUpdate, Progress(id, zone));
    }
    if (zone.logic.OwnerTeam == NoTeam) return;
    zone.held += seconds;
    if (zone.held < _parameters.CapturePoints) return;
    // Keeps the remainder: with 5 seconds a point, 5.1 leaves 0.1 towards the next.
    zone.held -= _parameters.CapturePoints;
    ++_match.scores[zone.logic.OwnerTeam];
}

void CaptureRules::OnSecond() {
    for (const auto& [id, zone] : _zones)
        if (zone.logic.IsMoving()) _match.stream.Update(&ServerMessage::CapturePointProgressUpdate, Progress(id, zone));
}

void CaptureRules::OnReturned(const rooms::Player& player) {
    for (const auto& [id, zone] : _zones)
        _match.stream.TellOne(player, &ServerMessage::CapturePointProgressUpdate, Progress(id, zone));
}

VelkarisPlugin::DataTypes::CapturePointProgressUpdate CaptureRules::Progress(int id, const Zone& zone) const {
    return {id, zone.logic.OwnerTeam, zone.logic.CapturingTeam, zone.logic.CaptureProgress};
}

} // namespace server::battle
