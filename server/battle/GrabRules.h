// Points appear in timed waves, at places that this draws; a team that stays in one alone grabs it and scores.
#pragma once

#include "base/Chance.h"
#include "battlerules/GrabPointLogic.h"
#include "server/battle/Occupants.h"
#include "server/battle/TeamBattleRules.h"

#include <random>

namespace server::battle {

class GrabRules : public TeamBattleRules {
public:
    explicit GrabRules(Match& match) : TeamBattleRules(match) {}

    int RoundDuration() const override { return _match.matchTime > 0 ? _match.matchTime : 360; }
    void OnMessage(const ClientMessage& message, const rooms::Player& sender) override;
    void OnTick(float seconds) override;
    void OnSecond() override;
    void OnReturned(const rooms::Player& player) override;
    void OnPlayerInfo(const Vessel& vessel) override;
    void OnDeath(const Vessel& vessel) override;

private:
    struct Point {
        GrabPointLogic logic{1}; // to the second: only clients stretch the time
        Occupants<GrabPointLogic> inside{logic};
        int announcedOwner = NoTeam;
        bool isGrabbed = false;
    };
    void TakeWaves(const VelkarisPlugin::DataTypes::GrabPointsSpawnTime& waves);
    void AddPoint(const VelkarisPlugin::DataTypes::GrabPointObjectAdd& added);
    void SpawnWave();
    List<int32_t> Draw(int count, int places);
    void Run(int id, Point& point, float seconds);
    VelkarisPlugin::DataTypes::GrabPointProgressUpdate Progress(int id, const Point& point) const;

    VelkarisPlugin::DataTypes::GrabPointsSpawnTime _waves; // none until the master has sent them
    int _nextWave = 0;
    int _spawned = 0, _grabbed = 0; // points
    std::map<int, Point> _points;
    std::mt19937 _random{Chance::Draw()};
};

} // namespace server::battle
