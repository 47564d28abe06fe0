/*
 * Runs a round in which points appear by a timetable and are grabbed for score. The master's table
 * says when a wave is due; a tick then draws the places and announces them, clients answer with
 * the points they have set up, and their reports of entering and leaving feed each point's logic.
 * Ids are accepted only up to the number of places drawn so far, so the announcement has to come
 * before the points.
 */
#include "server/battle/GrabRules.h"

#include <numeric>

namespace server::battle {

void GrabRules::OnMessage(const ClientMessage& message, const rooms::Player& sender) {
    if (message.GrabPointsSpawnTime) {
        if (sender == _match.room.Master()) TakeWaves(*message.GrabPointsSpawnTime);
    } else if (message.GrabPointObjectAdd) {
        // Any client may add a point, since only the first report of an id has an effect.
        AddPoint(*message.GrabPointObjectAdd);
    } else if (message.GrabPointPlayerEvent) {
        const auto& event = *message.GrabPointPlayerEvent;
        auto point = _points.find(event.GrabPointId);
        // A grabbed point takes no more reports, and a sender can only report a vessel that
        // Reported grants it.
        if (point != _points.end() && !point->second.isGrabbed && _match.Reported(event.PlayerId, sender))
            point->second.inside.Report(event.PlayerId, event.DidEnter);
    }
}

void GrabRules::TakeWaves(const VelkarisPlugin::DataTypes::GrabPointsSpawnTime& waves) {
    if (_waves.WaveSpawnTime || !waves.WaveSpawnTime) return; // the first table counts
    // SpawnWave reads all five lists with the same wave number, so each must be there and as long
    // as the list of times.
    auto isSound = [&](const List<int32_t>& list, int most) {
        return list && list.Count() == waves.WaveSpawnTime.Count() && list.Count() <= MaxListed &&
               std::ranges::all_of(list, [most](int value) { return value >= 0 && value <= most; });
    };
    // The table is taken whole or not at all. After a refused one _waves stays empty, and the
    // master can send another.
    if (isSound(waves.WaveSpawnTime, MaxSeconds) && isSound(waves.GrabPointsCountInWaves, MaxListed) &&
        isSound(waves.GrabPointsSpawnCountTeamA, MaxListed) && isSound(waves.GrabPointsSpawnCountTeamB, MaxListed) &&
        isSound(waves.GrabPointsSpawnCountTeamNeutral, MaxListed))
        _waves = waves;
}

void GrabRules::AddPoint(const VelkarisPlugin::DataTypes::GrabPointObjectAdd& added) {
    // If two waves have drawn 4 and 3 places, ids 1 to 7 are valid; a repeated id leaves the
    // existing point and its progress alone.
    if (added.GrabPointId < 1 || added.GrabPointId > _spawned || _points.contains(added.GrabPointId)) return;
    // The point is built inside the map and must stay there: its inside member holds a reference
    // to its own logic, which a copied Point would still aim at the old one.
    GrabPointLogic& logic = _points[added.GrabPointId].logic;
    logic.SetPlayerInfoContainer(_match.infos);
    // Out-of-range values are pulled to the nearest limit instead of refused: a TimeGrab of 0
    // becomes 1, a PointsCount of -5 becomes 0.
    logic.SetGrabParameters(std::clamp(added.TimeGrab, 1, MaxSeconds), std::clamp(added.PointsCount, 0, 1'000));
}

void GrabRules::OnPlayerInfo(const Vessel&) {
    for (auto& [id, point] : _points) point.inside.Recount();
}

void GrabRules::OnDeath(const Vessel& vessel) {
    // The dead vessel need not be looked up first, because Report does nothing for a point that it
    // was not inside.
    for (auto& [id, point] : _points) point.inside.Report(vessel.id, false);
    TeamBattleRules::OnDeath(vessel);
}

void GrabRules::OnTick(float seconds) {
    int waves = _waves.WaveSpawnTime ? _waves.WaveSpawnTime.Count() : 0;
    while (_nextWave < waves && _match.elapsed >= _waves.WaveSpawnTime[_nextWave]) SpawnWave();
    for (auto& [id, point] : _points)
        if (!point.isGrabbed) Run(id, point, seconds);
    // The round is over when the last wave is out and every drawn place has been grabbed. A place
    // whose point no client has added yet still counts in _spawned and keeps the round open.
    if (waves > 0 && _nextWave == waves && _spawned > 0 && _grabbed == _spawned) EndByScore("BY_SUCCESS");
    TeamBattleRules::OnTick(seconds);
}

// As many places on one side as on the other, and the rest between them.
void GrabRules::SpawnWave() {
    int wave = _nextWave++;
    int placesA = _waves.GrabPointsSpawnCountTeamA[wave], placesB = _waves.GrabPointsSpawnCountTeamB[wave];
    int count = _waves.GrabPointsCountInWaves[wave];
    // With a count of 5 and places for 3 and 1, each side gets min(2, 3, 1) = 1 point and the
    // other 3 go to neutral places.
    int onEachSide = std::min({count / 2, placesA, placesB});
    auto places = New<VelkarisPlugin::DataTypes::GrabPointsSpawnIndexes>();
    places->PointSpawnTeamA = Draw(onEachSide, placesA);
    places->PointSpawnTeamB = Draw(onEachSide, placesB);
    places->PointSpawnTeamNeutral = Draw(count - 2 * onEachSide, _waves.GrabPointsSpawnCountTeamNeutral[wave]);
    // Counts what was really drawn, not what the table asked for. If only 2 neutral places exist
    // in the example above, the wave adds 4; adding 5 would leave a point that nobody could ever
    // grab.
    _spawned += 2 * onEachSide + places->PointSpawnTeamNeutral.Count();
    _match.stream.Tell(&ServerMessage::GrabPointsSpawnWave, {.WaveSpawn = wave, .PointsSpawnIndexes = places});
}

// Shuffles the indexes 0 to places - 1 and keeps the first ones, so no place comes twice. It
// returns fewer than count when there are not enough places, and an empty list for none.
List<int32_t> GrabRules::Draw(int count, int places) {
    std::vector<int32_t> all(static_cast<size_t>(places));
    std::iota(all.begin(), all.end(), 0);
    std::ranges::shuffle(all, _random);
    all.resize(static_cast<size_t>(std::min(count, places)));
    return List<int32_t>(std::move(all));
}

void GrabRules::Run(int id, Point& point, float seconds) {
    // Occupants are brought up to date before the logic moves, so a vessel that has left the room
    // adds nothing in this tick.
    point.inside.DropMissing(_match.room);
    if (point.inside.TakeChange()) {
        _match.stream.Tell(&ServerMessage::GrabPointPlayersChange,
                           {.GrabPointId = id, .PlayerIds = point.inside.Ids()});
        _match.stream.Tell(&ServerMessage::GrabPointProgressUpdate, Progress(id, point)); // a contested one is still
    }
    point.logic.Update(seconds);
    // A change of owner goes out numbered and at once, ahead of the pickup message; OnSecond's
    // updates are unnumbered and may be missed.
    if (point.announcedOwner != point.logic.OwnerTeam) {
        point.announcedOwner = point.logic.OwnerTeam;
        _match.stream.Tell(&ServerMessage::GrabPointProgressUpdate, Progress(id, point));
    }
    if (point.logic.OwnerTeam == NoTeam) return;
    // From here on OnTick skips the point, so its score is added and _grabbed raised just once.
    point.isGrabbed = true;
    ++_grabbed;
    _match.scores[point.logic.OwnerTeam] += point.logic.PointsCount;
    _match.stream.Tell(&ServerMessage::GrabPointObjectPickedUp, {.GrabPointId = id});
}

void GrabRules::OnSecond() {
    for (const auto& [id, point] : _points)
        if (!point.isGrabbed && point.logic.IsMoving())
            _match.stream.Update(&ServerMessage::GrabPointProgressUpdate, Progress(id, point));
}

// Gives a returning player the present state of the open points, which the unnumbered updates sent
// meanwhile would not be repeated for.
void GrabRules::OnReturned(const rooms::Player& player) {
    for (const auto& [id, point] : _points)
        if (!point.isGrabbed)
            _match.stream.TellOne(player, &ServerMessage::GrabPointProgressUpdate, Progress(id, point));
}

VelkarisPlugin::DataTypes::GrabPointProgressUpdate GrabRules::Progress(int id, const Point& point) const {
    return {id, point.logic.OwnerTeam, point.logic.GrabTeam, point.logic.GrabProgress};
}

} // namespace server::battle
